#pragma once
#include "engine/data/assets.h"
#include "framework/events/game_event_system.h"
#include "game/fallback_settings_assets.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_director.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/blueprints/track_segment.h"
#include "runner/runner_world.h"

namespace Vantor::Enemies {

// A straight road with a runner, and guards where a test puts them.
//   GuardWorld road;
//   EnemyBody& guard = road.Put("stander", 30);
//   road.Step(2);
//   EXPECT_TRUE(guard.Brain().IsThreatening());
class GuardWorld final : public IRunnerGameLifetime {
 public:
  explicit GuardWorld(RunnerWorldOptions options = {}) : World(options) {
    // The members below exist by now. The two managers are optionals so that they can be made
    // after this call and be destroyed before it is undone.
    SetActiveInstance(this);
    Director.emplace(FallbackSettingsAssets::ForType<Enemies::EnemyGameplaySettings>(), nullptr);
    Chase.emplace(assets->Find<ChaserEnemyBehaviour>("guards/chaser"));
  }
  ~GuardWorld() override {
    Chase.reset();
    Director.reset();
    SetActiveInstance(nullptr);
  }

  RunnerPawnExtension& Runner() const { return World.runner(); }
  int Hearts() const { return Runner().Health().HitPointsRemaining(); }

  // `ahead`: metres from the runner along the road. `aside`: metres to the right of the middle lane.
  EnemyBody& Put(const std::string& kind, float ahead, float aside = 0) {
    const Vec3 place(aside, 0, Runner().Position().z + ahead);
    Director->RegisterNewSpawner(place, NoRotation, AssetLink<EnemyConfig>("guards/" + kind), Stretch);
    // Takes the newest guard, so registering a spawner with a config has to create its guard at
    // once.
    return *Director->ListAllEnemies().back();
  }
  // Without a config it is only a place, and the director decides whether a guard appears there.
  void PutSpawnPoint(float ahead, float aside = 0) {
    Director->RegisterNewSpawner({aside, 0, Runner().Position().z + ahead}, NoRotation, {}, Stretch);
  }

  // The managers act on the positions of the frame before, then the world moves, and the events of
  // the frame are closed last.
  void Frame() {
    Chase->UpdateTick();
    Director->UpdateTick();
    World.Frames(1);
    GameEventSystem::Inst().EndFrame();
  }
  void Step(float seconds) {
    // Rounds to whole frames, because a product just below a whole number would otherwise lose
    // one.
    for (int frames = static_cast<int>(seconds * 60 + 0.5f); frames > 0; --frames) Frame();
  }
  // Asks before each frame and once more after the last, so a condition that holds already costs
  // no time.
  template <class F>
  bool StepUntil(F happens, float mostSeconds = 10) {
    for (int frames = static_cast<int>(mostSeconds * 60); frames > 0; --frames) {
      if (happens()) return true;
      Frame();
    }
    return happens();
  }

  GameLifetimeAnalytics* Analytics() const override { return &Counts; }
  RunnerPawnExtension* ActivePawn() const override { return &World.runner(); }
  // The interface is const but hands out a manager that can be changed.
  Enemies::EnemyGameplayManager* EnemyManager() const override { return const_cast<EnemyDirector*>(&*Director); }
  int GetCurrentRunMeters() const override { return static_cast<int>(Runner().TotalDistanceRan()); }
  Ref<TrackSegment> GetCurrentTrackSegment() const override { return &Stretch; }
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return &Stretch; }
  TimeSpan TimeSinceStartOfRun() const override { return {}; }
  void CreateNewTrackLaneFollower() override {}
  void HandleEndRun() override {}
  void ShowPerkChoice() override { ++PerkChoices; }
  void AddCoins(int amount) override { CoinsGiven += amount; }
  void AddPetFood(int amount) override { BerriesGiven += amount; }

  RunnerWorld World;
  // Created in World's game, so it has to be declared after World.
  TrackSegment& Stretch = World.game.Create("Stretch").Add<TrackSegment>();
  std::optional<EnemyDirector> Director;
  std::optional<ChaserGameplayManager> Chase;
  int PerkChoices = 0, CoinsGiven = 0, BerriesGiven = 0;
  mutable GameLifetimeAnalytics Counts;
};

// The runner is switched off and only serves as a target.
inline void PutTwentyGuards(GuardWorld& road) {
  road.Runner().Owner().SetActive(false);
  for (int i = 0; i < 20; ++i) {
    constexpr const char* Kinds[] = {"stander", "hopper", "shooter", "barrel_thrower"};
    // Guards stand 1 m apart from 18 to 37 m, changing lanes in threes and kinds in fours, so each
    // kind comes to each lane. Number 5 is a hopper at 23 m in the right lane.
    road.Put(Kinds[i % 4], 18 + static_cast<float>(i), static_cast<float>(i % 3 - 1) * 3);
  }
}

}  // namespace Vantor::Enemies
