/*
 * Checks that a gradient holds its end colours outside its keys and blends evenly, alpha included,
 * between two neighbours.
 */
#include "engine/math/gradient.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Gradient, KeepsItsEndsAndMixesBetweenTwoKeys) {
  EXPECT_EQ(Gradient().At(0.5f), Colour());
  const Gradient day({{0.25f, {0, 0, 0, 0}}, {0.75f, {1, 0.5f, 0, 1}}, {1, {0, 0, 1, 1}}});
  EXPECT_EQ(day.At(0), Colour(0, 0, 0, 0));
  // Half-way between 0.25 and 0.75.
  EXPECT_EQ(day.At(0.5f), Colour(0.5f, 0.25f, 0, 0.5f));
  EXPECT_EQ(day.At(0.75f), Colour(1, 0.5f, 0, 1));
  EXPECT_EQ(day.At(2), Colour(0, 0, 1, 1));
}

}  // namespace
}  // namespace engine
