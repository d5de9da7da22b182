#pragma once
#include <string>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor::SceneManagement {

// The progress of the current change of scenes, for the loading view.
class SceneHandler final : public DataAsset {
 public:
  void OnLoad() override { LoadingSceneAction.clear(); }

  std::string LoadingSceneAction;  // empty: no text is shown
  float SceneLoadProgress = 0;  // 0 to 1
};

}  // namespace Vantor::SceneManagement
