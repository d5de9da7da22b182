/*
 * Checks when stretches behind the runner are removed and how their looks return to the pool. Lay
 * builds a chain or a fork of stretches, and Frame runs one clean-up followed by one game step. A
 * Ref turns false once its object is gone, which is how the tests see a removal.
 */
#include "game/track/building/track_clean_up.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/track/lanes/track_lanes_2.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

class TrackCleanUpTest : public testing::Test {
 protected:
  Ref<TrackSegment> Lay(Ref<TrackSegment> behind, int looks = 0) {
    TrackSegment& segment = game.Add<TrackSegment>("Stretch");
    if (behind) behind->AttachChild(segment);
    while (looks-- > 0) {
      SceneObject& look = pools.GetInstanceOf(stone);
      look.SetParent(&segment.Owner());
      segment.AddLookGameObject(look);
    }
    return &segment;
  }
  void Frame(Ref<TrackSegment> under, float along, bool mayStartAgain = false) {
    cleanUp.Update(under, {0, 0, along}, mayStartAgain);
    game.Step(1 / 60.0);
  }

  TestGame game;
  // Made from the game, so it has to be declared after it.
  SceneObject& stone = game.Create("Stone");
  GameObjectPoolCollection pools{true};
  TrackLanes2 lanes;
  TrackCleanUp cleanUp{lanes, pools};
};

TEST_F(TrackCleanUpTest, TheStretchJustLeftStaysForEightMetres) {
  const auto first = Lay(nullptr), second = Lay(first), third = Lay(second), fourth = Lay(third);
  // The first stretch is two behind the runner and goes at once. For the second, the 8 m count
  // from 100, where the runner was first seen on the third.
  Frame(third, 100);
  EXPECT_FALSE(first);
  EXPECT_TRUE(second);
  Frame(third, 107.9f);
  EXPECT_TRUE(second);
  Frame(third, 108);
  EXPECT_FALSE(second);
  EXPECT_TRUE(third->PreviousSegments().empty());
  EXPECT_TRUE(fourth);
}

TEST_F(TrackCleanUpTest, TheStretchJustLeftStaysAsTheRunnerMayComeBack) {
  const auto first = Lay(nullptr), second = Lay(first), third = Lay(second);
  Frame(second, 0, true);
  Frame(second, 40, true);
  EXPECT_TRUE(first);
  // The 40 m already count, so the stretch goes in the first frame in which the runner can't come
  // back.
  Frame(second, 40);
  EXPECT_FALSE(first);
  EXPECT_TRUE(third);
}

TEST_F(TrackCleanUpTest, WaysNotTakenGoAtOnce) {
  const auto fork = Lay(nullptr), left = Lay(fork), right = Lay(fork), behindRight = Lay(right), ahead = Lay(left);
  // The right way goes with all that hangs on it, while the fork itself is the stretch just left
  // and stays.
  Frame(left, 0);
  EXPECT_FALSE(right);
  EXPECT_FALSE(behindRight);
  EXPECT_TRUE(fork);
  EXPECT_TRUE(ahead);
}

TEST_F(TrackCleanUpTest, LooksGoBackToTheirPoolAFewEachFrame) {
  const auto first = Lay(nullptr, 20), second = Lay(first), third = Lay(second);
  const Ref<SceneObject> look = first->GetLookGameObjects()[0];
  Frame(third, 0);
  // 16 of the 20 looks went back in this frame. The stretch stays until the last four have
  // followed.
  EXPECT_EQ(first->GetLookGameObjects().size(), 4u);
  Frame(third, 0);
  EXPECT_FALSE(first);
  EXPECT_TRUE(look);
  EXPECT_EQ(pools.GetPooledObjectCountInactive(), 20);

  // At 16 a frame 3000 looks would take 188 frames, but they are gone after one: the number grows
  // with what is waiting.
  const auto full = Lay(nullptr, 3000);
  Lay(Lay(full));
  Frame(full->NextSegments()[0]->NextSegments()[0], 0);
  EXPECT_FALSE(full);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
