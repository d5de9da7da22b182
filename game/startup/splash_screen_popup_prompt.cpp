/*
 * Creates the popup from its asset, fills it from a Prompt and turns the player's tap into an
 * answer that a routine can await. Show returns the new popup, and its Response is what callers
 * wait for. The buttons and the area around them all end in Respond, which gives the answer and
 * removes the popup, so each popup serves one question.
 */
#include "game/startup/splash_screen_popup_prompt.h"

#include "engine/data/assets.h"
#include "engine/objects/scene_object.h"

namespace Vantor {

void SplashScreenPopupPrompt::Describe(TypeBuilder<SplashScreenPopupPrompt>& type) {
  type.Field("Icon", &SplashScreenPopupPrompt::Icon_)
      .Field("TitleText", &SplashScreenPopupPrompt::TitleText_)
      .Field("MessageNext", &SplashScreenPopupPrompt::MessageNext_)
      .Field("ConfirmButton", &SplashScreenPopupPrompt::ConfirmButton_)
      .Field("ConfirmButtonText", &SplashScreenPopupPrompt::ConfirmButtonText_)
      .Field("CancelButton", &SplashScreenPopupPrompt::CancelButton_)
      .Field("CancelButtonText", &SplashScreenPopupPrompt::CancelButtonText_)
      .Field("TapToCloseArea", &SplashScreenPopupPrompt::TapToCloseArea_);
}

// The text decides whether the button is there, not its length: an empty but present string still
// shows a button.
static void SetButton(Button& button, Label& text, const std::optional<std::string>& says) {
  button.Owner().SetActive(says.has_value());
  if (says) text.SetText(*says);
}

SplashScreenPopupPrompt& SplashScreenPopupPrompt::Show(const Prompt& prompt) {
  auto& popup = Instantiate(assets->Get<SplashScreenPopupPrompt>("ui/views/boot_popup"));
  popup.Icon_->SetSprite(assets->Find<Sprite>(prompt.Icon));
  popup.TitleText_->SetText(prompt.Title);
  popup.MessageNext_->SetText(prompt.Message);
  SetButton(*popup.ConfirmButton_, *popup.ConfirmButtonText_, prompt.Confirm);
  SetButton(*popup.CancelButton_, *popup.CancelButtonText_, prompt.Cancel);
  popup.TapToCloseArea_->SetInteractable(prompt.PlayerCanClose);
  return popup;
}

void SplashScreenPopupPrompt::OnCreate() {
  ConfirmButton_->Clicked.Add(this, &SplashScreenPopupPrompt::OnConfirmPressed);
  CancelButton_->Clicked.Add(this, &SplashScreenPopupPrompt::OnCancelPressed);
  TapToCloseArea_->Clicked.Add(this, &SplashScreenPopupPrompt::OnClosedWithoutSelection);
}

// The answer is set before the popup is destroyed, because OnDestroy sets Closed. In the other
// order Closed could arrive ahead of the player's choice.
void SplashScreenPopupPrompt::Respond(ResponseType response) {
  response_.Set(response);
  Destroy(&Owner());
}

}  // namespace Vantor
