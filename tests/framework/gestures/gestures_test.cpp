/*
 * Feeds finger movements into a GestureRecognizer and checks which swipes, taps and holds come
 * out. Touches arrive either from a small script language through Play or as single samples with
 * their own times, and the recognizer turns them into gestures as frames pass. GetGestures(true)
 * takes the waiting gestures out, while GetGestures(false) leaves them for the next call. Later
 * tests look at the game events, the debugger and the on-screen readout, and finally at the
 * timeline and swipe arithmetic without a recognizer.
 */
#include <gtest/gtest.h>

#include "engine/input/actions.h"
#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/storage/preferences.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/gestures/gesture_game_events.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/gestures/hold.h"
#include "framework/gestures/swipe.h"
#include "framework/gestures/tap.h"
#include "framework/gestures/touch_debugger.h"

namespace Ostrel::Nembra::GameCore {
namespace {

// One Value action is fed by a composite whose single part reads the position of the touchscreen.
// The recognizer tracks this action, so the names here must match those looked up in the
// constructor.
constexpr auto Movement =
    R"json({"maps": [{"name": "Running", "actions": [{"name": "Movement", "type": "Value"}], "bindings": [
  {"name": "Touch Input", "path": "TouchInput", "isComposite": true, "action": "Movement"},
  {"name": "TouchPosition", "path": "<Touchscreen>/position", "isPartOfComposite": true, "action": "Movement"}]}]})json";

// A window of 540 × 960 with the gestures of the game.
struct Gestures : testing::Test {
  // Members are built in this order, and the recognizer is a component added to the game, so the
  // game must stay above it.
  TestGame game;
  Owned<InputActions> actions = InputActions::FromText(Movement);
  GestureRecognizer& recognizer = game.Add<GestureRecognizer>();

  Gestures() {
    input->SetScreen({540, 960}, 96);
    recognizer.SetGestures({Asset("swipe_up"), Asset("swipe_down"), Asset("swipe_left"), Asset("swipe_right"),
                            Asset("tap"), Asset("double_tap"), Asset("hold")});
    recognizer.BeginTracking(actions->Map("Running").Action("Movement"));
    actions->Enable();
  }
  static Ref<IGesture> Asset(const std::string& name) { return assets->Find<IGesture>("input/gestures/" + name); }

  // The gestures recognised while the script plays, each with its count of repetitions.
  std::string Play(std::string_view text, double seconds = 2) {
    InputScript script = InputScript::Read(text);
    const double start = Time::Real();
    std::string all, last;
    while (Time::Real() < start + seconds) {
      script.Play(*input, *touchscreen, Time::Real());
      game.Frames(1);
      for (const Ref<IGesture>& gesture : recognizer.GetGestures(true)) {
        // Neighbouring repeats are folded into one name, also across frames. A hold reported in
        // many frames thus reads "Hold ", but two separate taps in a row also read "Tap ".
        if (gesture->Name() != last) all += gesture->Name() + " ";
        last = gesture->Name();
      }
    }
    return all;
  }
};

TEST_F(Gestures, AreReadFromFingers) {
  // Positions are percentages of the window: 50 to 55 across 540 pixels makes the 27 pixels named
  // below. Taps 0.2 seconds apart pair up, and a pair is used up by its double tap, so four taps
  // give Tap DoubleTap twice. At 0.6 seconds apart they stay single, and Play folds the two into
  // one "Tap ".
  const std::pair<const char*, const char*> cases[] = {
      {"0.1 swipe left", "SwipeLeft "},
      {"0.1 swipe up\n0.4 swipe right", "SwipeUp SwipeRight "},
      {"0.1 tap 50 50", "Tap "},
      {"0.1 tap 50 50\n0.3 tap 52 50", "Tap DoubleTap "},
      {"0.1 tap 50 50\n0.7 tap 50 50", "Tap "},
      {"0.1 tap 50 50\n0.3 tap 50 50\n0.5 tap 50 50\n0.7 tap 50 50", "Tap DoubleTap Tap DoubleTap "},
      {"0.1 hold 50 50 for 0.8", "Hold "},
      {"0.1 hold 50 50 for 0.27", ""},  // too long for a tap, too short for a hold
      {"0.1 drag 10 50 to 60 50 for 1.5", "SwipeRight "},  // slow, but recognised before its end
      {"0.1 drag 50 50 to 55 50 for 0.2", "Tap "},  // 27 pixels are no swipe
  };
  for (const auto& [script, gestures] : cases) EXPECT_EQ(Play(script), gestures) << script;
}

