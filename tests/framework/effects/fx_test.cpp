/*
 * Plays effects built from JSON templates and follows them through their stages, the wait for
 * their last particles and their return to a pool. Extensions log "+name" on play and "-name" on
 * stop, and Make adds "finished", so tests can compare the order of calls as one text. Said()
 * empties the log as it reads it, so each check sees what happened since the one before. The pool
 * tests set up the service locator first, because spawned effects come from the registered pool
 * collection.
 */
#include "framework/effects/fx.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/scenes/scenes.h"
#include "framework/effects/fx_extensions.h"
#include "framework/effects/fx_pool_collection.h"
#include "framework/objects/service_locator.h"
#include "said.h"

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

namespace {

// The callbacks run after the entry is logged and inside the effect's own Play or Stop, which lets
// a test stop an effect while it is in the middle of either.
struct TellingExtension final : FXExtension {
  void Play() override {
    Say("+" + Name());
    if (WhenPlayed) WhenPlayed();
  }
  void Stop() override {
    Say("-" + Name());
    if (WhenStopped) WhenStopped();
  }
  std::function<void()> WhenPlayed, WhenStopped;
};

// Two stages of 1 s; the second throws 5 particles that live for half a second. "last" plays when the effect stops.
struct Effects : testing::Test {
  Effects() {
    Register<TellingExtension>("TellingExtension");
    said.clear();
    // The burst comes 0.7 s into the second stage and lives until 1.2 s, so it outlasts that stage
    // by 0.2 s. The particle of "Last" lives 0.4 s from the stop and therefore decides when the
    // effect is finished.
    assets->AddText("spark",
                    R"({"guid": "00000000-0000-0000-0000-000000000001", "type": "Template", "root": {"name": "Spark",
      "components": [{"type": "FX", "PlayOnStop": ["#Last"]}, {"type": "TellingExtension"}], "children": [
      {"name": "Active", "components": [{"type": "FXSubState"}, {"type": "TellingExtension"}]},
      {"name": "Extinguishing", "components": [{"type": "FXSubState"}, {"type": "TellingExtension"},
        {"type": "ParticleSystem", "PlayOnStart": false, "Duration": 0.8, "Lifetime": [0.5, 0.5], "Bursts": [{"Time": 0.7, "Count": 5}]}]},
      {"name": "Last", "components": [{"type": "ParticleSystem", "PlayOnStart": false, "Duration": 0.1, "Lifetime": [0.4, 0.4], "Bursts": [{"Count": 1}]}]}]}})");
    // Points at the component in the template itself. A change made through it reaches the
    // instances created afterwards.
    fxTemplate = assets->Find<SceneObject>("spark")->Find<FX>();
  }
  FX& Make() {
    FX& fx = Instantiate(*fxTemplate);
    fx.Finished().Add([] { Say("finished"); });
    return fx;
  }
  TestGame game;
  FX* fxTemplate;
};

TEST_F(Effects, GoThroughTheirStagesAndWaitForFlyingParticles) {
  FX& fx = Make();
  game.Run(0.1);
  // An instance stays silent until it is told to play.
  EXPECT_EQ(Said(), "");
  fx.Play();
  EXPECT_EQ(Said(), "+Spark(Clone) +Active ");
  // Ends just after the 1 s mark, so exactly one change of stage has happened.
  game.Run(1.05);
  EXPECT_EQ(Said(), "-Active +Extinguishing ");
  game.Run(1);
  EXPECT_EQ(Said(), "-Extinguishing -Spark(Clone) ");
  EXPECT_TRUE(fx.IsStopping());
  // Playing while it stops has no effect: no new "+" entry turns up before "finished".
  fx.Play();
  game.Run(0.2);
  // About 2.25 s after the start the burst has died, at 1.7 + 0.5 = 2.2 s, but the particle of
  // "Last" flies until about 2.4 s.
  EXPECT_TRUE(fx.IsStopping());
  game.Run(0.5);
  EXPECT_EQ(Said(), "finished ");
  EXPECT_TRUE(fx.ReadyToPlay());
  // "Last" has no FXSubState, so it does not count as a stage.
  EXPECT_EQ(fx.RuntimeGetSubStates().size(), 2u);
}

TEST_F(Effects, StopAtOnceWhenTold) {
  FX& fx = Make();
  fx.Play();
  // 0.9 s into the second stage, after its burst at 0.7 s, so there are live particles that the
  // immediate stop has to remove.
  game.Run(1.9);
  fx.StopImmediately();
  EXPECT_TRUE(fx.ReadyToPlay());
  EXPECT_TRUE(Said().ends_with("finished "));
  EXPECT_EQ(fx.Owner().Child("Extinguishing")->Find<ParticleSystem>()->LiveCount(), 0);
  EXPECT_EQ(fx.Owner().Child("Stopping"), nullptr);
}

