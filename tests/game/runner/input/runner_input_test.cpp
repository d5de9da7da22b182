/*
 * Follows the player's input from keys and touches to what the runner does. The first tests turn
 * scripted gestures into actions, switch the input on and off and pass it to receivers. The later
 * ones take sets of actions and check how they are merged, repeated for a while, injected from
 * outside or played from a recorded sequence. TextOf makes such a set readable, so whole sets can
 * be compared as strings.
 */
#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "game/runner/input/runner_pawn_action_response.h"
#include "game/runner/input/runner_pawn_action_sequence.h"
#include "game/runner/input/runner_pawn_actions_latch.h"
#include "game/runner/input/runner_pawn_controller.h"
#include "runner/runner_world.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using enum StandardRunnerAction;

// Lists the names in the order of the enum, not in the order they were set, with a space after
// each.
std::string TextOf(const RunnerPawnActions& actions) {
  std::string text;
  for (const auto& [name, action] : NamesOf(StandardRunnerAction())) {
    if (actions[action]) text += std::string(name) + " ";
  }
  return text;
}

// ---- what the player does ----

TEST(RunnerInput, KeysAndTouchesBecomeActions) {
  const std::pair<const char*, const char*> cases[] = {
      {"0 swipe left", "ChangeLaneLeft "}, {"0 swipe up", "Jump DoubleJump "},
      {"0 swipe down", "Slide FastFall "}, {"0 tap 50 50", "Tap "},
      {"0 key a", "ChangeLaneLeft "},      {"0 key a\n+0 key rightArrow", "ChangeLaneRight "},
      {"0 key space", "Jump DoubleJump "}, {"0 key s", "Slide FastFall "},
      {"0 key leftShift", "Tap "},
  };
  for (const auto& [script, expected] : cases) {
    RunnerWorld world;
    RunnerPawnController player(world.inputActions(), world.gestures());
    world.runner().SetPaused(true);  // else the runner's own player would take the gestures
    world.Play(script);
    std::string all;
    // Collects over thirty frames, so an action reported in two frames would appear twice and fail
    // the comparison.
    for (int i = 0; i < 30; ++i) {
      world.Frames(1);
      all += TextOf(player.Think(0));
    }
    EXPECT_EQ(all, expected) << script;
  }
}

TEST(RunnerInput, ASwipeMovesTheRunnerWhileTheFingerIsStillDown) {
  RunnerWorld world;
  world.Step(Seconds{0.5});
  world.Play("0 drag 20 50 to 80 50 for 0.4");
  // The drag lasts 0.4 seconds, so at 0.3 the finger is still on the screen.
  world.Step(Seconds{0.3});
  EXPECT_GT(world.RunnerOnRoad().x, 1);
}

TEST(RunnerInput, IsOnWhileMoreAskForItThanAgainstIt) {
  const TestGame game;
  const auto instance = std::make_shared<InputActionsInstance>(MakeOwned<RunnerInputActions>());
  ActiveInputActionsInstances::Register(instance);
  const auto another = std::make_shared<InputActionsInstance>(MakeOwned<RunnerInputActions>());
  // There may be one instance of a type at a time; another is accepted after Clear, as the end of
  // this test shows.
  EXPECT_THROW(ActiveInputActionsInstances::Register(another), InvalidArgument);

  const InputAction& jump = ActiveInputActionsInstances::GetActionsCollectionOfType<RunnerInputActions>().Running.Jump;
  ActiveInputActionsInstances::RequestDisableActions();  // one request more than there are to take back
  std::string on;
  // The early request to disable leaves the count at 0, not below it. From there it goes 1, 2, 1,
  // 0, 1, and the input is on whenever it is above 0.
  for (const char request : {'+', '+', '-', '-', '+'}) {
    request == '+' ? ActiveInputActionsInstances::RequestEnableActions()
                   : ActiveInputActionsInstances::RequestDisableActions();
    on += jump.Enabled() ? '1' : '0';
  }
  EXPECT_EQ(on, "11101");
  ActiveInputActionsInstances::Clear();
  EXPECT_THROW(ActiveInputActionsInstances::GetActionsCollectionOfType<RunnerInputActions>(), InvalidArgument);
  ActiveInputActionsInstances::Register(another);
}

