/*
 * Lets a simulated player run along built roads and checks what powers do to the obstacles and to
 * the runner's health. Both tests steer frame by frame until the runner is at a fitting place,
 * activate powers there, and then let frames pass without player.Think(), so nobody steers while
 * the result is measured. The first looks again at the obstacles that stood ahead, the second
 * counts the choices after which hit points were lost.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "game/guards/moves/road_probe.h"
#include "game/powers/active_powers.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"
#include "track/building/built_road.h"
#include "track/player/road_player.h"

namespace Vantor {
namespace {

// Obstacles up to that many metres ahead that can be broken, without those behind a bend.
std::vector<Ref<Obstacle>> ObstaclesAhead(const RunnerPawnExtension& runner, float metres) {
  std::vector<Ref<Obstacle>> found;
  for (Obstacle* const obstacle : scenes->FindAll<Obstacle>()) {
    const Vec3 way = obstacle->Owner().Position() - runner.Position();
    if (!DestroyObstacleHelper::IsDestructibleObstacle(*obstacle) || Length(way) > metres) continue;
    // Only the sideways distance counts here: an obstacle 20 metres ahead and 5 to the side is
    // kept, one 9 to the side is not.
    const bool isOnThisRoad = std::abs(Dot(way, runner.Owner().Right())) < 8;
    if (Dot(way, runner.Owner().Forward()) > 0 && isOnThisRoad) found.emplace_back(obstacle);
  }
  return found;
}

// The obstacles lie among hundreds of other colliders there, most of them coins.
TEST(CardsOnRealRoads, ThatClearTheRoadLeaveNothing) {
  BuiltRoad road(7, 15, true);
  FetchPowers();
  RunnerPawnExtension& runner = road.World.runner();
  runner.SetPreventDeathFtueEnabled(true);  // the jumps below may end in a hole
  RoadPlayer player(runner);
  const auto run = [&](float seconds) {
    for (; seconds > 0; seconds -= Time::Delta()) road.Frame();
  };
  int stood = 0;
  for (const char* const power : {"Power_Perk_StampingBoots", "Power_Pickup_Hammer", "SubPower_Clear"}) {
    SCOPED_TRACE(power);
    for (int time = 0; time < 5; ++time) {
      const float begin = runner.TotalDistanceRan();
      // The jump below has to start from the ground, and with two obstacles near there is
      // something to clear.
      while (runner.TotalDistanceRan() < begin + 40 || !runner.Motor().IsGrounded() ||
             ObstaclesAhead(runner, 25).size() < 2) {
        player.Think();
        road.Frame();
      }
      // Listed before the power acts, since obstacles that it breaks could not be found
      // afterwards.
      const auto ahead = ObstaclesAhead(runner, 25);
      runner.ActivatePower(Power::CreateFrom(*PowersTable::Current()->GetEntryByName(power)));
      road.World.Do(StandardRunnerAction::Jump);
      run(0.1f);
      road.World.Do(StandardRunnerAction::FastFall);
      run(0.2f);
      stood += static_cast<int>(ahead.size());
      // Cleared means that the Ref has become empty or that the object is inactive.
      for (const auto& obstacle : ahead) EXPECT_FALSE(obstacle && obstacle->Owner().ActiveInScene());
      runner.ActivePowers()->Reset();
    }
  }
  EXPECT_GT(stood, 20);
}

// Keystones keep away from such places.
bool HasHoleSoonAfter(const Enemies::SpawnPoint& place) {
  // Twelve points are probed in a straight line along the direction of the place, each from 3
  // metres above its height.
  for (float metres = 2; metres <= 24; metres += 2) {
    const Vec3 above = place.Position + place.Rotation * Forward * metres + Up * 3.f;
    if (!Enemies::RoadProbe::FloorBelow(above, 6)) return true;
  }
  return false;
}

// Number of perk choices after which the runner is hurt before the player steers again, 1.4 seconds later. A choice
// comes wherever a keystone may stand in the runner's lane, and activates these powers.
int ChoicesThatHurt(const std::vector<std::string>& powers) {
  int hurt = 0, choices = 0;
  for (const int seed : {1, 2, 3}) {
    BuiltRoad road(seed, BuiltRoad::AsInTheGame, false, true);
    RunnerPawnExtension& runner = road.World.runner();
    runner.PawnHealth().AddMaxHealth(100);
    runner.PawnHealth().FullHeal();
    RoadPlayer player(runner);
    player.BetweenLooks = 0.1f;
    const auto isAtPlaceOfKeystone = [&] {
      return std::ranges::any_of(road.Guards->GetAllSpawnPoints(), [&](const auto& point) {
        return Length(point->Position - runner.Position()) < 1 && !HasHoleSoonAfter(*point);
      });
    };
    // Choices start at 100 metres and stay at least 60 apart, so 1500 metres hold at most 24.
    float next = 100;  // metres
    while (runner.TotalDistanceRan() < 1500 && !runner.Health().IsDead()) {
      player.Think();
      road.Frame();
      if (runner.TotalDistanceRan() < next || !runner.Motor().IsGrounded() || !isAtPlaceOfKeystone()) continue;
      next = runner.TotalDistanceRan() + 60;
      ++choices;
      for (const std::string& power : powers)
        runner.ActivePowers()->ActivatePower(Power::CreateFrom(*PowersTable::Current()->GetEntryByName(power)));
      // Read after the activation, so that hit points lost during it are not counted.
      const int before = runner.Health().HitPointsRemaining();
      for (float seconds = 0; seconds < 1.4f; seconds += Time::Delta()) road.Frame();
      hurt += runner.Health().HitPointsRemaining() < before;
    }
  }
  EXPECT_GT(choices, 20);
  return hurt;
}

TEST(CardsOnRealRoads, LeaveTimeToLookUpFromThem) {
  const auto flags = nlohmann::json::parse(ReadFile(AssetsFolder() / "services/flags.json").value());
  // Some choices must hurt without powers, or the zero expected below would prove nothing.
  EXPECT_GT(ChoicesThatHurt({}), 0);
  EXPECT_EQ(ChoicesThatHurt(flags["RavAdod-PerkMeterConfig"]["Powers"]), 0);
}

}  // namespace
}  // namespace Vantor
