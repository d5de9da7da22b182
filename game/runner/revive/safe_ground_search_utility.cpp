#include "game/runner/revive/safe_ground_search_utility.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/log/log.h"
#include "framework/debug/debug_visualizer.h"
#include "game/runner/runner_pawn.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

constexpr float Step = 2;  // metres from one place to the next that is looked at
constexpr float SecondsDrawn = 5;
constexpr int PlacesToRunUp = 5;  // safe ones in a row: who gets up needs a moment

bool IsSafe(Vec3 place, Vec3 ahead, LayerMask ground, LayerMask hazards) {
  std::array<ColliderRef, 1> found;
  const Vec3 aside = Cross(Up, ahead);
  if (!OverlapBox(place + Up * 1.6f, Vec3(1.5f), LookRotation(ahead), found, hazards).empty()) return false;
  return std::ranges::all_of(std::array{ahead, -ahead, aside, -aside}, [&](Vec3 way) {
    return static_cast<bool>(RayCast(place + way + Up, -Up, 1.5f, ground, Triggers::Ignore).Collider);
  });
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
  Vec3 first = lane->Position(), best = runner.Position();  // a short safe stretch is better than none
  Vec3 ahead = lane->Tangent();
  int safeInARow = 0, mostInARow = 0;
  for (float distance = Step; distance <= settings.MaxSearchDistance; distance += Step) {
    const Vec3 place = lane->TravelRoundCorners(Step), before = std::exchange(ahead, lane->Tangent());
    if (distance < settings.MinSearchDistance) continue;
    const bool isStraight = Dot(before, ahead) > 0.999f;  // in a bend nobody sees where the way goes on
    const bool isSafe = isStraight && !turnsSoon() && IsSafe(place, ahead, ground, hazards);
    if (settings.DrawRespawnPoints) {
      constexpr Colour Safe(0, 1, 1, 1), Unsafe(1, 0, 0, 1);
      DebugVisualizer::Instance().DrawLine(place, place + Up, isSafe ? Safe : Unsafe, SecondsDrawn);
    }
    if (!isSafe) {
      safeInARow = 0;
      continue;
    }
    if (safeInARow++ == 0) first = place;
    if (safeInARow == PlacesToRunUp) return first;
    if (safeInARow <= mostInARow) continue;
    mostInARow = safeInARow;
    best = first;
  }
  if (mostInARow == 0) {
    LogError("[RunnerPawn] no safe revive points found using any method, this should not happen", &runner);
  }
  return best;
}

}  // namespace Ostrel::Nembra::RunnerMode
