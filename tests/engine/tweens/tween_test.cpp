/*
 * Moves simulated time forward in chosen steps and compares where tweens have brought an object
 * and which callbacks have run. Callbacks leave words with Say; Said returns the words since it
 * was last asked, so each check sees only what is new. The same card serves as target for single
 * tweens, sequences, routines that wait, and swings.
 */
#include "engine/tweens/tween.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/routines/routine.h"
#include "said.h"

namespace engine {
namespace {

// The words are shared by all tests, so the constructor clears what an earlier one left. The log
// watch is declared before the game and so exists when the game is made; the card is a reference
// into the game and has to come after it.
struct ATween : testing::Test {
  ATween() { said.clear(); }
  ~ATween() override { SetLogHandler(nullptr); }
  float X() const { return card.LocalPosition().x; }
  std::shared_ptr<LogWatch> log = LogWatch::Start();
  TestGame game;
  SceneObject& card = game.Create("Card");
};

TEST(Eases, GoFromStartToGoal) {
  for (const auto& [name, ease] : NamesOf(Ease())) {
    EXPECT_EQ(Eased(ease, 0), 0) << name;
    EXPECT_EQ(Eased(ease, 1), 1) << name;
    EXPECT_NEAR(Eased(ease, 0.001f), 0, 0.05) << name;  // starts and ends without a jump
    EXPECT_NEAR(Eased(ease, 0.999f), 1, 0.05) << name;
  }
  EXPECT_FLOAT_EQ(Eased(Ease::InCubic, 0.5f), 0.125f);
  // This ease overshoots, so values above 1 before the end are right.
  EXPECT_GT(Eased(Ease::OutBack, 0.8f), 1);
}

TEST_F(ATween, StartsWhereItsObjectIsAfterTheDelay) {
  MoveLocalTo(card, {10, 0, 0}, 1).SetEase(Ease::Linear).SetDelay(1).OnComplete([] { Say("there"); });
  game.Step(0.5);
  // The start is read when the delay ends, not when the tween is made. At 1.5 seconds the tween is
  // halfway from 8 to 10, hence 9; from the first place it would be 5.
  card.SetLocalPosition({8, 0, 0});
  game.Step(1);
  EXPECT_FLOAT_EQ(X(), 9);
  EXPECT_EQ(Said(), "");
  game.Step(0.5);
  EXPECT_FLOAT_EQ(X(), 10);
  EXPECT_EQ(Said(), "there ");
}

TEST_F(ATween, GoesOnInAPauseOnlyWhenAskedTo) {
  MoveLocalTo(card, 0, 1, 1).SetEase(Ease::Linear);
  MoveLocalTo(card, 1, 1, 1).SetEase(Ease::Linear).SetUnscaled();
  Time::SetScale(0);
  game.Step(0.5);
  EXPECT_EQ(card.LocalPosition(), Vec3(0, 0.5f, 0));
}

TEST_F(ATween, TellsItsCompletionOnlyWhenItComesToIt) {
  Tween killed = MoveLocalTo(card, 0, 5, 1).OnComplete([] { Say("killed"); });
  game.Step(0.1);
  // Kill leaves the card where it is and tells nobody, while Complete jumps to the goal and tells
  // once, even if called again after the callback has destroyed the card.
  killed.Kill();
  EXPECT_TRUE(!killed.Playing() && X() < 5);
  Tween completed = MoveLocalTo(card, 0, 5, 1).OnComplete([&] {
    Say("completed");
    Destroy(&card);
  });
  completed.Complete();
  completed.Complete();
  Tween().Kill();
  EXPECT_EQ(X(), 5);
  EXPECT_EQ(Said(), "completed ");
}

TEST_F(ATween, EndsSilentlyWithItsObjectButOnDestroyMayStillCompleteIt) {
  struct Panel : Component {
    Tween Hiding;
    // Completing here still runs the callback, although the object is on its way out. The other
    // tween of the card ends without a word.
    void OnDestroy() override { Hiding.Complete(); }
  };
  Register<Panel>("Panel");
  auto& panel = card.Add<Panel>();
  panel.Hiding = ScaleTo(card, 2, 9).OnComplete([] { Say("hidden"); });
  Tween other = MoveLocalTo(card, 0, 5, 1).OnComplete([] { Say("moved"); });
  Destroy(&card);
  game.Frames(3, 1);
  EXPECT_EQ(Said(), "hidden ");
  EXPECT_FALSE(other.Playing());
  EXPECT_EQ(log->Lines.size(), 0u);
}

TEST_F(ATween, RepeatsFromTheStartOrBackAndForth) {
  MoveLocalTo(card, 0, 1, 1).SetEase(Ease::Linear).SetLoops(-1);
  MoveLocalTo(card, 1, 1, 1).SetEase(Ease::Linear).SetLoops(2, LoopStyle::BackAndForth).OnComplete([] { Say("back"); });
  // After 1.25 seconds both are a quarter into their second pass: x has started again from 0, y is
  // on its way back from 1.
  game.Step(1.25);
  EXPECT_FLOAT_EQ(X(), 0.25f);
  EXPECT_FLOAT_EQ(card.LocalPosition().y, 0.75f);
  game.Step(1);
  EXPECT_FLOAT_EQ(X(), 0.25f);
  EXPECT_FLOAT_EQ(card.LocalPosition().y, 0);
  EXPECT_EQ(Said(), "back ");
  KillTweens(card);
  game.Step(0.5);
  EXPECT_FLOAT_EQ(X(), 0.25f);
}

TEST_F(ATween, InASequenceWaitsForItsTurn) {
  // The first move takes 0 to 1 second and the joined one starts with it. The interval lasts until
  // 1.5, where the call comes, and the last move ends at 2.5. InsertCall counts from the start of
  // the sequence. At 2 seconds the last move is halfway from 1 to 3, so x is 2.
  Sequence s = StartSequence(&card);
  s.Append(MoveLocalTo(card, 0, 1, 1).SetEase(Ease::Linear).OnComplete([] { Say("moved"); }))
      .Join(MoveLocalTo(card, 1, 1, 0.5f))
      .AppendInterval(0.5f)
      .AppendCall([] { Say("call"); })
      .Append(MoveLocalTo(card, 0, 3, 1).SetEase(Ease::Linear))
      .InsertCall(0.25f, [] { Say("early"); });
  s.OnComplete([] { Say("all"); });
  game.Step(0.5);
  EXPECT_EQ(card.LocalPosition(), Vec3(0.5f, 1, 0));
  EXPECT_EQ(Said(), "early ");
  game.Step(0.75);
  EXPECT_EQ(Said(), "moved ");
  game.Step(0.75);
  EXPECT_FLOAT_EQ(X(), 2);
  EXPECT_EQ(Said(), "call ");
  game.Step(1);
  EXPECT_EQ(Said(), "all ");
  EXPECT_FLOAT_EQ(X(), 3);
}

TEST_F(ATween, InARepeatedSequenceBeginsWhereItBeganBefore) {
  Sequence s = StartSequence(&card);
  s.Append(MoveLocalTo(card, 0, 1, 1).SetEase(Ease::Linear)).Append(MoveLocalTo(card, 0, 0, 1).SetEase(Ease::Linear));
  s.SetLoops(-1);
  // At 1.75 the second move has gone three quarters of the way back to 0. At 2.25 the first move
  // runs again from its old start and is at 0.25.
  game.Step(1.75);
  EXPECT_FLOAT_EQ(X(), 0.25f);
  game.Step(0.5);
  EXPECT_FLOAT_EQ(X(), 0.25f);
  s.Kill(true);
  EXPECT_FLOAT_EQ(X(), 0);
}

TEST_F(ATween, LetsRoutinesWaitForItsEnd) {
  struct Dealer : Component {
    Routine Deal(Tween tween) {
      co_await tween;
      Say("dealt");
    }
  };
  Register<Dealer>("Dealer");
  auto& dealer = game.Add<Dealer>();
  Tween moved = MoveLocalTo(card, 0, 1, 0.5f), killed = MoveLocalTo(card, 1, 1, 9);
  dealer.StartRoutine(dealer.Deal(moved));
  dealer.StartRoutine(dealer.Deal(killed));
  game.Step(0.5);
  EXPECT_EQ(Said(), "dealt ");
  // A killed tween also ends the wait, so the second routine goes on and says its word in the next
  // step.
  killed.Kill();
  game.Step(0.01);
  EXPECT_EQ(Said(), "dealt ");
}

TEST_F(ATween, SwingsAndShakesAroundWhereItWas) {
  PunchScale(card, Vec3(1.25f), 0.5f, 1);
  ShakePosition(card, Vec3(0.1f), 0.5f);
  float largest = 0;
  // 29 frames are about 0.48 seconds, just short of the end, so the swing is seen near its peak of
  // 1 + 1.25. The step after the loop passes the end, where scale and place must be exactly as
  // before.
  for (int i = 0; i < 29; ++i) {
    game.Step(1 / 60.0);
    largest = std::max(largest, card.LocalScale().x);
    EXPECT_LE(std::abs(X()), 0.1f);
  }
  EXPECT_NEAR(largest, 2.25f, 0.05);
  game.Step(0.1);
  EXPECT_EQ(card.LocalScale(), Vec3(1));
  EXPECT_EQ(card.LocalPosition(), Vec3(0));
}

TEST_F(ATween, ThatSwingsReturnsAlsoIfItBeginsWhileAnotherSwings) {
  PunchScale(card, Vec3(1), 0.5f, 1);
  game.Step(0.2);
  EXPECT_GT(card.LocalScale().x, 1.5f);
  // The card is swollen at this moment. The second swing must not take that scale for its resting
  // one, or the card would never get back to 1.
  PunchScale(card, Vec3(1), 0.5f, 1);
  game.Step(0.1);
  game.Step(1);
  EXPECT_EQ(card.LocalScale(), Vec3(1));
}

TEST_F(ATween, EndsAloneWhenItsTargetIsGone) {
  const Ref<SceneObject> label = &game.Create("Label");
  const auto fade = [label](float alpha) { label->SetLocalScale(Vec3(alpha)); };
  StartSequence(&card)
      .Append(ValueTo(
          card, [] { return 0.f; }, fade, 1.f, 0.1f))
      .AppendCall([] { Say("shown"); });
  Destroy(label);
  game.Frames(10);
  EXPECT_EQ(Said(), "shown ");
  // A single message in ten frames shows that the failing tween was ended and not tried again, and
  // the sequence still went on to its call.
  EXPECT_EQ(log->Lines.size(), 1u);
}

}  // namespace
}  // namespace engine
