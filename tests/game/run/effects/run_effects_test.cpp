/*
 * Checks effects around a run: drops at the runner's feet, triggers on the road, and particles
 * that appear near the camera or vanish in time. The tests place small templates in a scene, let
 * the world or the game advance by set times and then read the state. Reported events take effect
 * with EndFrame, so tests without a running loop call it themselves.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/rendering/particle_system.h"
#include "framework/events/static_functions.h"
#include "game/game_events.h"
#include "game/runner/camera/main_camera.h"
#include "powers/run_with_powers.h"

namespace Vantor {
namespace {

TEST(RunEffects, ShowAtTheFeetThatHazardsHoldThemLess) {
  RunWithPowers run;
  Powers::PowerStatsImporter::Populate({{.ID = "219", .Name = "Against poison", .ActivationType = "permanent"},
                                        {.ID = "220", .Name = "Against fire", .ActivationType = "permanent"}},
                                       *PowersTable::Current());
  // Brings about one tick of the second by hand, since the drops are looked at without letting
  // time pass.
  const auto areSeen = [&] {
    GameEventSystem::Report(GameEvents::EverySecond);
    GameEventSystem::Inst().EndFrame();
    return run.Runner().Owner().Child("Effects/Resistance/Left/Drops")->ActiveInScene();
  };
  EXPECT_FALSE(areSeen());
  for (const int power : {219, 220}) run.Get(PowersTableEntryHandle{power}.GetEntry());
  EXPECT_TRUE(areSeen());
  // Power 220 is still active, and one of the two is enough to keep the drops.
  run.Powers().DeactivatePower(219, true);
  EXPECT_TRUE(areSeen());
  run.Lose();
  EXPECT_FALSE(areSeen());
}

TEST(RunEffects, HazardsAreWorseBehindAPlaceThatSaysSo) {
  RunWithPowers run;
  assets->AddText("worse", R"({"type": "Template", "root": {"components": [
      {"type": "BoxCollider", "Size": [9, 6, 1], "IsTrigger": true}, {"type": "HazardLevelSwitchTrigger", "HazardLevel": "Levelx3"}]}})");
  // The trigger lies 10 ahead. After 0.3 s the runner has not reached it and the level is still 1;
  // after 2.3 s in all he must have passed into it.
  Instantiate(*assets->Find<SceneObject>("worse")).SetPosition(run.Runner().Position() + Forward * 10.f);
  run.World.Step(Seconds{0.3});
  EXPECT_EQ(run.Runner().PawnHealth().HazardLevel, 1);
  run.World.Step(Seconds{2});
  EXPECT_EQ(run.Runner().PawnHealth().HazardLevel, 3);
}

TEST(RunEffects, ATriggerOnTheRoadTellsTheLessonThatTheRunnerIsThere) {
  RunWithPowers run;
  assets->AddText("lesson", R"({"type": "TriggerFunctionAsset", "Wrapper": {"AssemblyName": "Run",
      "StaticClassName": "Vantor.RunnerGameLifetime", "FunctionName": "OnEnterTutorialTrigger"}})");
  int hits = 0;
  GameEventSystem::ListenFor(GameEvents::TrackTriggerHit, [&](const IGameEventData*) { ++hits; });
  // The first pair of parentheses fetches the function that is named in the asset, the second
  // calls it.
  assets->Find<TriggerFunctionAsset>("lesson")->Wrapper.Function()();
  GameEventSystem::Inst().EndFrame();
  EXPECT_EQ(hits, 1);
  EXPECT_TRUE(run.HasPendingTutorialFlag);
}

TEST(RunEffects, APlaceShowsSomethingWhenTheCameraComesNear) {
  TestGame game;
  SceneObject& eye = game.Add<MainCamera>("Eye").Owner();
  assets->AddText("burst",
                  R"({"type": "Template", "root": {"components": [{"type": "ParticleSystem", "Lifetime": [9, 9],
      "Bursts": [{"Count": 3}]}]}})");
  // The place lies at z = 50 and reacts within 10, so the camera has to come to 45, a distance of
  // 5. The particles live 9 s, which means that their end after 2 s comes from the duration of the
  // toggle.
  assets->AddText("place", R"({"type": "Template", "root": {"position": [0, 0, 50], "components": [
      {"type": "VFX_Toggle", "prefabs": ["burst"], "toggleDistance": 10, "duration": 2}]}})");
  const SceneObject& place = Instantiate(*assets->Find<SceneObject>("place"));
  const auto seenAfter = [&](double seconds) {
    game.Run(seconds);
    return place.FindAllInChildren<ParticleSystem>().size();
  };
  EXPECT_EQ(seenAfter(1), 0u);
  eye.SetPosition({0, 0, 45});
  EXPECT_EQ(seenAfter(1), 1u);
  // About 2.5 s after the camera came near, the 2 s are over. One second later the effect is back,
  // although the camera has not moved.
  EXPECT_EQ(seenAfter(1.5), 0u);
  EXPECT_EQ(seenAfter(1), 1u);
}

TEST(RunEffects, SpilledCoinsVanishBeforeTheySinkIntoTheGround) {
  TestGame game;
  SceneObject& spilled = Instantiate(*assets->Find<SceneObject>("effects/coins/spilled"));
  auto& coins = *spilled.FindInChildren<ParticleSystem>();
  constexpr float Size = 0.38f;  // metres by which the bounds exceed the middles of the coins
  for (int times = 0; times < 20; ++times) {
    // Checks every frame of each play until the particles have ended. A lower bound of -0.38
    // corresponds to the middle of a coin at height 0.
    for (coins.Play(); coins.IsPlaying(); game.Frames(1)) ASSERT_GE(coins.WorldBounds().Min().y, -Size);
  }
}

TEST(RunEffects, ParticlesThatHaveFadedAreTakenAway) {
  TestGame game;
  assets->AddText("puff", R"({"type": "Template", "root": {"components": [{"type": "VFX_AutoDestroy"},
      {"type": "ParticleSystem", "Duration": 0.1, "Bursts": [{"Count": 3}], "Lifetime": [0.7, 0.7]}]}})");
  const Ref<SceneObject> puff = &Instantiate(*assets->Find<SceneObject>("puff"));
  // The emission lasts only 0.1 s, but at 0.6 s the particles with their 0.7 s are still alive, so
  // the object must remain. At 1.2 s they have all faded.
  game.Run(0.6);
  EXPECT_TRUE(puff);
  game.Run(0.6);
  EXPECT_FALSE(puff);
}

}  // namespace
}  // namespace Vantor
