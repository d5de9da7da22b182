/*
 * Plays the figure sample for 40 simulated seconds in steps of a sixtieth, and notes the
 * animator's state and the height of the head after each step. Afterwards the ten named states
 * must have been seen, the head must have been high and low enough, and the log must be empty.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/animation/animator.h"
#include "engine/loop/test_game.h"
#include "said.h"

using namespace engine;

TEST(Figure, GoesThroughAllItsMovesWithoutAWordOfComplaint) {
  const auto log = LogWatch::Start();
  TestGame game({.FirstScene = "samples/figure"});
  const auto* animator = scenes->FindAny<Animator>();
  ASSERT_TRUE(animator);
  std::set<int> seen;
  // Both start on the wrong side of the limits checked below, so only measured heights can satisfy
  // them.
  float highest = 0, lowest = 9;  // metres; height of the head
  for (int i = 0; i < 40 * 60; ++i) {
    game.Step(1 / 60.0);
    seen.insert(animator->CurrentState().ShortNameHash);
    highest = std::max(highest, animator->Joint("Head")->Position().y);
    lowest = std::min(lowest, animator->Joint("Head")->Position().y);
  }
  for (const char* state : {"IdleA", "RunStartIntro", "RunLoop", "JumpStart", "DoubleJump", "Fall", "FallEnd",
                            "SlideLoop", "SlideEnd", "UI_Celebration"}) {
    EXPECT_TRUE(seen.contains(Animator::StringToHash(state))) << state;
  }
  EXPECT_GT(highest, 3);  // over the hurdles
  EXPECT_LT(lowest, 1.2f);  // under the gates
  EXPECT_EQ(log->Last(), "");
  SetLogHandler(nullptr);
}
