/*
 * Checks powers whose effect is to start another power: at once, while a status holds, at a
 * trigger or by a gesture. The fixture puts a row named Sub into the powers table, and the score
 * multiplier then shows how many of it are active. Tests give the starting power with Get, cause
 * events or change variables, and let a frame pass where the reaction waits for one. Much of the
 * file guards against loops, such as a Sub that triggers itself, and against texts that cannot be
 * read. The last tests limit the cost of many such powers and fix the texts shown to developers.
 */
#include <gtest/gtest.h>

#include <chrono>

#include "allocations.h"
#include "engine/data/json_text.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/gestures/tap.h"
#include "framework/values/variable_definitions.h"
#include "game/game_events.h"
#include "game/powers/rows/power_stats_importer.h"
#include "game/powers/values/vn_vars.h"
#include "game/runner/powers/listen_for_gesture_effect.h"
#include "game/runner/powers/sub_power_status.h"
#include "game/runner/powers/sub_power_trigger.h"
#include "runner/runner_world.h"
#include "said.h"

namespace Vantor::Powers {
namespace {

// Powers that start the power "Sub", which adds 1 to the score multiplier while it is active.
class SubPowers : public testing::Test {
 protected:
  // The global variables have to be created before VNVars fetches them, and the row of Sub comes
  // last because its effect changes one of them.
  SubPowers() {
    assets->Find<NamedNumberVariableCollectionAsset>("values/game_variables")->CreateGlobalVariables();
    VNVars::FetchAllVariables();
    PowerStatsImporter::Populate(
        {{.ID = "1", .Name = "Sub", .ActivationType = "permanent", .Stats = {{"$input + 1", "MOD_ScoreMultiplier"}}}},
        *PowersTable::Current());
  }
  ~SubPowers() override { SetLogHandler(nullptr); }

  // The power gets ID 2 unless told otherwise, while Sub has ID 1, so a test can end either of
  // them alone. Note that StatConfig takes the formula before the effect.
  void Get(std::string effect, std::string formula, std::string type = "permanent", std::string duration = "",
           std::string id = "2") {
    powers().ActivatePower(Power::CreateFrom(*PowerStatsImporter::Deserialize(
        {.ID = id, .Name = "Test", .ActivationType = type, .Duration = duration, .Stats = {{formula, effect}}})));
  }
  ActivePowers& powers() { return *world.runner().ActivePowers(); }
  // Ends the event frame first, so that what a test has just reported is dealt with before the
  // world moves on.
  void Frame() {
    GameEventSystem::Inst().EndFrame();
    world.Frames(1);
  }
  // The base value is 0 here and each active Sub adds 1, so the multiplier equals their number. A
  // test that sets another base has to add it to what it expects.
  float Subs() { return VNVars::ScoreMultiplier->Value(); }

