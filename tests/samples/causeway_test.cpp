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
