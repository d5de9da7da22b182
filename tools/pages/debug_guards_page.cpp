/*
 * Explains to a developer why guards do or do not appear on the track during a run. It reads the
 * current EnemyDirector for danger, budget, distances and latest spawns, and asks WhyNoGuard about
 * the stretches ahead. Only the danger row writes back. The page needs both a run and a director.
 */
#include <algorithm>

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/guards/enemy_director.h"
#include "game/guards/enemy_gameplay_settings.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/track/blueprints/track_segment.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

using Enemies::EnemyDirector;

// Why a stretch has no guard: checks the EnemyDirector's conditions in the same order.
static std::string WhyNoGuard(const TrackSegment& stretch, const EnemyDirector& guards) {
  const auto* const own = Enemies::EnemyExperienceExtension::Of(stretch);
  if (own && own->EnemyLibrary && own->EnemyLibrary->HasNoEnemies()) return "keeps guards away";
  int taken = 0, tooNear = 0, free = 0;
  for (const auto& place : guards.GetAllSpawnPoints()) {
    if (place->Segment.Get() != &stretch) continue;
    // Each place counts once, and occupied wins over distance. One occupied, one near and one far
    // place give 1 taken, 1 seen too late, 1 free.
    ++(place->Occupied ? taken : guards.IsFarEnough(place->Position) ? free : tooNear);
  }
  if (taken + tooNear + free == 0) return "no place for one";
  std::vector<std::string> why;
  for (const auto& [count, what] : std::initializer_list<std::pair<int, const char*>>{
           {taken, "taken"}, {tooNear, "seen too late"}, {free, "free"}}) {
    if (count) why.push_back(Format("{0} {1}", count, what));
  }
  // Follows the counts, so that the reader sees which number fell short.
  if (free <= Enemies::EnemySpawningLogic::TooFew) why.push_back("too few");
  return Join(why, ", ");
}

static void ShowGuards(DebugRows& rows) {
  const EnemyDirector& guards = *EnemyDirector::Current();
  rows.Value(
      "Danger", {0, static_cast<float>(guards.MaxDangerLevel()), 1},
      [&guards] { return static_cast<float>(guards.DangerLevel()); },
      [](float level) { EnemyDirector::SetDangerLevelTo(static_cast<int>(level)); });
  rows.Fact("Budget", [&guards] { return Format("{0} points a 256 m", guards.Spawning().EnemyDensity()); });
  const int metres = IRunnerGameLifetime::CurrentRunMeters();
  rows.Fact("Run so far", Format("{0} m", metres));
  rows.Fact("Nobody new before", Format("{0:0} m", guards.Spawning().NextSpawnDistance()));
  rows.Fact("They are put", Format("{0:0} to {1:0} m ahead", guards.Settings().MinDistanceAheadToInstantiate,
                                   guards.Settings().MaxDistanceAheadToInstantiate));
  rows.Section("Why nobody stands there");
  int ahead = 0;
  // Walks at most 12 stretches, the runner's own included, and takes the first branch at a fork.
  // The walk ends early where no next stretch exists yet.
  for (Ref<TrackSegment> stretch = IRunnerGameLifetime::ActiveInstance()->GetCurrentTrackSegment();
       stretch && ahead < 12; ++ahead) {
    rows.Fact(RunnerGameLifetime::GetSegmentNameFromTrackSegment(stretch.Get()), WhyNoGuard(*stretch, guards));
    stretch = stretch->NextSegments().empty() ? nullptr : stretch->NextSegments()[0];
  }
  rows.Section("Who came last");
  // Negative positions count from the end: -1 is the latest, so the newest guard heads the list.
  for (int i = 1; i <= std::min(guards.LastSpawned().Count(), 12); ++i) {
    const auto last = guards.LastSpawned().Get(-i);
    rows.Fact(last.InfoText, Format("{0} m", last.TrackPositionMeters));
  }
}

const DebugPage DebugGuardsPage{"Guards", &ShowGuards, [] { return IsInRun() && EnemyDirector::Current(); }};

}  // namespace Vantor::Tools