TEST_F(Gestures, ASwipeIsKnownWhileTheFingerStillMoves) {
  // The drag takes 0.3 seconds but playing stops after 0.15, with the finger about halfway. The
  // swipe must be known by then, without waiting for the finger to lift.
  EXPECT_EQ(Play("0 drag 10 50 to 90 50 for 0.3", 0.15), "SwipeRight ");
  EXPECT_TRUE(touchscreen->Pressed());
}

TEST_F(Gestures, AFingerThatRestsAfterASwipeSwipesOnce) {
  input->SendFinger(1, TouchPhase::Began, {100, 500}, Time::Real());
  game.Frames(3);
  // The finger jumps 200 pixels in one sample and then rests, so that movement stays in its recent
  // history while later frames are judged.
  input->SendFinger(1, TouchPhase::Moved, {300, 500}, Time::Real());
  game.Run(0.1);
  EXPECT_EQ(recognizer.GetGestures(true).front()->Name(), "SwipeRight");
  game.Run(1);
  // The swipe was taken out above, so a second SwipeRight here would mean that the same movement
  // had been counted again.
  for (const Ref<IGesture>& gesture : recognizer.GetGestures(true)) EXPECT_EQ(gesture->Name(), "Hold");
}

TEST_F(Gestures, ATapCountsInASlowFrameToo) {
  const double now = Time::Real();
  input->SendFinger(1, TouchPhase::Began, {100, 500}, now);
  game.Step(0.1);
  // By its own time stamps the touch lasts 0.15 seconds, but the frame that handles its end
  // finishes about 0.5 seconds after the start. Judged by frame time it would be too long for a
  // tap.
  input->SendFinger(1, TouchPhase::Ended, {100, 500}, now + 0.15);
  game.Step(0.4);
  ASSERT_EQ(recognizer.GetGestures(false).size(), 1u);
  EXPECT_EQ(recognizer.GetGestures(true)[0]->Name(), "Tap");
}

TEST_F(Gestures, ATapCountsWhenTheNextFingerLandsBeforeTheFrameEnds) {
  input->SendFinger(1, TouchPhase::Began, {100, 500}, Time::Real());
  game.Frames(3);
  input->SendFinger(1, TouchPhase::Ended, {100, 500}, Time::Real());
  // Both samples fall into the same frame, so the recognizer must still judge the finished first
  // finger when a newer one is already down.
  input->SendFinger(2, TouchPhase::Began, {400, 500}, Time::Real());
  game.Frames(1);
  ASSERT_EQ(recognizer.GetGestures(false).size(), 1u);
  EXPECT_EQ(recognizer.GetGestures(true)[0]->Name(), "Tap");
}

TEST_F(Gestures, ThumbsThatTakeTurnsLoseNoSwipeInSlowFrames) {
  constexpr double frame = 0.05;
  // The finger climbs from 400 to 640 pixels in six steps of 40; the clamp keeps the height at 640
  // after that.
  const auto height = [](int step) { return 400 + 40.f * static_cast<float>(std::clamp(step, 0, 6)); };
  int swipes = 0;
  for (int touch = 0; touch < 10; ++touch) {  // each finger lands before the former one has left
    for (int step = 0; step < 6; ++step) {
      // Three steps share one frame and are spread over it by time stamp, at 0, a third and two
      // thirds of 0.05 seconds.
      const double time = Time::Real() + frame * (step % 3) / 3;
      const auto x = [](int thumb) { return thumb % 2 == 0 ? 100.f : 400.f; };
      // The former finger is lifted one step after the new one has landed, so the two overlap. The
      // tenth finger is not lifted at all, and its swipe still counts.
      if (step == 1 && touch > 0) input->SendFinger(touch - 1, TouchPhase::Ended, {x(touch - 1), height(6)}, time);
      input->SendFinger(touch, step == 0 ? TouchPhase::Began : TouchPhase::Moved, {x(touch), height(step)}, time);
      if (step % 3 == 2) game.Step(frame);
    }
    for (const Ref<IGesture>& gesture : recognizer.GetGestures(true)) swipes += gesture->Name() == "SwipeUp";
  }
  EXPECT_EQ(swipes, 10);
}

