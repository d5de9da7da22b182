#pragma once
#include "engine/data/data_asset.h"
#include "framework/boot/runnable.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// A boot step: an asset that does one thing when the game starts. Most steps override Run(); a step that shares its
// work with others returns it as its Action.
class ScriptableCoroutine : public DataAsset, public IRunnable {
 public:
  Routine Run() override;
  virtual IRunnable* Action() { return nullptr; }
};

}  // namespace Ostrel::Nembra::GameCore
