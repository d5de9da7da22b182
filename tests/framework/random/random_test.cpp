/*
 * Pins down the exact numbers that a seed produces, since anything generated from a stored seed
 * changes when a single draw is added, lost or mapped differently. Raw draws come first, then
 * ranges, shuffling and sampling, which take their numbers from the same sequence. The last tests
 * replace the seeded generator by one that replays a given list, so that a result can be foreseen.
 */
#include <gtest/gtest.h>

#include <climits>
#include <numeric>

#include "framework/random/pseudo_random.h"
#include "framework/random/random_stepped_range.h"
#include "framework/random/random_utilities.h"

using namespace Ostrel::Nembra::Utilities;

namespace {

// The first raw numbers of a fresh generator, before a range is applied.
std::vector<int> Draws(int seed, int count) {
  engine::Random random(seed);
  std::vector<int> draws(count);
  for (int& draw : draws) draw = random.Draw();
  return draws;
}

// Stored seeds must always give the same track.
TEST(Random, DrawsTheSameNumbersForASeedOnEveryMachine) {
  // The sign of a seed is dropped, so 1 and -1 agree. INT_MIN has no positive counterpart and
  // behaves like INT_MAX. Both share their first two numbers with seed 0 and differ only in the
  // third, so a shorter list would not tell them apart.
  const struct {
    int Seed;
    std::vector<int> Expected;
  } cases[] = {
      {0, {1559595546, 1755192844, 1649316166, 1198642031}},
      {1, {534011718, 237820880, 1002897798}},
      {-1, {534011718, 237820880, 1002897798}},
      {42, {1434747710, 302596119, 269548474}},
      {INT_MIN, {1559595546, 1755192844, 1649316172}},
      {INT_MAX, {1559595546, 1755192844, 1649316172}},
  };
  for (const auto& c : cases) EXPECT_EQ(Draws(c.Seed, static_cast<int>(c.Expected.size())), c.Expected) << c.Seed;
}

TEST(Random, MapsDrawsOntoRangesAsStoredSeedsExpect) {
  SystemRandomRandomNumberGenerator random(42);
  // A draw is scaled and cut off: 1434747710 / 2147483647 is about 0.668, which gives 66 of 100.
  for (const int expected : {66, 14, 12, 52, 16, 26, 72, 51}) EXPECT_EQ(random.ValueFrom0To(100), expected);

  random.SetSeed(42);
  EXPECT_FLOAT_EQ(random.ValueInRange(-1.f, 3.f), static_cast<float>(1434747710 / 2147483647.0 * 4 - 1));
  EXPECT_THROW(random.ValueFrom0To(0), engine::InvalidArgument);  // a refused range draws no number
  // 14 is the second number of the sequence above, so the float took one draw and the refused
  // range none.
  EXPECT_EQ(random.ValueFrom0To(100), 14);

  // The range is wider than an int can count. It uses up the third and fourth numbers, so the next
  // result is the fifth of the list, 16.
  const int wide = random.ValueInRange(INT_MIN, INT_MAX);  // draws two numbers
  EXPECT_LT(wide, INT_MAX);
  EXPECT_EQ(random.ValueFrom0To(100), 16);
}

TEST(Random, ShufflesAndSamplesTheSameWayForASeed) {
  std::vector<int> five(5);
  std::iota(five.begin(), five.end(), 0);
  SystemRandomRandomNumberGenerator random(7);
  RandomUtilities::Shuffle(five, random);
  EXPECT_EQ(five, (std::vector{1, 4, 3, 2, 0}));

  SystemRandomRandomNumberGenerator other(7);
  // Repeats the ranges that the shuffle asks for, from i up to 5. The last element has no partner
  // left, hence four rounds.
  for (int i = 0; i < 4; ++i) other.ValueInRange(i, 5);
  EXPECT_EQ(random.ValueFrom0To(1000), other.ValueFrom0To(1000));  // shuffling five elements draws four numbers

  EXPECT_EQ(RandomUtilities::GetUniqueRandomItems(five, 3, random).size(), 3u);
  try {
    // Six different items cannot come from five, and the request is refused with both numbers in
    // the message.
    RandomUtilities::GetUniqueRandomItems(five, 6, random);
    FAIL();
  } catch (const engine::InvalidArgument& error) {
    EXPECT_STREQ(error.what(), "Cannot select 6 unique items from a list of 5 items ");
  }
}

TEST(PseudoRandom, ReplaysItsNumbersWithinTheRangeAskedFor) {
  // 2 is brought down to just below 1 and -1 up to 0. After the last number the list starts again.
  PseudoRandomNumberGenerator replay({0.5f, 2.f, -1.f});
  for (const float expected : {0.5f, 0.99999f, 0.f, 0.5f}) EXPECT_FLOAT_EQ(replay.ValueBetween0And1(), expected);
  PseudoRandomNumberGenerator whole({1.9f});
  // 1.9 loses its fraction rather than being rounded up to 2, which would lie outside the range.
  EXPECT_EQ(whole.ValueInRange(0, 2), 1);
}

TEST(RandomSteppedRange, ReachesEachStepAndRefusesNonsense) {
  // The replayed numbers serve as step indexes. Steps of 0.3 from 0 to 1 end at 0.9, so 3 is the
  // last index and 9 is held to it.
  PseudoRandomNumberGenerator replay({0, 1, 2, 3, 9});
  RandomSteppedRange range(0, 1, 0.3f);
  range.SetRandomNumberGenerator(&replay);
  for (const float expected : {0.f, 0.3f, 0.6f, 0.9f, 0.9f}) EXPECT_FLOAT_EQ(range.GetValue(), expected);
  // A step as large as the range, or of 0, is refused at construction.
  EXPECT_THROW(RandomSteppedRange(0, 1, 1), engine::InvalidArgument);
  EXPECT_THROW(RandomSteppedRange(0, 1, 0), engine::InvalidArgument);
}

}  // namespace