TEST_F(Gestures, AFingerThatSwipesTwiceWithoutLiftingLosesNoSwipeInSlowFrames) {
  Vec2 place{100, 300};
  input->SendFinger(1, TouchPhase::Began, place, Time::Real());
  std::string swipes;
  for (int step = 0; step < 24; ++step) {  // up, then to the right, each for 0.12 seconds
    // Twelve steps of 10 pixels make 120 pixels up and then 120 to the right. The game advances
    // after three samples, so the turn must be found from the samples and not from the frames.
    place += step < 12 ? Vec2(0, 10) : Vec2(10, 0);
    input->SendFinger(1, TouchPhase::Moved, place, Time::Real() + 0.01 * (step % 3));
    if (step % 3 == 2) game.Step(0.03);
  }
  for (const Ref<IGesture>& gesture : recognizer.GetGestures(true)) swipes += gesture->Name() + " ";
  EXPECT_EQ(swipes, "SwipeUp SwipeRight ");
}

TEST_F(Gestures, ATremblingFingerHoldsAsWell) {
  input->SendFinger(1, TouchPhase::Began, {100, 500}, Time::Real());
  for (int i = 0; i < 30; ++i) {
    game.Frames(1);
    // The position alternates between 100 and 101 pixels, so a hold has to tolerate small
    // movements instead of asking for a still finger.
    input->SendFinger(1, TouchPhase::Moved, {100 + i % 2, 500}, Time::Real());
  }
  // This must stop the test on failure, since back() on an empty list is undefined.
  ASSERT_FALSE(recognizer.GetGestures(false).empty());
  EXPECT_EQ(recognizer.GetGestures(true).back()->Name(), "Hold");
}

TEST_F(Gestures, AFingerThatDartsAndThenCreepsDoesNotHoldYet) {
  // With room for four samples, the fifth pushes out the start at (0, 0). What remains creeps just
  // 0.1 inches in 0.45 seconds and looks like a resting finger, although the touch began with a
  // dart of 2 inches.
  TouchTimeline finger(4);
  const auto move = [&](TouchPhase phase, Vec2 inches, double time) {
    finger.SubmitTouch(TouchSample(1, phase, time, inches, true));
  };
  move(TouchPhase::Began, {0, 0}, 0);
  move(TouchPhase::Moved, {2, 0}, 0.05);
  move(TouchPhase::Moved, {2, 0.03f}, 0.1);
  move(TouchPhase::Moved, {2, 0.06f}, 0.15);
  move(TouchPhase::Moved, {2, 0.1f}, 0.5);
  EXPECT_FALSE(assets->Find<Hold>("input/gestures/hold")->WasGestureMade(finger, nullptr));
}

TEST_F(Gestures, AHoldLastsThroughAPauseAndEndsWithTheFinger) {
  // With the time scale at 0 the game is paused, yet the hold must be recognised, so its duration
  // has to come from real time.
  Time::SetScale(0);
  input->SendFinger(1, TouchPhase::Began, {100, 100}, Time::Real());
  game.Run(0.5);
  EXPECT_FALSE(recognizer.GetGestures(true).empty());
  game.Frames(1);
  // Looking without taking leaves the gesture in place, so the next line finds the same single
  // entry. It was added by the one frame run since the list was emptied.
  EXPECT_EQ(recognizer.GetGestures(false).size(), 1u);
  EXPECT_EQ(recognizer.GetGestures(true).size(), 1u);
  // A cancelled touch has to end the hold just as a lifted finger does.
  input->SendFinger(1, TouchPhase::Canceled, {100, 100}, Time::Real());
  game.Frames(3);
  EXPECT_TRUE(recognizer.GetGestures(true).empty());
}

TEST_F(Gestures, DoNotPileUpWhileNobodyTakesThem) {
  input->SendFinger(1, TouchPhase::Began, {100, 100}, Time::Real());
  game.Run(5);
  // The hold adds an entry per frame and nobody empties the list for five seconds, so its length
  // must stop at 64.
  EXPECT_EQ(recognizer.GetGestures(true).size(), 64u);
}

