#pragma once
#include "engine/objects/component.h"
#include "framework/boot/spawn_menu.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// The component that runs a scene's game: it waits until the scene is active, sets up, runs, and ends once.
class GameLifetime : public Component {
 public:
  static void Describe(TypeBuilder<GameLifetime>& type);
  void OnStart() override;
  void OnUpdate() override;  // an override must call this one

  void EndGame();  // only the first call counts; the ending begins inside it
  bool IsRunning() const { return isRunning_; }

 protected:
  virtual Routine RunSetup() = 0;
  virtual void UpdateRunning() = 0;  // each frame from the end of the set-up to EndGame
  virtual void UpdateEnding() = 0;  // each frame after EndGame
  virtual Routine EnterRunning();
  virtual Routine EnterEnding();
  virtual void HandleMenuInstantiated(Menu& /*menu*/) {}  // for games with a SpawnMenuBootStep
  bool Ending() const { return ending_; }

  Ref<BootableSpawnMenu> SpawnMenuBootStep_;  // creates the game's own menu; may be null

 private:
  Routine Begin();

  bool isRunning_ = false, ending_ = false;
};

}  // namespace Ostrel::Nembra::GameCore
