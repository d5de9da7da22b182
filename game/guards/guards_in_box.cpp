/*
 * Collects the guards whose obstacle colliders overlap a box, without the excepted one and up to
 * the capacity of guards_.
 */
#include "game/guards/guards_in_box.h"

#include <algorithm>

#include "engine/physics/queries.h"
#include "game/guards/enemy_body.h"
#include "game/layer_masks.h"

namespace Vantor::Enemies {

GuardsInBox::GuardsInBox(const Bounds& box, const EnemyBody* except) {
  std::array<ColliderRef, 32> found;
  for (const ColliderRef& collider : OverlapBox(box.Centre, box.Extents, NoRotation, found, LayerMasks::Obstacles)) {
    EnemyBody* const guard = collider->Owner().FindInParents<EnemyBody>();
    // Several colliders can lead to the same guard, so those already stored are searched first.
    const bool isNew = guard && guard != except && std::find(begin(), end(), guard) == end();
    if (isNew && count_ < std::ssize(guards_)) guards_[count_++] = guard;
  }
}

}  // namespace Vantor::Enemies
