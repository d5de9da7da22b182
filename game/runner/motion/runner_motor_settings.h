#pragma once
#include "framework/tags/layer_mask_asset.h"
#include "game/powers/modifiable_operations.h"
#include "game/track/runner/acceleration_settings.h"

namespace Ostrel::Nembra::RunnerMode {

// How the runner moves, before powers.
class RunnerMotorSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<RunnerMotorSettings>& type);

  // In memory: the rest stays as it is without a file.
  static Owned<RunnerMotorSettings> CreateInstance(float minLaneChangeTime, float recoverableFallDistance,
                                                   float moveSensorScale, Ref<LayerMaskAsset> motorMoveMask,
                                                   Ref<LayerMaskAsset> groundHitMask);

  float MinSpeedWithModifiers() const { return MinSpeedWithModifiers_; }
  float MaxSpeedWithModifiers() const { return MaxSpeedWithModifiers_; }
  const ModifiableAttributeConfiguration& StartingForwardSpeed() const { return ForwardSpeed_; }
  const ModifiableAttributeConfiguration& StartingGravityScale() const { return GravityScale_; }
  const ModifiableAttributeConfiguration& StartingMaxJumpHeight() const { return MaxJumpHeight_; }
  const ModifiableAttributeConfiguration& StartingAdditionalJumpsCount() const { return AdditionalJumpsCount_; }
  const ModifiableAttributeConfiguration& StartingFastFallSpeed() const { return FastFallSpeed_; }
  const ModifiableAttributeConfiguration& StartingFallingSpeedOverride() const { return FallingSpeedOverride_; }
  float RecoverableFallDistance() const { return RecoverableFallDistance_; }
  float MinLaneChangeTime() const { return MinLaneChangeTime_; }
  float MaxQueueExpandLaneChangeTime() const { return MaxQueueExpandLaneChangeTime_; }
  LayerMask MotorMoveMaskValue() const;  // all layers without an asset, here and below
  float MoveSensorScale() const { return MoveSensorScale_; }
  LayerMask GroundHitMaskValue() const;
  int DeferredLaneChangeVoxelDistanceAhead() const { return DeferredLaneChangeVoxelDistanceAhead_; }

  Ref<AccelerationSettingsAsset> DefaultAccelerationSettings;  // where the track brings no curve of its own

 private:
  float MinSpeedWithModifiers_ = 5;  // metres a second, however much powers slow the runner down
  float MaxSpeedWithModifiers_ = 50;  // metres a second, however much they help
  ModifiableAttributeConfiguration ForwardSpeed_;  // metres a second; the curve counts, not this
  ModifiableAttributeConfiguration GravityScale_;  // times the world's own: higher makes jumps shorter, not lower
  ModifiableAttributeConfiguration MaxJumpHeight_;  // metres
  ModifiableAttributeConfiguration AdditionalJumpsCount_;  // jumps in the air
  ModifiableAttributeConfiguration FastFallSpeed_;  // metres a second, at the beginning of a drop
  ModifiableAttributeConfiguration FallingSpeedOverride_;  // times the pace of a fall; at its minimum it does nothing
  float RecoverableFallDistance_ = 0;  // metres below the road from which a fall is final
  float MinLaneChangeTime_ = 0;  // seconds that a lane change takes
  float MaxQueueExpandLaneChangeTime_ = 0;  // seconds ahead from which one can ask for a lane that opens there
  Ref<LayerMaskAsset> MotorMoveMask_;  // what the runner can touch
  float MoveSensorScale_ = 0;  // share of the runner's height, from the top, that touches things
  Ref<LayerMaskAsset> GroundHitMask_;  // what the runner can stand on
  int DeferredLaneChangeVoxelDistanceAhead_ = 5;  // cells of road; nothing asks for it yet
};

}  // namespace Ostrel::Nembra::RunnerMode
