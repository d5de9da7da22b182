#pragma once
#include <array>

#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// The children of its object as a set that is switched by a mask.
class ChildGameObjectGroup final : public Component {
 public:
  int NumChildren() const;
  void SetAllChildrenInactive();
  void PickFromBitmask(int bitmask);  // bit i shows the child at place i, all others go off
};

// Shows a random few of those children each time it is created: no two props look alike.
class ChildGameObjectGroupSelector final : public Component {
 public:
  static void Describe(TypeBuilder<ChildGameObjectGroupSelector>& type);

  int NumChildrenToPickFrom() const;
  void Select();

  void OnCreate() override;

 private:
  ChildGameObjectGroup* Group() const;

  mutable Ref<ChildGameObjectGroup> GameObjectGroup_;  // empty: the one beside it
  std::array<int, 2> RangeToPickRandomlyFrom_{1, 1};  // fewest and most children to show; never all of them
};

}  // namespace Ostrel::Nembra::GameCore