TEST_F(Effects, WaitForAConditionOfTheirUser) {
  FX& fx = Make();
  fx.RuntimeGetSubStates()[0]->SetEndCondition(FXStateEndCondition::Custom);
  bool over = false;
  fx.SetConditionToAdvance("Active", [&] { return over; });
  // A name that matches no stage is refused at once.
  EXPECT_THROW(fx.SetConditionToAdvance("Glow", [] { return true; }), InvalidArgument);
  fx.Play();
  // Far longer than the usual 1 s, to show that a custom condition replaces the stage's duration.
  game.Run(5);
  EXPECT_EQ(&fx.ActiveSubState(), fx.RuntimeGetSubStates()[0].Get());
  over = true;
  game.Step(0.01);
  EXPECT_EQ(&fx.ActiveSubState(), fx.RuntimeGetSubStates()[1].Get());
}

TEST_F(Effects, ComeBackToTheirPoolAndAreUsedAgain) {
  ServiceLocator::Initialize();
  Services().Register<IFXPoolCollection>(&game.Add<FXPoolCollection>("Pools"));
  FX& first = FX::SpawnAndPlayAt(*fxTemplate, {1, 2, 3});
  FX& second = FX::SpawnAndPlay(*fxTemplate);
  EXPECT_NE(&first, &second);
  EXPECT_EQ(first.Owner().Position(), Vec3(1, 2, 3));
  // They are returned in reverse order because the pool hands out the latest return first: first
  // comes back last and is spawned first.
  second.StopImmediately();
  first.StopImmediately();
  EXPECT_FALSE(first.Owner().ActiveItself());
  EXPECT_EQ(&FX::Spawn(*fxTemplate), &first);
  EXPECT_EQ(&FX::Spawn(*fxTemplate), &second);
  // Both effects are still lent out here. The next Spawn starts a new pool, so it cannot find the
  // one that goes back to the old pool.
  Services().FXPoolCollection().Clear();
  first.Play();
  first.StopImmediately();  // the former pool still accepts it
  EXPECT_FALSE(first.Owner().ActiveItself());
  EXPECT_NE(&FX::Spawn(*fxTemplate), &first);
}

TEST_F(Effects, CanBeStoppedByTheirExtensions) {
  FX& fx = Make();
  fx.Owner().Find<TellingExtension>()->WhenPlayed = [&] { fx.StopImmediately(); };
  fx.Play();
  // The root's extension stops the effect before the first stage has played, so "+Active" is
  // missing, though the stage is still told to stop.
  EXPECT_EQ(Said(), "+Spark(Clone) -Active -Spark(Clone) finished ");
  game.Run(3);
  // Play must not carry on with the stages once the nested stop has returned.
  EXPECT_EQ(Said(), "");
  EXPECT_TRUE(fx.ReadyToPlay());
}

TEST_F(Effects, CanBeStoppedAgainOutOfTheirOwnStop) {
  FX& fx = Make();
  // The stage's Stop calls back into the effect that is stopping it. Each "-" entry and "finished"
  // must still come once, and at once, without the wait for particles.
  fx.Owner().Child("Active")->Find<TellingExtension>()->WhenStopped = [&] { fx.StopImmediately(); };
  fx.Play();
  fx.Stop();
  EXPECT_EQ(Said(), "+Spark(Clone) +Active -Active -Spark(Clone) finished ");
}

TEST_F(Effects, ReturnToTheirPoolOnceWhenTheirOwnConditionStopsThem) {
  ServiceLocator::Initialize();
  Services().Register<IFXPoolCollection>(&game.Add<FXPoolCollection>("Pools"));
  FX& fx = FX::SpawnAndPlay(*fxTemplate);
  fx.RuntimeGetSubStates()[0]->SetEndCondition(FXStateEndCondition::Custom);
  // The condition sends the effect back to its pool and then still asks to advance. The update
  // that called it must notice the stop, or it would go on with an effect that is no longer in
  // use.
  fx.SetConditionToAdvance("Active", [&] {
    fx.StopImmediately();
    return true;
  });
  game.Frames(2);
  EXPECT_EQ(&FX::Spawn(*fxTemplate), &fx);
  // Had the effect been returned twice, the second Spawn would hand out the same object again.
  EXPECT_NE(&FX::Spawn(*fxTemplate), &fx) << "two users share one effect";
}

