#pragma once
#include <array>

#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// The children of its object, which can be activated by a bit mask.
class ChildGameObjectGroup final : public Component {
 public:
  int NumChildren() const;
  void SetAllChildrenInactive();
  void PickFromBitmask(int bitmask);  // bit i activates child i; all others are deactivated
};

// Activates a few random children each time it is created, so that props differ from each other.
class ChildGameObjectGroupSelector final : public Component {
 public:
  static void Describe(TypeBuilder<ChildGameObjectGroupSelector>& type);

  int NumChildrenToPickFrom() const;
  void Select();

  void OnCreate() override;

 private:
  ChildGameObjectGroup* Group() const;

  mutable Ref<ChildGameObjectGroup> GameObjectGroup_;  // null: the group on the same object
  // Fewest and most children to activate. At least one always stays inactive.
  std::array<int, 2> RangeToPickRandomlyFrom_{1, 1};
};

}  // namespace Ostrel::Nembra::GameCore