TEST_F(Gestures, TellTheGameOfTapsAndOfTheEndsOfAHold) {
  std::string heard;
  const auto listen = [&](int id, const std::string& name) {
    GameEventSystem::ListenFor(id, [&heard, name](const IGameEventData*) { heard += name + " "; });
  };
  listen(CoreEvents::TapGesture, "tap");
  listen(CoreEvents::BeginHoldGesture, "hold");
  listen(CoreEvents::EndHoldGesture, "end");
  const Ref<IGesture> tap = Asset("tap"), hold = Asset("hold");
  // One entry is one frame. Two taps are told separately, the hold is told when it first appears
  // and not again beside the tap, and its end is told in the first frame without it. The last
  // empty frame adds nothing.
  for (const auto& made : std::vector<std::vector<Ref<IGesture>>>{{}, {tap, tap}, {hold}, {hold, tap}, {}, {}}) {
    GestureGameEvents::ProcessGestures(made);
    GameEventSystem::Inst().EndFrame();
  }
  EXPECT_EQ(heard, "tap tap hold tap end ");
}

TEST_F(Gestures, OneTouchMayBeLimitedToOneSwipe) {
  recognizer.AllowMultipleSoloGesturesPerTouch = false;
  input->SendFinger(1, TouchPhase::Began, {50, 500}, Time::Real());
  const auto moveTo = [&](Vec2 from, Vec2 to) {
    for (int i = 1; i <= 12; ++i) {
      input->SendFinger(1, TouchPhase::Moved, Lerp(from, to, i / 12.f), Time::Real());
      game.Frames(1);
    }
    // Taking the gestures empties the list, so a call counts just those made during its own
    // movement.
    return recognizer.GetGestures(true).size();
  };
  EXPECT_EQ(moveTo({50, 500}, {250, 500}), 1u);
  // The finger has not been lifted since the swipe to the right, so this upward movement of 400
  // pixels belongs to the same touch and is not reported.
  EXPECT_EQ(moveTo({250, 500}, {250, 900}), 0u);
  // The switch takes effect in the middle of a touch: the next movement counts although the finger
  // is still the same one.
  recognizer.AllowMultipleSoloGesturesPerTouch = true;
  EXPECT_EQ(moveTo({250, 900}, {250, 100}), 1u);
}

TEST_F(Gestures, TheDebuggerKeepsTheLatestTouchesAndItsSwitch) {
  for (int i = 0; i < 40; ++i) Play("0 tap 50 50", 0.2);
  TouchDebugger& debugger = recognizer.DebuggerAndroidIOS();
  const auto touches = debugger.MostRecentTouches();
  // Of 40 touches the latest 32 remain, newest first, so index 0 is touch 40 and index 1 is touch
  // 39.
  ASSERT_EQ(touches.size(), 32u);
  EXPECT_EQ(touches[0]->TouchID, 40);
  EXPECT_EQ(touches[1]->ToString().substr(0, 25), "Touch #39: Tap, Duration=");
  debugger.SetLogAllEvents(true);
  // A recognizer added afterwards sees the switch as well, so its state must live outside the
  // single debugger.
  EXPECT_TRUE(game.Add<GestureRecognizer>().DebuggerAndroidIOS().LogAllEvents());
}

TEST_F(Gestures, CanBeWatchedOnTheScreen) {
  SceneObject& sheet = game.Create("Sheet");
  sheet.Add<Canvas>();
  assets->AddText("readout",
                  R"({"guid": "00000000-0000-0000-0000-0000000000d1", "type": "Template", "root": {"components": [
      {"type": "Label"}, {"type": "TextboxWithResizingBackground", "Text": "#"}, {"type": "DebugGestureReadout", "Text": "#", "SelectedGesture": "input/gestures/tap"}]}})");
  // The reference stays on the label of the copy, so the second check sees how the text changed.
  // Comparing the beginnings leaves out the details that vary, such as the duration.
  const Label& text = *Instantiate(*assets->Find<SceneObject>("readout"), &sheet).Find<Label>();
  Play("0 tap 50 50", 0.5);
  EXPECT_EQ(text.Text().substr(0, 14), "Touch #1: Tap,");
  Play("0 swipe up", 0.5);
  EXPECT_EQ(text.Text().substr(0, 18), "Touch #2: SwipeUp,");
}

