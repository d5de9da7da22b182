#include <gtest/gtest.h>

#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "framework/values/variable_definitions.h"
#include "game/powers/active_powers.h"
#include "game/powers/rows/fetch_powers.h"
#include "game/powers/rows/power_stats_importer.h"
#include "game/powers/values/vn_vars.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"
#include "track/building/built_road.h"
#include "track/player/road_player.h"

namespace Vantor {
namespace {

// Obstacles up to that many metres ahead that can be broken.
std::vector<Ref<Obstacle>> ObstaclesAhead(const RunnerPawnExtension& runner, float metres) {
  std::vector<Ref<Obstacle>> found;
  for (Obstacle* const obstacle : scenes->FindAll<Obstacle>()) {
    const Vec3 way = obstacle->Owner().Position() - runner.Position();
    if (!DestroyObstacleHelper::IsDestructibleObstacle(*obstacle) || Length(way) > metres) continue;
    if (Dot(way, runner.Owner().Forward()) > 0) found.emplace_back(obstacle);
  }
  return found;
}

// The obstacles lie among hundreds of other colliders there, most of them coins.
TEST(CardsOnRealRoads, ThatClearTheRoadLeaveNothing) {
  BuiltRoad road(7, 15, true);
  assets->Find<NamedNumberVariableCollectionAsset>("values/game_variables")->CreateGlobalVariables();
  VNVars::FetchAllVariables();
  const auto rows = Powers::FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value());
  Powers::PowerStatsImporter::Populate(rows, *PowersTable::Current());
  RunnerPawnExtension& runner = road.World.runner();
  RoadPlayer player(runner);
  const auto run = [&](float seconds) {
    for (; seconds > 0; seconds -= Time::Delta()) road.Frame();
  };
  int stood = 0;
  for (const char* const power : {"Power_Perk_StampingBoots", "Power_Pickup_Hammer", "SubPower_Clear"}) {
    SCOPED_TRACE(power);
    for (int time = 0; time < 5; ++time) {
      const float begin = runner.TotalDistanceRan();
      while (runner.TotalDistanceRan() < begin + 40 || !runner.Motor().IsGrounded() ||
             ObstaclesAhead(runner, 25).size() < 2) {
        player.Think();
        road.Frame();
      }
      const auto ahead = ObstaclesAhead(runner, 25);
      runner.ActivatePower(Power::CreateFrom(*PowersTable::Current()->GetEntryByName(power)));
      road.World.Do(StandardRunnerAction::Jump);
      run(0.1f);
      road.World.Do(StandardRunnerAction::FastFall);
      run(0.2f);
      stood += static_cast<int>(ahead.size());
      for (const auto& obstacle : ahead) EXPECT_FALSE(obstacle && obstacle->Owner().ActiveInScene());
      runner.ActivePowers()->Reset();
    }
  }
  EXPECT_GT(stood, 20);
}

}  // namespace
}  // namespace Vantor
