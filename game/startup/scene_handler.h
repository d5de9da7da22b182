#pragma once
#include <string>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor::SceneManagement {

// What the change of scenes in progress is doing, for whoever shows it.
class SceneHandler final : public DataAsset {
 public:
  void OnLoad() override { LoadingSceneAction.clear(); }

  std::string LoadingSceneAction;  // empty: nothing worth a word
  float SceneLoadProgress = 0;  // 0 to 1
};

}  // namespace Vantor::SceneManagement
