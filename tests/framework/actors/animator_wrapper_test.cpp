/*
 * Plays states through an AnimatorWrapper on a pawn whose Animator sits on the child object
 * "Body". The fixture builds the controller from JSON text with three states and a single
 * transition, from Run.RunLoop to Jump.JumpStart. Tests call Play, step the game, and then compare
 * the current state or the words that event handlers left with Say.
 */
#include "framework/actors/animator_wrapper.h"

#include <gtest/gtest.h>

#include "engine/animation/animator_controller.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "said.h"

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

namespace {

// Jump also lists the running state, the one from which the controller has a transition to it.
const AnimatorControllerState Idle("BaseLayer.Idle"), Running("BaseLayer.Run.RunLoop"),
    Jump("BaseLayer.Jump.JumpStart", {"BaseLayer.Run.RunLoop"});

struct AWrapper : testing::Test {
  AWrapper() {
    // The text is shared by all tests here, so words from an earlier one must go first.
    said.clear();
    assets->AddText("moves", R"({"guid": "00000000-0000-0000-0000-000000000001", "type": "AnimatorController",
      "RequestParameter": "STATE_TRANSITION", "Parameters": [{"Name": "STATE_TRANSITION", "Kind": "Integer"}],
      "Layers": [{"Name": "BaseLayer", "States": [{"Name": "Idle"},
        {"Name": "Run.RunLoop", "Behaviours": [{"type": "AnimatorStateEnterEvent"}, {"type": "AnimatorStateExitEvent"}]},
        {"Name": "Jump.JumpStart", "Behaviours": [{"type": "AnimatorStateTimeEvent", "NormalizedEventTime": 0.5}]}],
        "Transitions": [{"From": ["Run.RunLoop"], "To": "Jump.JumpStart", "OnRequest": true}]}]})");
    SceneObject& body = game.Create("Body", &pawn);
    body.Add<Animator>([](Animator& a) { a.SetController(assets->Find<AnimatorController>("moves")); });
    wrapper = &pawn.Add<AnimatorWrapper>();
    game.Step(0.01);
  }
  bool Is(const AnimatorControllerState& state) const {
    return state.MatchesAnimatorStateInfo(wrapper->GetCurrentStateInfoInLayer(0));
  }
  TestGame game;
  // Uses game in its initializer and must therefore stay below it.
  SceneObject& pawn = game.Create("Pawn");
  AnimatorWrapper* wrapper;
};

TEST_F(AWrapper, TakesATransitionWhereThereIsOneAndJumpsOtherwise) {
  // No transition leads here from Idle, so the state changes within the call and begins at 0.25 of
  // its length.
  wrapper->Play(Jump, 0.25f);
  EXPECT_TRUE(Is(Jump));
  EXPECT_EQ(wrapper->GetCurrentStateInfoInLayer(0).NormalizedTime, 0.25f);
  wrapper->Play(Running);
  EXPECT_TRUE(Is(Running) && wrapper->ShouldTransition(Jump));
  // From Running there is a transition, so Play only requests it: the old state is still current
  // after the call, the transition is under way after 0.01 s, and Jump is reached 0.2 s later.
  wrapper->Play(Jump);
  EXPECT_TRUE(Is(Running));
  game.Step(0.01);
  EXPECT_TRUE(wrapper->IsInTransition("BaseLayer"));
  game.Step(0.2);
  EXPECT_TRUE(Is(Jump));
}

TEST_F(AWrapper, RaisesTheEventsOfItsStates) {
  wrapper->AnimatorEnteredState.Add([](const AnimatorStateInfo&) { Say("enter"); });
  wrapper->AnimatorExitedState.Add([](const AnimatorStateInfo&) { Say("exit"); });
  wrapper->AnimatorStateNormalizedTimeElapsed.Add(
      [](const AnimatorStateInfo& info) { Say(Jump.MatchesAnimatorStateInfo(info) ? "half" : "?"); });
  // Idle has no behaviours and Jump has only a time event, so the three calls yield one "enter"
  // and one "exit", both from Running.
  wrapper->Play(Running);
  wrapper->Play(Idle);
  wrapper->Play(Jump);
  // The time event lies at 0.5 of the state: nothing yet after 0.4 s, "half" by 0.6 s.
  game.Step(0.4);
  EXPECT_EQ(Said(), "enter exit ");
  game.Step(0.2);
  EXPECT_EQ(Said(), "half ");
  Destroy(wrapper);
  game.Frames(2, 0.1);
  EXPECT_EQ(Said(), "");
}

TEST(AnimatorNames, NameTheLayerOfAState) {
  // The layer is the part before the first dot, spaces included; a name without a dot throws.
  EXPECT_EQ(AnimatorControllerState("Base Layer.Ready Loop").LayerName, "Base Layer");
  EXPECT_EQ(Jump.LayerName, "BaseLayer");
  EXPECT_THROW(AnimatorControllerState("Idle"), OutOfRange);
}

}  // namespace
