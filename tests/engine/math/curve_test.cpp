/*
 * Checks that curves hold their end values outside their keys and follow their slopes between
 * them.
 */
#include "engine/math/curve.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Curve, KeepsItsEndsAndFollowsItsSlopes) {
  EXPECT_EQ(Curve().At(3), 0);
  EXPECT_EQ(Curve::Constant(2).At(-5), 2);
  const Curve line = Curve::Line(1, 10, 3, 20);
  EXPECT_FLOAT_EQ(line.At(0), 10);
  // A quarter of the way from 1 to 3: 10 + 0.25 * 10.
  EXPECT_FLOAT_EQ(line.At(1.5f), 12.5f);
  EXPECT_FLOAT_EQ(line.At(9), 20);
  const Curve ease = Curve::EaseInOut(0, 0, 1, 1);
  // 3 * 0.1² - 2 * 0.1³ = 0.028.
  EXPECT_NEAR(ease.At(0.1f), 0.028f, 1e-4);
  EXPECT_FLOAT_EQ(ease.At(0.5f), 0.5f);
  EXPECT_FLOAT_EQ(Curve({{2, 5, 0, 0}, {0, 1, 0, 0}}).End(), 2);  // keys may come in any order
}

}  // namespace
}  // namespace engine
