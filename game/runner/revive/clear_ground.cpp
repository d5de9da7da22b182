#include "game/runner/revive/clear_ground.h"

#include <algorithm>
#include <array>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "game/runner/runner_pawn.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/lanes/track_lane_follower_2.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

constexpr float Step = 2;  // metres between two places that are checked
constexpr float MetresWithoutHoles = 45;  // desired behind the place, so that the player has time to look
constexpr int PlacesToRunUp = 5;  // safe places in a row, so that the runner can start in peace
constexpr float RoomToChoose = 20;  // metres before a fork, so that the player can still follow its signs

struct Place {
  Vec3 Position;
  bool IsSafe = false, HasGround = false, LeavesChoice = true;
};

float MetresPast(const TrackSegment& fork, Vec3 place) {
  return Dot(place - fork.Owner().Position(), fork.Owner().Rotation() * Forward);
}

// The next fork, or null. On a fork the way is chosen already.
const TrackSegment* ForkAfter(const TrackSegment* stretch) {
  for (int stretches = 0; stretches < 3 && stretch && stretch->NextSegments().size() == 1; ++stretches) {
    stretch = stretch->NextSegments()[0].Get();
    if (stretch && stretch->NextSegments().size() > 1) return stretch;
  }
  return nullptr;
}

// At the runner, or farther back if he would get up too late to choose a way. Stays on his stretch, because the road
// behind it is being removed.
std::unique_ptr<ITrackLaneFollower> StartOfSearch(const RunnerPawn& runner, const TrackSegment* fork) {
  constexpr float Spare = 10;  // metres with places from which the player can choose
  std::unique_ptr<ITrackLaneFollower> lane = runner.TrackLaneFollower()->Copy();
  if (!lane->CanChangeToConnectedLane()) lane->MoveToStart();  // a corner was missed: the way on begins before it
  auto* const road = dynamic_cast<TrackLaneFollower2*>(lane.get());
  if (!fork || !road) return lane;
  const float late =
      MetresPast(*fork, lane->Position()) + runner.ReviveSettings->MinSearchDistance + Spare + RoomToChoose;
  if (late > 0) road->ChangeToLaneClosestTo(lane->Position() - fork->Owner().Rotation() * Forward * late);
  return lane;
}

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

// Prefers places that leave the choice of a way and room for a whole run-up, then a longer safe stretch, up to
// PlacesToRunUp, then more road without a hole, up to MetresWithoutHoles, then the nearer place.
const Place* Best(const std::vector<Place>& places, std::size_t first, std::size_t last) {
  const int enoughGround = CeilToInt(MetresWithoutHoles / Step);
  const Place* best = nullptr;
  std::tuple<bool, int, int> most;
  int safeInARow = 0, groundInARow = 0;
  for (std::size_t i = places.size(); i-- > first;) {
    safeInARow = places[i].IsSafe ? safeInARow + 1 : 0;
    groundInARow = places[i].HasGround ? groundInARow + 1 : 0;
    const std::tuple found(places[i].LeavesChoice && safeInARow >= PlacesToRunUp, std::min(safeInARow, PlacesToRunUp),
                           std::min(groundInARow, enoughGround));
    if (i >= last || safeInARow == 0 || found < most) continue;
    most = found;
    best = &places[i];
  }
  return best;
}

}  // namespace

Vec3 FindClearGround(const RunnerPawn& runner) {
  const TrackSegment* const fork = ForkAfter(runner.GetCurrentTrackSegment().Get());
  const std::unique_ptr<ITrackLaneFollower> lane = StartOfSearch(runner, fork);
  const auto turnsSoon = [&] {
    return lane->GetDistanceToTurn(LaneChangeDirection::Left) || lane->GetDistanceToTurn(LaneChangeDirection::Right);
  };
  const ReviveSettings& settings = *runner.ReviveSettings;
  const LayerMask ground = runner.Motor().Settings().GroundHitMaskValue();
  const LayerMask hazards = settings.HazardMask->GetCombinedMask();
  const float end = settings.MaxSearchDistance + MetresWithoutHoles;
  Vec3 ahead = lane->Tangent();
  std::vector<Place> places;
  for (float distance = Step; distance <= end && (turnsSoon() || lane->LeadsOn(Step)); distance += Step) {
    const Vec3 place = lane->TravelRoundCorners(Step), before = std::exchange(ahead, lane->Tangent());
    const bool isStraight = Dot(before, ahead) > 0.999f;  // in a bend the player cannot see the road ahead
    const bool isSafe = isStraight && !turnsSoon() && IsSafe(place, ahead, ground, hazards);
    const bool leavesChoice = !fork || MetresPast(*fork, place) <= -RoomToChoose;
    places.push_back({place, isSafe, HasGround(place, ground), leavesChoice});
  }
  const auto first = static_cast<std::size_t>(std::max(0, CeilToInt(settings.MinSearchDistance / Step) - 1));
  const auto last = static_cast<std::size_t>(settings.MaxSearchDistance / Step);
  if (const Place* const best = Best(places, first, last)) return best->Position;
  LogError("[RunnerPawn] no safe revive points found using any method, this should not happen", &runner);
  return runner.Position();
}

}  // namespace Ostrel::Nembra::RunnerMode
