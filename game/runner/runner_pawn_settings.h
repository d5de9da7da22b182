#pragma once
#include "framework/tags/layer_mask_asset.h"
#include "framework/tags/tag_bitfield.h"
#include "game/damage/poison_damage_settings.h"
#include "game/powers/modifiable_operations.h"

namespace Ostrel::Nembra::RunnerMode {

enum class EndOfLaneBehavior {
  Kill,
  Loop  // back to the lane's start: for scenes to try things in
};
EnumNames<EndOfLaneBehavior> NamesOf(EndOfLaneBehavior);

// What a runner bears, before powers. How it moves is in RunnerMotorSettings.
class RunnerPawnSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<RunnerPawnSettings>& type);

  const Ref<RunnerMode::PoisonDamageSettings>& PoisonDamageSettings() const { return PoisonDamageSettings_; }
  float WaterDeathDuration() const { return WaterDeathDuration_; }
  float MinSlideTime() const { return MinSlideTime_; }
  LayerMask SlidingLaneChangeMaskValue() const;  // all layers without an asset
  float ClimbSpeedFactor() const { return ClimbSpeedFactor_; }
  const TagBitfield& GapTagsBitfield() const { return BitfieldOf(GapTags_, gapTagsBitfield_); }
  const TagBitfield& VolumetricTagsBitfield() const { return BitfieldOf(VolumetricTags_, volumetricTagsBitfield_); }
  float EdgeMissForgivenessHeight() const { return EdgeMissForgivenessHeight_; }
  float ObstacleMissForgivenessHeight() const { return ObstacleMissForgivenessHeight_; }
  float LaneChangeAttackGracePeriod() const { return LaneChangeAttackGracePeriod_; }
  RunnerMode::EndOfLaneBehavior EndOfLaneBehavior() const { return EndOfLaneBehavior_; }

 private:
  static const TagBitfield& BitfieldOf(const std::vector<Ref<Tag>>& tags, TagBitfield& cache);

  Ref<RunnerMode::PoisonDamageSettings> PoisonDamageSettings_;  // of all hazards
  float WaterDeathDuration_ = 1;  // seconds from the splash to the end
  float MinSlideTime_ = 0;  // seconds that a slide lasts at least
  Ref<LayerMaskAsset> SlidingLaneChangeMask_;  // what may be in the way of a sidestep while sliding
  float ClimbSpeedFactor_ = 1;  // times the speed ahead, up a wall
  std::vector<Ref<Tag>> GapTags_;  // of holes
  std::vector<Ref<Tag>> VolumetricTags_;  // of what one can stand in
  float EdgeMissForgivenessHeight_ = 0;  // metres by which feet may miss an edge
  float ObstacleMissForgivenessHeight_ = 0;  // metres by which they may miss the top of an obstacle
  float LaneChangeAttackGracePeriod_ = 0.2f;  // seconds after a sidestep in which it still strikes
  RunnerMode::EndOfLaneBehavior EndOfLaneBehavior_ = RunnerMode::EndOfLaneBehavior::Kill;

  mutable TagBitfield gapTagsBitfield_, volumetricTagsBitfield_;
};

}  // namespace Ostrel::Nembra::RunnerMode
