/*
 * Sorts the scene tree by name. A group takes in those siblings that Fits accepts, and
 * UnsetChildren moves its children up beside it again. GroupHierarchyBreadthFirst runs all groups
 * in the loaded scenes, one level of the tree after the other.
 */
#include "framework/objects/hierarchy_group.h"

#include "engine/scenes/scenes.h"
#include "engine/text/text.h"
#include "framework/objects/scene_objects.h"

namespace Ostrel::Nembra::GameCore {

using Utilities::TransformExtensions;

static constexpr std::pair<std::string_view, HierarchyGroupFilterType> FilterTypes[] = {
    {"BeginsWith", HierarchyGroupFilterType::BeginsWith},
    {"EndsWith", HierarchyGroupFilterType::EndsWith},
    {"Contains", HierarchyGroupFilterType::Contains}};
static EnumNames<HierarchyGroupFilterType> NamesOf(HierarchyGroupFilterType) { return FilterTypes; }

void HierarchyGroup::Describe(TypeBuilder<HierarchyGroup>& type) {
  type.Field("FilterString", &HierarchyGroup::FilterString_)
      .Field("IgnoreCase", &HierarchyGroup::IgnoreCase_)
      .Field("HierarchyGroupFilterType", &HierarchyGroup::HierarchyGroupFilterType_);
}

// With the filter "coin" and IgnoreCase_, "Coin_01" fits BeginsWith and Contains but not EndsWith.
// An empty filter fits every name.
bool HierarchyGroup::Fits(const std::string& name) const {
  const std::string text = IgnoreCase_ ? ToLower(name) : name;
  const std::string filter = IgnoreCase_ ? ToLower(FilterString_) : FilterString_;
  switch (HierarchyGroupFilterType_) {
    case HierarchyGroupFilterType::BeginsWith: return text.starts_with(filter);
    case HierarchyGroupFilterType::EndsWith: return text.ends_with(filter);
    case HierarchyGroupFilterType::Contains: return text.find(filter) != text.npos;
  }
  return false;
}

static std::vector<SceneObject*> ChildrenOf(const SceneObject& parent) {
  return Utilities::GameObjectExtensions::CreateListOfChildren(parent);
}

void HierarchyGroup::GroupHierarchy() {
  const SceneObject* parent = Owner().Parent();
  // The loop runs over a list of its own, so moving siblings away does not disturb it.
  for (SceneObject* sibling : parent ? ChildrenOf(*parent) : Owner().Scene()->Roots()) {
    // The group is among its own siblings and must not become its own child.
    if (sibling != &Owner() && Fits(sibling->Name())) TransformExtensions::SetParentWithEditorUndo(*sibling, &Owner());
  }
}

void HierarchyGroup::UnsetChildren() {
  for (SceneObject* child : ChildrenOf(Owner())) {
    // Children that are groups themselves stay, so nested groups are not taken apart.
    if (!child->Find<HierarchyGroup>()) TransformExtensions::SetParentWithEditorUndo(*child, Owner().Parent());
  }
}

void HierarchyGroup::GroupHierarchyBreadthFirst() {
  std::vector<SceneObject*> level;
  for (const Scene* scene : scenes->Loaded()) {
    for (SceneObject* root : scene->Roots()) level.push_back(root);
  }
  while (!level.empty()) {
    for (SceneObject* object : level) {
      for (Component* component : std::vector(object->Components())) {
        if (auto* group = As<HierarchyGroup>(*component)) group->GroupHierarchy();
      }
    }
    // Gathered only after the groups of this level have run: objects they have just taken in turn
    // up as their children in the next level, where deeper groups can sort them further.
    std::vector<SceneObject*> next;
    for (const SceneObject* object : level) {
      for (SceneObject* child : ChildrenOf(*object)) next.push_back(child);
    }
    level = std::move(next);
  }
}

}  // namespace Ostrel::Nembra::GameCore
