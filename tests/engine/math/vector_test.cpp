/*
 * Pins down the conventions of the vector maths: which way rotations turn, how Euler angles read
 * back, and what becomes of directions too short to use and of time steps of zero.
 */
#include "engine/math/vector.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Vector, TurnsForwardToTheRightAboutUp) {
  EXPECT_TRUE(Approximately(AngleAxis(90, Up) * Forward, Right));
  EXPECT_TRUE(Approximately(Cross(Up, Forward), Right));
  EXPECT_TRUE(Approximately(LookRotation(Right) * Forward, Right));
  EXPECT_TRUE(Approximately(LookRotation(Right) * Right, -Forward));
}

TEST(Vector, EulerDegreesReadBack) {
  // The last two look straight down or up, where heading and roll turn about the same axis and are
  // hard to tell apart.
  for (const Vec3 degrees : {Vec3(0, 0, 0), Vec3(12, 90, 0), Vec3(350, 181, 20), Vec3(90, 40, 0), Vec3(270, 300, 0)}) {
    const Vec3 back = EulerDegrees(Euler(degrees));
    // Compared as angles, so that 350 and -10 count as equal.
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(DeltaAngle(degrees[i], back[i]), 0, 0.1f) << degrees.x << ' ' << i;
  }
}

TEST(Vector, ARotationAndItsNegativeAreOne) {
  const Quat turned = AngleAxis(70, Up);
  EXPECT_TRUE(Approximately(turned, -turned));
  EXPECT_FALSE(Approximately(turned, AngleAxis(71, Up)));
}

TEST(Vector, NoDirectionStaysZero) {
  EXPECT_EQ(Normalized(Vec3(1e-6f, 0, 0)), Zero);
  EXPECT_EQ(LookRotation(Zero), NoRotation);
}

TEST(Vector, SmoothDampArrivesWithoutOvershootAndRestsInAPause) {
  float velocity = 0, value = 0;
  // No time has passed, so the value must stay where it is.
  EXPECT_EQ(SmoothDamp(value, 1, velocity, 0.2f, 0), 0);
  for (int i = 0; i < 120; ++i) {
    const float next = SmoothDamp(value, 1, velocity, 0.2f, 1 / 60.f);
    EXPECT_GE(next, value);
    EXPECT_LE(next, 1);
    value = next;
  }
  EXPECT_NEAR(value, 1, 1e-3f);
}

}  // namespace
}  // namespace engine
