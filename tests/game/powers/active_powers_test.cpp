/*
 * Drives ActivePowers through the life of a power: starting, stacking, ticking, cycling, failing
 * and ending. Row() builds a table row with a TellingEffect, Get() makes a power from it and
 * activates it, and Run() advances seconds and metres by hand. Effect instances say "+" or "-"
 * with their name, and Said() returns the words since its last call and forgets them, so the tests
 * compare whole sequences and an extra or missing call shows.
 */
#include "game/powers/active_powers.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/text/format.h"
#include "framework/effects/fx.h"
#include "framework/effects/fx_pool_collection.h"
#include "framework/objects/service_locator.h"
#include "framework/values/data_tables_collection.h"
#include "game/powers/powers_table.h"
#include "said.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// Reports when it is activated and deactivated. OnActivate and OnTick may do more.
struct TellingEffect : IGameEffect {
  std::string Name = "magnet";
  std::function<void()> OnActivate, OnTick;

  struct On : IGameEffectInstanceData {
    explicit On(const TellingEffect& effect) : Effect(effect) { Say("+" + Effect.Name); }
    void Tick() override {
      if (Effect.OnTick) Effect.OnTick();
    }
    void Deactivate() override { Say("-" + Effect.Name); }
    const TellingEffect& Effect;
  };
  std::shared_ptr<IGameEffectInstanceData> Activate(Power&, const KeywordResolver&) const override {
    // Runs before the instance is made, so an OnActivate that throws leaves no instance and no
    // "+", and words said inside it come before this effect's own.
    if (OnActivate) OnActivate();
    return std::make_shared<On>(*this);
  }
};

std::shared_ptr<PowersTableEntry> Row(ExpirationMode mode, float duration, int id = 5) {
  const auto row = std::make_shared<PowersTableEntry>();
  row->ID = id;
  row->DurationMode = mode;
  row->DurationValue = duration;
  row->DurationStackingMode = TimerStackingMode::Append;
  row->AdvancedPowerEffects = {std::make_shared<TellingEffect>()};
  return row;
}

class ActivePowersTest : public testing::Test {
 protected:
  ActivePowersTest() {
    Register<TellingEffect>("TellingEffect");
    // Drops words left by an earlier test. The destructor's Said() runs before `powers` is
    // destroyed, so it can't catch anything said by that.
    Said();
  }
  ~ActivePowersTest() override { Said(); }
  void Get(const std::shared_ptr<PowersTableEntry>& row) { powers.ActivatePower(Power::CreateFrom(*row)); }
  void Run(float seconds, float metres = 0) { powers.Tick({seconds, metres}); }

  TestGame game;
  ActivePowers powers;
};

TEST_F(ActivePowersTest, LastAsLongAsTheirRowSays) {
  // The measure that should not count is set high: 9 seconds with 500 metres keep a 10-second
  // power, 500 seconds with 9 metres keep a 10-metre one. Reaching the limit exactly, 10 of 10,
  // already ends it.
  const struct {
    ExpirationMode Mode;
    float Duration, Seconds, Metres;
    bool Active;
  } cases[] = {
      {ExpirationMode::Time, 10, 9, 500, true},     {ExpirationMode::Time, 10, 10, 0, false},
      {ExpirationMode::Distance, 10, 500, 9, true}, {ExpirationMode::Distance, 10, 0, 10, false},
      {ExpirationMode::Endless, 0, 1e6f, 0, true},  {ExpirationMode::Instant, 10, 0, 0, false},
      {ExpirationMode::Charges, 2, 1e6f, 0, true},  {ExpirationMode::Charges, -1, 0, 0, false},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(Format("{0}", c.Mode));
    Get(Row(c.Mode, c.Duration));
    Run(c.Seconds, c.Metres);
    EXPECT_EQ(powers.GetActivePowerByID(5) != nullptr, c.Active);
    Run(0);
    EXPECT_EQ(powers.TryGetActivePowerWithID(5) != nullptr, c.Active);
    powers.Reset();
    EXPECT_EQ(Said(), "+magnet -magnet ");
  }
}

