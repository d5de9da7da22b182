/*
 * Sets an animator in motion by Play, by a trigger or by the request parameter, lets the game
 * step, and checks its state, the angles of its joints and the words its behaviours and clip
 * events have said. The fixture writes its clips and its controller as texts. Each clip holds one
 * joint at a fixed angle, so a blend reads as a number between two known ones. Said() gives only
 * what was said since its last call, so the order of these checks matters.
 */
#include "engine/animation/animator.h"

#include <gtest/gtest.h>

#include "engine/animation/animator_controller.h"
#include "engine/animation/parent_constraint.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "said.h"

namespace engine {
namespace {

// Records entries and exits in the order they happen, as "+run" and "-run", so that a test can see
// whether a fade enters the new state before it leaves the old one.
struct TellingState final : StateBehaviour {
  static void Describe(TypeBuilder<TellingState>& type) { type.Field("Word", &TellingState::Word); }
  std::string Word;
  void OnStateEnter(Animator&, const AnimatorStateInfo&, int) override { Say("+" + Word); }
  void OnStateExit(Animator&, const AnimatorStateInfo&, int) override { Say("-" + Word); }
};
struct Feet final : Component {
  // The name must equal the "Call" of the event in the "run" clip, which reaches this component on
  // the animator's own object.
  static void Describe(TypeBuilder<Feet>& type) { type.Operation("ANIM_LeftFootDown", &Feet::Down); }
  void Down() { Say("step"); }
};

// A figure whose hip stands at 0, runs at 10, jumps at 20 and ducks at 30 degrees, and whose arm waves on a layer
// above.
struct AnAnimator : testing::Test {
  AnAnimator() {
    // Registered before the texts are added, because the controller names TellingState as the type
    // of its behaviours.
    Register<TellingState>("TellingState");
    Register<Feet>("Feet");
    // "At" is a share of the clip, not seconds: 0.5 of a length of 0.5 s puts the step at 0.25 s
    // of each round.
    Clip("run", R"("Length": 0.5, "Loops": true, "Events": [{"At": 0.5, "Call": "ANIM_LeftFootDown"}])", "Hips", 10);
    Clip("jump", R"("Length": 0.4)", "Hips", 20);
    Clip("duck", R"("Length": 0.4)", "Hips", 30);
    Clip("wave", R"("Length": 1)", "Arm", 80);
    // Requests are answered only from Run.RunLoop and Jump.JumpStart, so the tests play RunLoop
    // before they request anything. The way to Wave has no "From" and opens once both of its
    // conditions hold.
    assets->AddText("moves", R"({"guid": "00000000-0000-0000-0000-0000000000b1", "type": "AnimatorController",
      "RequestParameter": "STATE_TRANSITION",
      "Parameters": [{"Name": "STATE_TRANSITION", "Kind": "Integer"}, {"Name": "Look", "Kind": "Trigger"},
                     {"Name": "Pace", "Kind": "Float", "Value": 1}],
      "Layers": [
        {"Name": "BaseLayer",
         "States": [{"Name": "Idle", "Behaviours": [{"type": "TellingState", "Word": "idle"}]},
                    {"Name": "Run.RunLoop", "Clip": "run", "SpeedParameter": "Pace",
                     "Behaviours": [{"type": "TellingState", "Word": "run"}]},
                    {"Name": "Jump.JumpStart", "Clip": "jump", "Behaviours": [{"type": "TellingState", "Word": "jump"}]},
                    {"Name": "Slide", "Clip": "duck", "FadeIn": 0.1}],
         "Transitions": [{"From": ["Run.RunLoop"], "To": "Jump.JumpStart", "OnRequest": true, "Seconds": 0.2},
                         {"From": ["Jump.JumpStart"], "To": "Run.RunLoop", "After": 1, "Seconds": 0.1},
                         {"From": ["Jump.JumpStart"], "To": "Slide", "OnRequest": true, "Seconds": 0.1}]},
        {"Name": "UpperBodyLayer", "Weight": 0.5,
         "States": [{"Name": "Still"}, {"Name": "Wave", "Clip": "wave"}],
         "Transitions": [{"To": "Wave", "When": ["Look", "Pace > 0.5"], "Seconds": 0}]}]})");
    game.Create("Hips", &body);
    game.Create("Arm", body.Child("Hips"));
    body.Add<Feet>();
    animator = &body.Add<Animator>([](Animator& a) { a.SetController(assets->Find<AnimatorController>("moves")); });
    // The words outlive a test, so those of the one before must go. The "+idle" of this animator
    // comes only later, with the first Play or step.
    said.clear();
  }
  // The tens digit of the angle becomes the last digit of the guid: 10 gives 1 and 80 gives 8.
  // Angles must therefore stay below 100 and differ in their tens, or two clips share a guid.
  void Clip(const std::string& name, const std::string& fields, const std::string& joint, int degrees) {
    assets->AddText(name, R"({"guid": "00000000-0000-0000-0000-00000000000)" + std::to_string(degrees / 10) +
                              R"(", "type": "AnimationClip", )" + fields + R"(, "Joints": [{"Name": ")" + joint +
                              R"(", "Turn": [[0, )" + std::to_string(degrees) + ", 0, 0]]}]}");
  }
  // Measures the size of the turn without its sign or axis. The path must lead to an existing
  // child, as the result is not checked for null.
  float Degrees(const std::string& path) const { return Angle(NoRotation, body.Child(path)->LocalRotation()); }
  // Compares the whole path with the layer in front, so "RunLoop" alone does not match here
  // although Play accepts it.
  bool Is(std::string_view path) const { return animator->CurrentState().FullPathHash == Animator::StringToHash(path); }
  void Request(std::string_view path) { animator->SetInteger("STATE_TRANSITION", Animator::StringToHash(path)); }

  // Must stand before body, whose initialiser already calls game.Create.
  TestGame game;
  SceneObject& body = game.Create("Body");
  Animator* animator;
};

