#pragma once
#include "engine/objects/scene_object.h"
#include "framework/objects/part_of.h"
#include "game/names.h"

namespace Vantor::UI {

// One copy of the template for each thing, in their order. What the container held before goes. `fill` gets the
// component T of each copy, and its thing.
//   FillList<Card>(*CardsContainer_, *CardTemplate_, gear, [](Card& card, const ItemPtr& item) { … });
template <class T, class Things, class Fill>
void FillList(SceneObject& container, const SceneObject& pattern, const Things& things, Fill fill) {
  container.DestroyChildren();
  for (const auto& thing : things) fill(PartOf<T>(Instantiate(pattern, &container)), thing);
}

}  // namespace Vantor::UI
