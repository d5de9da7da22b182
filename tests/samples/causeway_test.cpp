#include <gtest/gtest.h>

#include "causeway_bot.h"
#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"

using namespace engine;
using samples::Runner;
using samples::RunnerMove;

namespace {

struct Causeway : testing::Test {
  TestGame game{{.FirstScene = "samples/causeway"}};
  Runner& runner = *scenes->FindAny<Runner>();
  void Press(Key key) {
    input->SendKey(key, true, Time::Real());
    input->SendKey(key, false, Time::Real());
  }
};

TEST_F(Causeway, AnswersAKeyInTheSameFrame) {
  game.Run(0.3);
  Press(Key::D);
  game.Frames(1);
  EXPECT_GT(runner.Aside(), 0.3f);
  game.Run(0.3);
  EXPECT_FLOAT_EQ(runner.Aside(), 3);
  Press(Key::Space);
  game.Frames(1);
  EXPECT_GT(runner.RiseSpeed(), 5);
  EXPECT_FALSE(runner.Grounded());
}

TEST_F(Causeway, FollowsASwipeWhileTheFingerStillMoves) {
  input->SetScreen({540, 960}, 160);
  game.Run(0.3);
  const std::tuple<Vec2, std::function<bool()>> swipes[] = {{{1, 0}, [&] { return runner.Lane() == 1; }},
                                                            {{0, 1}, [&] { return runner.RiseSpeed() > 5; }},
                                                            {{-1, 0}, [&] { return runner.Lane() == 0; }},
                                                            {{0, -1}, [&] { return runner.RiseSpeed() < -20; }}};
  for (const auto& [way, follows] : swipes) {
    input->SendFinger(1, TouchPhase::Began, {270, 400}, Time::Real());
    game.Frames(1);
    int frames = 0;
    for (; frames < 12 && !follows(); ++frames) {
      input->SendFinger(1, TouchPhase::Moved, Vec2(270, 400) + way * (24.f * static_cast<float>(frames + 1)),
                        Time::Real());
      game.Frames(1);
    }
    EXPECT_LE(frames, 4) << way.x << ", " << way.y;  // 0.6 inch
    input->SendFinger(1, TouchPhase::Ended, {270, 400}, Time::Real());
    game.Frames(4);
  }
}

TEST_F(Causeway, RemembersAMoveThatComesAMomentTooEarly) {
  game.Run(0.3);
  Press(Key::Space);
  game.Run(0.6);
  ASSERT_FALSE(runner.Grounded());
  Press(Key::Space);
  game.Run(0.15);
  EXPECT_GT(runner.RiseSpeed(), 5);
  Press(Key::S);  // drops, and slides on
  game.Run(0.2);
  EXPECT_TRUE(runner.Grounded() && runner.Sliding());
}

TEST_F(Causeway, CanBeRunWithoutAScratch) {
  int scratches = 0, falls = 0;
  runner.Hurt.Add([&] { ++scratches; });
  runner.Fell.Add([&] { ++falls; });
  CausewayBot bot(runner);
  while (runner.Distance() < 900) {
    bot.Think();
    game.Frames(1);
    ASSERT_LT(Time::Now(), 120) << "stuck at " << runner.Distance();
  }
  EXPECT_EQ(scratches, 0);
  EXPECT_EQ(falls, 0);
  EXPECT_GT(runner.Coins(), 20);
}

}  // namespace
