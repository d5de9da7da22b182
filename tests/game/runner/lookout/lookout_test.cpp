/*
 * Checks what the runner notices on the road and what powers make of it: obstacles ahead, puddles
 * that become coins, rewards for passing hazards or breaking obstacles, and protection that comes
 * and goes. Most tests place boxes or puddles at a distance and let the runner come to them, so
 * the timing follows from running speed. Powers are added to the table at run time under a made-up
 * id, which the detectors then give out.
 */
#include <gtest/gtest.h>

#include "game/damage/damage_tags.h"
#include "game/runner/lookout/front_enemies_detector.h"
#include "game/runner/lookout/hazards_detector.h"
#include "game/runner/lookout/obstacles_detector.h"
#include "game/runner/revive/runner_pawn_invincibility_ability.h"
#include "game/track/obstacles/obstacle.h"
#include "powers/run_with_powers.h"

namespace Vantor {
namespace {

TEST(Lookout, SeesTheNearestObstacleInItsOwnLane) {
  RunnerWorld world;
  // The detector writes its findings into this shared asset, and the test reads them there.
  const auto zone = assets->Find<FrontEnemiesDetectorConfiguration>("runner/lookout");
  const auto put = [&](float aside, float along) {
    world.PutBox({aside, 0.5f, along}, One, Layer::Obstacle).Owner().Add<Obstacle>();
  };
  // Nearer than the others but in the next lane, so it must not count.
  put(3, 8);
  world.Frames(1);
  EXPECT_FALSE(zone->ObstacleInFront);
  put(0, 12);
  // Put after the farther one, so taking the first that was placed would give the wrong distance.
  put(0, 9);
  world.Frames(1);
  EXPECT_TRUE(zone->ObstacleInFront);
  // The box is one metre deep with its front at 8.5, and the tolerance lets the distance run to
  // either the front or the middle.
  EXPECT_NEAR(zone->DistanceToNearestObstacle, 9, 0.6f);
  // Past both boxes: what lies behind is no longer in front.
  world.runner().TeleportToPosition({0, 0, 20});
  world.Frames(1);
  EXPECT_FALSE(zone->ObstacleInFront);
}

// A puddle of poison that a power can turn into coins, `ahead` metres from the runner.
SceneObject& PutPuddle(const RunWithPowers& run, float ahead) {
  assets->AddText("puddle", R"({"type": "Template", "root": {"layer": "Obstacle",
      "components": [{"type": "BoxCollider", "Size": [3, 0.2, 4], "IsTrigger": true},
                     {"type": "FX_PoisonCoinsHelper", "VFXPoisonCoinGroup": "#Coins"}],
      "children": [{"name": "Coins", "active": false}]}})");
  // Three metres to the side, in the next lane, so the runner goes past the puddle and not through
  // it.
  SceneObject& puddle =
      Instantiate(*assets->Find<SceneObject>("puddle"), run.Runner().Position() + Vec3(3, 0, ahead), NoRotation);
  ObstacleTraits traits;
  traits.CollisionDamage = Damage(1, {DamageTags::PoisonTag}, "Poison");
  puddle.Add<Obstacle>().SetUp(traits, nullptr);
  return puddle;
}

TEST(HazardsDetector, AlsoTurnsPuddlesThatTheRoadUsesAgain) {
  RunWithPowers run;
  SceneObject& puddle = PutPuddle(run, 45);
  run.World.Frames(2);
  // The helper must work with the collider the puddle has now, not with one it found earlier.
  Destroy(puddle.Find<Collider>());  // a stretch gives each look colliders of its own
  auto& collider = puddle.Add<BoxCollider>();
  collider.SetTrigger(true);
  collider.SetSize({3, 0.2f, 4});
  run.Runner().Owner().FindInChildren<HazardsDetector>(Which::All)->ForceChangingHazards();
  run.World.Step(Seconds{3});
  EXPECT_TRUE(puddle.Child("Coins")->ActiveItself());
  // With its collider off the puddle can no longer hurt.
  EXPECT_FALSE(collider.Enabled());
}

TEST(ObstaclesDetector, GivesAPowerBesideHazardsAndRests) {
  RunWithPowers run;
  // Works at once and gives one coin, so the coins count how often the detector gave it.
  PowersTable::Current()->AddRuntimePower(Vantor::Powers::PowerStatsImporter::Deserialize(
      {.ID = "9998", .Name = "Purse", .ActivationType = "instant", .Stats = {{"1", "GiveCoins"}}}));
  run.Runner()
      .Owner()
      .FindInChildren<ObstaclesDetector>(Which::All)
      ->ExtraCoinsOnHazards(HazardFlags::All, 1, 1, 1, {9998});
  for (int i = 0; i < 3; ++i) PutPuddle(run, 10 + 5 * i);  // the runner meets them a third of a second apart
  // Five metres take a third of a second, so the runner goes at about 15 metres a second. The
  // first three puddles are passed by 1.4 seconds and bring one coin between them, because the
  // detector rests after giving. This one is reached at about 3 seconds, after the rest.
  PutPuddle(run, 45);
  run.World.Step(Seconds{2.5});
  EXPECT_EQ(run.Coins, 1);
  run.World.Step(Seconds{2.5});
  EXPECT_EQ(run.Coins, 2);
}

