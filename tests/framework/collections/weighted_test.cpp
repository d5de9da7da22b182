/*
 * Tests drawing by weight, from a list and from an alias table. The generator is handed its draws
 * in advance, so each result can be worked out by hand. The list lays its weights end to end, the
 * heaviest first, and picks the element whose stretch holds the draw; it keeps that layout between
 * draws, so several tests change the list after drawing from it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "framework/collections/weighted_alias_table.h"
#include "framework/collections/weighted_list.h"
#include "framework/random/pseudo_random.h"

using namespace Ostrel::Nembra::Utilities;

namespace {

using Names = WeightedList<StringWeightedListElement>;

// Get gives null when there is nothing to draw, which is turned into a word that can be compared.
std::string Drawn(const Names& names, float draw) {
  PseudoRandomNumberGenerator random({draw});
  const auto* found = names.Get(random);
  return found ? found->StringValue : "nothing";
}

TEST(WeightedList, DrawsByWeightTheHeaviestFirst) {
  // Equal weights keep their order. In the third case the stretches are c to 4, b to 6, a to 7 and
  // d to 8, so 7.2 gives d. Weights of 0 or less take no part, and without any others nothing is
  // drawn.
  const struct {
    Names List;
    float Draw;
    std::string Expected;
  } cases[] = {
      {{{{5}, "a"}, {{0}, "b"}, {{5}, "c"}}, 7.5f, "c"},
      {{{{1}, "a"}, {{1}, "b"}, {{1}, "c"}, {{1}, "d"}, {{1}, "e"}}, 3.5f, "d"},
      {{{{1}, "a"}, {{2}, "b"}, {{4}, "c"}, {{1}, "d"}}, 7.2f, "d"},
      {{{{0}, "a"}, {{-1}, "b"}}, 0, "nothing"},
      {{}, 0, "nothing"},
  };
  for (const auto& c : cases) EXPECT_EQ(Drawn(c.List, c.Draw), c.Expected) << c.Draw;
}

TEST(WeightedList, FindsTheLastElementWhenTheDrawIsRoundedUpToTheTotal) {
  struct Rounded final : IRandomNumberGenerator {
    int Seed() const override { return 0; }
    void SetSeed(int) override {}
    float ValueBetween0And1() override { return 1; }
    // Returns the upper end itself, as rounding can do. With a total of 4 the draw is 4, just past
    // the last stretch, and must still give b.
    float ValueFrom0To(float max) override { return max; }
    int ValueFrom0To(int max) override { return max - 1; }
    float ValueInRange(float, float max) override { return max; }
    int ValueInRange(int, int max) override { return max - 1; }
  } rounded;
  const Names names{{{3}, "a"}, {{1}, "b"}};
  EXPECT_EQ(names.Get(rounded)->StringValue, "b");
}

TEST(WeightedList, ChangesAndFindsElementsByTheirPlace) {
  Names names{{{1}, "a"}, {{4}, "b"}};
  EXPECT_EQ(Drawn(names, 0), "b");
  // Places follow the order of writing, not the weight: place 0 is a, although b is drawn first.
  names.SetElementAt(0, {{9}, "c"});
  EXPECT_EQ(Drawn(names, 0), "c");
  EXPECT_EQ(names.IndexOf({{4}, "b"}), 1);
  EXPECT_FALSE(names.Contains({{1}, "a"}));
  EXPECT_TRUE(names.Exists([](const auto& name) { return name.StringValue == "c"; }));
}

struct ITransition : engine::Part, WeightedListElement {
  virtual std::string Text() const = 0;
  // Passes on the base's fields, so that Weight can be read from data for the derived classes.
  static void Describe(engine::TypeBuilder<ITransition>& type) { type.Base<WeightedListElement>(); }
};
struct Bridge final : ITransition {
  std::string Text() const override { return "bridge"; }
};
struct Stairs final : ITransition {
  int Steps = 0;
  std::string Text() const override { return std::to_string(Steps) + " steps"; }
  static void Describe(engine::TypeBuilder<Stairs>& type) { type.Base<ITransition>().Field("Steps", &Stairs::Steps); }
};
struct Ways final : engine::DataAsset {
  // The list owns its elements through the base class; the type in each entry decides which class
  // is made.
  WeightedList<std::unique_ptr<ITransition>> All;
  static void Describe(engine::TypeBuilder<Ways>& type) { type.Field("All", &Ways::All); }
};

TEST(WeightedList, HoldsElementsOfDifferentClasses) {
  engine::Register<Bridge>("TestBridge");
  engine::Register<Stairs>("TestStairs");
  engine::Register<Ways>("TestWays");
  engine::TestGame game;
  engine::assets->AddText("ways", R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "TestWays",
      "All": [{"type": "TestBridge", "Weight": 1}, {"type": "TestStairs", "Weight": 3, "Steps": 7}]})");
  const auto copy = engine::CopyAsset(*engine::assets->Find<Ways>("ways"));
  auto& ways = dynamic_cast<Ways&>(*copy).All;
  // The stairs reach from 0 to 3 and the bridge from 3 to 4, so 2.5 and 3.5 give one each.
  PseudoRandomNumberGenerator random({2.5f, 3.5f, 0.5f});
  EXPECT_EQ(ways.Get(random)->Text(), "7 steps");
  EXPECT_EQ(ways.Get(random)->Text(), "bridge");
  ways[1]->Weight = 0;
  // The weight was changed directly on the element, so the kept layout has to be dropped by hand.
  // By the old weights, 0.5 would still give the stairs.
  ways.ResetCachedRepresentation();
  EXPECT_EQ(ways.Get(random)->Text(), "bridge");
}

TEST(WeightedList, DrawsLaterEntriesToo) {
  Names names{{{1}, "a"}};
  EXPECT_EQ(Drawn(names, 0), "a");
  names.Add({{9}, "b"});
  EXPECT_EQ(Drawn(names, 0), "b");
  // Lists are equal if they hold the same elements, in whatever order.
  EXPECT_TRUE(names == Names({{{9}, "b"}, {{1}, "a"}}));
}

TEST(WeightedAliasTable, SharesItsColumnsExactly) {
  const WeightedAliasTable table(std::vector{1, 2, 3});
  int drawn[3] = {};
  for (int column = 0; column < 3; ++column) {
    for (int coin = 0; coin < 6; ++coin) {
      // A draw takes two numbers, the column and then the coin. Going through 3 columns with 6
      // coins gives 18 draws, shared 3, 6, 9 like the weights 1, 2, 3.
      PseudoRandomNumberGenerator random({static_cast<float>(column), static_cast<float>(coin)});
      ++drawn[table.NextValue(random)];
    }
  }
  EXPECT_THAT(drawn, testing::ElementsAre(3, 6, 9));

  PseudoRandomNumberGenerator first({0, 0});
  // Even in its own column a weight of 0 gives way to the other value.
  EXPECT_EQ(WeightedAliasTable(std::vector{0, 5}).NextValue(first), 1);
  PseudoRandomNumberGenerator uniform({1});
  // With no weight at all each place is equally likely, and a single number picks it.
  EXPECT_EQ(WeightedAliasTable(std::vector{0, 0}).NextValue(uniform), 1);
  EXPECT_THROW(WeightedAliasTable(std::vector{1, -1}), engine::InvalidArgument);
}

}  // namespace
