/*
 * Gives a runner on a test road one power after another and checks that coins, hearts, score and
 * obstacles change as promised. Get() activates a power by its table name, Happens() and Runs()
 * report game events and then let a short time pass, and the shared Road moves the world on and
 * counts coins and hearts. Several tests add up their results over a sequence of powers, so the
 * order of the lines matters. Where cases must not affect each other, the powers are reset between
 * them.
 */
#include <gtest/gtest.h>

#include "framework/objects/service_locator.h"
#include "game/game_events.h"
#include "game/powers/active_powers.h"
#include "game/powers/values/vn_vars.h"
#include "game/run/score/vnt_runner_score_keeper.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "game/track/obstacles/obstacle.h"
#include "guards/guard_world.h"
#include "powers/powers_of_the_game.h"

namespace Vantor::Powers {
namespace {

// Compares the texts of cards and gifts with what happens on the road.
struct CardsKeepTheirWord : testing::Test {
  // Road is a member and therefore exists before this body runs. The powers and the spawner of
  // gifts have to be in place before its first frame, which is why that frame comes last.
  CardsKeepTheirWord() {
    FetchPowers();
    Services().Register(
        std::make_shared<PowerPickupSpawner>(*assets->Find<PowerPickupSpawnerSettings>("track/gifts/looks")));
    Road.Frame();
  }
  void Get(const std::string& power) {
    Powers().ActivatePower(Power::CreateFrom(*PowersTable::Current()->GetEntryByName(power)));
  }
  ActivePowers& Powers() { return *Road.Runner().ActivePowers(); }
  // The reports are made in one go, without time between them, and the step afterwards lets the
  // powers respond. Four broken obstacles reported here thus fall into the same moment.
  void Happens(int event, int times = 1) {
    while (times-- > 0) GameEventSystem::Report(event);
    Road.Step(0.05f);
  }
  // Only the distance is reported; the runner does not cover it. A power that waits for 200 metres
  // can so be tested without crossing whatever lies on them.
  void Runs(float metres) {
    GameEventSystem::Report(GameEvents::RunDistanceChanged, metres, metres);
    Road.Step(0.05f);
  }
  Ref<SceneObject> PutHurdle(float ahead) {
    // The box is 0.7 high, so raising its centre by 0.35 sets it on the runner's level. The
    // distance counts from where he is now, and he runs towards it as time passes.
    const Vec3 place = Road.Runner().Position() + Vec3(0, 0.35f, ahead);
    SceneObject& hurdle = Road.World.PutBox(place, {2.4f, 0.7f, 0.5f}, Layer::Obstacle, true).Owner();
    hurdle.Add<Obstacle>().SetUp({.CollisionDamage = Damage(1)}, assets->Find<PartTemplate>("track/parts/hurdle"));
    return &hurdle;
  }
  // A broken obstacle may be destroyed or just switched off, and both count as gone.
  static bool IsGone(const Ref<SceneObject>& object) { return !object || !object->ActiveItself(); }
  Enemies::GuardWorld Road;
};

TEST_F(CardsKeepTheirWord, ThatClearTheRoadOfObstacles) {
  // The first power waits for 100 metres, the hammer works at once and needs no event. The hurdle
  // is put up before the power is taken, so the hammer finds it there.
  const std::pair<const char*, std::function<void()>> cases[] = {{"Power_Perk_RoadMender", [&] { Runs(100); }},
                                                                 {"Power_Pickup_Hammer", [] {}}};
  for (const auto& [power, happens] : cases) {
    const Ref<SceneObject> hurdle = PutHurdle(40);
    Get(power);
    happens();
    EXPECT_TRUE(IsGone(hurdle)) << power;
    Powers().Reset();
  }
  Get("Power_Perk_StampingBoots");
  // Six drops spend six of the first ten charges and leave 4. The second pair makes it 14, and at
  // two for each drop that is enough for seven more, drops 7 to 13. The fourteenth finds nothing
  // left, so its hurdle stays.
  for (int drop = 1; drop <= 14; ++drop) {
    if (drop == 7) Get("Power_Perk_StampingBoots");  // brings ten more; from now on each drop spends two
    // The two hurdles mark the reach of the stamp: the one 30 ahead has to break, the one at 70
    // has to stay.
    const Ref<SceneObject> hurdle = PutHurdle(30), farther = PutHurdle(70);
    Road.World.Do(StandardRunnerAction::Jump);
    Road.Step(0.3f);
    Road.World.Do(StandardRunnerAction::FastFall);
    Road.Step(0.4f);
    EXPECT_EQ(IsGone(hurdle), drop <= 13) << drop;
    EXPECT_FALSE(IsGone(farther)) << drop;
    // A hurdle that is still standing would be in the runner's way during the next round, so it is
    // taken off the road by hand.
    if (!IsGone(hurdle)) Destroy(hurdle.Get());
    Destroy(farther.Get());
    Road.Step(0.8f);
  }
}

TEST_F(CardsKeepTheirWord, OfTheGuardsAhead) {
  const struct {
    const char* Power;
    std::function<void()> Happens;
    int Coins;
    // The ids of the gifts that the beaten guard leaves on the road. An empty list means that he
    // leaves none.
    std::vector<int> Leaves;
  } cases[] = {{"Power_Perk_GoldenManners", [&] { Happens(GameEvents::CoinMeterFilled); }, 60, {14}},
               {"Power_Perk_PeaceOffering", [&] { Happens(GameEvents::HeartsLost); }, 30, {101}},
               {"Power_Perk_Lullaby", [&] { Runs(200); }, 20, {}},
               {"Power_Pickup_Bell", [] {}, 20, {14}}};
  Road.Runner().Owner().SetActive(false);  // the runner is only a target
  for (const auto& [power, happens, coins, leaves] : cases) {
    SCOPED_TRACE(power);
    const Ref<Enemies::EnemyBody> guard = &Road.Put("stander", 30);
    // The power is taken only once the guard is a threat. The later check that he no longer
    // threatens would otherwise hold even if nothing had touched him.
    ASSERT_TRUE(Road.StepUntil([&] { return guard->Brain().IsThreatening(); }, 5));
    // Gifts and guards of the case before may have brought coins, so the count starts again just
    // before the power is taken.
    Road.CoinsGiven = 0;
    Get(power);
    happens();
    EXPECT_EQ(Road.CoinsGiven, coins);
    EXPECT_FALSE(guard && guard->Brain().IsThreatening());
    std::vector<int> gifts;
    for (const PowerPickup* gift : scenes->FindAll<PowerPickup>()) gifts.push_back(gift->PowersEntryID());
    EXPECT_EQ(gifts, leaves);
    Road.Step(21);
    EXPECT_TRUE(scenes->FindAll<PowerPickup>().empty()) << "they lie far behind by now";
    Powers().Reset();
    // The next case puts up a guard of its own, so this one must have left the scene first.
    ASSERT_TRUE(Road.StepUntil([&] { return !guard || !guard->Owner().ActiveInScene(); }, 10));
  }
}

// A drop that beats a guard from afar is no slide, although the runner slides as soon as he lands.
TEST_F(CardsKeepTheirWord, OfSlidesIntoGuards) {
  Get("Power_Perk_HeavyLanding");
  int slides = 0, drops = 0;
  const auto count = [&](int event, int& kills) {
    GameEvents::Listen(
        event, [&kills](float) { ++kills; }, &Road.Runner());
  };
  count(GameEvents::EnemyKilledBySlideAttack, slides);
  count(GameEvents::EnemyKilledBySlamDownAttack, drops);
  const Ref<Enemies::EnemyBody> guard = &Road.Put("stander", 30);
  const auto isNear = [&] { return Road.Runner().DistanceAhead(guard->Owner().Position()) < 7; };
  // The guard has to be a threat and close by, since a drop too far away would not reach him. The
  // distance is asked last and only for a guard who is already threatening.
  ASSERT_TRUE(Road.StepUntil([&] { return guard->Brain().IsThreatening() && isNear(); }, 5));
  Road.World.Do(StandardRunnerAction::Jump);
  // The short waits bring the runner down quickly, so landing, the blow and the start of the slide
  // lie close together. Just there the guard could be counted for the wrong attack.
  Road.Step(0.2f);
  Road.World.Do(StandardRunnerAction::FastFall);
  Road.Step(0.3f);
  EXPECT_EQ(slides, 0);
  EXPECT_EQ(drops, 1);
}

TEST_F(CardsKeepTheirWord, OncePerGuard) {
  const Ref<Enemies::EnemyBody> guard = &Road.Put("stander", 30);
  ASSERT_TRUE(Road.StepUntil([&] { return guard->Brain().IsThreatening(); }, 5));
  // No time passes between the two, so the second bell rings before the guard has left the scene.
  for (int i = 0; i < 2; ++i) Get("Power_Pickup_Bell");  // the second hit finds the guard beaten already
  Road.Step(0.05f);
  EXPECT_EQ(scenes->FindAll<PowerPickup>().size(), 1u);
}

TEST_F(CardsKeepTheirWord, OfBrokenObstacles) {
  for (const auto& [power, seconds] : {std::pair{"Power_Perk_HardHead", 25.f}, {"Power_Pickup_Hammer", 20.f}}) {
    SCOPED_TRACE(power);
    Get(power);
    Get("Power_Perk_RubbleSack");
    Happens(GameEvents::PerkChoiceComplete);
    const int hearts = Road.Hearts(), coins = Road.CoinsGiven;
    // The first hurdle is met within the last three seconds of the power: for 25 seconds the wait
    // is 22, and a hurdle 10 ahead is reached less than two seconds later. It must cost no heart
    // and bring 25 coins.
    Road.Step(seconds - 3);
    const Ref<SceneObject> first = PutHurdle(10);
    ASSERT_TRUE(Road.StepUntil([&] { return IsGone(first); }, 2));
    Road.Step(0.1f);
    EXPECT_EQ(Road.Hearts(), hearts);
    EXPECT_EQ(Road.CoinsGiven, coins + 25);
    // Even if the first hurdle broke at once, 22 + 0.1 + 3 gives 25.1 seconds, just past the 25.
    // The next hurdle therefore meets a runner without the power and costs him a heart.
    Road.Step(3);
    PutHurdle(10);
    Road.Step(2);
    EXPECT_LT(Road.Hearts(), hearts);
    Powers().Reset();
  }
}

TEST_F(CardsKeepTheirWord, OfASackThatIsFullInTheEnd) {
  Get("Power_Perk_RubbleSack");
  // Five times four makes 20 broken obstacles, but only 10 of them are paid, at 25 coins each. The
  // rest comes after the sack is full.
  for (int drop = 0; drop < 5; ++drop) Happens(GameEvents::DestroyObstacle, 4);
  EXPECT_EQ(Road.CoinsGiven, 10 * 25);
}

TEST_F(CardsKeepTheirWord, OfCountsAndScore) {
  const auto score = std::make_shared<VNTRunnerScoreKeeper>(
      *assets->Find<ScoreKeeperSettings>("runner/score"), *assets->Find<ScoreMultipliersSettings>("score/multipliers"));
  // The keeper of the score is exchanged before the first power is taken, so that what the powers
  // add arrives in the one that is read here.
  ReplaceService<ScoreKeeper>(score);
  Get("Power_Perk_TallStory");
  Happens(GameEvents::CoinMeterFilled);
  EXPECT_EQ(score->CurrentScore, 250);

  Get("Power_Perk_HighSpirits");
  // A heart is taken first so that there is room for one to come back. Three jumps must not be
  // enough; the fourth brings it.
  Road.Runner().TakeDamage(Damage(1));
  const int hearts = Road.Hearts();
  Happens(GameEvents::JumpOverObstacle, 3);
  EXPECT_EQ(Road.Hearts(), hearts);
  Happens(GameEvents::JumpOverObstacle);
  EXPECT_EQ(Road.Hearts(), hearts + 1);

  Get("Power_Perk_HeadInTheClouds");
  // Five reports of 0.5 make 2.5 in the air and bring 5 coins. No single report would be enough to
  // show that the parts are added up.
  for (int i = 0; i < 5; ++i) GameEventSystem::Report(GameEvents::AirtimeChanged, 0.5f, 0);
  Road.Frame();
  EXPECT_EQ(Road.CoinsGiven, 5);

  // The multiplier is remembered before the drum, because the powers taken above may already have
  // changed it. Only the rise of about 3 is compared.
  const float multiplier = score->GetMultiplier();
  Get("Power_Perk_LoudDrum");
  EXPECT_EQ(Road.Director->DangerLevel(), 2);
  Runs(250);
  EXPECT_EQ(Road.Director->DangerLevel(), 3);
  EXPECT_NEAR(score->GetMultiplier(), multiplier + 3, 0.6f);
}

TEST_F(CardsKeepTheirWord, OfTheirCharges) {
  // A power that is no longer active counts as having 0 uses, so one that ended with its last use
  // needs no check of its own.
  const auto uses = [&](int power) {
    const Power* const active = Powers().GetActivePowerByID(power);
    return active ? active->Charges()->NumUsesRemaining() : 0;
  };
  constexpr int Feather = 244, Boots = 410;
  Get("Power_Perk_ProudFeather");
  Happens(GameEvents::HeartsLost);
  EXPECT_EQ(uses(Feather), 1);

  Get("Power_Gear_SpringBoots_Common");
  const int before = uses(Boots);
  Get("Power_Perk_SpareSprings");
  Happens(GameEvents::CoinMeterFilled);
  EXPECT_EQ(uses(Boots), before + 3);
  // The boots are now gone altogether. The next full meter has to bring them back with just the 3
  // new uses, where it added 3 to the remaining ones before.
  Powers().DeactivatePower(Boots, true);  // as after their last jump
  Happens(GameEvents::CoinMeterFilled);
  EXPECT_EQ(uses(Boots), 3);
  Happens(GameEvents::HeartsLost);
  EXPECT_EQ(uses(Feather), 0);
}

TEST_F(CardsKeepTheirWord, OfAStreakThatAHitEnds) {
  constexpr int Streak = 317;
  const auto worth = [] { return VNVars::ScoreMultiplierEnemies->Value(); };
  Get("Power_Perk_HeavyLanding");  // beaten guards count twice
  Get("Power_Perk_WinningStreak");
  // With the doubled worth of 2 as a base, the guards raise it to 3, 4, 5, 6 and 7, and the sixth
  // and seventh leave it at 7. A lost heart takes the streak's part away, and the 2 remains.
  for (const int guards : {1, 2, 3, 4, 5, 5, 5}) {  // the bonus grows up to the fifth guard
    Happens(GameEvents::EnemyKilled);
    ASSERT_TRUE(Powers().GetActivePowerByID(Streak));
    EXPECT_EQ(Powers().GetActivePowerByID(Streak)->Charges()->NumUsesRemaining(), guards);
    EXPECT_FLOAT_EQ(worth(), static_cast<float>(2 + guards));
  }
  Happens(GameEvents::HeartsLost);
  EXPECT_FLOAT_EQ(worth(), 2);
}

TEST_F(CardsKeepTheirWord, NeverToTakeTheLastHeart) {
  // Adds a negative amount: with 3 hearts it is 1 - 3 = -2, which leaves exactly one.
  Road.Runner().PawnHealth().AddHealth(1 - Road.Hearts());
  Get("Power_Perk_HardBargain");
  Road.Step(0.1f);
  EXPECT_EQ(Road.Hearts(), 1);
  EXPECT_EQ(Road.CoinsGiven, 200);
}

// A runner whose talents are all set to plain values, so that their share can be read off: one
// more heart from healing, better rewards with certainty and 2 seconds more for gifts.
struct Lucky final : IChosenRunner {
  std::string Id() const override { return "lucky"; }
  Ref<SceneObject> BodyTemplate() const override { return nullptr; }
  std::vector<std::shared_ptr<Power>> StartingPowers() const override { return {}; }
  int HealingIncrease() const override { return 1; }
  int ChanceBetterRewards() const override { return 100; }
  float PowerUpDurationIncrease() const override { return 2; }
};

TEST_F(CardsKeepTheirWord, WithTalentsThatMakeGiftsBetter) {
  constexpr int Heart = 7, Chest = 16, Kite = 29, Magnet = 5;
  const auto take = [this](int gift) {
    Road.Runner().CollectPowerPickup(*ServiceLocator::Find<PowerPickupSpawner>()->SpawnByID(gift, Vec3(0), NoRotation));
  };
  // The higher limit leaves room for all the hearts below. At a full bar the healing would be cut
  // off and the talent could not be seen.
  Road.Runner().PawnHealth().AddMaxHealth(9);
  const int hearts = Road.Hearts();
  take(Heart);
  take(Chest);
  EXPECT_EQ(Road.Hearts(), hearts + 1);
  EXPECT_EQ(Road.CoinsGiven, 50);
  // From here on a heart heals 2 instead of 1, so hearts + 1 becomes hearts + 3. The chest brings
  // 100 instead of 50, which makes 150 in all.
  ReplaceService<IChosenRunner>(std::make_shared<Lucky>());
  take(Heart);
  take(Chest);
  EXPECT_EQ(Road.Hearts(), hearts + 3);
  EXPECT_EQ(Road.CoinsGiven, 150);
  const float weight = VNVars::GravityScale->Value();
  take(Kite);  // brings some coins, too, but is no chest
  EXPECT_FLOAT_EQ(VNVars::GravityScale->Value(), 0.4f * weight);
  Get("Power_Perk_Treasure");
  take(Chest);
  // The kite has brought 10 coins on top of the 150. The treasure power doubles the chest from 100
  // to 200.
  EXPECT_EQ(Road.CoinsGiven, 160 + 200);
  take(Magnet);
  float left = 0, whole = 0;
  Powers().TryGetPowerExpirationValue(Magnet, left, whole);
  // The magnet's 10 seconds get the talent's 2 first, and the sum is doubled to 24. Doubling
  // before adding would give 22.
  EXPECT_FLOAT_EQ(left, 2 * (10 + 2));
}

TEST_F(CardsKeepTheirWord, OfTheTreasureNose) {
  // The powers go through the runner here, as a choice of his, and not straight into the active
  // powers as with Get().
  const auto choose = [this](const char* perk) {
    Road.Runner().ActivatePower(Power::CreateFrom(*PowersTable::Current()->GetEntryByName(perk)));
  };
  const float usual = VNVars::ExtraJumpCount->Value();
  choose("Power_Perk_SecondStep");
  choose("Power_Perk_Treasure");
  EXPECT_EQ(VNVars::ExtraJumpCount->Value(), usual + 1);
  // The first card was taken before the treasure power and counts 1. This one comes after it and
  // counts 2, which makes 3 together, so the doubling does not reach back.
  choose("Power_Perk_SecondStep");
  EXPECT_EQ(VNVars::ExtraJumpCount->Value(), usual + 3);
  choose("Power_Perk_OneMoreCard");
  for (const auto& cards : {VNVars::PerkCardsDrawn, VNVars::MaxPerksHandSize}) EXPECT_EQ(cards->Value(), 3 + 2);
  Road.Runner().EndSaveMe();
  // After five seconds a protection of three would be over, while the doubled one of six still
  // holds.
  Road.Step(5);
  EXPECT_TRUE(Road.Runner().HasInvincibilityOfType(InvincibilityType::NoDamage)) << "three safe seconds, twice";
}

// Guards beaten one after the other do not add up to a shield or a magnet that never ends.
TEST_F(CardsKeepTheirWord, ForSomeSecondsAfterTheLastGuard) {
  const float reach = VNVars::CoinPickupRadius->Value();
  Get("Power_Perk_BoldHeart");
  Get("Power_Perk_IronHeels");
  // The rounds lie about two seconds apart, so each guard comes while the effects of the one
  // before are still running.
  for (int guard = 0; guard < 4; ++guard) {
    Happens(GameEvents::EnemyKilledBySlideAttack);
    Happens(GameEvents::EnemyKilled);
    Road.Step(2);
  }
  // About 5.5 seconds after the last guard the magnet still works, and a second later it has
  // ended, while the shield holds until some time in the next two. Four durations added together
  // would last far beyond these checks.
  Road.Step(3.5f);
  EXPECT_GT(VNVars::CoinPickupRadius->Value(), reach);
  Road.Step(1);
  EXPECT_EQ(VNVars::CoinPickupRadius->Value(), reach);
  EXPECT_FALSE(Road.Runner().Shields.AllShields().empty());
  Road.Step(2);
  EXPECT_TRUE(Road.Runner().Shields.AllShields().empty());
}

TEST_F(CardsKeepTheirWord, OfHitsThatLeaveTheCoinsAlone) {
  Get("Power_Perk_Ransom");
  const auto hitsLeft = [this] {
    return Road.Runner().Shields.TryGetShield<CoinDamageLimitShield>()->ShieldStrength();
  };
  Road.Runner().TakeDamage(Damage(1, {DamageTags::ProjectileTag}));
  EXPECT_EQ(hitsLeft(), 4);
}

TEST_F(CardsKeepTheirWord, OfTheWhistle) {
  Get("Power_Perk_TinWhistle");
  const auto reach = [] { return VNVars::CoinPickupRadius->Value(); };
  const float usual = reach();
  // The first tap calls. Roughly 5.4 seconds later the effect is still there, and at about 7.6 it
  // has ended. A tap after some 12.6 seconds comes too early and does nothing; the one after
  // another 15 calls again. The cases build on each other and cannot be put in another order.
  const struct {
    float Seconds;
    bool Taps, Calls;
  } cases[] = {{0, true, true}, {5, false, true}, {2, false, false}, {5, true, false}, {15, true, true}};
  for (const auto& c : cases) {
    Road.Step(c.Seconds);
    if (c.Taps) Road.World.Play("0 tap 50 50");
    Road.Step(0.2f);
    EXPECT_EQ(reach() > usual, c.Calls) << "after " << c.Seconds << " s";
  }
}

}  // namespace
}  // namespace Vantor::Powers
