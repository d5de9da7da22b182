/*
 * Checks components that choose which children of an object are active, by mask or at random, and
 * one that gathers siblings under itself by name. ActiveChildren joins the names of the active
 * children in their order, so one string shows both the choice and the order.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/objects/child_game_object_group.h"
#include "framework/objects/hierarchy_group.h"
#include "said.h"

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

namespace {

std::string ActiveChildren(const SceneObject& parent) {
  std::string names;
  parent.EachChild([&](SceneObject& child) {
    if (child.ActiveItself()) names += child.Name();
  });
  return names;
}

TEST(ChildGroups, ShowTheChildrenInTheMask) {
  TestGame game;
  SceneObject& prop = game.Create("Prop");
  for (const char* name : {"a", "b", "c", "d"}) game.Create(name, &prop);
  auto& group = prop.Add<ChildGameObjectGroup>();
  // 5 is 101 in binary: bits 0 and 2 are set, so the first and third child stay active.
  group.PickFromBitmask(5);
  EXPECT_EQ(ActiveChildren(prop), "ac");
}

TEST(ChildGroups, ShowARandomFewButNeverAll) {
  TestGame game;
  // Builds a prop with the given number of children and returns how many are active. The address
  // contains the range and the number, so each call finds its own template.
  const auto count = [&](int children, int fewest, int most) {
    const std::string range = "[" + std::to_string(fewest) + ", " + std::to_string(most) + "]";
    const std::string address = "prop" + range + std::to_string(children);
    std::string list;
    for (int i = 0; i < children; ++i)
      list += (i ? ", " : "") + ("{\"name\": \"" + std::string(1, char('a' + i)) + "\"}");
    assets->AddText(address, R"({"guid": "00000000-0000-0000-0000-00000000000)" + std::to_string(children) +
                                 R"(", "type": "Template", "root": {"name": "Prop",
      "components": [{"type": "ChildGameObjectGroup"}, {"type": "ChildGameObjectGroupSelector",
      "RangeToPickRandomlyFrom": )" +
                                 range + "}], \"children\": [" + list + "]}}");
    return ActiveChildren(Instantiate(*assets->Find<SceneObject>(address))).size();
  };
  EXPECT_EQ(count(4, 1, 1), 1u);
  // At least one child stays hidden: 4 wanted of 4 gives 3, and 9 wanted of 3 gives 2.
  EXPECT_EQ(count(4, 4, 4), 3u);
  EXPECT_EQ(count(3, 9, 9), 2u);
  const auto log = LogWatch::Start();
  // Without children there is nothing to pick, which is logged and does not throw.
  EXPECT_EQ(count(0, 1, 1), 0u);
  EXPECT_EQ(log->Last(), "Had no objects to select from on GameObject with name: Prop(Clone)");
  SetLogHandler(nullptr);
}

TEST(HierarchyGroups, GatherTheirSiblingsByName) {
  TestGame game;
  assets->AddText("fold",
                  R"({"guid": "00000000-0000-0000-0000-000000000001", "type": "Template", "root": {"name": "Root",
    "children": [{"name": "Tree 1"}, {"name": "tree 2"}, {"name": "Rock"}, {"name": "Trees", "components": [
      {"type": "HierarchyGroup", "FilterString": "Tree", "IgnoreCase": false}]}]}})");
  SceneObject& root = Instantiate(*assets->Find<SceneObject>("fold"));
  HierarchyGroup::GroupHierarchyBreadthFirst();
  // "tree 2" stays outside because case counts here. "Trees" fits the filter too, but is the group
  // itself.
  EXPECT_EQ(ActiveChildren(*root.Child("Trees")), "Tree 1");
  root.Child("Trees")->Find<HierarchyGroup>()->UnsetChildren();
  // The child comes back as the last one under the root, not at its former place.
  EXPECT_EQ(ActiveChildren(root), "tree 2RockTreesTree 1");
}

}  // namespace