TEST(ObstaclesDetector, MakesPointsWorthMoreWithEachObstacleAndSaysSo) {
  struct Run final : RunWithPowers {
    // Counts the announcements in place of showing them.
    void ShowScoreBonus() override { ++Shown; }
    int Shown = 0;
  } run;
  const auto score = std::make_shared<RunnerScoreKeeper>(*assets->Find<ScoreKeeperSettings>("runner/score"));
  // Has to be in place before the detector adds to the score.
  ReplaceService<ScoreKeeper>(score);
  PowersTable::Current()->AddRuntimePower(Vantor::Powers::PowerStatsImporter::Deserialize(
      {.ID = "9998", .Name = "Breaker", .ActivationType = "permanent"}));
  auto& detector = *run.Runner().Owner().FindInChildren<ObstaclesDetector>(Which::All);
  detector.ExtraScoreOnDestroyObstacles(0.5f, {9998});
  ObstacleTraits traits;
  traits.CollisionDamage = Damage(1, {DamageTags::ObstacleTag}, "Crate");
  const auto put = [&](float ahead) {
    run.World.PutBox(run.Runner().Position() + Vec3(3, 0.5f, ahead), One, Layer::Obstacle)
        .Owner()
        .Add<Obstacle>()
        .SetUp(traits, nullptr);
  };
  for (const float ahead : {10.f, 15.f, 20.f}) put(ahead);
  run.World.Step(Seconds{2});
  EXPECT_EQ(run.Shown, 3);
  // Three obstacles add 0.5 each, so the bonus grows by adding and not by multiplying.
  EXPECT_FLOAT_EQ(score->MiscScoreMultipliers, 1.5f);
}

TEST(HazardsDetector, LetsPuddlesAheadBeCoinsInTurns) {
  RunWithPowers run;
  run.Get("EnableHazardsToCoins", "CoinMultiplier=3,Interval=4,Duration=7");
  const SceneObject& puddle = PutPuddle(run, 50);
  const auto hurts = [&] { return puddle.Find<BoxCollider>()->Enabled(); };
  run.World.Step(Seconds{0.5});
  // The puddle turns while it is still far ahead, half a second after the power was given.
  EXPECT_FALSE(hurts());
  // One child for each step of CoinMultiplier, which is 3.
  EXPECT_EQ(puddle.Child("Coins")->ChildCount(), 3);
  // The change lasts 7 seconds and 7.5 have passed, so the puddle hurts again.
  run.World.Step(Seconds{7});
  EXPECT_TRUE(hurts());
}

TEST(InvincibilityAbility, ProtectsInTurnsAndHelpsUpAsOftenAsItMay) {
  using Ability = RunnerPawnInvincibilityAbility;
  using Kinds = RunnerPawnExtension::InvincibilityDamageType;
  RunnerWorld world;
  auto& ability = *world.runner().Owner().Find<Ability>();
  const auto& timers = *assets->Find<AbilityTimersScriptable>("runner/ability_timers");
  // Three seconds of protection with ten of rest between. The steps below add up to 0.4, 0.6, 3.4,
  // 3.6, 13.4 and 13.7 seconds, just before and after each change: it starts at about half a
  // second, ends at about 3.5 and returns at about 13.5.
  ability.AddInvincibilityByGear(10, 3, Kinds::Enemy);
  for (const auto& [seconds, safe] :
       {std::pair{0.4f, false}, {0.2f, true}, {2.8f, true}, {0.2f, false}, {9.8f, false}, {0.3f, true}}) {
    world.Step(Seconds{seconds});
    EXPECT_EQ(world.runner().HasInvincibilityOfType(InvincibilityType::NoDamage), safe);
    EXPECT_EQ(world.runner().DamageInvincibility(), safe ? Kinds::Enemy : Kinds::None);
    using enum AbilityTimersScriptable::TimerState;
    if (safe) EXPECT_EQ(timers.CurrentTimerList().at(0)->State(), Active);
  }

  const Damage poison(1, {}, "PoisonHeartLoss"), guard(1, {}, "Enemy");
  ability.SetupReviveAbility(Ability::ReviveType::Hazard, 1);
  EXPECT_FALSE(ability.CanRevive(guard));
  // A guard is no hazard, so this uses nothing up and does not make the runner ready to get up.
  ability.DecreaseReviveCount(guard);
  EXPECT_FALSE(ability.ReadyToRevive());
  ability.SetupReviveAbility(Ability::ReviveType::All, 1);
  // One revive for hazards and one for anything are left. Poison must use the first, or none would
  // remain for the guard.
  for (const Damage& damage : {poison, guard}) {
    EXPECT_TRUE(ability.CanRevive(damage));
    ability.DecreaseReviveCount(damage);
  }
  EXPECT_TRUE(ability.ReadyToRevive());
  EXPECT_FALSE(ability.CanRevive(poison));
}

}  // namespace
}  // namespace Vantor