TEST_F(Effects, DoNotAskTheirFormerUser) {
  ServiceLocator::Initialize();
  Services().Register<IFXPoolCollection>(&game.Add<FXPoolCollection>("Pools"));
  // Set on the template so that a spawned effect waits on a condition from its first frame, also
  // when its user gives none.
  fxTemplate->Owner().Child("Active")->Find<FXSubState>()->SetEndCondition(FXStateEndCondition::Custom);
  const auto spawn = [&](const char* name) -> FX& {
    FX& fx = FX::SpawnAndPlay(*fxTemplate);
    fx.SetConditionToAdvance("Active", [name] {
      Say(name);
      return false;
    });
    // Clears what playing has logged, so that after one frame the log holds just the question put
    // to the condition.
    said.clear();
    game.Frames(1);
    return fx;
  };
  FX& fx = spawn("first");
  EXPECT_EQ(Said(), "first ");
  fx.StopImmediately();
  EXPECT_EQ(&spawn("second"), &fx);
  EXPECT_EQ(Said(), "second ");
  fx.StopImmediately();
  // This user sets no condition. The one left by "second" must be gone, or it would be asked in
  // the next frame.
  FX::SpawnAndPlay(*fxTemplate);
  said.clear();
  game.Frames(1);
  EXPECT_EQ(Said(), "");
}

TEST_F(Effects, FollowTheirOwnerAndFinishWithoutIt) {
  ServiceLocator::Initialize();
  Services().Register<IFXPoolCollection>(&game.Add<FXPoolCollection>("Pools"));
  // The trail loops and its end condition is custom with nothing set, so it goes on until its
  // owner lets go of it.
  assets->AddText("trail",
                  R"({"guid": "00000000-0000-0000-0000-000000000003", "type": "Template", "root": {"components": [
      {"type": "FX"}, {"type": "FXSubState", "EndCondition": "Custom"},
      {"type": "ParticleSystem", "PlayOnStart": false, "Loops": true, "Rate": 60, "Lifetime": [0.5, 0.5]}]}})");
  assets->AddText("shot",
                  R"({"guid": "00000000-0000-0000-0000-000000000004", "type": "Template", "root": {"components": [
      {"type": "LinkedVFXOwner", "FXToSpawn": "trail"}]}})");
  SceneObject& shot = Instantiate(*assets->Find<SceneObject>("shot"));
  const FX& trail = *scenes->FindAny<FX>();
  shot.SetPosition({1, 2, 3});
  game.Run(0.2);
  EXPECT_EQ(trail.Owner().Position(), Vec3(1, 2, 3));
  shot.SetActive(false);
  // The move comes after the release and must not drag the old trail along, even once the shot is
  // active again.
  shot.SetPosition({4, 5, 6});
  shot.SetActive(true);  // its pool has lent it out again
  game.Run(0.2);
  EXPECT_TRUE(trail.IsStopping());
  EXPECT_EQ(trail.Owner().Position(), Vec3(1, 2, 3));
  EXPECT_GT(trail.Owner().Find<ParticleSystem>()->LiveCount(), 0);
  // The particles live 0.5 s. With the 0.2 s before, 0.7 s have passed since the release, so the
  // last has died.
  game.Run(0.5);
  EXPECT_FALSE(trail.Owner().ActiveItself()) << "back in its pool";
  EXPECT_EQ(scenes->FindAll<FX>().size(), 1);
}

TEST_F(Effects, DarkenTheEdgesOfThePictureAndGiveThemBack) {
  // "#" makes the vignette drive the PictureEffects on its own object. The authored 0.9 is not
  // what shows: the effect works between 0 and 0.5.
  assets->AddText("hurt",
                  R"({"guid": "00000000-0000-0000-0000-000000000002", "type": "Template", "root": {"name": "Hurt",
    "components": [{"type": "PictureEffects", "Vignette": {"Intensity": 0.9}},
                   {"type": "CameraVignette", "Volume": "#", "TargetIntensity": 0.5, "ActivationTime": 3, "DeactivationTime": 0.5}]}})");
  SceneObject& hurt = Instantiate(*assets->Find<SceneObject>("hurt"));
  auto& picture = *hurt.Find<PictureEffects>();
  EXPECT_FALSE(picture.Enabled());
  hurt.Find<CameraVignette>()->Play();
  // A third of the activation time, so the intensity is still on its way to 0.5 and needs only to
  // be past 0.1.
  game.Run(1);
  EXPECT_TRUE(picture.Enabled() && picture.Vignette->Intensity > 0.1f);
  hurt.Find<CameraVignette>()->Stop();
  game.Run(3);
  // It fades to zero, not back to the authored 0.9, and the volume is switched off as well.
  EXPECT_EQ(picture.Vignette->Intensity, 0);
  EXPECT_FALSE(picture.Enabled());
}

}  // namespace
