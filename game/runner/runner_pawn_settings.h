#pragma once
#include "framework/tags/layer_mask_asset.h"
#include "framework/tags/tag_bitfield.h"
#include "game/powers/modifiable_operations.h"
#include "game/runner/hurt/poison_damage_settings.h"

namespace Ostrel::Nembra::RunnerMode {

enum class EndOfLaneBehavior {
  Kill,
  Loop  // puts the runner back to the lane's start, for test scenes
};
EnumNames<EndOfLaneBehavior> NamesOf(EndOfLaneBehavior);

class IRunnerPawnSettings {};  // marks the settings of any runner

// Damage, slides and forgiveness of a runner, before powers. RunnerMotorSettings has his speeds and jumps.
class RunnerPawnSettings final : public ModifiableOperationsProvider, public IRunnerPawnSettings {
 public:
  static void Describe(TypeBuilder<RunnerPawnSettings>& type);
  // For runners without a settings file; all other fields have their defaults, StartingHitPoints too.
  static Owned<RunnerPawnSettings> CreateInstance(float minSlideTime, int startingHitPoints,
                                                  float damageMeterFillPerSecond, float damageMeterFillDelay,
                                                  RunnerMode::EndOfLaneBehavior endOfLaneBehavior,
                                                  Ref<LayerMaskAsset> slidingLaneChangeMask,
                                                  float queueLaneChangeThreshold);

  // Settings files may have these values, but the runner does not use them.
  float DamageMeterFillPerSecond() const { return DamageMeterFillPerSecond_; }
  float DamageMeterFillDelay() const { return DamageMeterFillDelay_; }
  float QueueLaneChangeThreshold() const { return QueueLaneChangeThreshold_; }
  float GapMissForgivenessDistance() const { return GapMissForgivenessDistance_; }
  int StartingHitPoints = 0;

  const Ref<RunnerMode::PoisonDamageSettings>& PoisonDamageSettings() const { return PoisonDamageSettings_; }
  float WaterDeathDuration() const { return WaterDeathDuration_; }
  float MinSlideTime() const { return MinSlideTime_; }
  LayerMask SlidingLaneChangeMaskValue() const;  // all layers if no asset is set
  float ClimbSpeedFactor() const { return ClimbSpeedFactor_; }
  const std::vector<Ref<Tag>>& GapTags() const { return GapTags_; }
  const TagBitfield& GapTagsBitfield() const { return BitfieldOf(GapTags_, gapTagsBitfield_); }
  const TagBitfield& VolumetricTagsBitfield() const { return BitfieldOf(VolumetricTags_, volumetricTagsBitfield_); }
  float EdgeMissForgivenessHeight() const { return EdgeMissForgivenessHeight_; }
  float ObstacleMissForgivenessHeight() const { return ObstacleMissForgivenessHeight_; }
  float LaneChangeAttackGracePeriod() const { return LaneChangeAttackGracePeriod_; }
  RunnerMode::EndOfLaneBehavior EndOfLaneBehavior() const { return EndOfLaneBehavior_; }

 private:
  static const TagBitfield& BitfieldOf(const std::vector<Ref<Tag>>& tags, TagBitfield& cache);

  Ref<RunnerMode::PoisonDamageSettings> PoisonDamageSettings_;  // also has the settings for fire and ice
  float WaterDeathDuration_ = 1;  // seconds from the splash to the result
  float MinSlideTime_ = 0;  // seconds that a slide lasts at least
  Ref<LayerMaskAsset> SlidingLaneChangeMask_;  // layers that block a lane change while sliding
  float ClimbSpeedFactor_ = 1;  // speed while climbing a wall, as a multiple of ForwardSpeed
  std::vector<Ref<Tag>> GapTags_;  // tags of holes
  std::vector<Ref<Tag>> VolumetricTags_;  // tags of zones that the runner passes through, such as puddles
  float EdgeMissForgivenessHeight_ = 0;  // metres by which the feet may miss an edge and still land
  float ObstacleMissForgivenessHeight_ = 0;  // metres by which a jump may miss the top of an obstacle and still land
  float LaneChangeAttackGracePeriod_ = 0.2f;  // seconds after a lane change in which a touch still counts as a strike
  RunnerMode::EndOfLaneBehavior EndOfLaneBehavior_ = RunnerMode::EndOfLaneBehavior::Kill;
  float DamageMeterFillPerSecond_ = 0, DamageMeterFillDelay_ = 0;
  float QueueLaneChangeThreshold_ = 0;
  float GapMissForgivenessDistance_ = 0;  // metres

  mutable TagBitfield gapTagsBitfield_, volumetricTagsBitfield_;
};

}  // namespace Ostrel::Nembra::RunnerMode