  RunnerWorld world;
};

TEST_F(SubPowers, LastAsLongAsTheOneThatStartsThem) {
  Get("ActivateSubPower", "Power = Sub");
  // No frame has passed: without a status or trigger, Sub starts and ends together with its
  // starter.
  EXPECT_EQ(Subs(), 1);
  powers().DeactivatePower(2, true);
  EXPECT_EQ(Subs(), 0);
}

TEST_F(SubPowers, AreOnWhileTheirStatusHolds) {
  Get("ActivateSubPower", "Status=FullHealth,Power=Sub");
  Frame();
  EXPECT_EQ(Subs(), 1);
  world.runner().TakeDamage(Damage(1));
  Frame();
  EXPECT_EQ(Subs(), 0);
  world.runner().PawnHealth().FullHeal();
  Frame();
  EXPECT_EQ(Subs(), 1);
}

TEST_F(SubPowers, HoldsOfTheFingerAndVariablesAreStatuses) {
  Get("ActivateSubPower", "Status=HoldTouchGesture,Power=Sub");
  for (const bool held : {true, false}) {
    GameEventSystem::Report(held ? CoreEvents::BeginHoldGesture : CoreEvents::EndHoldGesture);
    Frame();
    // held turns into 1 or 0, the number of Subs expected.
    EXPECT_EQ(Subs(), held);
  }
  powers().Reset();
  const struct {
    const char* Status;
    float Value;
    // A bare variable holds when it is not zero, so 0.5 does. The signs > and < are strict, so 2
    // is not >2, while 1...2 is a range and :3 asks for equality. Names without $ are statuses of
    // the run, for which Value plays no part.
    bool Holds;
  } cases[] = {{"$ExtraJumpCount", 0.5f, true},       {"$ExtraJumpCount", 0, false},
               {"$ExtraJumpCount(>2)", 2, false},     {"$ExtraJumpCount(<-1)", -2, true},
               {"$ExtraJumpCount(1...2)", 1.5, true}, {"$ExtraJumpCount(:3)", 3, true},
               {"DistanceRun(:0)", 0, true},          {"DistanceRun(>500)", 0, false},
               {"SpeedBracket(<9)", 0, true},         {"Shielded", 0, false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.Status);
    VNVars::ExtraJumpCount->SetBaseValue(c.Value);
    Get("ActivateSubPower", std::string("Power=Sub,Status=") + c.Status);
    Frame();
    EXPECT_EQ(Subs(), c.Holds);
    powers().Reset();
  }
}

TEST_F(SubPowers, StartAgainWithEachTriggerAndLoseOneStackAtTheEnd) {
  Get("ActivateSubPower", "Trigger=EnemyKilled,Power=Sub");
  // Three kills within one frame must give three stacks, not one.
  for (int i = 0; i < 3; ++i) GameEventSystem::Report(GameEvents::EnemyKilled);
  Frame();
  EXPECT_EQ(Subs(), 3);
  // Takes one of the three stacks along and stops the listening, so the next kill adds nothing and
  // 2 remain.
  powers().DeactivatePower(2, true);
  GameEventSystem::Report(GameEvents::EnemyKilled);
  Frame();
  EXPECT_EQ(Subs(), 2);
}

TEST_F(SubPowers, TriggersFireWhenTheirTextSays) {
  const struct {
    const char* Trigger;
    std::vector<float> Changes;
    // With c:10 the amounts are summed: 4 + 4 + 4 passes 10 once. The counts fit one firing per
    // report with the rest carried on: 25 fires and leaves 5, then 4 and 1 make 10 again. Chances
    // of 1 and 100 both mean certain. A plain number must match exactly, so 4, 5, 4 fires twice. A
    // bare variable fires even when the same value is set again, but (2) fires only on becoming 2.
    int Fires;
  } cases[] = {{"CollectCoins", {4, 4, 4}, 3},           {"CollectCoins(c:10)", {4, 4, 4}, 1},
               {"CollectCoins(C:10)", {25, 4, 1}, 2},    {"CollectCoins(%Chance:1)", {4, 4}, 2},
               {"CollectCoins(%Chance:100)", {4}, 1},    {"CollectCoins(4)", {4, 5, 4}, 2},
               {"CollectCoins(gold)", {4}, 0},           {"$ExtraJumpCount", {1, 1}, 2},
               {"$ExtraJumpCount(2)", {2, 2, 1, 2}, 2},  {"$ExtraJumpCount(increase)", {1, 1, 0, 2}, 2},
               {"$ExtraJumpCount(decrease)", {1, 0}, 1}, {"$ExtraJumpCount(c:3)", {2, 9, 9}, 2}};
  const auto log = LogWatch::Start();
  for (const auto& c : cases) {
    SCOPED_TRACE(c.Trigger);
    // Comes before Listen, so that going back to 0 is not counted as a change.
    VNVars::ExtraJumpCount->SetBaseValue(0);
    const auto trigger = SubPowerTrigger::Parse(c.Trigger);
    int fires = 0;
    const auto listener = trigger->Listen([&] { ++fires; });
    for (const float change : c.Changes) {
      if (*c.Trigger == '$') {
        VNVars::ExtraJumpCount->SetBaseValue(change);
      } else {
        GameEventSystem::Report(GameEvents::CollectCoins, change, 100);
      }
    }
    // Reported coins may wait for the end of the event frame, so the count is read after it.
    GameEventSystem::Inst().EndFrame();
    EXPECT_EQ(fires, c.Fires);
  }
}

TEST_F(SubPowers, ThatStartThemselvesThroughAVariableEnd) {
  const auto log = LogWatch::Start();
  // Sub changes the very variable that starts it. Setting the base to 5 starts one Sub, giving 6,
  // and the start that this would cause in turn is refused with one log line instead of going on
  // without end.
  Get("ActivateSubPower", "Trigger=$ScoreMultiplier,Power=Sub");
  VNVars::ScoreMultiplier->SetBaseValue(5);
  EXPECT_EQ(Subs(), 6);
  EXPECT_EQ(log->Lines.size(), 1);
  powers().Reset();
  EXPECT_EQ(Subs(), 5);
}

TEST_F(SubPowers, DoNotBeginWhileAllEnd) {
  // Ending these two changes the gravity scale during Reset, which is just what the third power
  // waits for. A Sub started at that moment would outlive the Reset.
  for (int i = 0; i < 2; ++i) Get("MOD_GravityScale", "$input * 2");
  Get("ActivateSubPower", "Trigger=$GravityScale,Power=Sub", "permanent", "", "3");
  powers().Reset();
  EXPECT_EQ(Subs(), 0);
}

TEST_F(SubPowers, TextsThatMakeNoSenseAreNamedOnceAndDoNothing) {
  // In turn: two powers, a status in the wrong case, an open bracket, a status that needs a
  // condition, an unknown power and no power at all.
  for (const std::string text : {"Power=Sub,Power=Other", "Status=Fullhealth,Power=Sub", "Trigger=Jump(,Power=Sub",
                                 "Status=DistanceRun,Power=Sub", "Power=Nobody", "Trigger=Jump"}) {
    SCOPED_TRACE(text);
    const auto log = LogWatch::Start();
    Get("ActivateSubPower", text);
    // Several frames pass, because a status is looked at again and again and must not repeat its
    // complaint.
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_EQ(Subs(), 0);
    EXPECT_EQ(log->Lines.size(), 1) << Join(log->Lines, "\n");
    powers().Reset();
  }
}

TEST_F(SubPowers, TriggersAndStatusesSpendCharges) {
  const auto charges = [this] {
    const Power* const power = powers().TryGetActivePowerWithID(2);
    // A power that has ended counts as 0 charges, which keeps the checks from using a null
    // pointer.
    return power ? power->Timer().RemainingDuration() : 0;
  };
  Get("DecreaseChargesOnTrigger", "Trigger=Jump,Count=2", "charges", "5");
  GameEventSystem::Report(GameEvents::Jump);
  Frame();
  EXPECT_EQ(charges(), 3);
  powers().Reset();
  Get("DecreaseChargesOnTrigger", "Status=$ExtraJumpCount,Count=1", "charges", "5");
  // Only the step from 0 back to 1 spends a charge. The last 1 changes nothing, so 5 becomes 4.
  for (const float value : {1, 0, 1, 1}) {  // a condition that holds from the start triggers nothing
    VNVars::ExtraJumpCount->SetBaseValue(value);
    Frame();
  }
  EXPECT_EQ(charges(), 4);
  // 1.5 is not a whole number, and 99999999999 is above 2147483647, the largest 32-bit int.
  for (const char* count : {"1.5", "99999999999"}) {  // is logged and does nothing
    powers().Reset();
    Get("DecreaseChargesOnTrigger", std::string("Trigger=Jump,Count=") + count, "charges", "5");
    GameEventSystem::Report(GameEvents::Jump);
    Frame();
    EXPECT_EQ(charges(), 5) << count;
  }
}

TEST_F(SubPowers, LastAsLongAsAGesture) {
  const auto up = Make<Swipe>("up");
  // Direction 2 is the one that the cases call Up, so Left and the number 3 written as text must
  // not match.
  OverwriteFromJson("{\"Direction\": 2}", *up);
  const Ref<IGesture> made[] = {Ref<IGesture>(up.get())};
  const auto process = [&](std::span<const Ref<IGesture>> gestures) {
    ListenForGestureEffect::ProcessGestures(gestures, "RunningState", powers());
    return Subs();
  };
  const struct {
    const char* More;
    float During, After;
  } cases[] = {{R"("StopWhenGestureStops": "true")", 1, 0},
               {R"("Direction": "Up")", 1, 1},
               {R"("Direction": "Left")", 0, 0},
               {R"("Direction": "3")", 0, 0},
               {R"("RunnerState": "SlidingState")", 0, 0}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.More);
    Get("ListenForGesture", std::string(R"({"GestureType": "Swipe", "Power": "Sub", )") + c.More + "}");
    EXPECT_EQ(process(made), c.During);
    // The same swipe goes on, so Sub must not start a second time.
    EXPECT_EQ(process(made), c.During);
    // No gesture is left. Sub ends only where StopWhenGestureStops asks for it, and otherwise
    // stays at 1.
    EXPECT_EQ(process({}), c.After);
    powers().Reset();
    // After Reset the listening has ended too, so the same swipe starts nothing.
    EXPECT_EQ(process(made), 0);
  }
}

TEST_F(SubPowers, OfTwoCardsComeTogetherEachTime) {
  const auto tap = Make<Ostrel::Nembra::GameCore::Tap>("tap");
  const Ref<IGesture> made[] = {Ref<IGesture>(tap.get())};
  // A gesture may be given by its short name or by a long one with its namespaces, and both must
  // find the same type.
  for (const char* const type : {"Tap", "Ostrel.Nembra.GameCore.Input.Gestures.Tap"}) {
    Get("ListenForGesture", std::string(R"({"Power": "Sub", "GestureType": ")") + type + "\"}");
  }
  for (int time = 0; time < 3; ++time) {
    ListenForGestureEffect::ProcessGestures(made, "RunningState", powers());
    // The start by one card must not keep the other out, even though both start the same power.
    // The tap is never lifted between rounds, so Sub has to start again once it has ended, without
    // a new gesture.
    EXPECT_EQ(Subs(), 2);
    powers().DeactivatePower(1, true);  // it has ended by itself
  }
}

TEST_F(SubPowers, ThatStartThemselvesByAGestureEnd) {
  const auto tap = Make<Ostrel::Nembra::GameCore::Tap>("tap");
  const Ref<IGesture> made[] = {Ref<IGesture>(tap.get())};
  // The power listens for the very tap that starts it. Handling one tap must come to an end, and
  // two frames later no such power may be left.
  const StatConfig again{R"({"GestureType": "Tap", "Power": "Again"})", "ListenForGesture"};
  PowerStatsImporter::Populate({{.ID = "3", .Name = "Again", .ActivationType = "instant", .Stats = {again}}},
                               *PowersTable::Current());
  Get(again.effect, again.formula);
  ListenForGestureEffect::ProcessGestures(made, "RunningState", powers());
  Frame();
  Frame();
  EXPECT_FALSE(powers().TryGetActivePowerWithID(3));
}

TEST_F(SubPowers, ThirtyOfThemCostLittleAndAskForNoMemory) {
  const auto row = [](int id, std::vector<StatConfig> stats) {
    return PowerStatsImporter::Deserialize({.ID = std::to_string(id), .ActivationType = "permanent", .Stats = stats});
  };
  const StatConfig change{"$input * 1.1 + 1", "MOD_ExtraJumpCount"},
      onKill{"Trigger=EnemyKilled(c:1000000),Power=Sub", "ActivateSubPower"},
      whileShielded{"Status=$QueuedCoinsToGive,Power=Sub", "ActivateSubPower"};
  for (int id = 100; id < 130; ++id) {
    // Every third row has two triggers and a status; the others have a changed variable and a
    // trigger. A million kills never come, so the frames measure pure waiting.
    const auto entry = row(id, id % 3 ? std::vector{change, onKill} : std::vector{onKill, onKill, whileShielded});
    powers().ActivatePower(Power::CreateFrom(*entry));
  }
  const auto simple = row(200, {change});
  powers().ActivatePower(Power::CreateFrom(*simple));  // parses the formula before the measurement
  powers().DeactivatePower(200, true);
  long before = allocations;
  powers().ActivatePower(Power::CreateFrom(*simple));
  EXPECT_LT(allocations - before, 10);

  const auto frame = [this] { powers().Tick({1 / 60.0f, 0.2f}); };
  // One frame goes ahead, so that anything set up on first use is not counted.
  frame();
  before = allocations;
  double best = 1e9;  // microseconds; the best of several tries
  for (int i = 0; i < 200; ++i) {
    const auto start = std::chrono::steady_clock::now();
    frame();
    const std::chrono::duration<double, std::micro> time = std::chrono::steady_clock::now() - start;
    // Keeps the fastest try, since other work on the machine can only make a frame slower. Memory
    // is stricter: not one block may be asked for in all 200 frames.
    best = std::min(best, time.count());
  }
  EXPECT_EQ(allocations, before);
  EXPECT_LT(best, 20);
}

TEST_F(SubPowers, TellDevelopersWhatTheyWaitFor) {
  // Names of events are shown in small letters and a chance of 25 as 0.25, while variables keep
  // their spelling. For a variable's trigger only the name is shown, without the condition.
  const std::pair<const char*, const char*> triggers[] = {{"EnemyKilled", "enemykilled"},
                                                          {"HeartsGained(2)", "heartsgained=2"},
                                                          {"HeartsGained(true)", "heartsgained=true"},
                                                          {"EnemyKilled(%Chance:25)", "enemykilled=chance:0.25"},
                                                          {"CollectCoins(c:10)", "collectcoins every '10' times"},
                                                          {"$ScoreMultiplier(increase)", "ScoreMultiplier"}};
  for (const auto& [text, shown] : triggers) EXPECT_EQ(SubPowerTrigger::Parse(text)->GetDebugString(), shown);
  const std::pair<const char*, const char*> statuses[] = {{"FullHealth", "FullHealthStatus"},
                                                          {"$ExtraJumpCount", "'ExtraJumpCount?'"},
                                                          {"$GravityScale(1...2)", "'GravityScale' in Range1-2"}};
  for (const auto& [text, shown] : statuses) EXPECT_EQ(SubPowerStatus::Parse(text).GetDebugString(), shown);
}

}  // namespace
}  // namespace Vantor::Powers
