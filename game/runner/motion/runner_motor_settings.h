#pragma once
#include "framework/tags/layer_mask_asset.h"
#include "game/powers/modifiable_operations.h"
#include "game/track/runner/acceleration_settings.h"

namespace Ostrel::Nembra::RunnerMode {

// How the runner moves, before powers.
class RunnerMotorSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<RunnerMotorSettings>& type);

  // For tests: all other fields have their defaults.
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
  LayerMask MotorMoveMaskValue() const;  // this and the next: all layers if no asset is set
  float MoveSensorScale() const { return MoveSensorScale_; }
  LayerMask GroundHitMaskValue() const;
  int DeferredLaneChangeVoxelDistanceAhead() const { return DeferredLaneChangeVoxelDistanceAhead_; }

  Ref<AccelerationSettingsAsset> DefaultAccelerationSettings;  // for tracks without a curve of their own

 private:
  float MinSpeedWithModifiers_ = 5;  // metres a second: powers cannot make the runner slower
  float MaxSpeedWithModifiers_ = 50;  // metres a second: powers cannot make the runner faster
  ModifiableAttributeConfiguration ForwardSpeed_;  // base of the game variable; the speed itself comes from the curve
  ModifiableAttributeConfiguration GravityScale_;  // factor of the world's gravity; more makes jumps shorter, not lower
  ModifiableAttributeConfiguration MaxJumpHeight_;  // metres
  ModifiableAttributeConfiguration AdditionalJumpsCount_;  // jumps in the air
  ModifiableAttributeConfiguration FastFallSpeed_;  // metres a second, at the beginning of a drop
  ModifiableAttributeConfiguration FallingSpeedOverride_;  // factor of the speed of a fall; no effect at its MinValue
  float RecoverableFallDistance_ = 0;  // metres below the road at which a fall becomes lethal
  float MinLaneChangeTime_ = 0;  // seconds that a lane change takes
  float MaxQueueExpandLaneChangeTime_ = 0;  // seconds before a new lane opens from which a change to it is accepted
  Ref<LayerMaskAsset> MotorMoveMask_;  // layers that the runner touches
  float MoveSensorScale_ = 0;  // share of the runner's height, from the top, that feels obstacles
  Ref<LayerMaskAsset> GroundHitMask_;  // layers that the runner stands on
  int DeferredLaneChangeVoxelDistanceAhead_ = 5;  // cells of road; not used
};

}  // namespace Ostrel::Nembra::RunnerMode
