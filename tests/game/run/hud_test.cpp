/*
 * Instantiates the view of the run's HUD and checks where the stars of its danger row stand. Run
 * plays both the run's lifetime and the enemy manager, so a test sets the distance and the danger
 * level through two plain fields. The HUD picks up the new values while the game runs on.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/text/numbers.h"
#include "engine/ui/rect_transform.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/run/hud/danger_level_hud.h"
#include "game/runner/runner_game_lifetime.h"

namespace Vantor::UI {
namespace {

struct Run final : IRunnerGameLifetime, Enemies::EnemyGameplayManager {
  // Makes this object the one that the HUD finds; the destructor takes it back so that no pointer
  // to a dead object remains.
  Run() { SetActiveInstance(this); }
  ~Run() override { SetActiveInstance(nullptr); }
  int GetCurrentRunMeters() const override { return Metres; }
  int DangerLevel() const override { return Danger; }

  TimeSpan TimeSinceStartOfRun() const override { return {}; }
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return nullptr; }
  void CreateNewTrackLaneFollower() override {}
  void HandleEndRun() override {}
  void SetDangerLevel(int) override {}
  const std::vector<std::shared_ptr<Enemies::SpawnPoint>>& GetAllSpawnPoints() const override { return none; }
  void RegisterNewSpawner(Vec3, Quat, const AssetLink<Enemies::EnemyConfig>&, TrackSegment&) override {}
  Vec3 RunnerPosition() const override { return {}; }
  Vec3 TrackForward() const override { return Forward; }

  // Danger starts at 2, so the empty row at the start of the test is due to the distance alone.
  int Metres = 0, Danger = 2;
  std::vector<std::shared_ptr<Enemies::SpawnPoint>> none;
};

TEST(DangerLevelHUD, ShowsAStarForEachLevelAroundTheMiddle) {
  TestGame game;
  Run run;
  SceneObject& hud = Instantiate(*assets->Find<SceneObject>("ui/views/run_hud"));
  SceneObject& row = *hud.Child("DangerLevel");
  // Runs for a second first, so that the row has caught up with the fields. Stars that are
  // switched off are left out.
  const auto places = [&] {
    game.Run(1);
    std::vector<int> all;
    for (SceneObject* const star : row.Children()) {
      if (star->ActiveItself()) all.push_back(RoundToInt(star->Find<RectTransform>()->AnchoredPosition().x));
    }
    return all;
  };
  EXPECT_EQ(places(), std::vector<int>());  // the first steps are quiet
  run.Metres = 50;
  // Stars stand 56 apart with their middle at 0, so an even number leaves the middle free.
  EXPECT_EQ(places(), (std::vector{-28, 28}));
  run.Danger = 3;
  EXPECT_EQ(places(), (std::vector{-56, 0, 56}));
  run.Danger = 1;
  EXPECT_EQ(places(), (std::vector{0}));
}

}  // namespace
}  // namespace Vantor::UI
