/*
 * Checks what powers do to a running runner: hearts, shields, charges, jumps, speed, score and
 * obstacles. Tests give a power with Get, which starts it from an effect and a formula or from a
 * whole row, let the world run, and end it with Lose. Powers made from an effect and a formula are
 * found under the ID 9999. The second fixture loads the rows that the game ships and runs through
 * them in bulk, looking for values, listeners or memory left behind. The last test asks the hazard
 * meters with and without a living run.
 */
#include <gtest/gtest.h>

#include "allocations.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_events.h"
#include "game/pets/pet_egg_drop_tables.h"
#include "game/run/score/vnt_runner_score_keeper.h"
#include "game/runner/hurt/elemental_damage_helper.h"
#include "game/runner/powers/charge_effects.h"
#include "game/runner/powers/health_effects.h"
#include "game/track/parts/collider_creators.h"
#include "powers/run_with_powers.h"
#include "powers/values_of_powers.h"
#include "said.h"

namespace Vantor::Powers {
namespace {

class Effects : public testing::Test {
 protected:
  // Takes away any log handler that a test has set, so that the next test starts without one.
  ~Effects() override { SetLogHandler(nullptr); }
  RunWithPowers run;
};

TEST_F(Effects, HeartsHealFirstAndThenMakeRoom) {
  const struct {
    const char *Effect, *Formula;
    // Three added hearts on 4 of 5 heal one and make room for two, giving 7 of 7, and that room
    // stays when the power ends. A heal of 2.5 gives 2, so 1 becomes 3, and a bare $input heals to
    // the full 5. The room from IncreasePawnMaxHealth goes with its power, back to 5.
    int Had, Max, Has, MaxThen, MaxAfterwards;
  } cases[] = {{"AddHearts", "3", 4, 5, 7, 7, 7},
               {"AddHearts", "1", 4, 5, 5, 5, 5},
               {"HealHearts", "2.5", 1, 5, 3, 5, 5},
               {"HealHearts", "$input", 1, 5, 5, 5, 5},
               {"IncreasePawnMaxHealth", "2", 5, 5, 7, 7, 5}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.Effect);
    RunnerPawnHealth& hearts = run.Hearts();
    // Adds differences, because the case before may have changed the maximum: after the first one
    // this adds 5 - 7 = -2.
    hearts.AddMaxHealth(c.Max - hearts.MaxHitPoints());
    hearts.AddHealth(c.Had - hearts.HitPointsRemaining());
    run.Get(c.Effect, c.Formula);
    EXPECT_EQ(hearts.HitPointsRemaining(), c.Has);
    EXPECT_EQ(hearts.MaxHitPoints(), c.MaxThen);
    run.Lose();
    EXPECT_EQ(hearts.MaxHitPoints(), c.MaxAfterwards);
  }
}

TEST_F(Effects, OnlyHeartsThatCameBackAreTold) {
  int told = 0;
  run.Runner().OnHeartsGained.Add(&run.Runner(), [&](int hearts) { told += hearts; });
  run.Get("HealHearts", "2", "instant");
  // The hearts are still full, so nothing came back and nothing may be told. After a hit of 1, a
  // heal of 2 tells 1.
  EXPECT_EQ(told, 0);
  run.Runner().TakeDamage(Damage(1));
  run.Get("HealHearts", "2", "instant");
  EXPECT_EQ(told, 1);
  // 1e30 fits no int, and converting it unchecked is undefined in C++. The hearts must grow
  // instead of turning into a negative number.
  run.Get("AddHearts", "1e30", "instant");
  EXPECT_GT(run.Hearts().HitPointsRemaining(), 3);
}

TEST_F(Effects, OneShieldOfAKindGetsStrongerWhileThoseOfPowersComeAndGo) {
  run.Get("obstacleshield", "ShieldStrength=2.9");
  run.Get("ObstacleShield", "ShieldStrength=1");
  run.Lose();
  ASSERT_EQ(run.Runner().Shields.AllShields().size(), 1);  // a shield outlasts its power until it is used up
  // The effect name is matched without regard to case, so both strengthen one shield. 2.9 and 1
  // make 4, so the fraction is not cut off here as it is for coins.
  EXPECT_EQ(run.Runner().Shields.TryGetShield<ObstacleShield>()->ShieldStrength(), 4);

  // Shields of this kind are not merged: two more stand beside the obstacle shield, which makes 3.
  // Ending one power takes one away, and Lose takes the other.
  run.Get("damagelimitshield", "ShieldStrength=1");
  run.Get("damagelimitshield", "ShieldStrength=1");
  EXPECT_EQ(run.Runner().Shields.AllShields().size(), 3);
  run.Powers().DeactivatePower(9999, false);
  EXPECT_EQ(run.Runner().Shields.AllShields().size(), 2);
  run.Lose();
  EXPECT_EQ(run.Runner().Shields.AllShields().size(), 1);
}

TEST_F(Effects, APowerThatIsAShieldEndsWithItsLastOne) {
  // Two stacks with one shield each. The first hit uses up one shield and the power goes on; the
  // second takes the last, and the power ends long before its 60 seconds are over. The hearts stay
  // at 3.
  for (int i = 0; i < 2; ++i) run.Get("damagelimitshield", "ShieldStrength=1", "time", "60");
  for (const bool isLeft : {true, false}) {
    run.Runner().TakeDamage(Damage(1));
    run.World.Step(Seconds{3});  // the runner can be hurt again
    EXPECT_EQ(run.Powers().GetActivePowerByID(9999) != nullptr, isLeft);
  }
  EXPECT_EQ(run.Hearts().HitPointsRemaining(), 3);
}

TEST_F(Effects, CoinsAndTheMeterGetWholeNumbers) {
  run.Get("GiveCoins", "2.9", "instant");
  EXPECT_EQ(run.Coins, 2);
  // The fraction is dropped before the meter is filled: 25.5 counts as 25, a quarter of this
  // meter, not 0.255.
  run.Get("GiveCoinMeterFill", "25.5", "instant");
  EXPECT_FLOAT_EQ(run.Meter->NormalizedMeterFillAmount(), 0.25f);
}

TEST_F(Effects, ChargesAreSpentByMovesAndComeBack) {
  run.Get("DoubleJumpSpendsCharge", "", "charges", "2");
  run.Runner().OnExtraJumpPerformed();
  // Usable only while the power is active, since the pointer is not checked.
  const auto left = [this] { return run.Powers().GetActivePowerByID(9999)->Timer().RemainingDuration(); };
  EXPECT_EQ(left(), 1);
  // 1.6 is rounded to 2 and added to the one charge left, which makes 3. The refill has an ID of
  // its own, so it does not add a stack to the power under test.
  run.Get(*PowerStatsImporter::Deserialize(
      {.ID = "1", .Name = "Refill", .ActivationType = "instant", .Stats = {{"1.6", "IncreaseAllPowerCharges"}}}));
  EXPECT_EQ(left(), 3);
  run.Lose();
  run.Runner().OnExtraJumpPerformed();  // the power has ended, and its listener with it

  // Here $input is the number of charges the power would begin with, so 2 becomes 3.
  run.Get("SetCharges", "$input + 1", "charges", "2");
  EXPECT_EQ(run.Powers().GetActivePowerByID(9999)->Timer().StartingDuration(), 3);
}

TEST_F(Effects, PerksThatSpentTheirChargesComeBackWithNewOnes) {
  // The row has 5 charges but is not active, like a perk that has used them up. The refill must
  // start it again with the 2 new charges, not with 5. The perk with ID 71 has no row in the
  // table, which gives the single log line.
  PowersTable::Current()->AddRuntimePower(
      PowerStatsImporter::Deserialize({.ID = "70", .Name = "Boots", .ActivationType = "charges", .Duration = "5"}));
  run.Runner().AddPerkChosenToList("Boots", 70);
  run.Runner().AddPerkChosenToList("Gone", 71);
  const auto log = LogWatch::Start();
  run.Get("IncreaseAllPowerCharges", "2", "instant");
  ASSERT_NE(run.Powers().GetActivePowerByID(70), nullptr);
  EXPECT_EQ(run.Powers().GetActivePowerByID(70)->Timer().RemainingDuration(), 2);
  EXPECT_EQ(log->Lines.size(), 1);
}

TEST_F(Effects, TheLastOfSomeExtraJumpsIsAsHighAsTheOthers) {
  run.Get(*PowerStatsImporter::Deserialize(
      {.ID = "1",
       .Name = "Spring boots",
       .ActivationType = "charges",
       .Duration = "2",
       .Stats = {{"$input + 1", "MOD_ExtraJumpCount"}, {"", "DoubleJumpSpendsCharge"}}}));
  float highest[2] = {};
  // Each round is a jump from the road, an extra jump 20 frames later and then 120 frames to land.
  // Each round spends one of the two charges, so the power ends with the second extra jump. Its
  // bonus goes at that moment, and the jump under way must not get lower for it.
  for (float& height : highest) {
    for (int jump = 0; jump < 2; ++jump) {
      run.World.Do(StandardRunnerAction::Jump);
      for (int frame = 0; frame < (jump == 0 ? 20 : 120); ++frame) {
        run.World.Frames(1);
        height = std::max(height, run.Runner().Position().y);
      }
    }
  }
  // Without this limit, two rounds with no extra jump at all would be equally high and pass.
  EXPECT_GT(highest[0], 2.5f);
  EXPECT_NEAR(highest[0], highest[1], 0.1f);
  EXPECT_FALSE(run.Powers().GetActivePowerByID(1));
}

TEST_F(Effects, BridgesAreAwakeUntilTheLastPowerThatWantsThemEnds) {
  struct Bridge final : IEtherealSurface {
    Vec3 Position() const override { return {0, 0, 500}; }
    void Show() override { Awake = true; }
    void Hide() override { Awake = false; }
    bool IsRamp() const override { return false; }
    bool Awake = false;
  } bridge;
  run.Bridges.RegisterEtherealSurface(bridge);
  // Both powers keep bridges awake. Ending one must not hide them, so the bridges have to count
  // who wants them instead of keeping a plain switch.
  run.Get("etherealbridge", "");
  run.Get("SpikeProtection", "");
  run.World.Frames(1);
  EXPECT_TRUE(bridge.Awake);
  run.Powers().DeactivatePower(9999, false);
  run.World.Frames(1);
  EXPECT_TRUE(bridge.Awake);
  run.Lose();
  run.World.Frames(1);
  EXPECT_FALSE(bridge.Awake);
  // The bridge lives on the stack and goes before run does, so the registry must let go of it
  // here.
  run.Bridges.UnregisterEtherealSurface(bridge);
}

TEST_F(Effects, TheScoreGrowsByPointsAndTheirMultiplier) {
  ReplaceService<ScoreKeeper>(
      std::make_shared<VNTRunnerScoreKeeper>(*assets->Find<ScoreKeeperSettings>("runner/score"),
                                             *assets->Find<ScoreMultipliersSettings>("score/multipliers")));
  run.Get("AddScore", "1250", "instant");
  // Checks a lower bound, so that a multiplier above 1 does not fail the test.
  EXPECT_GE(Services().Resolve<ScoreKeeper>().CurrentScore, 1250);
}

TEST_F(Effects, TheRunsSpeedChangesForGood) {
  const float before = run.World.motor().GetNaturalRunnerSpeed();
  // The formula gets the present speed as $input, so 10 would become 11.5.
  run.Get("SetRunSpeed", "$input * 1.15", "instant");
  EXPECT_GT(run.World.motor().GetNaturalRunnerSpeed(), before);
}

TEST_F(Effects, AbsurdNumbersDoNotStopTheRunner) {
  // 0 / 0 gives a NaN, for which both < and > are false, so a plain limit lets it through. After
  // each value the runner must still land, move on by more than 10 within 4 seconds and have
  // hearts left.
  const std::pair<const char*, const char*> cases[] = {{"MOD_GravityScale", "-4"},  {"MOD_FallSpeed", "-3"},
                                                       {"MOD_MaxJumpHeight", "-5"}, {"SetRunSpeed", "1e30"},
                                                       {"SetRunSpeed", "0 / 0"},    {"AddHearts", "-50"},
                                                       {"HealHearts", "-1e30"},     {"IncreasePawnMaxHealth", "-9"}};
  for (const auto& [effect, formula] : cases) {
    SCOPED_TRACE(effect);
    const float from = run.World.RunnerOnRoad().z;
    run.Get(effect, formula);
    run.World.Do(StandardRunnerAction::Jump);
    run.World.Step(Seconds{4});
    EXPECT_TRUE(run.Runner().IsGrounded());
    EXPECT_GT(run.World.RunnerOnRoad().z, from + 10);
    EXPECT_FALSE(run.Hearts().IsDead());  // a runner without hearts could not be hurt any more
    run.Lose();
  }
}

TEST_F(Effects, AHammerWhoseFormulaFailsClearsTheWholeRoad) {
  SceneObject& hurdle = run.World.PutBox({0, 0.35f, 300}, {2.4f, 0.7f, 0.5f}, Layer::Obstacle).Owner();
  hurdle.Add<Obstacle>().SetUp({}, assets->Find<PartTemplate>("track/parts/hurdle"));
  run.World.Frames(1);
  // The hurdle stands at 300, beyond a reach of 60, and stays. A formula without a usable result
  // counts as no limit, so the second hammer gets it.
  run.Get("DestroyObstacles", "60", "instant");
  EXPECT_TRUE(hurdle.ActiveItself());
  run.Get("DestroyObstacles", "0 / 0", "instant");
  EXPECT_FALSE(hurdle.ActiveItself());
}

TEST_F(Effects, AHammerPutsFlamesOutThatRestNow) {
  SceneObject& flames = Instantiate(*assets->Find<SceneObject>("track/obstacles/flames"));
  flames.SetPosition({0, 0.25f, 40});
  TriggerBoxOn(flames, Vec3(0), {3, 0.5f, 0.5f});
  flames.Find<Obstacle>()->SetUp({}, assets->Find<PartTemplate>("track/parts/flames"));
  run.World.Frames(1);
  run.Get("DestroyObstacles", "60", "instant");
  EXPECT_FALSE(flames.ActiveItself());
}

TEST_F(Effects, NewBaseValuesReachTheRunner) {
  run.Get("STORE_ExtraJumpCount", "1", "instant");
  int extra = 0;
  run.Runner().OnExtraJumpPerformed.Add(&run.Runner(), [&] { ++extra; });
  run.World.Do(StandardRunnerAction::Jump);
  // The second jump has to come while the runner is still in the air, or it would count as a
  // normal one.
  run.World.Step(Seconds{0.3});
  run.World.Do(StandardRunnerAction::Jump);
  run.World.Step(Seconds{1});
  EXPECT_EQ(extra, 1);
}

// ---- the rows of the game ----

std::vector<PowerDataDeserialized> RowsOfTheGame() {
  return FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value());
}

