/*
 * Tests the small containers one by one: what they keep when full, in which order they give it
 * back, and how they answer for missing or repeated entries. Some answer with a default or null,
 * others throw, and the tests pin down which. Only the dictionary read from data needs a running
 * game.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/collections/bijective_dictionary.h"
#include "framework/collections/circular_queue.h"
#include "framework/collections/expected_parameters.h"
#include "framework/collections/frequency_counter.h"
#include "framework/collections/ordered_ring_buffer.h"
#include "framework/collections/serializable_dictionary.h"

using namespace Ostrel::Nembra::Utilities;
using testing::ElementsAre;

namespace {

TEST(OrderedRingBuffer, KeepsTheLatestValuesInOrder) {
  OrderedRingBuffer<int> buffer(3);
  // An empty buffer answers with the default value instead of throwing.
  EXPECT_EQ(buffer.GetLast(), 0);
  buffer.Add(1);
  buffer.Add(2);
  // Negative places count from the newest value backwards.
  EXPECT_EQ(buffer.Get(-1), 2);
  for (const int value : {3, 4, 5}) buffer.Add(value);
  // 3 fills the last slot, then 4 and 5 overwrite 1 and 2. The storage is thus turned, and the
  // oldest value, 3, sits at its end.
  EXPECT_THAT(buffer.GetRaw(), ElementsAre(4, 5, 3));
  EXPECT_EQ(buffer.GetFirst(), 3);
  EXPECT_EQ(buffer.GetLast(), 5);
  EXPECT_EQ(buffer.Get(1), 4);
  std::vector<int> walked;
  for (const int value : buffer) walked.push_back(value);
  EXPECT_THAT(walked, ElementsAre(3, 4, 5));

  EXPECT_THAT(buffer.GetOrderedList(), ElementsAre(3, 4, 5));
  // The ordered list has also put the storage in order, so the next value lands in the first slot.
  // Without that it would replace the 3 in the last one, giving 4, 5, 6.
  buffer.Add(6);
  EXPECT_THAT(buffer.GetRaw(), ElementsAre(6, 4, 5));
  EXPECT_EQ(buffer.GetLast(), 6);
}

TEST(CircularQueue, DropsTheOldestWhenFullAndRefusesToGiveWhenEmpty) {
  CircularQueue<char> queue(2);
  for (const char c : {'a', 'b', 'c'}) queue.Enqueue(c);
  EXPECT_EQ(queue.Count(), 2);
  EXPECT_EQ(std::string(queue.begin(), queue.end()), "bc");
  EXPECT_EQ(queue.Peek(), 'b');
  EXPECT_EQ(queue.Dequeue(), 'b');
  EXPECT_EQ(queue.Dequeue(), 'c');
  EXPECT_THROW(queue.Dequeue(), engine::InvalidOperation);
}

TEST(OrderedMap, KeepsItsOrderWhenAKeyGoes) {
  OrderedMap<std::string, int> map;
  // The right side of an assignment is evaluated first, so Count does not include the new key yet:
  // z gets 0, a gets 1, m gets 2.
  for (const auto* key : {"z", "a", "m"}) map[key] = map.Count();
  EXPECT_FALSE(map.Add("a", 9));
  EXPECT_TRUE(map.Remove("z"));
  EXPECT_THAT(map, ElementsAre(std::pair<std::string, int>("a", 1), std::pair<std::string, int>("m", 2)));
  EXPECT_EQ(*map.Find("m"), 2);
  EXPECT_EQ(map.Find("z"), nullptr);
}

TEST(OrderedMap, AValueCanBeCopiedToANewKey) {
  OrderedMap<int, std::string> map;
  map[0] = "a name too long to lie in the text itself";
  // The right side yields its value before the new key is inserted. If the insertion moves the
  // entries, that value must still be copied correctly; the long text has memory of its own, so a
  // stale one would show.
  for (int key = 1; key < 100; ++key) map[key] = map[key - 1];
  const OrderedMap<int, std::string> copy = map;
  map.Clear();
  EXPECT_EQ(copy.At(99), "a name too long to lie in the text itself");
}

TEST(BijectiveDictionary, ChangesNothingWhenEitherSideIsTaken) {
  BijectiveDictionary<char, int> map;
  map.Add('A', 1);
  EXPECT_THROW(map.Add('B', 1), engine::InvalidArgument);
  EXPECT_THROW(map.Add('A', 2), engine::InvalidArgument);
  // A refused pair must leave no half behind, neither the new key nor the new value.
  EXPECT_FALSE(map.ContainsByKey('B'));
  EXPECT_FALSE(map.ContainsByValue(2));
  EXPECT_EQ(map.GetByValue(1), 'A');
  EXPECT_THROW(map.GetByKey('B'), engine::NotFound);
}

TEST(FrequencyCounter, ComparesHowOftenValuesWereSeen) {
  FrequencyCounter<std::string> counter;
  counter.AddRange(std::vector<std::string>{"a", "b", "a"});
  EXPECT_TRUE(counter.Saw("a").MoreThan("b"));
  // A value that was not seen is an error here, not a count of 0.
  EXPECT_THROW(counter.Saw("a").TheSameNumberOfTimesAs("c"), engine::NotFound);
  EXPECT_EQ(counter.ToString(), "a: 2\nb: 1\n");
}

TEST(ExpectedParameters, AreEmptyIfMissingOrOfAnotherType) {
  const std::any given[] = {5, std::string("text")};
  EXPECT_EQ(ExpectedParameters::Get<int>(given, 0), 5);
  // Place 1 holds a text and place 2 does not exist; both give the default.
  EXPECT_EQ(ExpectedParameters::Get<int>(given, 1), 0);
  EXPECT_EQ(ExpectedParameters::Get<int>(given, 2), 0);
}

struct Preferences final : engine::DataAsset {
  SerializableDictionary<std::string, int> Values;
  static void Describe(engine::TypeBuilder<Preferences>& type) { type.Field("Values", &Preferences::Values); }
};

TEST(SerializableDictionary, TakesTheLastValueOfARepeatedKey) {
  engine::TestGame game;
  engine::Register<Preferences>("TestPreferences");
  engine::assets->AddText("preferences", R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "TestPreferences",
      "Values": {"Keys": ["x", "y", "x"], "Values": [1, 2, 3]}})");
  const auto* loaded = engine::assets->Find<Preferences>("preferences");
  ASSERT_NE(loaded, nullptr);
  // Keys and values are paired by position. The second x replaces 1 with 3 but keeps the place of
  // the first, before y.
  EXPECT_THAT(loaded->Values, ElementsAre(std::pair<std::string, int>("x", 3), std::pair<std::string, int>("y", 2)));
}

}  // namespace
