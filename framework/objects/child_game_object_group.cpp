/*
 * Activates some children of an object and deactivates the others. The selector draws a random bit
 * mask in Select and hands it to its group, which turns each bit into the state of one child. Both
 * rely on the order of EachChild, as a child is known only by its place in it.
 */
#include "framework/objects/child_game_object_group.h"

#include <algorithm>
#include <numeric>
#include <vector>

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "framework/random/random_utilities.h"

namespace Ostrel::Nembra::GameCore {

int ChildGameObjectGroup::NumChildren() const {
  int count = 0;
  Owner().EachChild([&](SceneObject&) { ++count; });
  return count;
}
void ChildGameObjectGroup::SetAllChildrenInactive() {
  Owner().EachChild([](SceneObject& child) { child.SetActive(false); });
}
void ChildGameObjectGroup::PickFromBitmask(int bitmask) {
  SetAllChildrenInactive();
  int place = 0;
  Owner().EachChild([&](SceneObject& child) {
    // Places from 32 on have no bit and stay inactive; shifting by 32 or more would be undefined.
    // Mask 5, binary 101, activates children 0 and 2.
    if (place < 32 && (static_cast<std::uint32_t>(bitmask) >> place & 1)) child.SetActive(true);
    ++place;
  });
}

void ChildGameObjectGroupSelector::Describe(TypeBuilder<ChildGameObjectGroupSelector>& type) {
  type.Field("GameObjectGroup", &ChildGameObjectGroupSelector::GameObjectGroup_)
      .Field("RangeToPickRandomlyFrom", &ChildGameObjectGroupSelector::RangeToPickRandomlyFrom_)
      .Operation("Select", &ChildGameObjectGroupSelector::Select);
}

ChildGameObjectGroup* ChildGameObjectGroupSelector::Group() const {
  if (!GameObjectGroup_) GameObjectGroup_ = Owner().Find<ChildGameObjectGroup>();
  return GameObjectGroup_.Get();
}
int ChildGameObjectGroupSelector::NumChildrenToPickFrom() const { return Group() ? Group()->NumChildren() : 0; }

void ChildGameObjectGroupSelector::OnCreate() {
  if (Group()) Group()->SetAllChildrenInactive();
  Select();
}

void ChildGameObjectGroupSelector::Select() {
  const int count = NumChildrenToPickFrom();
  // A missing group also counts as 0, so Group() cannot be null further down.
  if (count == 0) {
    return LogWarning("Had no objects to select from on GameObject with name: " + Name(), this);
  }
  // Taking the first places of a shuffled list picks children without repeats.
  std::vector<int> places(std::min(count, 32));
  std::iota(places.begin(), places.end(), 0);
  RandomUtilities::Shuffle(places);
  auto& [fewest, most] = RangeToPickRandomlyFrom_;
  most = std::min(most, count);
  auto& random = SystemRandomRandomNumberGenerator::GlobalSharedInstance();
  const int wanted = random.ValueInRange(std::min(fewest, most), most + 1);
  std::uint32_t mask = 0;
  // With 4 children and wanted 4, the clamp gives 3; an only child is never activated.
  for (int i = 0; i < std::clamp(wanted, 0, count - 1) && i < static_cast<int>(places.size()); ++i)
    mask |= 1u << places[i];
  Group()->PickFromBitmask(static_cast<int>(mask));
}

}  // namespace Ostrel::Nembra::GameCore
