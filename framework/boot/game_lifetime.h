#pragma once
#include "engine/objects/component.h"
#include "framework/boot/spawn_menu.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// The one component of a scene that brings its game to life: waits until the scene is the active one, sets up, runs,
// ends once.
class GameLifetime : public Component {
 public:
  static void Describe(TypeBuilder<GameLifetime>& type);
  void OnStart() override;
  void OnUpdate() override;  // overrides call the base

  void EndGame();  // once; what happens in the end begins inside the call
  bool IsRunning() const { return isRunning_; }

 protected:
  virtual Routine RunSetup() = 0;
  virtual void UpdateRunning() = 0;  // each frame from the end of the set-up to the end of the game
  virtual void UpdateEnding() = 0;  // each frame after that
  virtual Routine EnterRunning();
  virtual Routine EnterEnding();
  virtual void HandleMenuInstantiated(Menu& /*menu*/) {}  // for lifetimes that spawn one
  bool Ending() const { return ending_; }

  Ref<BootableSpawnMenu> SpawnMenuBootStep_;  // of the mode's own menu, when it has one

 private:
  Routine Begin();

  bool isRunning_ = false, ending_ = false;
};

}  // namespace Ostrel::Nembra::GameCore