// Needs the world of the base fixture before its own constructor fills the table. The egg table
// has one group with one kind of egg, so a drawn egg cannot differ between runs.
class PowersOfTheGame : public Effects {
 protected:
  PowersOfTheGame() {
    PowersTable& table = *PowersTable::Current();
    PowerStatsImporter::Populate(RowsOfTheGame(), table);
    table.VFX->PreloadAllPowersFXAsync();
    ReplaceService<ScoreKeeper>(
        std::make_shared<VNTRunnerScoreKeeper>(*assets->Find<ScoreKeeperSettings>("runner/score"),
                                               *assets->Find<ScoreMultipliersSettings>("score/multipliers")));
    *Pets::petEggDropTables = std::make_shared<const Pets::PetEggDropTableCollection>(
        std::vector<Pets::PetEggDropTableInfoRaw>{{.GroupID = "any", .Weight = 1, .EggTypes = {{"egg_topaz", 1}}}});
  }
  std::shared_ptr<LogWatch> log = LogWatch::Start();  // started first, to catch warnings while rows are read
};

TEST_F(PowersOfTheGame, LeaveNothingBehindTwiceInARowAndOverEachOther) {
  EXPECT_EQ(log->Last(), "");
  run.World.Step(Seconds{1});
  // The values of a runner without powers, as text, to which each later state is compared.
  const std::string before = ValuesOfPowers(run.Runner());
  const auto& rows = PowersTable::Current()->Entries();
  // Guards against a file with few or no rows, for which the loops below would pass without
  // testing much.
  ASSERT_GT(rows.size(), 130);
  const auto lose = [this] {
    run.Lose();
    ShieldsState& shields = run.Runner().Shields;  // some shields outlast their power
    while (!shields.AllShields().empty()) shields.RemoveShield(*shields.AllShields().front());
    run.World.Step(Seconds{1});  // effects on the body fade out
  };
  for (const auto& row : rows) {
    SCOPED_TRACE(row->Name);
    long left = std::numeric_limits<long>::max();  // blocks of memory not released, such as listeners
    for (int i = 0; i < 6; ++i) {  // pools and lists may grow now and then, but not each time
      // Counts the blocks held now, so the difference after the round is what it left behind. The
      // smallest of six rounds counts: growth of 5, 0, 0, 0, 0, 0 is a pool filling up and gives
      // 0, while one forgotten listener per round gives 1 and fails.
      const long held = allocations - releases;
      run.Get(*row);
      run.Get(*row);
      run.World.Frames(2);
      lose();
      left = std::min(left, allocations - releases - held);
      EXPECT_EQ(ValuesOfPowers(run.Runner()), before);
    }
    EXPECT_LE(left, 0);
  }
  // Now the powers are all active together, to find those that restore a value wrongly when others
  // changed it in between. The check that the values differ shows that the comparison can see a
  // change at all.
  for (const auto& row : rows) {
    run.Get(*row);
    run.World.Frames(1);
  }
  EXPECT_NE(ValuesOfPowers(run.Runner()), before);
  lose();
  EXPECT_EQ(ValuesOfPowers(run.Runner()), before);

  // Ended powers must not react to these events.
  for (const int id : {GameEvents::EnemyKilled, GameEvents::RunDistanceChanged, GameEvents::CollectCoins}) {
    GameEventSystem::Report(id, 5000, 5000);
  }
  // Ends the event frame before looking, so that reactions held back until then have happened too.
  GameEventSystem::Inst().EndFrame();
  std::vector<std::shared_ptr<Power>> active;
  run.Powers().GetAllActivePowers(active);
  EXPECT_TRUE(active.empty());
  EXPECT_EQ(log->Last(), "");
}

