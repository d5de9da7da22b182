#pragma once
#include "engine/objects/scene_object.h"
#include "framework/objects/part_of.h"
#include "game/names.h"

namespace Vantor::UI {

// Fills the container with one copy of the template for each thing, in the same order, and destroys its former
// children. `fill` gets the T component of each copy and its thing.
//   FillList<Card>(*CardsContainer_, *CardTemplate_, gear, [](Card& card, const ItemPtr& item) { … });
template <class T, class Things, class Fill>
void FillList(SceneObject& container, const SceneObject& pattern, const Things& things, Fill fill) {
  container.DestroyChildren();
  for (const auto& thing : things) fill(PartOf<T>(Instantiate(pattern, &container)), thing);
}

}  // namespace Vantor::UI
