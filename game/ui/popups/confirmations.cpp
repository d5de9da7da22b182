/*
 * Turns button presses into answers for whoever asked the question, in three forms: a view of the
 * UIManager, a menu of its own and a part of another screen. The first hands out one bool through
 * a single event, while the other two pass each button on to an event of its own. None of them
 * hides itself after an answer.
 */
#include "game/ui/popups/confirmations.h"

#include <utility>

namespace Vantor::UI {

// The lambda keeps a reference to the event, so the event has to live as long as the listener. The
// callers pass members of the same component that they name as owner.
static void Forward(Button& button, Component* owner, Event<>& event) {
  button.Clicked.Add(owner, [&event] { event(); });
}

void ConfirmationMessagePopup::Describe(TypeBuilder<ConfirmationMessagePopup>& type) {
  type.Base<UIView>()
      .Field("ConfirmationMessageText", &ConfirmationMessagePopup::ConfirmationMessageText_)
      .Operation("Accept", &ConfirmationMessagePopup::Accept)
      .Operation("Reject", &ConfirmationMessagePopup::Reject);
}

// The event is emptied before the listeners run. If Accept is pressed twice, the first press sends
// true and the second finds no listeners; one that is added during the call is kept for the next
// answer.
void ConfirmationMessagePopup::Respond(bool accepted) { std::exchange(ResponseProvided, {})(accepted); }

void ConfirmationPopup::Describe(TypeBuilder<ConfirmationPopup>& type) {
  type.Base<Menu>()
      .Field("ConfirmationText", &ConfirmationPopup::ConfirmationText_)
      .Field("ConfirmButton", &ConfirmationPopup::ConfirmButton_)
      .Field("DeclineButton", &ConfirmationPopup::DeclineButton_)
      .Field("CloseButton", &ConfirmationPopup::CloseButton_);
}

void ConfirmationPopup::OnCreate() {
  Forward(*ConfirmButton_, this, ConfirmClicked);
  Forward(*DeclineButton_, this, DeclineClicked);
  Forward(*CloseButton_, this, CloseButtonClicked);
}

// Unlike in the other two popups, the events are described here along with the buttons.
void PopupConfirmation::Describe(TypeBuilder<PopupConfirmation>& type) {
  type.Field("ConfirmButton", &PopupConfirmation::ConfirmButton_)
      .Field("DeclineButton", &PopupConfirmation::DeclineButton_)
      .Field("Confirmed", &PopupConfirmation::Confirmed)
      .Field("Declined", &PopupConfirmation::Declined)
      .Operation("Show", &PopupConfirmation::Show)
      .Operation("Hide", &PopupConfirmation::Hide);
}

void PopupConfirmation::OnCreate() {
  Forward(*ConfirmButton_, this, Confirmed);
  Forward(*DeclineButton_, this, Declined);
}

}  // namespace Vantor::UI
