/*
 * Plays powers in a simulated run and reads their effect from the run itself. Works() takes a
 * power by name, calls a Measure before and after it or its event, and checks the difference;
 * Lose() brings the runner back to a bare state between trials. Gear gets its figures from the
 * catalogue, while perks and traits have theirs in a table here, which is then held against the
 * catalogue to find gaps. Further tests cover shields side by side, powers that answer to the
 * course of the run, and boots together with another extra jump.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "framework/events/core_events.h"
#include "game/fallback_settings_assets.h"
#include "game/game_events.h"
#include "game/guards/enemy_director.h"
#include "game/run/score/vnt_runner_score_keeper.h"
#include "game/runner/strikes/player_damage_component.h"
#include "powers/run_with_powers.h"
#include "services/local/catalogue.h"

namespace Vantor::Powers {
namespace {

// Everything that a player can own has to do what its card says. Each thing is tried twice, and the measured change is
// compared with the figure on the card.
class EachThingWorks : public testing::Test {
 public:
  using Measure = double (EachThingWorks::*)();
  using Event = std::function<void()>;

  EachThingWorks() {
    PowerStatsImporter::Populate(FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value()),
                                 *PowersTable::Current());
    ReplaceService<ScoreKeeper>(Score);
    Run.Meter->SetCoinsToFillMeter(1000);  // so that there is room for all that is given
    Run.World.PutBox({0, -0.5f, 32'000}, {3 * VoxelMetrics::LaneWidth, 1, 60'000});  // floor for a long test
  }

  // ---- what one can measure ----
  double Hearts() { return Run.Hearts().HitPointsRemaining(); }
  double HeartsAtMost() { return Run.Hearts().MaxHitPoints(); }
  double Coins() { return Run.Coins; }
  double Keystone() { return Run.Meter->FillAmount(); }
  double CoinReach() { return VNVars::CoinPickupRadius->Value(); }  // metres
  double CoinRows() { return VNVars::CoinDensityIndex->Value(); }
  double Cards() { return VNVars::PerkCardsDrawn->Value(); }
  double GiftsWork() { return VNVars::TrackPickupEffectActivationCount->Value(); }
  double Weight() { return VNVars::GravityScale->Value(); }
  double Danger() { return Director.DangerLevel(); }
  double Speed() { return Run.World.motor().GetNaturalRunnerSpeed(); }
  double Haste() { return VNVars::RunnerSpeedTempBuffs->Value(); }
  double ScoreOfAll() { return Score->GetMultiplier(); }
  double ScoreOfCoins() { return Score->GetMetricMultiplierValue(MetricType::SoftCurrency); }
  double ScoreOfMetres() { return Score->GetMetricMultiplierValue(MetricType::Distance); }
  double ScoreOfGuards() { return Score->GetMetricMultiplierValue(MetricType::Enemies); }
  double SlideDamage() { return Strikes().GetSlidingAttackDamage().RawValue(); }
  double DropDamage() { return Strikes().GetSlamDownAttackDamage().RawValue(); }
  double LaneDamage() { return VNVars::RunnerLaneChangeAttackDamage->Value(); }
  double DropReach() { return Strikes().GetSlamDownAttackRadius(); }  // metres
  double SplashDamage() { return VNVars::RunnerSlamDownSplashDamage->Value(); }
  double Shields() { return static_cast<double>(Run.Runner().Shields.AllShields().size()); }
  // These three measures use up what they count: they hit the runner until a heart is lost, so a
  // shield is spent afterwards.
  double FreeBumps() { return FreeHits(DamageTags::ObstacleTag); }
  double FreeGuards() { return FreeHits(DamageTags::EnemyMeleeTag); }
  double FreeShots() { return FreeHits(DamageTags::ProjectileTag); }
  double Rest() {  // seconds until a broken shield returns
    // No shield counts as 0, so the change when a shield is gained equals its whole rest, for
    // example 90 seconds for Trait_ObstacleShield.
    const auto shield = Run.Runner().Shields.TryGetShield<ObstacleShield>();
    return shield ? shield->RechargeCooldownDuration() : 0;
  }
  double Poison() { return SlowerBy(HazardTypes::Poison, DamageTags::PoisonTag); }  // per cent
  double Ice() { return SlowerBy(HazardTypes::Ice, DamageTags::IceTag); }
  double Fire() { return SlowerBy(HazardTypes::Fire, DamageTags::FireTag); }
  double Bridges() {
    Run.World.Frames(1);
    return Bridge.Awake;
  }
  double CoinsSavedFromAHit() {
    // Empties the meter, puts in 20, hits the runner and then empties the meter as a deal would.
    // What it holds 3 seconds later has been given back; Perk_Ransom must raise that by 20.
    Run.Meter->SetFillAmountToEmpty(false);
    Run.Meter->AddFillAmount(20);
    Run.Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}));
    Run.Meter->SetFillAmountToEmpty(true);  // the meter is emptied when cards are dealt
    Run.World.Step(Seconds{3});
    return Run.Meter->FillAmount();
  }
  double JumpHeight() {  // metres
    // The height at the call counts as ground, so the runner has to stand on the floor by then.
    const float ground = Run.Runner().Position().y;
    float top = ground;
    Run.World.Do(StandardRunnerAction::Jump);
    for (int frame = 0; frame < 120; ++frame) {
      Run.World.Frames(1);
      top = std::max(top, Run.Runner().Position().y);
    }
    return top - ground;
  }
  double JumpsInTheAir() {  // extra jumps before landing
    int jumps = 0;
    // Stands for the listener. The handler holds `jumps` by reference, so it must not be called
    // once this method has returned.
    Subject counter;
    Run.Runner().OnExtraJumpPerformed.Add(&counter, [&] { ++jumps; });
    // The first of the five presses leaves the ground and is no extra jump, so at most four extra
    // jumps can be counted. The later presses have to come while the runner is still in the air.
    for (int tries = 0; tries < 5; ++tries) {
      Run.World.Do(StandardRunnerAction::Jump);
      Run.World.Step(Seconds{0.2});
    }
    Run.World.Step(Seconds{3});
    return jumps;
  }

  // ---- what one can do ----
  static void Tell(int event, int times) {
    while (times-- > 0) GameEventSystem::Report(event);
  }
  // Returns a function and reports nothing yet. When called, it makes a single report with the
  // whole distance, so Runs(400) takes no time and moves nobody.
  static Event Runs(float metres) {
    return [=] { GameEventSystem::Report(GameEvents::RunDistanceChanged, metres, metres); };
  }
  static Event Beats(int guards) {
    return [=] { Tell(GameEvents::EnemyKilled, guards); };
  }
  void Get(const std::string& power) { Run.Get(*PowersTable::Current()->GetEntryByName(power)); }
  void Lose() {
    Run.Lose();
    // The front shield goes until none is left, because the list changes with each removal.
    ShieldsState& shields = Run.Runner().Shields;
    while (!shields.AllShields().empty()) shields.RemoveShield(*shields.AllShields().front());
    Run.World.Step(Seconds{3});
    // Works both ways: a limit of 11 gets -1, one of 9 gets +1. The limit has to be right before
    // FullHeal(), which fills the hearts up to it.
    Run.Hearts().AddMaxHealth(10 - Run.Hearts().MaxHitPoints());
    Run.Hearts().FullHeal();
  }

  // With an event, the power stays active and must work at each event. Without one, it is activated twice.
  void Works(const std::string& power, Measure measure, double figure, const Event& event = {}) {
    SCOPED_TRACE(power);
    ASSERT_TRUE(PowersTable::Current()->GetEntryByName(power));
    Lose();
    for (int round = 0; round < 2; ++round) {
      // Two hearts leave room to gain and one to lose: Trait_Hearts adds 2, Perk_HardBargain takes
      // 1. With full hearts a gain would not show.
      if (measure == &EachThingWorks::Hearts) Run.Hearts().AddHealth(2 - Run.Hearts().HitPointsRemaining());
      // Activated before `before` is read, so what the power gives at once stays out of the
      // event's figure. Trait_Shortcut gives 12 at once, but its row with an event counts just the
      // 20 that follow.
      if (event && round == 0) Get(power);
      if (event && round == 1) Run.World.Step(Seconds{9});  // the effect of the first event has ended
      const double before = (this->*measure)();
      if (event) {
        event();
      } else {
        Get(power);
      }
      Run.World.Frames(2);
      // Allows 0.02 plus one per cent of the figure: 0.025 for a figure of 0.5, 0.42 for 40.
      EXPECT_NEAR((this->*measure)() - before, figure, 0.02 + 0.01 * std::abs(figure)) << "time " << round + 1;
      // Without an event the power has to go again, so that the second round also starts from a
      // bare runner.
      if (!event) Lose();
    }
    Lose();
  }

  struct Subject final : Object {
    const std::string& Name() const override {
      static const std::string name = "Counter";
      return name;
    }
  };
  // A bridge that merely remembers whether it was last shown or hidden. It has to be registered
  // with Run.Bridges, as the test of perks and traits does, or Bridges() stays at 0.
  struct Surface final : IEtherealSurface {
    Vec3 Position() const override { return {0, 0, 500}; }
    void Show() override { Awake = true; }
    void Hide() override { Awake = false; }
    bool IsRamp() const override { return false; }
    bool Awake = false;
  };
  const PlayerDamageComponent& Strikes() { return *Run.Runner().Owner().Find<PlayerDamageComponent>(); }
  double FreeHits(int tag) {
    int hits = 0;
    // Counts hits up to the first one that costs a heart and ends in no other way, so some hit
    // must hurt in the end. With two free hits, the third hurts and 2 is returned.
    for (const int hearts = Run.Hearts().HitPointsRemaining();; ++hits) {
      Run.Runner().TakeDamage(Damage(1, {tag}));
      Run.World.Step(Seconds{3});  // the runner can be hurt again
      if (Run.Hearts().HitPointsRemaining() < hearts) return hits;
    }
  }
  double SlowerBy(HazardTypes type, int tag) {
    auto& meter = Run.Hearts().Meters.at(type);
    // Gives the same ten small hits over ten frames and returns how full the meter got. It leaves
    // the meter at 0, so that one measurement doesn't add to the next.
    const auto fill = [&] {
      meter.FillPercent = 0;
      for (int frame = 0; frame < 10; ++frame) {
        Run.Runner().TakeDamage(Damage(0.5f, {DamageTags::DamageOverTime, tag}));
        Run.World.Frames(1);
      }
      return std::exchange(meter.FillPercent, 0);
    };
    const float now = fill();
    // The first call for a hazard becomes its yardstick and returns 0, so it has to happen while
    // no protection is active; Works() does that by measuring before it activates. If a usual 10
    // shrinks to 6, the result is 40.
    if (!Usual.contains(type)) Usual[type] = now;
    return 100 * (1 - now / Usual[type]);
  }

  RunWithPowers Run;
  Enemies::EnemyDirector Director{FallbackSettingsAssets::ForType<Enemies::EnemyGameplaySettings>(), nullptr};
  std::shared_ptr<VNTRunnerScoreKeeper> Score = std::make_shared<VNTRunnerScoreKeeper>(
      *assets->Find<ScoreKeeperSettings>("runner/score"), *assets->Find<ScoreMultipliersSettings>("score/multipliers"));
  Surface Bridge;
  std::map<HazardTypes, float> Usual;
};

TEST_F(EachThingWorks, AsTheCardsOfGearSay) {
  using T = EachThingWorks;
  const services::Catalogue catalogue;
  for (const services::Json& card : catalogue.Cards()) {
    if (card["category"] != "gear") continue;
    const std::string id = card["id"], power = card["strings"]["power"];
    // Drops five characters in front and the last underscore with what follows it, so
    // Gear_OakBuckler_Common would become OakBuckler.
    const std::string family = id.substr(5, id.rfind('_') - 5);
    const double figure = card["numbers"]["value"];
    // What the figure means depends on the family: here it is the metres to run for 5 coins, for
    // boots and lodestones the duration in the row, for the buckler the seconds until its shield
    // returns.
    if (family == "CoinBooster") {
      Works(power, &T::Coins, 5, Runs(static_cast<float>(figure)));
    } else if (family == "SpringBoots") {
      Works(power, &T::JumpsInTheAir, 1);
      EXPECT_EQ(PowersTable::Current()->GetEntryByName(power)->DurationValue, figure);
    } else if (family == "OakBuckler") {
      Works(power, &T::FreeBumps, 1);
      Works(power, &T::Rest, figure);
    } else if (family == "Lodestone") {
      Works(power, &T::CoinReach, 5);
      EXPECT_EQ(PowersTable::Current()->GetEntryByName(power)->DurationValue, figure);
    } else if (family == "MasonPick") {
      Works(power, &T::DropReach, figure);
      Works(power, &T::SplashDamage, 2);  // beats barrel throwers, too
    } else if (family == "OldTotem") {
      for (const Measure hazard : {&T::Poison, &T::Ice, &T::Fire}) Works(power, hazard, figure);
      // The card speaks of per cent, the multiplier of whole parts: 40 on the card means 0.4 here.
      Works(power, &T::ScoreOfCoins, figure / 100);
    } else if (family == "KeystoneBell") {
      Works(power, &T::Keystone, figure);
      Works(power, &T::Keystone, figure, [] { Tell(GameEvents::PerkChoiceComplete, 1); });
    } else {
      // Any family but SnackPack that has no branch above fails here, so new gear has to get one.
      EXPECT_EQ(family, "SnackPack") << "nobody proves it";  // needs a pet beside the runner, which this test lacks
    }
  }
}

TEST_F(EachThingWorks, EvenAShieldBesideAnother) {
  // Unlike FreeHits(), this goes on after the runner is hurt. Sixty bumps, 5 seconds apart, cover
  // 300 seconds, so shields that return are counted again; a rest of 60 seconds fits in five
  // times.
  const auto freeBumps = [this](std::initializer_list<const char*> powers) {
    Lose();
    for (const char* const power : powers) Get(power);
    int free = 0;
    for (int bump = 0; bump < 60; ++bump) {
      Run.Hearts().FullHeal();
      Run.Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}));
      free += Run.Hearts().HitPointsRemaining() == Run.Hearts().MaxHitPoints();
      Run.World.Step(Seconds{5});
    }
    return free;
  };
  const char* const card = "Power_Perk_OakShield";
  for (const char* const gear : {"Power_Gear_OakBuckler_Common", "Power_Gear_OakBuckler_Mythical"})
    EXPECT_GT(freeBumps({gear, card}), std::max(freeBumps({gear}), freeBumps({card}))) << gear;
  // One more free bump could come from the second shield's first use alone, hence the + 1.
  EXPECT_GT(freeBumps({card, card}), freeBumps({card}) + 1) << "the second one grows again, too";
}

TEST_F(EachThingWorks, AsTheCardsOfPerksAndTraitsSay) {
  using T = EachThingWorks;
  Run.Bridges.RegisterEtherealSurface(Bridge);
  // A row without Happens holds an empty function, which Works() takes as "no event". A thing may
  // have several rows, one for each effect to be measured.
  const struct {
    const char* Thing;
    Measure What;
    double Figure;
    Event Happens = {};
  } cards[] = {
      {"Trait_Hearts", &T::Hearts, 2},
      {"Trait_Story", &T::ScoreOfAll, 1},
      {"Trait_Legend", &T::ScoreOfAll, 2},
      {"Trait_Renown", &T::ScoreOfAll, 3},
      {"Trait_MapSense", &T::CoinReach, 5, Runs(400)},
      {"Trait_Shortcut", &T::Keystone, 12},
      {"Trait_Shortcut", &T::Keystone, 20, [] { Tell(GameEvents::PerkChoiceComplete, 1); }},
      {"Trait_DrySocks", &T::Ice, 40},
      {"Trait_DrySocks", &T::Poison, 40},
      {"Trait_DrySocks", &T::ScoreOfCoins, 1},
      {"Trait_SecondWind", &T::Hearts, 1, Runs(400)},
      {"Trait_ObstacleShield", &T::FreeBumps, 1},
      {"Trait_ObstacleShield", &T::Rest, 90},
      {"Trait_LongWatch", &T::FreeGuards, 2},
      {"Trait_HammerHeels", &T::SlideDamage, 1},
      {"Trait_HammerHeels", &T::DropDamage, 1},
      {"Trait_HammerHeels", &T::ScoreOfGuards, 1},
      {"Trait_Sparks", &T::DropReach, 2},
      {"Trait_Sparks", &T::SplashDamage, 2},
      {"Trait_Sparks", &T::ScoreOfGuards, 1},
      {"Trait_Tips", &T::Coins, 5, Runs(150)},
      {"Trait_Express", &T::ScoreOfMetres, 0.5},
      {"Trait_Updraft", &T::JumpHeight, 0.4},
      {"Trait_Updraft", &T::ScoreOfMetres, 0.5},
      {"Trait_KiteArms", &T::ScoreOfCoins, 1},
      {"Trait_SpringHeels", &T::JumpsInTheAir, 1},
      {"Trait_Alarm", &T::CoinReach, 5, Beats(3)},
      {"Trait_OldStone", &T::Hearts, 1},
      {"Trait_Remembered", &T::Bridges, 1},
      {"Trait_Remembered", &T::ScoreOfAll, 1},
      {"Trait_PaperLight", &T::ScoreOfAll, 3},
      {"Trait_CoinWind", &T::CoinReach, 6},
      {"Trait_CoinWind", &T::ScoreOfAll, 2},
      {"Trait_BraveWren", &T::ScoreOfAll, 3},
      {"Trait_Bounce", &T::JumpsInTheAir, 1},
      {"Trait_Bounce", &T::ScoreOfAll, 4},
      {"Trait_Doors", &T::Bridges, 1},
      {"Trait_Doors", &T::ScoreOfAll, 11},
      {"Perk_MoreHearts", &T::HeartsAtMost, 1},
      {"Perk_Heal", &T::Hearts, 1},
      {"Perk_Heal", &T::Hearts, 1, Runs(800)},
      {"Perk_Magnet", &T::CoinReach, 1.5},
      {"Perk_Purse", &T::Coins, 5, Runs(100)},
      {"Perk_RedSeam", &T::CoinRows, 1},
      {"Perk_OakShield", &T::FreeBumps, 1},
      {"Perk_OakShield", &T::Rest, 60},
      {"Perk_SecondStep", &T::JumpsInTheAir, 1},
      {"Perk_SecondStep", &T::ScoreOfMetres, 0.5},
      {"Perk_Float", &T::ScoreOfMetres, 1},
      {"Perk_RubbleSack", &T::DropReach, 2},
      {"Perk_RubbleSack", &T::SplashDamage, 2},
      {"Perk_StampingBoots", &T::SplashDamage, 2},
      {"Perk_LongLegs", &T::JumpHeight, 1.6},
      {"Perk_IronHeels", &T::SlideDamage, 1},
      {"Perk_IronHeels", &T::CoinReach, 5, [] { Tell(GameEvents::EnemyKilledBySlideAttack, 1); }},
      {"Perk_HeavyLanding", &T::DropReach, 4},
      {"Perk_HeavyLanding", &T::SplashDamage, 2},
      {"Perk_HeavyLanding", &T::ScoreOfGuards, 1},
      {"Perk_Elbows", &T::LaneDamage, 1},
      {"Perk_Elbows", &T::Shields, 1, [] { Tell(GameEvents::EnemyKilledByLaneChangeAttack, 1); }},
      {"Perk_Bounty", &T::Coins, 5, Beats(1)},
      {"Perk_BoldHeart", &T::Shields, 1, Beats(1)},
      {"Perk_NotAScratch", &T::ScoreOfAll, 2},
      {"Perk_FriendlyFace", &T::FreeGuards, 2},
      {"Perk_FriendlyFace", &T::ScoreOfCoins, 1},
      {"Perk_Banner", &T::FreeShots, 3},
      {"Perk_Banner", &T::ScoreOfGuards, 1},
      {"Perk_HerbPouch", &T::Poison, 60},
      {"Perk_HerbPouch", &T::ScoreOfCoins, 2},
      {"Perk_WetCloak", &T::Fire, 60},
      {"Perk_WetCloak", &T::ScoreOfCoins, 2},
      {"Perk_WoolSocks", &T::Ice, 60},
      {"Perk_WoolSocks", &T::ScoreOfCoins, 2},
      {"Perk_BuildersMemory", &T::Bridges, 1},
      {"Perk_BuildersMemory", &T::ScoreOfAll, 1},
      {"Perk_QuietSteps", &T::Hearts, 2},
      {"Perk_SlowSong", &T::Hearts, 1},
      {"Perk_TailWind", &T::Haste, 2},
      {"Perk_TailWind", &T::ScoreOfMetres, 1},
      {"Perk_Ransom", &T::CoinsSavedFromAHit, 20},
      {"Perk_Treasure", &T::GiftsWork, 1},
      {"Perk_OneMoreCard", &T::Cards, 1},
      {"Perk_ProudFeather", &T::ScoreOfAll, 3},
      {"Perk_ThreeSips", &T::Hearts, 1},
      {"Perk_ThreeSips", &T::Hearts, 1, [] { Tell(GameEvents::CoinMeterFilled, 1); }},
      {"Perk_WinningStreak", &T::ScoreOfGuards, 1, Beats(1)},
      {"Perk_HardBargain", &T::Hearts, -1},
      {"Perk_HardBargain", &T::Coins, 200},
  };
  // Gifts whose coins would hide from scripts/worth that nothing else works.
  Works("Power_Pickup_Kite", &T::Weight, -0.6 * Weight());
  Works("Power_Pickup_Herbs", &T::Poison, 70);
  Works("Power_Pickup_Bridges", &T::Bridges, 1);
  // Powers that other tests cover, or that need a pet beside the runner.
  std::set<std::string> proved = {"Perk_RoadMender", "Perk_GoldenManners", "Perk_PeaceOffering",    "Perk_LuckyPuddles",
                                  "Perk_HardHead",   "Perk_TinWhistle",    "Perk_HeadInTheClouds",  "Perk_LoudDrum",
                                  "Perk_TallStory",  "Perk_HighSpirits",   "Perk_Lullaby",          "Trait_Turtle",
                                  "Perk_Treats",     "Perk_FastCompany",   "Perk_PetInstantCharge", "Trait_SoftRoad",
                                  "Perk_SecondLook", "Perk_SpareSprings",  "Perk_WaxedCoat"};
  for (const auto& card : cards) {
    Works("Power_" + std::string(card.Thing), card.What, card.Figure, card.Happens);
    proved.insert(card.Thing);
  }
  const services::Catalogue catalogue;
  // Now the other way round: a perk in the catalogue that has neither a row nor an entry in the
  // list above fails, so a new card needs one of them.
  for (const services::Json& card : catalogue.Cards()) {
    if (card["category"] == "perk") EXPECT_TRUE(proved.contains(card["id"])) << "nobody proves " << card["id"];
  }
  // The traits stand in a flag as JSON text, so that string has to be parsed once more.
  for (const services::Json& trait : services::Json::parse(catalogue.Flags()["RavAdod-Traits"].get<std::string>())) {
    EXPECT_TRUE(proved.contains(trait["name"])) << "nobody proves " << trait["name"];
  }
}

// Powers that depend on the course of the run.
TEST_F(EachThingWorks, AlsoWhenItAnswersToTheRun) {
  // The powers pile up within a round until the next Lose(). That is why the score and the weight
  // are compared with values read shortly before, which already contain what earlier powers did.
  for (int round = 0; round < 2; ++round) {
    Lose();
    Director.SetDangerLevel(4);
    Get("Power_Perk_WaxedCoat");
    EXPECT_EQ(GlobalGameValues::Get<float>("DangerForLostHeart").Value(), 0);
    Get("Power_Perk_QuietSteps");
    EXPECT_EQ(Danger(), 0);
    Run.World.motor().SetNaturalRunnerSpeed(20);
    Get("Power_Perk_SlowSong");
    EXPECT_NEAR(Speed(), 17, 0.1);
    const double score = ScoreOfAll();
    Get("Power_Perk_FastCompany");
    Run.Metres = 600;
    Run.World.Frames(2);
    EXPECT_NEAR(ScoreOfAll() - score, 2, 0.01);
    Get("Power_Trait_KiteArms");
    const double weight = Weight();
    GameEventSystem::Report(CoreEvents::BeginHoldGesture);
    Run.World.Frames(2);
    // While the player holds, a fifth of the weight is left; letting go must bring all of it back.
    EXPECT_NEAR(Weight(), 0.2 * weight, 0.01);
    GameEventSystem::Report(CoreEvents::EndHoldGesture);
    Run.World.Frames(2);
    EXPECT_NEAR(Weight(), weight, 0.01);
    Get("Power_Trait_SoftRoad");
    Run.Runner().TakeDamage(Damage(1, {DamageTags::EnemyMeleeTag}));
    // Lose() filled the hearts up to 10, so 10 means that the melee hit cost nothing.
    EXPECT_EQ(Hearts(), 10);
  }
}

TEST_F(EachThingWorks, EvenBootsOfARunnerWhoJumpsTwiceAnyway) {
  Get("Power_Trait_SpringHeels");
  Get("Power_Gear_SpringBoots_Common");  // for five jumps
  const double coins = Coins();
  // Each call is one trip through the air. In the first two the boots add a jump to the trait's
  // own; in the last two the trait's jump is the only one left.
  for (const int jumps : {2, 2, 1, 1}) EXPECT_EQ(JumpsInTheAir(), jumps);
  // Read after two more trips without help from the boots, so coins still paid for those would
  // show here.
  EXPECT_EQ(Coins(), coins + 25);
}

}  // namespace
}  // namespace Vantor::Powers
