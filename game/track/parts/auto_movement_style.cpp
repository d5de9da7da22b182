/*
 * Maps actions to the objects that show them, and reports those objects along with the other looks
 * of the style.
 */
#include "game/track/parts/auto_movement_style.h"

namespace Ostrel::Nembra::RunnerMode {

void AutoMovementStyle::StyledAutoMovementElement::Describe(TypeBuilder<StyledAutoMovementElement>& type) {
  type.Field("Action", &StyledAutoMovementElement::Action)
      .Field("StyledObject", &StyledAutoMovementElement::StyledObject);
}

void AutoMovementStyle::Describe(TypeBuilder<AutoMovementStyle>& type) {
  type.Base<Style>().Field("AutoMovementObjects", &AutoMovementStyle::AutoMovementObjects_);
}

Ref<SceneObject> AutoMovementStyle::GetAutoMoveStyleObjectFor(AutoMoveAction action) const {
  for (const StyledAutoMovementElement& element : AutoMovementObjects_) {
    // The first match wins, even if its object is null; later duplicates are not reached.
    if (element.Action == action) return element.StyledObject;
  }
  return nullptr;
}

void AutoMovementStyle::AddStyleLooksAndDecoObjectsTo(LookTemplates& set) const {
  Style::AddStyleLooksAndDecoObjectsTo(set);
  for (const StyledAutoMovementElement& element : AutoMovementObjects_) {
    // Entries without an object are left out, so no null gets into the set from here.
    if (element.StyledObject) set.insert(element.StyledObject);
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
