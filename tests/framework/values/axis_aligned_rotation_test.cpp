/*
 * Checks turns by quarter circles about the vertical axis, for points, directions and boxes. One
 * table of four headings is run through the local, world, clockwise and counter-clockwise
 * functions, so they have to agree with each other as well as with the numbers.
 */
#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "framework/values/axis_aligned_rotation_utilities.h"

using namespace engine;
using Turns = Ostrel::Nembra::GameCore::AxisAlignedRotationUtilities;

namespace {

TEST(AxisAlignedRotation, TurnsBetweenTheWorldAndAnyStretch) {
  // Each quarter turn takes (x, y, z) to (z, y, -x): (1, 2, 3) becomes (3, 2, -1), then (-1, 2,
  // -3), then (-3, 2, 1).
  const struct {
    Vec3 Forward, World;
    int QuarterTurns;
  } headings[] = {
      {{0, 0, 1}, {1, 2, 3}, 0}, {{1, 0, 0}, {3, 2, -1}, 1}, {{0, 0, -1}, {-1, 2, -3}, 2}, {{-1, 0, 0}, {-3, 2, 1}, 3}};
  for (const auto& heading : headings) {
    EXPECT_EQ(Turns::RotateFromLocalToWorld({1, 2, 3}, heading.Forward), heading.World);
    EXPECT_EQ(Turns::RotateFromWorldToLocal(heading.World, heading.Forward), Vec3(1, 2, 3));
    EXPECT_EQ(Turns::AxialRotateClockwise({1, 2, 3}, heading.QuarterTurns), heading.World);
    // Turning back by -n - 4 is the same as turning forward by n + 4, and so by n. This covers
    // negative counts and those beyond a full circle.
    EXPECT_EQ(Turns::AxialRotateCounterClockwise({1, 2, 3}, -heading.QuarterTurns - 4), heading.World);
    int axis, sign;
    ASSERT_TRUE(Turns::TryGetAxisComponentAndSign(heading.Forward, axis, sign));
    EXPECT_EQ(Turns::GetClockwiseQuarterRotationsTo(axis, sign), heading.QuarterTurns);
  }
}

TEST(AxisAlignedRotation, FindsTheAxisThatAVectorMostlyFollows) {
  // x and z are equally long here, and the tie goes to x.
  EXPECT_EQ(Turns::ToAxisVector({1, 0, -1}), Vec3(1, 0, 0));
  EXPECT_EQ(Turns::ToAxisVector({0.2f, -0.9f, 0.3f}), Vec3(0, -1, 0));
  EXPECT_EQ(Turns::GetValueAlongAxisSigned({4, 5, 6}, {0, 0.1f, -1}), 6);
  // NaN follows no axis, so it is refused.
  EXPECT_THROW(Turns::ToAxisVector(Vec3(NAN)), OutOfRange);
}

TEST(AxisAlignedRotation, TurnsBoxes) {
  const Bounds box{{5, 6, 7}, {1, 2, 3}};
  EXPECT_EQ(Turns::RotateBoundsSoForwardIsZ(box, {1, 0, 0}), (Bounds{{5, 6, 7}, {1.5f, 1, 0.5f}}));
  EXPECT_EQ(Turns::RotateBoundsSoForwardIsZ(box, {0, 0, -1}), box);
  // The side facing down the z axis: the centre at 7 less the extent of 3.
  EXPECT_EQ(Turns::GetSignedPositionAlongAxis(box, 2, -1), 4);
  // A quarter turn either way swaps x and z, a half turn leaves them, and sizes stay positive.
  EXPECT_EQ(Turns::AxisRotateBoundsSize({1, 2, 3}, Euler({0, 270, 0})), Vec3(3, 2, 1));
  EXPECT_EQ(Turns::AxisRotateBoundsSize({1, 2, 3}, Euler({0, 180, 0})), Vec3(1, 2, 3));
}

}  // namespace
