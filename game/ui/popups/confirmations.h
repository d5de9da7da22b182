#pragma once
#include <string>

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Asks yes or no. It does not close itself: the caller does.
class ConfirmationMessagePopup final : public UIView {
 public:
  static void Describe(TypeBuilder<ConfirmationMessagePopup>& type);
  void SetConfirmationMessageText(std::string text) { ConfirmationMessageText_->SetText(std::move(text)); }
  Event<bool> ResponseProvided;  // called once with the answer; then all listeners are removed

 private:
  void Respond(bool accepted);
  void OnBackPressed() override {}  // the player has to choose an answer
  void Accept() { Respond(true); }
  void Reject() { Respond(false); }
  Ref<Label> ConfirmationMessageText_;
};

// A question as a menu of its own, shown and hidden by its caller. The back key declines.
class ConfirmationPopup final : public Menu {
 public:
  static void Describe(TypeBuilder<ConfirmationPopup>& type);
  void OnCreate() override;
  Event<> ConfirmClicked, DeclineClicked, CloseButtonClicked;

 private:
  void HandleShowCompleted() override { SetHasFocus(true); }
  void HandleHideStarted() override { SetHasFocus(false); }
  void OnBackPressed() override { DeclineClicked(); }
  Ref<Label> ConfirmationText_;  // the question
  Ref<Button> ConfirmButton_, DeclineButton_, CloseButton_;
};

// A question as a part of another screen.
class PopupConfirmation final : public Component {
 public:
  static void Describe(TypeBuilder<PopupConfirmation>& type);
  void OnCreate() override;
  void Show() { Owner().SetActive(true); }
  void Hide() { Owner().SetActive(false); }
  Event<> Confirmed, Declined;

 private:
  Ref<Button> ConfirmButton_, DeclineButton_;
};

}  // namespace Vantor::UI
