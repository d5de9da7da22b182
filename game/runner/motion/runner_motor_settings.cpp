/*
 * Registers the fields of the runner's settings by name, builds instances from code and turns the
 * two layer mask assets into plain masks. The motor's sweeps and ground rays ask for these masks
 * through the getters at the end, which share one rule for an unset asset.
 */
#include "game/runner/motion/runner_motor_settings.h"

namespace Ostrel::Nembra::RunnerMode {

// The text names are separate from the C++ names, so renaming a member leaves its registered name
// as it was. A new field needs its own entry here.
void RunnerMotorSettings::Describe(TypeBuilder<RunnerMotorSettings>& type) {
  type.Base<ModifiableOperationsProvider>()
      .Field("MinSpeedWithModifiers", &RunnerMotorSettings::MinSpeedWithModifiers_)
      .Field("MaxSpeedWithModifiers", &RunnerMotorSettings::MaxSpeedWithModifiers_)
      .Field("DefaultAccelerationSettings", &RunnerMotorSettings::DefaultAccelerationSettings)
      .Field("ForwardSpeed", &RunnerMotorSettings::ForwardSpeed_)
      .Field("GravityScale", &RunnerMotorSettings::GravityScale_)
      .Field("MaxJumpHeight", &RunnerMotorSettings::MaxJumpHeight_)
      .Field("AdditionalJumpsCount", &RunnerMotorSettings::AdditionalJumpsCount_)
      .Field("FastFallSpeed", &RunnerMotorSettings::FastFallSpeed_)
      .Field("FallingSpeedOverride", &RunnerMotorSettings::FallingSpeedOverride_)
      .Field("RecoverableFallDistance", &RunnerMotorSettings::RecoverableFallDistance_)
      .Field("MinLaneChangeTime", &RunnerMotorSettings::MinLaneChangeTime_)
      .Field("MaxQueueExpandLaneChangeTime", &RunnerMotorSettings::MaxQueueExpandLaneChangeTime_)
      .Field("MotorMoveMask", &RunnerMotorSettings::MotorMoveMask_)
      .Field("MoveSensorScale", &RunnerMotorSettings::MoveSensorScale_)
      .Field("GroundHitMask", &RunnerMotorSettings::GroundHitMask_)
      .Field("DeferredLaneChangeVoxelDistanceAhead", &RunnerMotorSettings::DeferredLaneChangeVoxelDistanceAhead_);
}

// Nothing is checked, and the three floats and the two masks can be swapped without a compile
// error, so mind their order. Either mask may be null. The speed limits, for example, stay at 5
// and 50.
Owned<RunnerMotorSettings> RunnerMotorSettings::CreateInstance(float minLaneChangeTime, float recoverableFallDistance,
                                                               float moveSensorScale, Ref<LayerMaskAsset> motorMoveMask,
                                                               Ref<LayerMaskAsset> groundHitMask) {
  auto settings = Make<RunnerMotorSettings>();
  settings->MinLaneChangeTime_ = minLaneChangeTime;
  settings->RecoverableFallDistance_ = recoverableFallDistance;
  settings->MoveSensorScale_ = moveSensorScale;
  settings->MotorMoveMask_ = motorMoveMask;
  settings->GroundHitMask_ = groundHitMask;
  return settings;
}

// An unset asset means every layer, not none, so rays and sweeps still find something to hit. The
// asset is asked again on each call.
static LayerMask ValueOf(const Ref<LayerMaskAsset>& asset) { return asset ? asset->GetCombinedMask() : AllLayers; }
LayerMask RunnerMotorSettings::MotorMoveMaskValue() const { return ValueOf(MotorMoveMask_); }
LayerMask RunnerMotorSettings::GroundHitMaskValue() const { return ValueOf(GroundHitMask_); }

}  // namespace Ostrel::Nembra::RunnerMode