TEST_F(AnAnimator, PlaysStatesByPathAndByName) {
  EXPECT_TRUE(Is("BaseLayer.Idle"));
  animator->Play("BaseLayer.Run.RunLoop");
  EXPECT_TRUE(Is("BaseLayer.Run.RunLoop"));
  game.Step(0.1);
  EXPECT_NEAR(Degrees("Hips"), 10, 0.1);
  // 0.1 s of a clip of 0.5 s is 0.2 of its length.
  EXPECT_NEAR(animator->CurrentState().NormalizedTime, 0.2f, 1e-4);
  animator->Play("JumpStart", 0, 0.5f);
  EXPECT_TRUE(Is("BaseLayer.Jump.JumpStart"));
  // An unknown state, an unknown trigger and a layer that does not exist leave the current state
  // as it was.
  animator->Play("Nowhere");
  animator->SetTrigger("Nothing");
  animator->Play("RunLoop", 7);
  EXPECT_TRUE(Is("BaseLayer.Jump.JumpStart"));
  EXPECT_EQ(animator->LayerIndex("UpperBodyLayer"), 1);
  EXPECT_EQ(animator->LayerIndex("Tail"), -1);
}

TEST_F(AnAnimator, FadesToTheRequestedStateAndTellsItsBehaviours) {
  animator->Play("RunLoop");
  game.Step(0.01);
  EXPECT_EQ(Said(), "+idle -idle +run ");
  Request("BaseLayer.Jump.JumpStart");
  // This step only begins the fade and its 0.01 s does not count: the next 0.1 s is exactly half
  // of the 0.2 s, which gives 15 degrees between 10 and 20.
  game.Step(0.01);
  EXPECT_TRUE(Is("BaseLayer.Run.RunLoop") && animator->InTransition());
  game.Step(0.1);
  Request("BaseLayer.Jump.JumpStart");  // a second request for the same state changes nothing
  game.Step(0);
  EXPECT_NEAR(Degrees("Hips"), 15, 0.1);  // half way through the fade
  EXPECT_EQ(animator->CurrentTransition().ToHash, Animator::StringToHash("BaseLayer.Jump.JumpStart"));
  game.Step(0.11);
  EXPECT_TRUE(Is("BaseLayer.Jump.JumpStart") && !animator->InTransition());
  EXPECT_EQ(animator->GetInteger(Animator::StringToHash("STATE_TRANSITION")),
            0);  // else the figure jumps again after landing
  EXPECT_EQ(Said(), "+jump -run ");
  // The jump has played since the fade began: 0.1 + 0.11 + 0.2 = 0.41 s, just past its length of
  // 0.4 s, so the way back with "After" 1 opens.
  game.Step(0.2);  // the transition needs no further trigger
  EXPECT_EQ(animator->NextState().ShortNameHash, Animator::StringToHash("RunLoop"));
}

TEST_F(AnAnimator, TurnsATransitionRoundWithoutAJerk) {
  animator->Play("RunLoop");
  Request("BaseLayer.Jump.JumpStart");
  game.Step(0.01);
  game.Step(0.1);
  // The figure is still fading from run to jump. Only the jump has a way to Slide, so the new fade
  // must start from the state being entered, and from the 15 degrees reached so far.
  Request("BaseLayer.Slide");
  game.Step(0);
  EXPECT_NEAR(Degrees("Hips"), 15, 0.1);
  game.Step(0.05);
  EXPECT_GT(Degrees("Hips"), 15);
  EXPECT_LT(Degrees("Hips"), 30);
  game.Step(0.06);
  EXPECT_TRUE(Is("BaseLayer.Slide"));
  EXPECT_NEAR(Degrees("Hips"), 30, 0.1);
}

