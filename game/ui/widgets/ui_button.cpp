/*
 * Switches a button between its three states: whether it can be pressed, which look is shown, and
 * the visibility and colour of the value tag. SetCurrentState applies all of this at once, so a
 * change through SetUseValueTag shows only at the next call.
 */
#include "game/ui/widgets/ui_button.h"

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void UI_Button::Describe(TypeBuilder<UI_Button>& type) {
  type.Field("ButtonComponent", &UI_Button::ButtonComponent_)
      .Field("UseValueTag", &UI_Button::UseValueTag_)
      .Field("ValueTag", &UI_Button::ValueTag_)
      .Field("TxtValueTag", &UI_Button::TxtValueTag_)
      .Field("ActiveState", &UI_Button::ActiveState_)
      .Field("InactiveState", &UI_Button::InactiveState_)
      .Field("BlockedState", &UI_Button::BlockedState_);
}

// Falls back to the button on the same object if none is assigned.
Button& UI_Button::ButtonComponent() const { return ButtonComponent_ ? *ButtonComponent_ : PartOf<Button>(Owner()); }

void UI_Button::SetValueTag(const std::string& text) { TxtValueTag_->SetText(text); }

void UI_Button::SetCurrentState(State state) {
  CurrentState_ = state;
  ButtonComponent().SetInteractable(state != State::Blocked);
  const Ref<SceneObject>& look = state == State::Active     ? ActiveState_
                                 : state == State::Inactive ? InactiveState_
                                                            : BlockedState_;
  // Without a look for this state the former look and tag stay, though the state and the
  // interactability have already changed.
  if (!look) return;
  for (const Ref<SceneObject>& other : {ActiveState_, InactiveState_, BlockedState_}) ShowPart(other, other == look);
  // Inactive hides the tag in any case; the other states show it only if it is in use, and
  // otherwise leave it as it is.
  if (UseValueTag_ || state == State::Inactive) ShowPart(ValueTag_, state != State::Inactive);
  if (UseValueTag_) TxtValueTag_->SetColour(state == State::Blocked ? Colour{1, 0, 0, 1} : Colour{1, 1, 1, 1});
}

}  // namespace Vantor::UI
