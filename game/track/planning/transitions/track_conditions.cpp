/*
 * Computes the values on which transitions depend and describes the fields of several conditions.
 * A reading fetches its service through a helper that logs an error if it is absent, then returns
 * a number taken from it or a difference of two. An empty optional means that there is no value,
 * which keeps a missing service apart from a real 0. Conditions without a threshold answer yes or
 * no in Resolve instead.
 */
#include "game/track/planning/transitions/track_conditions.h"

#include <algorithm>

#include "engine/log/log.h"
#include "framework/objects/service_locator.h"
#include "framework/random/system_random.h"
#include "game/runner/runner_pawn_interface.h"
#include "game/runner/score_keeper.h"
#include "game/track/experiences/base_experience.h"
#include "game/track/track_system_game_state_provider.h"

namespace Ostrel::Nembra::RunnerMode {

namespace {

// Exists is asked before Current, and Contains before Resolve, so neither is called without its
// object. The name serves the error message alone; the lookup goes by type. The caller gets a
// borrowed pointer or null.
template <class T>
T* FindService(const char* name) {
  if (ServiceLocator::Exists() && ServiceLocator::Current().Contains<T>())
    return &ServiceLocator::Current().Resolve<T>();
  LogError(std::string(name) + " has not been registered as a service");
  return nullptr;
}
const TrackContext* Context() { return FindService<TrackContext>("TrackOrchestrator.TrackContext"); }
const IRunnerPawn* Runner() { return FindService<IRunnerPawn>("IRunnerPawn"); }
const ScoreKeeper* Score() { return FindService<ScoreKeeper>("ScoreKeeper"); }

// Does not insert a missing key, unlike operator[]. Null leaves it to the caller what an unused
// asset means: the start of the road, the end of the starting area, or 0 uses. The pointer leads
// into the map, so use it at once.
template <class Map, class Key>
const typename Map::mapped_type* Find(const Map& map, const Key& key) {
  const auto found = map.find(key);
  return found == map.end() ? nullptr : &found->second;
}

template <class Asset>
std::string NameOr(const Ref<Asset>& asset, const char* otherwise = "N/A") {
  return asset ? asset->Name() : otherwise;
}

}  // namespace

// ---- without a threshold ----

void DifficultyCondition::Describe(TypeBuilder<DifficultyCondition>& type) {
  type.Field("DifficultyIs", &DifficultyCondition::DifficultyIs_);
}
bool DifficultyCondition::Resolve() {
  const TrackContext* const context = Context();
  // An empty list matches no difficulty, so the condition is then false.
  return context &&
         std::ranges::any_of(DifficultyIs_, [&](const auto& tag) { return Tag::TagEquals(tag, context->Difficulty); });
}
std::string DifficultyCondition::GetDisplayName() const {
  return std::string("CurrentDifficulty == ") + (DifficultyIs_.empty() ? "NA" : "Difficulties");
}

void RandomPercentChanceCondition::Describe(TypeBuilder<RandomPercentChanceCondition>& type) {
  type.Field("Chances", &RandomPercentChanceCondition::Chances_);
}
bool RandomPercentChanceCondition::Resolve() {
  const TrackContext* const context = Context();
  // Each call draws a new number, so asking twice can give two answers and moves the context's
  // generator on. With Chances_ at 0.25 a draw of 0.2 holds and one of 0.25 does not.
  return context && context->Random && context->Random->ValueBetween0And1() < Chances_;
}
std::string RandomPercentChanceCondition::GetDisplayName() const {
  // The cast cuts off the fraction: 0.125 is shown as 12.
  return Format("{0} % Chances", static_cast<int>(Chances_ * 100));
}

void HasPerksCondition::Describe(TypeBuilder<HasPerksCondition>& type) {
  type.Field("Perks", &HasPerksCondition::Perks_).Field("HasToMatchAll", &HasPerksCondition::HasToMatchAll_);
}
bool HasPerksCondition::Resolve() {
  const IRunnerPawn* const runner = Runner();
  const ActivePowers* const powers = runner ? runner->ActivePowers() : nullptr;
  // No runner and a runner without powers end alike in false, before the list is read.
  if (!powers) return false;
  const auto isActive = [&](int id) { return powers->GetActivePowerByID(id) != nullptr; };
  return HasToMatchAll_ ? std::ranges::all_of(Perks_, isActive) : std::ranges::any_of(Perks_, isActive);
}

// ---- since something was used ----

void DistanceSinceExperienceUsedCondition::Describe(TypeBuilder<DistanceSinceExperienceUsedCondition>& type) {
  DescribeAs(type, "Distance").Field("Experience", &DistanceSinceExperienceUsedCondition::Experience_);
}
std::optional<float> DistanceSinceExperienceUsedCondition::LiveValue() const {
  const TrackContext* const context = Context();
  if (!context) return {};
  const float* const end = Find(context->DistanceToUsedExperiences, Ref<const BaseExperience>(Experience_));
  // The map holds a position on the road, not a length. An experience recorded at 120 m gives 80
  // when the place at 200 m is planned; one that was never used gives the full 200.
  return context->DistanceFromStart - (end ? *end : 0);
}
std::string DistanceSinceExperienceUsedCondition::Subject() const { return "distanceSince" + NameOr(Experience_); }

void DistanceSinceTagUsedCondition::Describe(TypeBuilder<DistanceSinceTagUsedCondition>& type) {
  DescribeAs(type, "Distance").Field("Tag", &DistanceSinceTagUsedCondition::Tag_);
}
std::optional<float> DistanceSinceTagUsedCondition::LiveValue() const {
  const TrackContext* const context = Context();
  if (!context) return {};
  const float* const end = Find(context->DistanceToUsedTags, Tag_);
  return context->DistanceFromStart - (end ? *end : 0);
}
std::string DistanceSinceTagUsedCondition::Subject() const { return "distanceSince" + NameOr(Tag_); }

void DistanceSinceSequenceUsedCondition::Describe(TypeBuilder<DistanceSinceSequenceUsedCondition>& type) {
  DescribeAs(type, "Distance").Field("Sequence", &DistanceSinceSequenceUsedCondition::Sequence_);
}
std::optional<float> DistanceSinceSequenceUsedCondition::LiveValue() const {
  const TrackContext* const context = Context();
  if (!context) return {};
  const auto* const usage = Find(context->UsedExperienceInstigatorData, Sequence_);
  // distanceSinceLastUse is subtracted as a position from the start of the road, despite its name.
  // The fallback differs from that of experiences and tags: it leaves out the starting area.
  return usage ? context->DistanceFromStart - usage->distanceSinceLastUse : context->DistanceFromStartingAreaEnd;
}
std::string DistanceSinceSequenceUsedCondition::Subject() const { return "DistanceSince " + NameOr(Sequence_); }

void SequenceNumberOfUseCondition::Describe(TypeBuilder<SequenceNumberOfUseCondition>& type) {
  DescribeAs(type, "NumberOfUse").Field("Sequence", &SequenceNumberOfUseCondition::Sequence_);
}
std::optional<int> SequenceNumberOfUseCondition::LiveValue() const {
  const TrackContext* const context = Context();
  if (!context) return {};
  const auto* const usage = Find(context->UsedExperienceInstigatorData, Sequence_);
  // A sequence without an entry has a true count of 0, whereas a missing context gives no count.
  return usage ? usage->NumberOfUse : 0;
}
std::string SequenceNumberOfUseCondition::Subject() const { return NameOr(Sequence_) + " used"; }

// ---- since the last of a kind ----

std::optional<float> DistanceSinceLastJunctionCondition::LiveValue() const {
  const TrackContext* const context = Context();
  if (!context) return {};
  // Both numbers count from the end of the starting area. Taking DistanceFromStart here would add
  // the length of that area to the result.
  return context->DistanceFromStartingAreaEnd - context->DistanceToLastJunction;
}
std::optional<float> DistanceSinceLastTransitionCondition::LiveValue() const {
  const TrackContext* const context = Context();
  if (!context) return {};
  return context->DistanceFromStartingAreaEnd - context->DistanceToLastTransition;
}
std::optional<float> DistanceSinceLastPowerCondition::LiveValue() const {
  const TrackContext* const context = Context();
  if (!context) return {};
  // Passed on as it stands, without the subtraction that the two readings above need.
  return context->DistanceToLastPowerPickupSegment;
}
std::optional<float> TimeSinceLastTransitionCondition::LiveValue() const {
  const TrackContext* const context = Context();
  if (!context) return {};
  // The second service is asked for only once the context is there, so a call logs one error at
  // most.
  const auto* const run = FindService<IRunStatsProvider>("IRunStatsProvider");
  if (!run) return {};
  return static_cast<float>(run->TimeSinceStartOfRun().TotalSeconds()) - context->TimeOfLastTransition;
}

// ---- of the runner ----

std::optional<float> TotalDistanceRanCondition::LiveValue() const {
  const IRunnerPawn* const runner = Runner();
  // No pawn gives no value, which differs from a runner who has run 0 m.
  if (!runner) return {};
  return runner->TotalDistanceRan();
}
std::optional<float> RunnerElevationCondition::LiveValue() const {
  const IRunnerPawn* const runner = Runner();
  if (!runner) return {};
  return runner->GroundInfo().HitLocation.y;
}
std::optional<int> RunnerHealthCondition::LiveValue() const {
  const IRunnerPawn* const runner = Runner();
  if (!runner) return {};
  return runner->Health().HitPointsRemaining();
}
std::optional<int> ScoreCondition::LiveValue() const {
  const ScoreKeeper* const score = Score();
  // A score of 0 is a value; only a missing keeper gives none.
  if (!score) return {};
  return score->CurrentScore;
}
std::optional<float> ScoreMultiplierCondition::LiveValue() const {
  const ScoreKeeper* const score = Score();
  if (!score) return {};
  return score->PlayerScoreMultiplier();
}

}  // namespace Ostrel::Nembra::RunnerMode
