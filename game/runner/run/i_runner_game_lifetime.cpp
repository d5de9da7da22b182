#include "game/runner/run/i_runner_game_lifetime.h"

#include "game/runner/body/runner_pawn_fx_pack.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/runner/find_runner.h"

namespace Vantor {

Vec3 IRunnerGameLifetime::TrackForwardAtPawn() {
  const RunnerPawnExtension* const runner = ActiveInstancePawn();
  const ITrackLaneFollower* const lane = runner ? runner->TrackLaneFollower() : nullptr;
  return lane ? Normalized(lane->Tangent()) : Forward;
}
Vec3 IRunnerGameLifetime::TrackRightAtPawn() { return Cross(Up, TrackForwardAtPawn()); }

ActivePowers* IRunnerGameLifetime::ActivePowers() {
  const IRunnerPawn* const runner = FindRunner();
  return runner ? runner->ActivePowers() : nullptr;
}

Ref<FX> IRunnerGameLifetime::DestroyObstacleFXPrefab() const {
  const RunnerPawnExtension* const runner = ActivePawn();
  return runner ? runner->FXPack->DestroyObstacleDefaultFX : nullptr;
}

}  // namespace Vantor

namespace Ostrel::Nembra::RunnerMode {

ActivePowerEffectsData* ActivePowerEffectsData::Instance() {
  ActivePowers* const powers = Vantor::IRunnerGameLifetime::ActivePowers();
  return powers ? &powers->ActivePowerEffects : nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
