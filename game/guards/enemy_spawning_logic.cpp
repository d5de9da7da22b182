/*
 * Spaces guards along the run by a budget and picks free spawn points for them.
 * TryGetNextSpawnPoint searches the window ahead of the runner, but not before nextSpawnDistance_.
 * After a guard is placed, OnEnemySpawned has to move that distance on by the guard's cost, or the
 * next search could place another one at once. OnRoadChanged and OnDangerRaised adjust the same
 * distance.
 */
#include "game/guards/enemy_spawning_logic.h"

#include <algorithm>

#include "game/guards/enemy_director.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"

namespace Vantor::Enemies {
namespace {

constexpr float SpawnBudgetGranularity = 256;  // metres

float Metres() { return static_cast<float>(IRunnerGameLifetime::CurrentRunMeters()); }

bool KeepsGuardsAway(const TrackSegment& segment) {
  const EnemyExperienceExtension* const own = EnemyExperienceExtension::Of(segment);
  return own && own->EnemyLibrary && own->EnemyLibrary->HasNoEnemies();
}

}  // namespace

EnemySpawningLogic::EnemySpawningLogic(const EnemyDirector& director) : director_(director) { OnRoadChanged(); }

// Taking the larger value means that a new road can delay the next guard but never bring it
// forward.
void EnemySpawningLogic::OnRoadChanged() {
  nextSpawnDistance_ = std::max(nextSpawnDistance_, director_.Difficulty().FirstSpawnDistanceMeters);
}

// ---- number of guards ----

int EnemySpawningLogic::EnemyDensity() const { return GetEnemyDensityFor(director_.DangerLevel()); }

int EnemySpawningLogic::GetEnemyDensityFor(int dangerLevel) const {
  const EnemyDifficultyExtension& difficulty = director_.Difficulty();
  return difficulty.GetBaseBudget(Metres()) + difficulty.GetEnemySettings(dangerLevel).EnemyBudget256;
}

float EnemySpawningLogic::DensityMultiplier(const TrackSegment& segment) const {
  const auto& multipliers = director_.Settings().SpawnDensityMultipliers;
  if (!segment.Blueprint || multipliers.empty()) return 1;
  const TrackBlueprintTemplate& stretch = *segment.Blueprint->Template;
  // The narrower end of the stretch decides. With 3 multipliers, 2 lanes use index 1, and 5 lanes
  // use the last one, index 2.
  const int lanes = std::min(stretch.StartingLaneCount(), stretch.EndingLaneCount());
  return lanes < 1 ? 1 : multipliers[std::min<std::size_t>(lanes, multipliers.size()) - 1];
}

void EnemySpawningLogic::OnEnemySpawned(int cost, const TrackSegment& segment) {
  const int density = EnemyDensity();
  if (density == 0) return;
  const float room = SpawnBudgetGranularity / static_cast<float>(std::max(density, 1));
  // Counts from the runner if the planned distance already lies behind. With a density of 8 and a
  // cost of 2, the next guard comes 256 / 8 * 2 = 64 metres later, or 32 with a multiplier of 2.
  nextSpawnDistance_ =
      std::max(nextSpawnDistance_, Metres()) + room * static_cast<float>(cost) / DensityMultiplier(segment);
}

void EnemySpawningLogic::OnDangerRaised() {
  // Before the first spawn distance of the road is passed, that distance stays in force.
  if (director_.Difficulty().FirstSpawnDistanceMeters < Metres()) {
    nextSpawnDistance_ = Metres() + director_.Settings().MaxDistanceAheadToInstantiate;
  }
}

// ---- spawn points ----

std::shared_ptr<SpawnPoint> EnemySpawningLogic::TryGetNextSpawnPoint(IRandomNumberGenerator& random) {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  if (!run || run->GetCurrentRunMeters() < 1 || EnemyDensity() == 0) return nullptr;
  const float nearest = std::max(nextSpawnDistance_, Metres() + director_.Settings().MinDistanceAheadToInstantiate);
  const float farthest = Metres() + director_.Settings().MaxDistanceAheadToInstantiate;
  // No guard is due yet: with the next one at 300 metres, the runner at 150 and a maximum of 100
  // ahead, the window ends at 250.
  if (nearest > farthest) return nullptr;
  return FindPointFrom(run->GetCurrentTrackSegment(), nearest, farthest, random);
}

// Looks at this stretch first and then follows each continuation in depth, returning the first
// point found. A stretch that is too sparse or kept free of guards is passed over, but those after
// it are still searched.
std::shared_ptr<SpawnPoint> EnemySpawningLogic::FindPointFrom(const Ref<TrackSegment>& segment, float nearest,
                                                              float farthest, IRandomNumberGenerator& random) {
  if (!segment) return nullptr;
  // More than usual, because some guards run towards the runner.
  constexpr float SecondsAhead = EnemyGameplayManager::SecondsToReact + 0.4f;
  // All levels of the recursion share this list, so a stretch must finish with it before the
  // search goes on.
  usable_.clear();
  for (const std::shared_ptr<SpawnPoint>& point : director_.GetAllSpawnPoints()) {
    if (point->Segment != segment || point->Occupied) continue;
    const float at = director_.RunMetersOf(point->Position);
    if (at < nearest || at > farthest) continue;
    if (director_.IsFarEnough(point->Position, SecondsAhead)) usable_.push_back(&point);
  }
  if (std::ssize(usable_) > TooFew && !KeepsGuardsAway(*segment)) {
    return *usable_[random.ValueFrom0To(static_cast<int>(usable_.size()))];
  }
  for (const Ref<TrackSegment>& next : segment->NextSegments()) {
    if (auto found = FindPointFrom(next, nearest, farthest, random)) return found;
  }
  return nullptr;
}

}  // namespace Vantor::Enemies
