#pragma once
#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

// Stands on what a tab shows while its page is open. Up and down lead the frame of the keys to the open tab of a row,
// and Enter leads it from there into the page.
struct MarksOpenTab final : Component {
  static void Describe(TypeBuilder<MarksOpenTab>& type) { type.Field("Shelf", &MarksOpenTab::Shelf); }

  Ref<SceneObject> Shelf;  // the part of the page's list to which the tab leads; null: the whole list
};

}  // namespace Vantor::UI