TEST_F(ActivePowersTest, TakenAgainAPowerLastsLongerAsItsRowSays) {
  // Four of ten seconds are gone, so 6 are left when the power is taken again. Append gives 6 + 10
  // = 16, Multiply 6 + 6 x 10 = 66, and Ignore keeps 6.
  const struct {
    TimerStackingMode Mode;
    float Left;
  } cases[] = {{TimerStackingMode::Reset, 10},
               {TimerStackingMode::Overwrite, 10},
               {TimerStackingMode::Append, 16},
               {TimerStackingMode::Multiply, 66},
               {TimerStackingMode::Ignore, 6}};
  for (const auto& c : cases) {
    SCOPED_TRACE(Format("{0}", c.Mode));
    const auto row = Row(ExpirationMode::Time, 10);
    row->DurationStackingMode = c.Mode;
    Get(row);
    Run(4);
    Get(row);
    EXPECT_FLOAT_EQ(powers.GetActivePowerByID(5)->Timer().RemainingDuration(), c.Left);
    EXPECT_EQ(powers.GetActivePowerByID(5)->CurrentStackLevel(), 2);
    // With two stacks, the first call ends one effect instance and the second removes the power.
    powers.DeactivatePower(5, false);
    EXPECT_EQ(Said(), "+magnet +magnet -magnet ");
    powers.DeactivatePower(5, false);
    EXPECT_EQ(powers.TryGetActivePowerWithID(5), nullptr);
    EXPECT_EQ(Said(), "-magnet ");
  }
}

TEST_F(ActivePowersTest, ACyclingPowerRestsAndComesBackUntilItsLastCycle) {
  const auto row = Row(ExpirationMode::CyclingTime, 5);
  row->CooldownValue = 5;
  row->CycleCount = 2;
  Get(row);
  // The power works for 5 seconds and rests for 5, twice, so changes are due at 5, 10, 15 and 20.
  // The checks at 6, 11, 16 and 21 fall a second after them.
  Run(6);
  EXPECT_EQ(Said(), "+magnet -magnet ");
  Get(row);  // while the power cools down
  EXPECT_EQ(Said(), "");
  Run(5);
  EXPECT_EQ(Said(), "+magnet ");
  Run(5);
  EXPECT_EQ(Said(), "-magnet ");
  Run(5);
  Run(0);
  EXPECT_EQ(powers.TryGetActivePowerWithID(5), nullptr);
  EXPECT_EQ(Said(), "");
}

TEST_F(ActivePowersTest, GearWithoutChargesRestsUntilItGetsOne) {
  Get(Row(ExpirationMode::EndlessCharges, 1));
  IUsageTimer& charges = *powers.GetActivePowerByID(5)->Charges();
  // Asks for more than the single charge. Whether the count stops at 0 or falls to -2, adding 3
  // later makes it positive.
  charges.Use(3);
  Run(1);
  EXPECT_EQ(Said(), "+magnet -magnet ");
  charges.IncreaseNumUsesRemaining(3);
  Run(1);
  EXPECT_EQ(Said(), "+magnet ");
}

TEST_F(ActivePowersTest, AFailingEffectStopsNoOther) {
  const auto row = Row(ExpirationMode::Endless, 0);
  auto failing = std::make_shared<TellingEffect>();
  failing->OnActivate = [] { throw InvalidOperation("broken"); };
  auto tripping = std::make_shared<TellingEffect>();
  tripping->Name = "tripping";
  tripping->OnTick = [] { throw InvalidOperation("tripped"); };
  // Both throwing effects stand before the ordinary magnet, so its "+" proves that activation went
  // on past the exception.
  row->AdvancedPowerEffects.insert(row->AdvancedPowerEffects.begin(), {failing, tripping});
  const auto log = LogWatch::Start();
  Get(row);
  Run(1);
  SetLogHandler(nullptr);
  EXPECT_EQ(log->Last(), "Error processing effect 'TellingEffect' for power ''");
  powers.Reset();
  EXPECT_EQ(Said(), "+tripping +magnet -tripping -magnet ");
}

