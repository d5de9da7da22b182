#include "game/runner/revive/safe_ground_search_utility.h"

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "framework/debug/debug_visualizer.h"
#include "game/runner/runner_pawn.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

constexpr float Step = 2;  // metres between two places that are checked
constexpr float SecondsDrawn = 5;
constexpr int PlacesToRunUp = 5;  // safe places in a row, so that the runner can start in peace

struct Place {
  Vec3 Position;
  bool IsSafe = false, HasGround = false;
};

bool HasGround(Vec3 place, LayerMask ground) {
  return static_cast<bool>(RayCast(place + Up, -Up, 1.5f, ground, Triggers::Ignore).Collider);
}

bool IsSafe(Vec3 place, Vec3 ahead, LayerMask ground, LayerMask hazards) {
  std::array<ColliderRef, 1> found;
  const Vec3 aside = Cross(Up, ahead);
  if (!OverlapBox(place + Up * 1.6f, Vec3(1.5f), LookRotation(ahead), found, hazards).empty()) return false;
  return std::ranges::all_of(std::array{ahead, -ahead, aside, -aside},
                             [&](Vec3 way) { return HasGround(place + way, ground); });
}

// Prefers a longer safe stretch, up to PlacesToRunUp, then more road without a hole, up to `withoutHoles`, then the
// nearer place.
const Place* Best(const std::vector<Place>& places, std::size_t first, std::size_t last, float withoutHoles) {
  const int enoughGround = CeilToInt(withoutHoles / Step);
  const Place* best = nullptr;
  std::pair<int, int> most;
  int safeInARow = 0, groundInARow = 0;
  for (std::size_t i = places.size(); i-- > first;) {
    safeInARow = places[i].IsSafe ? safeInARow + 1 : 0;
    groundInARow = places[i].HasGround ? groundInARow + 1 : 0;
    const std::pair found(std::min(safeInARow, PlacesToRunUp), std::min(groundInARow, enoughGround));
    if (i >= last || safeInARow == 0 || found < most) continue;
    most = found;
    best = &places[i];
  }
  return best;
}

}  // namespace

Vec3 SafeGroundSearchUtility::FindSafeReviveLocation(const RunnerPawn& runner) {
  const std::unique_ptr<ITrackLaneFollower> lane = runner.TrackLaneFollower()->Copy();
  if (!lane->CanChangeToConnectedLane()) lane->MoveToStart();  // a corner was missed: the way on begins before it
  const auto turnsSoon = [&] {
    return lane->GetDistanceToTurn(LaneChangeDirection::Left) || lane->GetDistanceToTurn(LaneChangeDirection::Right);
  };
  const ReviveSettings& settings = *runner.ReviveSettings;
  const LayerMask ground = runner.Motor().Settings().GroundHitMaskValue();
  const LayerMask hazards = settings.HazardMask ? settings.HazardMask->GetCombinedMask() : AllLayers;
  const float end = settings.MaxSearchDistance + settings.MetresWithoutHoles;
  Vec3 ahead = lane->Tangent();
  std::vector<Place> places;
  for (float distance = Step; distance <= end; distance += Step) {
    const Vec3 place = lane->TravelRoundCorners(Step), before = std::exchange(ahead, lane->Tangent());
    const bool isStraight = Dot(before, ahead) > 0.999f;  // in a bend the player cannot see the road ahead
    const bool isSafe = isStraight && !turnsSoon() && IsSafe(place, ahead, ground, hazards);
    places.push_back({place, isSafe, HasGround(place, ground)});
    if (settings.DrawRespawnPoints) {
      constexpr Colour Safe(0, 1, 1, 1), Unsafe(1, 0, 0, 1);
      DebugVisualizer::Instance().DrawLine(place, place + Up, isSafe ? Safe : Unsafe, SecondsDrawn);
    }
  }
  const auto first = static_cast<std::size_t>(std::max(0, CeilToInt(settings.MinSearchDistance / Step) - 1));
  const auto last = static_cast<std::size_t>(settings.MaxSearchDistance / Step);
  if (const Place* const best = Best(places, first, last, settings.MetresWithoutHoles)) return best->Position;
  LogError("[RunnerPawn] no safe revive points found using any method, this should not happen", &runner);
  return runner.Position();
}

}  // namespace Ostrel::Nembra::RunnerMode
