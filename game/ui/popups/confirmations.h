#pragma once
#include <string>

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Asks yes or no. Whoever opened it closes it.
class ConfirmationMessagePopup final : public UIView {
 public:
  static void Describe(TypeBuilder<ConfirmationMessagePopup>& type);
  void SetConfirmationMessageText(std::string text) { ConfirmationMessageText_->SetText(std::move(text)); }
  Event<bool> ResponseProvided;  // each listener hears one answer

 private:
  void Respond(bool accepted);
  void OnBackPressed() override {}  // it wants an answer
  void Accept() { Respond(true); }
  void Reject() { Respond(false); }
  Ref<Label> ConfirmationMessageText_;
};

// A menu of its own that its owner shows and hides. The back key declines.
class ConfirmationPopup final : public Menu {
 public:
  static void Describe(TypeBuilder<ConfirmationPopup>& type);
  void OnCreate() override;
  Event<> ConfirmClicked, DeclineClicked, CloseButtonClicked;

 private:
  void HandleShowCompleted() override { SetHasFocus(true); }
  void HandleHideStarted() override { SetHasFocus(false); }
  void OnBackPressed() override { DeclineClicked(); }
  Ref<Button> ConfirmButton_, DeclineButton_, CloseButton_;
};

// A question that is a part of another screen.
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