TEST_F(ActivePowersTest, PowersThatStartEachOtherComeToAnEnd) {
  const auto one = Row(ExpirationMode::Endless, 0, 1), other = Row(ExpirationMode::Endless, 0, 2);
  const auto starts = [this](const std::shared_ptr<PowersTableEntry>& row) {
    auto effect = std::make_shared<TellingEffect>();
    // Captures the caller's variable by reference, so pass a named row that lives as long as the
    // effect is used, not a temporary. Holding no shared_ptr also keeps the two rows from owning
    // each other.
    effect->OnActivate = [this, &row] { Get(row); };
    return effect;
  };
  one->AdvancedPowerEffects = {starts(other)};
  other->AdvancedPowerEffects = {starts(one)};
  const auto log = LogWatch::Start();
  // One starts the other and the other starts one, so without a limit this would never return.
  // Both calls together make four activations and one log line.
  Get(one);
  Get(one);
  SetLogHandler(nullptr);
  EXPECT_EQ(log->Lines.size(), 1);
  powers.Reset();
  EXPECT_EQ(Said(), "+magnet +magnet +magnet +magnet -magnet -magnet -magnet -magnet ");
}

TEST_F(ActivePowersTest, AnEffectMayEndAllPowersWhileTheyTick) {
  const auto row = Row(ExpirationMode::Endless, 0);
  auto last = std::make_shared<TellingEffect>();
  // Reset() runs in the middle of Tick(), while the walk over the effects is still under way. All
  // three instances must still end exactly once.
  last->OnTick = [this] { powers.Reset(); };
  row->AdvancedPowerEffects.insert(row->AdvancedPowerEffects.begin(), last);
  Get(row);
  Get(Row(ExpirationMode::Time, 3, 6));
  Run(1);
  EXPECT_EQ(Said(), "+magnet +magnet +magnet -magnet -magnet -magnet ");
}

TEST_F(ActivePowersTest, AreSeenWhileTheyLastAndGiveTheirEffectBack) {
  ServiceLocator::Initialize();
  FXPoolCollection pools;
  Services().Register<IFXPoolCollection>(&pools);
  Services().Register(assets->Find<DataTablesCollection>("tables/data_tables"));
  PowersTable::Current()->VFX->PreloadAllPowersFXAsync();
  game.Frames(3);

  SceneObject& body = game.Create("Body");
  ActivePowers seen(&body);
  const auto row = Row(ExpirationMode::Time, 10);
  row->ExtinguishingValue = 5;
  seen.ActivatePower(Power::CreateFrom(*row));
  game.Frames(2);
  ASSERT_EQ(body.ChildCount(), 1);
  const Ref<FX> magnet = body.Child(0)->Find<FX>();
  EXPECT_TRUE(magnet->IsPlaying());
  // Ten seconds, the last 5 of them extinguishing: after 4 seconds 6 are left, after 8 only 2, and
  // the next tick, at 12, ends the power.
  for (const char* stage : {"Active", "Extinguishing"}) {
    seen.Tick({4, 0});
    EXPECT_EQ(magnet->ActiveSubState().Name(), stage);
  }
  seen.Tick({4, 0});
  seen.Tick({0, 0});
  game.Run(5);
  EXPECT_EQ(body.ChildCount(), 0);
  EXPECT_TRUE(magnet->ReadyToPlay());
  // `pools` is a local that was registered by address, so the services are cleaned up before it
  // goes out of scope.
  ServiceLocator::Cleanup();
}

TEST_F(ActivePowersTest, KeepWhatAllEffectsOfOneClassShare) {
  struct OtherEffect final : TellingEffect {};
  int created = 0;
  const auto create = [&created] { return std::any(++created); };
  const TellingEffect magnet, shield;
  EXPECT_FALSE(powers.ActivePowerEffects.TryGetSharedData(typeid(TellingEffect)));
  std::any& shared = powers.ActivePowerEffects.GetOrCreateSharedData(magnet, create);
  EXPECT_EQ(&powers.ActivePowerEffects.GetOrCreateSharedData(shield, create), &shared);
  EXPECT_EQ(powers.ActivePowerEffects.TryGetSharedData(typeid(TellingEffect)), &shared);
  // `created` reaches 2 only now: the call for `shield` reused the first object, while another
  // class, even a derived one, gets its own.
  EXPECT_EQ(std::any_cast<int>(powers.ActivePowerEffects.GetOrCreateSharedData(OtherEffect(), create)), 2);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