TEST(RunnerInput, TellsEachReceiverOnce) {
  struct Receiver final : IUIActions {
    void OnPause(const ActionReading&) override { ++Told; }
    int Told = 0;
  };
  const TestGame game;
  const auto keys = MakeOwned<RunnerInputActions>();
  const ActionReading reading{keys->UI.Pause, 0};
  Receiver a, b;
  // Adding the same receiver twice must not make it hear things twice.
  for (Receiver* const receiver : {&a, &a}) keys->UI.Receivers.AddCallbacks(receiver);
  keys->UI.Pause.Performed(reading);
  EXPECT_EQ(a.Told, 1);
  // Replaces the receivers instead of adding one, so a hears no more.
  keys->UI.Receivers.SetCallbacks(&b);
  keys->UI.Pause.Canceled(reading);
  EXPECT_EQ(a.Told, 1);
  EXPECT_EQ(b.Told, 1);
}

// ---- what becomes of it ----

TEST(RunnerPawnActions, KeepOneLaneChangeAndOnlyAllowedMoves) {
  RunnerPawnActions asked, actions;
  asked.Set(ChangeLaneRight);
  // Takes the place of the change to the right: a set holds one change of lane, and the later one
  // wins.
  asked.Set(ForceChangeLaneLeft);
  asked.Set(Jump);
  EXPECT_EQ(TextOf(asked), "Jump ForceChangeLaneLeft ");
  actions.SetActionAllowed(Jump, false);
  actions.SetActionAllowed(ForceChangeLaneLeft, false);
  // Takes over what was asked, less what is not allowed here. The jump drops out; the forced
  // change stays although it was forbidden too.
  actions.ConsolidateActions(asked);
  EXPECT_EQ(TextOf(actions), "ForceChangeLaneLeft ");  // forced changes of lane do not ask the road
}

TEST(RunnerPawnActionsLatch, AsksAgainForMovesThatCameTooEarly) {
  const TestGame game;
  // Slide has no timeout, so it is not asked for again.
  const auto settings = RunnerPawnActionsTimeoutSettings::CreateInstance({{Jump, 0.2f}, {ChangeLaneLeft, 0.2f}});
  RunnerPawnActionsLatch latch;
  latch.ConfigureTimeouts(*settings);
  // One frame: the latch notes what is new, adds what it still remembers and then lets 0.06
  // seconds pass. A jump remembered for 0.2 has 0.14 left after its first frame, then 0.08, 0.02
  // and nothing, so the fifth frame is empty.
  const auto frame = [&](std::initializer_list<StandardRunnerAction> wanted) {
    RunnerPawnActions actions;
    for (const StandardRunnerAction action : wanted) actions.Set(action);
    latch.RequestActions(actions);
    latch.Tick(0.06f);
    return TextOf(actions);
  };
  EXPECT_EQ(frame({Jump}), "Jump ");
  EXPECT_EQ(frame({Slide}), "Slide ");  // a new request replaces the old one
  EXPECT_EQ(frame({}), "Jump ");
  EXPECT_EQ(frame({}), "Jump ");
  EXPECT_EQ(frame({}), "");
  EXPECT_EQ(frame({ChangeLaneLeft}), "ChangeLaneLeft ");
  // Forgets the move before its time is up, as when it has been carried out.
  latch.Release(ChangeLaneLeft);
  EXPECT_EQ(frame({}), "");
}

TEST(RunnerPawnActionResponse, MakesTheRunnerJumpOnceBesidesThePlayersMoves) {
  RunnerWorld world;
  world.Step(Seconds{0.5});
  // Comes from outside the player's controller, and must join the key press below without
  // replacing it.
  RunnerPawnActionResponse::InjectAction(Jump);
  world.Play("0 key d");
  world.Step(Seconds{0.3});
  EXPECT_GT(world.RunnerOnRoad().y, 2);
  EXPECT_NEAR(world.RunnerOnRoad().x, 3, 0.01f);
  world.Step(Seconds{1});
  // Back on the ground, so the injected jump was not repeated.
  EXPECT_TRUE(world.motor().IsGrounded());
}

TEST(RunnerPawnActionSequence, GoesRoundAndRound) {
  const TestGame game;
  assets->AddText("demo", R"({"guid": "6a0f1c43-5c6e-4a5b-9b1c-0d7f3f1f2a11", "type": "RunnerPawnActionSequence",
      "TimedActions": [{"Action": "Jump"}, {"IsWait": true, "Delay": 0.25}]})");
  RunnerPawnActionSequenceController controller(*assets->Find<RunnerPawnActionSequence>("demo"));
  std::string all;
  // Steps of 0.1 seconds give a round of five: two with the jump and three without. Twelve steps
  // hold two whole rounds and the start of a third, which shows that the sequence begins again by
  // itself.
  for (int i = 0; i < 12; ++i) all += controller.Think(0.1f)[Jump] ? 'J' : '.';
  EXPECT_EQ(all, "JJ...JJ...JJ");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