TEST_F(PowersOfTheGame, AskForLittleMemoryWhenTheyBeginAgain) {
  run.World.Frames(1);
  for (const bool isNew : {true, true, false}) {  // the first rounds parse formulas and fill pools
    for (const auto& row : PowersTable::Current()->Entries()) {
      // Two hearts of three leave each healing effect the same work in each round, so the rounds
      // can be compared.
      run.Hearts().AddMaxHealth(3 - run.Hearts().MaxHitPoints());
      run.Hearts().AddHealth(2 - run.Hearts().HitPointsRemaining());
      run.World.Frames(1);
      const long before = allocations;
      run.Get(*row);
      const long asked = allocations - before;
      const bool isHit = row->FindEffect<DamageRunnerEffect>();  // a hit shows an effect on the body
      const bool bringsBoots = row->FindEffect<AddJumpChargesEffect>();  // with effects of their own
      // The allowance grows with the row: one with three advanced effects may ask for 9 + 2 * 3 =
      // 15 blocks.
      if (!isNew && !isHit && !bringsBoots)
        EXPECT_LE(asked, 9 + 2 * std::ssize(row->AdvancedPowerEffects)) << row->Name;
      run.World.Step(Seconds{1});
      run.Lose();
    }
  }
}

TEST_F(PowersOfTheGame, ActOnceForEachActivation) {
  float eggs = 0;
  GameEventSystem::ListenFor(GameEvents::PetEggCollected, [&](const IGameEventData*) { ++eggs; });
  const auto hearts = [this] { return static_cast<float>(run.Hearts().HitPointsRemaining()); };
  // Tells for each effect how to read the amount that it changes. Lines with other effects are
  // passed over.
  const std::map<std::string, std::function<float()>> amounts = {
      {"AddHearts", hearts},
      {"HealHearts", hearts},
      {"GiveCoins", [this] { return static_cast<float>(run.Coins); }},
      {"GiveCoinMeterFill", [this] { return static_cast<float>(run.Meter->FillAmount()); }},
      {"PetEgg", [&] { return eggs; }},
      {"SetRunSpeed", [this] { return run.World.motor().GetNaturalRunnerSpeed(); }}};
  run.Meter->SetCoinsToFillMeter(1000);  // so that there is room for all that is given
  std::set<std::string> seen;
  for (const PowerDataDeserialized& row : RowsOfTheGame()) {
    for (const StatConfig& line : row.Stats) {
      if (!amounts.contains(line.effect)) continue;
      SCOPED_TRACE(row.Name);
      run.Hearts().AddMaxHealth(20 - run.Hearts().MaxHitPoints());
      run.Hearts().AddHealth(3 - run.Hearts().HitPointsRemaining());
      run.Meter->SetFillAmountToEmpty(false);
      run.Get("SetRunSpeed", "15", "instant");
      const auto& amount = amounts.at(line.effect);
      // An empty formula counts as 1.
      const EffectFormula formula(line.formula.empty() ? "1" : line.formula);
      float expected = amount();
      // Activates the row twice, so an effect that acts again on an older stack shows up as too
      // much. Speed is chained, since its formula works on the present value: with $input * 1.15,
      // 15 becomes 17.25 and then about 19.84. The other amounts are added: 3 hearts and twice 3
      // give 9.
      for (int i = 0; i < 2; ++i) {
        expected = line.effect == "SetRunSpeed" ? formula.Evaluate({}, expected) : expected + formula.Evaluate({});
        run.Get(*PowersTable::Current()->GetEntryByName(row.Name));
        run.World.Frames(3);
      }
      EXPECT_NEAR(amount(), expected, 0.1);
      run.Lose();
      seen.insert(line.effect);
    }
  }
  // Each effect listed above must occur in some row, or its check would never have run.
  EXPECT_EQ(seen.size(), amounts.size());
}

TEST(HazardMetersOfARun, FillAndDrainAsFastAsItsRunnerWearsThem) {
  using Helper = Ostrel::Nembra::RunnerMode::ElementalDamageHelper;
  {
    // The run lives only inside these braces. Afterwards the helper must answer 0 instead of
    // reaching for a runner that is gone.
    RunWithPowers run;
    run.Get("MOD_PoisonFillMultiplier", "$input * 0.5");
    EXPECT_FLOAT_EQ(Helper::GetFillSpeedMultiplier(HazardTypes::Poison, PoisonObstacleType::Regular), 0.5f / 0.75f);
    EXPECT_FLOAT_EQ(Helper::GetDrainSpeedMultiplier(HazardTypes::Fire, PoisonObstacleType::Regular), 1 / 4.0f);
    EXPECT_EQ(Helper::GetFillSpeedMultiplier(HazardTypes::Hearts, PoisonObstacleType::Regular), 0);
  }
  EXPECT_EQ(Helper::GetFillSpeedMultiplier(HazardTypes::Poison, PoisonObstacleType::Regular), 0);
}

}  // namespace
}  // namespace Vantor::Powers
