/*
 * Throws random powers at a whole run and checks that it survives them. For each of 40 seeds
 * RandomRows makes 25 rows, which may be nonsense or start each other. These go into the current
 * powers table, and 100 frames follow in which powers, coin events and taps come at random.
 * Afterwards speed, hearts and coins must be sound, and once the run is lost no power or
 * additional modifier may remain. The seed in the trace tells which round failed.
 */
#include <gtest/gtest.h>

#include <array>

#include "engine/data/json_text.h"
#include "engine/math/random.h"
#include "framework/gestures/tap.h"
#include "game/game_events.h"
#include "game/runner/powers/listen_for_gesture_effect.h"
#include "powers/run_with_powers.h"
#include "powers/values_of_powers.h"
#include "said.h"

namespace Vantor::Powers {
namespace {

// Makes random rows of powers: any keyword with any value, and powers that start each other.
class RandomRows {
 public:
  explicit RandomRows(int seed) : chance_(seed) {}

  std::string AnyName() { return "Power" + std::to_string(chance_.Below(Count)); }
  // Row and AnyName share the name pattern and Count, so a row can start any of the others, itself
  // included. Braced initialisers are evaluated left to right, which keeps these draws in a fixed
  // order.
  PowerDataDeserialized Row(int number) {
    PowerDataDeserialized row{.ID = std::to_string(5000 + number),
                              .Name = "Power" + std::to_string(number),
                              .ActivationType = Any({"time", "distance", "cycling", "permanent", "charges", "instant"}),
                              .Duration = Number(),
                              .Cooldown = Number(),
                              .Count = Number()};
    // Below(5) gives 0 to 4 and the loop runs down to 0 inclusive, so a row gets one to five
    // lines.
    for (int lines = chance_.Below(5); lines >= 0; --lines) row.Stats.push_back(Line());
    return row;
  }
  bool Happens(float share) { return chance_.Unit() < share; }
  static constexpr int Count = 25;

 private:
  std::string Any(std::initializer_list<const char*> list) {
    return list.begin()[chance_.Below(static_cast<int>(list.size()))];
  }
  std::string Number() {
    // Mixes ordinary values with ones at the edge: 2147483648 is one more than a signed 32-bit int
    // holds, 1e38 overflows a float once multiplied by 10, and nan, the empty text, 5m and 1,5 put
    // the parsing to work.
    return Any({"0", "1", "-1", "0.5", "3", "99999", "1e38", "-1e38", "1e-45", "2147483648", "nan", "", "5m", "1,5"});
  }
  std::string Variable() {
    const auto& all = GlobalGameValues::GetAllVariables();
    return all[chance_.Below(static_cast<int>(all.size()))]->Name();
  }
  std::string Formula() {
    std::string text = Happens(0.5f) ? "$input" : Number();
    while (Happens(0.5f))
      text += Any({" + ", " - ", " * ", " / ", " % "}) + (Happens(0.3f) ? "$" + Variable() : Number());
    return text;
  }
  StatConfig Line() {
    switch (chance_.Below(6)) {
      case 0: return {"Power=" + AnyName() + Condition(), "ActivateSubPower"};
      case 1: return {"Count=" + Number() + Condition(), "DecreaseChargesOnTrigger"};
      case 2: return {Formula(), Any({"MOD_", "STORE_"}) + Variable()};
      case 3: return {R"({"GestureType": "Tap", "Power": ")" + AnyName() + "\"}", "ListenForGesture"};
      case 4: return {"ShieldStrength=" + Number(), Any({"DamageLimitShield", "CoinDamageLimitShield", "EnemyShield"})};
      default:
        return {Formula(),
                Any({"AddHearts", "HealHearts", "IncreasePawnMaxHealth", "MakeRunnerInvincible", "SetRunSpeed",
                     "AddScore", "GiveCoins", "GiveCoinMeterFill", "SetCharges", "IncreaseAllPowerCharges",
                     "DestroyObstacles", "DestroyEnemies", "EtherealBridge", "RecyclePerkCards", "Nonsense"})};
    }
  }
  std::string Condition() {
    const std::string event = Happens(0.5f) ? Any({"EnemyKilled", "CollectCoins", "HeartsLost"}) : "$" + Variable();
    // An event may be followed by a lone "(", so the parser also meets conditions that have no
    // end.
    return (Happens(0.5f) ? ",Trigger=" + event + Any({"", "(c:2)", "(%Chance:50)", "(increase)", "("}) : "") +
           (Happens(0.3f) ? ",Status=" + Any({"FullHealth", "Shielded", "DistanceRun(>5)", "SpeedBracket"}) : "");
  }

  engine::Random chance_;
};

TEST(RowsOfPowers, AtRandomLeaveARunThatGoesOnAndNothingBehind) {
  for (int seed = 0; seed < 40; ++seed) {
    SCOPED_TRACE(testing::Message() << "seed " << seed);
    const auto log = LogWatch::Start();
    RandomRows rows(seed);
    RunWithPowers run;
    run.World.Step(Seconds{0.5});
    const auto modifiers = [] {
      int sum = 0;
      for (const IGameVariable* variable : GlobalGameValues::GetAllVariables()) sum += variable->GetModifierCount();
      return sum;
    };
    // Taken before the random rows are activated, so that modifiers the run itself holds don't
    // count as leftovers.
    const int before = modifiers();
    for (int i = 0; i < RandomRows::Count; ++i) PowerStatsImporter::Populate({rows.Row(i)}, *PowersTable::Current());

    const auto tap = Make<Tap>("tap");
    const Ref<IGesture> made[] = {Ref<IGesture>(tap.get())};
    for (int frame = 0; frame < 100; ++frame) {
      // The dereference relies on the loop above having imported every name that AnyName can give,
      // Power0 to Power24.
      if (rows.Happens(0.5f)) run.Get(*PowersTable::Current()->GetEntryByName(rows.AnyName()));
      if (rows.Happens(0.1f)) GameEventSystem::Report(GameEvents::CollectCoins, 3, 500);
      if (rows.Happens(0.1f)) ListenForGestureEffect::ProcessGestures(made, "RunningState", run.Powers());
      run.World.Frames(1);
    }
    EXPECT_FALSE(run.Hearts().IsDead());
    EXPECT_TRUE(std::isfinite(run.World.motor().GetNaturalRunnerSpeed()));
    EXPECT_GE(run.Coins, 0);

    run.Lose();
    std::vector<std::shared_ptr<Power>> left;
    run.Powers().GetAllActivePowers(left);
    EXPECT_TRUE(left.empty());
    EXPECT_EQ(modifiers(), before);
    SetLogHandler(nullptr);
  }
}

}  // namespace
}  // namespace Vantor::Powers
