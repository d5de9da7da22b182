/*
 * Checks small helpers for numbers, texts, times, lists and scene objects by giving them inputs at
 * the edges of their ranges. The first tests are plain calls that share no state. The scene tests
 * each construct a TestGame before they create objects or add assets, then read the results back
 * from the objects.
 */
#include <gmock/gmock.h>

#include <map>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/collections/collections.h"
#include "framework/objects/collider_helper.h"
#include "framework/objects/scene_helpers.h"
#include "framework/objects/scene_objects.h"
#include "framework/values/numbers.h"
#include "framework/values/texts.h"
#include "framework/values/times.h"

namespace Ostrel::Nembra::Utilities {
namespace {

using testing::ElementsAre;

TEST(Extensions, CompareWithATolerance) {
  // 1.0000005f is stored about 4.8e-7 above 1 and 1.000001f about 9.5e-7 above it, so the default
  // tolerance must lie between the two.
  EXPECT_TRUE(FloatExtensions::AreEqual(1, 1.0000005f));
  EXPECT_FALSE(FloatExtensions::AreEqual(1, 1.000001f));
  EXPECT_FALSE(FloatExtensions::GreaterThan(1.0000005f, 1));
  EXPECT_TRUE(FloatExtensions::GreaterThanOrEqual(1, 1.0000005f));
  // The sign of a given tolerance does not matter, and a difference just as large as it still
  // counts as equal.
  EXPECT_TRUE(DoubleExtensions::AreEqual(1, 1.5, -0.5));
  // NaN passes as equal, so AreEqual cannot be used to find out whether a result is a number.
  EXPECT_TRUE(DoubleExtensions::AreEqual(1, NAN));
}

TEST(Extensions, WrapCountsBothEnds) {
  // Both ends belong to the range: 0 to 3 holds four values, so 5 becomes 5 - 4 = 1.
  EXPECT_EQ(IntExtensions::Wrap(5, 0, 3), 1);
  EXPECT_EQ(IntExtensions::Wrap(-1, 0, 3), 3);
  // The full range holds 2^32 values, more than an int can count, and must still work.
  EXPECT_EQ(IntExtensions::Wrap(INT_MIN, INT_MIN, INT_MAX), INT_MIN);
  EXPECT_THROW(IntExtensions::Wrap(3, 3, 3), InvalidArgument);
}

TEST(Extensions, ReadAndJoinTexts) {
  EXPECT_EQ(StringExtensions::ToVector3("(1, -2.5,3 )"), Vec3(1, -2.5f, 3));
  for (const char* text : {"", "(1, 2, 3, 4)", "(1, 2)", "(1, 2, x)"})
    EXPECT_THROW(StringExtensions::ToVector3(text), FormatError) << text;
  EXPECT_THAT(StringExtensions::Split("0123456789", 4), ElementsAre("0123", "4567", "89"));
  // In UTF-16 units, "a" and the emoji make 1 + 2 = 3 and fill the first piece. Counting bytes
  // would give 5.
  EXPECT_THAT(StringExtensions::Split("a\U0001F600b", 3), ElementsAre("a\U0001F600", "b"));  // the emoji counts twice
  EXPECT_TRUE(StringExtensions::ContainsCaseInsensitive("Frostlight", "LIGHT"));
  EXPECT_FALSE(StringExtensions::EqualsCaseInsensitive(std::nullopt, ""));
  // An empty text at the start brings no separator, while one in the middle does.
  EXPECT_EQ(StringArrayExtensions::Combine({"", "a", "", "b"}, ","), "a,,b");
}

TEST(Extensions, CountDownNamesTheTwoLargestUnits) {
  const std::pair<double, const char*> cases[] = {
      {48 * 3600, "2 days"}, {47 * 3600 + 59 * 60, "47h 59m"}, {330, "5m 30s"}, {59.9, "59s"}};
  for (const auto& [seconds, text] : cases)
    EXPECT_EQ(TimeSpanExtensions::GetCountDownString(TimeSpan::FromSeconds(seconds)), text);
  EXPECT_EQ(DateTimeHelper::EpochDateTime.ToString(), "1970-01-01T00:00:00.0000000Z");
  EXPECT_FALSE(DateTimeExtensions::IsValid(DateTimeHelper::FromRoundTripString("no date")));
}

TEST(Extensions, CopyPartsOfLists) {
  const std::vector<int> list = {1, 2, 3};
  std::vector<int> part = {9};
  // The target is replaced, not appended to, so copying nothing also removes the 9.
  ArrayExtensions::CopyRange(list, 0, 0, part);
  EXPECT_TRUE(part.empty());
  EXPECT_THAT(ArrayExtensions::GetRangeWithAllocation(list, 1, 2), ElementsAre(2, 3));
  EXPECT_THROW(ArrayExtensions::GetRangeWithAllocation(list, 2, 2), InvalidArgument);
  EXPECT_EQ(ListExtensions::Last(list), 3);
  const std::vector<int> none;
  EXPECT_THROW(ListExtensions::First(none), InvalidArgument);
  EXPECT_EQ(ListExtensions::FirstOrDefault(list, [](int i) { return i > 3; }), 0);
  // Keys 2 and 3 both become 1. The later entry wins, with 6 * 0.5 = 3.0.
  const auto halved = DictionaryExtensions::ConvertAll(
      std::map<int, int>{{2, 5}, {3, 6}}, [](int k) { return k / 2; }, [](int v) { return v * 0.5; });
  EXPECT_THAT(halved, ElementsAre(std::pair(1, 3.0)));
}

TEST(SceneHelpers, PlaceAttachedObjects) {
  TestGame game;
  SceneObject &parent = game.Create("Parent"), &child = game.Create("Child"), &grandchild = game.Create("Lamp", &child);
  parent.SetPosition({1, 2, 3});
  parent.SetLocalScale(Vec3(2));
  parent.SetLayer(Layer::Pawn);
  child.SetPosition({5, 5, 5});
  // AttachTo moves the child to its parent's position but keeps its scale at 1, though the parent
  // is scaled by 2. AddChild below lets it take on the parent's scale and layer.
  TransformExtensions::AttachTo(child, parent);
  EXPECT_EQ(child.Position(), Vec3(1, 2, 3));
  EXPECT_EQ(child.Scale(), Vec3(1));
  // The lamp hangs below the child, so the search must go deeper than the direct children.
  EXPECT_EQ(GameObjectHelper::GetChildByName("Lamp", parent), &grandchild);
  GameObjectHelper::AddChild(parent, child);
  EXPECT_EQ(child.Scale(), Vec3(2));
  EXPECT_EQ(child.Layer(), Layer::Pawn);
  GameObjectExtensions::Detach(child);
  child.SetPosition({3, 6, 1});
  SceneObject* both[] = {&parent, &child};
  // Positions (1, 2, 3) and (3, 6, 1) give the centre (2, 4, 2) and the half sizes (1, 2, 1). A
  // single object is refused.
  EXPECT_EQ(BoundsHelper::FindBoundsThatContainPositionsOf(both), (Bounds{{2, 4, 2}, {1, 2, 1}}));
  EXPECT_THROW(BoundsHelper::FindBoundsThatContainPositionsOf({both, 1}), InvalidArgument);
}

TEST(SceneHelpers, MakeTemplatesByPath) {
  TestGame game;
  assets->AddText("props/lamp", R"({"type": "Template", "root": {"name": "Lamp"}})");
  // Backslashes in the path find the same asset, but the object's name keeps the path as it was
  // passed.
  SceneObject* lamp = GameObjectHelper::CreateObjectFromPrefab("props\\lamp");
  ASSERT_TRUE(lamp);
  EXPECT_EQ(lamp->Name(), "_props\\lamp");
  EXPECT_EQ(GameObjectHelper::CreateObjectFromPrefab("props/none"), nullptr);
}

TEST(SceneHelpers, CopyCollidersWithTheirFields) {
  TestGame game;
  auto& box = game.Add<BoxCollider>();
  box.SetSize({1, 2, 3});
  box.SetTrigger(true);
  SceneObject& target = game.Create("Target");
  auto* copy = dynamic_cast<BoxCollider*>(&ColliderHelper::CopyCollider(&box, &target));
  ASSERT_TRUE(copy);
  EXPECT_EQ(&copy->Owner(), &target);
  EXPECT_EQ(copy->Size(), Vec3(1, 2, 3));
  EXPECT_TRUE(copy->IsTrigger());
  EXPECT_EQ(copy->WorldBounds().Size(), Vec3(1, 2, 3));
  EXPECT_THROW(ColliderHelper::CopyCollider(nullptr, &target), NullArgument);
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