TEST_F(AnAnimator, SoftensADirectJumpToAStateThatAsksForIt) {
  animator->Play("RunLoop");
  game.Step(0.01);
  animator->Play("Slide");
  EXPECT_TRUE(Is("BaseLayer.Slide") && !animator->InTransition());
  // Half of Slide's "FadeIn" of 0.1 s: the hip is midway between 10 and 30 degrees, although the
  // state has changed at once and no transition runs.
  game.Step(0.05);
  EXPECT_NEAR(Degrees("Hips"), 20, 0.1);
}

TEST_F(AnAnimator, CallsItsComponentsFromItsClipsAtAnyTimeScale) {
  animator->Play("RunLoop");
  game.Frames(60);
  EXPECT_EQ(Said(), "+idle -idle +run step step ");
  Time::SetScale(0);
  game.Frames(60);
  EXPECT_EQ(Said(), "");
  animator->Unscaled = true;
  game.Frames(60);
  EXPECT_EQ(Said(), "step step ");
  // "Pace" is the speed parameter of the run state. At half speed a round takes 1 s instead of
  // 0.5, so 60 frames bring one step instead of two.
  animator->SetFloat("Pace", 0.5f);
  game.Frames(60);
  EXPECT_EQ(Said(), "step ");
}

TEST_F(AnAnimator, LaysALayerOverTheOthersByItsWeight) {
  animator->Play("RunLoop");
  game.Step(0.01);
  EXPECT_NEAR(Degrees("Hips/Arm"), 0, 0.1);
  animator->SetTrigger("Look");
  game.Step(0.01);
  game.Step(0.01);
  // Wave turns the arm by 80 degrees and its layer weighs 0.5, which leaves 40. The transition has
  // used up the trigger, so it reads false afterwards.
  EXPECT_NEAR(Degrees("Hips/Arm"), 40, 0.1);
  EXPECT_NEAR(Degrees("Hips"), 10, 0.1);
  EXPECT_FALSE(animator->GetBool(Animator::StringToHash("Look")));
  animator->SetLayerWeight(1, 0);
  game.Step(0.01);
  EXPECT_NEAR(Degrees("Hips/Arm"), 0, 0.1);
}

TEST_F(AnAnimator, ShowsOtherClipsOverTheSameStates) {
  assets->AddText("sneak", R"({"guid": "00000000-0000-0000-0000-0000000000b2", "type": "AnimatorController",
    "Base": "moves", "Clips": [{"Instead": "run", "Clip": "duck"}]})");
  auto* sneak = assets->Find<AnimatorController>("sneak");
  animator->Play("RunLoop");
  // The overlay puts duck in place of run at half weight: midway between 10 and 30 degrees. As the
  // controller itself, further down, it shows the full 30.
  animator->SetOverlay(sneak, 0.5f);
  game.Step(0.01);
  EXPECT_NEAR(Degrees("Hips"), 20, 0.1);
  animator->SetOverlay(nullptr, 0);
  animator->SetController(sneak);
  animator->Play("RunLoop");
  game.Step(0.01);
  EXPECT_NEAR(Degrees("Hips"), 30, 0.1);
}

TEST_F(AnAnimator, CarriesThingsInItsHand) {
  SceneObject& relic = game.Create("Relic");
  relic.Add<ParentConstraint>().Sources = {{animator->Joint("Arm"), 1}};
  // The offset along y gives the turned hip something to swing: at 10 degrees the arm moves about
  // 0.17 along z, so a relic that missed this frame's pose would still have z at 0.
  animator->Joint("Arm")->SetLocalPosition({0, 1, 0});
  animator->Play("RunLoop");
  game.Step(0.1);
  EXPECT_TRUE(Approximately(relic.Position(), animator->Joint("Arm")->Position()));
  EXPECT_NE(relic.Position().z, 0);  // the relic moves in the same frame as the hand
}

TEST_F(AnAnimator, BeginsAnewWhenItsObjectComesBackFromAPool) {
  animator->Play("Slide");
  game.Step(0.5);
  body.SetActive(false);
  body.SetActive(true);
  EXPECT_TRUE(Is("BaseLayer.Idle"));
  EXPECT_NEAR(Degrees("Hips"), 0, 0.1);  // the pose is applied at once
}

}  // namespace
}  // namespace engine