// ---- what gestures look at ----

TouchTimeline Line(std::initializer_list<TouchSample> samples) {
  // Room for twelve samples; the long touch below depends on this number.
  TouchTimeline timeline(12);
  for (const TouchSample& sample : samples) timeline.SubmitTouch(sample);
  return timeline;
}
TouchSample At(double time, Vec2 inches, TouchPhase phase = TouchPhase::Moved) {
  return {1, phase, time, inches, true};
}

TEST(TouchSamples, NameTheirPhaseInLogs) {
  EXPECT_EQ(TouchSample(3, TouchPhase::Moved, 1.5, {1, 2}, true).ToString(),
            "ID: 3, Phase: Moved, Time Received: 1.5, Screen Pos:  (1, 2)");
}

TEST(TouchTimelines, SumUpATouch) {
  const auto straight = Line({At(5, {0, 0}, TouchPhase::Began), At(5.25, {0.5f, 0}), At(5.5, {1, 0})}).Latest();
  // One inch in half a second gives a velocity of 2. The start at second 5 shows that differences
  // of time count, not the time stamps themselves.
  EXPECT_FLOAT_EQ(straight.Distance, 1);
  EXPECT_FLOAT_EQ(straight.Velocity.x, 2);
  EXPECT_FLOAT_EQ(straight.Uniformity, 1);
  EXPECT_EQ(straight.NumberOfSamples, 3);

  const auto back = Line({At(0, {0, 0}, TouchPhase::Began), At(0.1, {1, 0}), At(0.2, {0, 0})}).Latest();
  // Distance is measured from start to end, not along the path, so two inches of travel come to 0.
  // The direction must then be a zero vector and not the result of a division by zero.
  EXPECT_EQ(back.Distance, 0);
  EXPECT_EQ(back.Direction, Vec2(0));
  EXPECT_EQ(back.Uniformity, 0);

  TouchTimeline longTouch = Line({At(0, {0, 0}, TouchPhase::Began)});
  for (int i = 1; i <= 20; ++i) longTouch.SubmitTouch(At(i * 0.01, {i * 0.1f, 0}));
  EXPECT_EQ(longTouch.Samples(), 21);
  // The oldest of the latest twelve samples is number 9 at 0.9 inches and the last is number 20 at
  // 2.0, which leaves 1.1.
  EXPECT_NEAR(longTouch.Latest().Distance, 1.1f, 1e-5f);  // measured over the latest 12 samples
}

TEST(TouchTimelines, StayFiniteWhateverComesIn) {
  // Two samples with the same time leave a duration of 0, which must not turn the velocity into
  // infinity or NaN.
  const auto sameMoment = Line({At(1, {0, 0}, TouchPhase::Began), At(1, {0, 0}, TouchPhase::Ended)}).Latest();
  EXPECT_EQ(sameMoment.VelocityMagnitude(), 0);
  EXPECT_EQ(Line({At(1, {3, 3})}).Latest().Distance, 0);  // no sample began the line
}

TEST(Swipes, NeedMoreLengthTheFurtherTheyAreOffTheirAxis) {
  // Both cases lie exactly on the limit: 1.5 at an angle of 45 and 1 at an angle of 30, which fits
  // a length growing with the angle, as 1.5 * 30 / 45 = 1.
  EXPECT_FLOAT_EQ(Swipe::CalculateAmbiguity(1.5f, 1.5f, 45), 1);
  EXPECT_FLOAT_EQ(Swipe::CalculateAmbiguity(1, 1.5f, 30), 1);
  // A tie between the axes goes to the vertical one. The zero vector has no direction but still
  // yields a fixed answer, Down.
  EXPECT_EQ(SwipeDirectionExtensions::ToNearestSwipeDirection({1, 1}), SwipeDirection::Up);
  EXPECT_EQ(SwipeDirectionExtensions::ToNearestSwipeDirection({-2, 1}), SwipeDirection::Left);
  EXPECT_EQ(SwipeDirectionExtensions::ToNearestSwipeDirection({0, 0}), SwipeDirection::Down);
}

}  // namespace
}  // namespace Ostrel::Nembra::GameCore
