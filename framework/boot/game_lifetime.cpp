/*
 * Takes a scene's game from set-up to ending: OnStart starts Begin, whose awaited steps lead up to
 * isRunning_, and OnUpdate picks the calls of each frame from the two flags that EndGame changes.
 */
#include "framework/boot/game_lifetime.h"

#include "engine/scenes/scenes.h"

namespace Ostrel::Nembra::GameCore {

void GameLifetime::Describe(TypeBuilder<GameLifetime>& type) {
  type.Field("SpawnMenuBootStep", &GameLifetime::SpawnMenuBootStep_);
}

void GameLifetime::OnStart() { StartRoutine(Begin()); }

Routine GameLifetime::Begin() {
  co_await Until([this] { return &scenes->Active() == Owner().Scene(); });
  co_await RunSetup();
  co_await EnterRunning();
  isRunning_ = !ending_;  // false if EndGame was called during the set-up
}

void GameLifetime::OnUpdate() {
  if (isRunning_) UpdateRunning();
  // Tested after UpdateRunning, so an EndGame called in there gets its first UpdateEnding in the
  // same frame.
  if (ending_) UpdateEnding();
}

void GameLifetime::EndGame() {
  if (ending_) return;
  ending_ = true;
  isRunning_ = false;
  StartRoutine(EnterEnding());
}

Routine GameLifetime::EnterRunning() { co_return; }
Routine GameLifetime::EnterEnding() { co_return; }

}  // namespace Ostrel::Nembra::GameCore
