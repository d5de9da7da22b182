/*
 * Gives the runner settings their described fields, a way to build them in code, and the lookups
 * that take more than reading a field. Values come either through the names in Describe or from
 * CreateInstance, and are then read through the getters in the header. The tag getters pass their
 * list and a mutable cache to BitfieldOf, which fills the cache at the first request, so the tag
 * lists must be complete before that.
 */
#include "game/runner/runner_pawn_settings.h"

#include <utility>

namespace Ostrel::Nembra::RunnerMode {

EnumNames<EndOfLaneBehavior> NamesOf(EndOfLaneBehavior) {
  // The table is static, so it outlasts the call even if the result only refers to it. A new
  // behaviour needs its own pair here to have a name.
  static constexpr std::pair<std::string_view, EndOfLaneBehavior> names[] = {{"Kill", EndOfLaneBehavior::Kill},
                                                                             {"Loop", EndOfLaneBehavior::Loop}};
  return names;
}

void RunnerPawnSettings::Describe(TypeBuilder<RunnerPawnSettings>& type) {
  type.Base<ModifiableOperationsProvider>()
      .Field("PoisonDamageSettings", &RunnerPawnSettings::PoisonDamageSettings_)
      .Field("WaterDeathDuration", &RunnerPawnSettings::WaterDeathDuration_)
      .Field("MinSlideTime", &RunnerPawnSettings::MinSlideTime_)
      .Field("SlidingLaneChangeMask", &RunnerPawnSettings::SlidingLaneChangeMask_)
      .Field("ClimbSpeedFactor", &RunnerPawnSettings::ClimbSpeedFactor_)
      .Field("GapTags", &RunnerPawnSettings::GapTags_)
      .Field("VolumetricTags", &RunnerPawnSettings::VolumetricTags_)
      .Field("EdgeMissForgivenessHeight", &RunnerPawnSettings::EdgeMissForgivenessHeight_)
      .Field("ObstacleMissForgivenessHeight", &RunnerPawnSettings::ObstacleMissForgivenessHeight_)
      .Field("LaneChangeAttackGracePeriod", &RunnerPawnSettings::LaneChangeAttackGracePeriod_)
      .Field("EndOfLaneBehavior", &RunnerPawnSettings::EndOfLaneBehavior_)
      .Field("DamageMeterFillPerSecond", &RunnerPawnSettings::DamageMeterFillPerSecond_)
      .Field("DamageMeterFillDelay", &RunnerPawnSettings::DamageMeterFillDelay_)
      .Field("QueueLaneChangeThreshold", &RunnerPawnSettings::QueueLaneChangeThreshold_)
      .Field("GapMissForgivenessDistance", &RunnerPawnSettings::GapMissForgivenessDistance_)
      .Field("StartingHitPoints", &RunnerPawnSettings::StartingHitPoints);
}

Owned<RunnerPawnSettings> RunnerPawnSettings::CreateInstance(float minSlideTime, int /*startingHitPoints*/,
                                                             float damageMeterFillPerSecond, float damageMeterFillDelay,
                                                             RunnerMode::EndOfLaneBehavior endOfLaneBehavior,
                                                             Ref<LayerMaskAsset> slidingLaneChangeMask,
                                                             float queueLaneChangeThreshold) {
  auto settings = Make<RunnerPawnSettings>();
  settings->MinSlideTime_ = minSlideTime;
  settings->EndOfLaneBehavior_ = endOfLaneBehavior;
  // Null is allowed here, since SlidingLaneChangeMaskValue has an answer for it.
  settings->SlidingLaneChangeMask_ = slidingLaneChangeMask;
  settings->DamageMeterFillPerSecond_ = damageMeterFillPerSecond;
  settings->DamageMeterFillDelay_ = damageMeterFillDelay;
  settings->QueueLaneChangeThreshold_ = queueLaneChangeThreshold;
  return settings;
}

LayerMask RunnerPawnSettings::SlidingLaneChangeMaskValue() const {
  // The asset is asked on each call and nothing is cached, unlike the tag bitfields.
  return SlidingLaneChangeMask_ ? SlidingLaneChangeMask_->GetCombinedMask() : AllLayers;
}

const TagBitfield& RunnerPawnSettings::BitfieldOf(const std::vector<Ref<Tag>>& tags, TagBitfield& cache) {
  // The exchange returns the old flag and leaves it true, so the first call builds the bits from
  // the tags and later calls return them as they are. Tags added to the list afterwards are not
  // seen while the flag stays true. The result refers to the cache inside the settings object, so
  // it must not outlive that object.
  if (!std::exchange(cache.DataIsValid, true)) cache.ReinitializeData(tags);
  return cache;
}

}  // namespace Ostrel::Nembra::RunnerMode
