#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Asks the player's age. The caller saves the answer and closes the popup.
class LegalAgeGatePopup final : public UIView {
 public:
  static void Describe(TypeBuilder<LegalAgeGatePopup>& type);
  void OnStart() override;

  Event<int> ResponseProvided;  // years
  Event<> Left;  // raised when the back key closes the popup, which only works if this event has listeners

  void UpdateAgeValue(float value);
  void ParseAgeValue(const std::string& value);  // typed text

 private:
  void OnBackPressed() override;
  void Accept() { ResponseProvided(lastSetAge_); }
  void PlayDelayedClickSFX();

  Ref<Slider> AgeSlider_;
  Ref<Label> AgeText_;
  Ref<Button> AcceptButton_, PrivacyPolicyButton_, TermsOfUseButton_, EndUserAgreementButton_;
  std::string PrivacyPolicyPage_, TermsOfUsePage_;  // addresses; an empty one hides its button
  int AgeLimit_ = 18;  // years; younger players cannot accept
  int DefaultAge_ = 18;  // first value of the slider
  Event<> OnValueChangeSFX, LegalAgeGateSFX;

  int lastSetAge_ = 0;
  double nextClick_ = 0;  // game time before which the slider makes no click sound
};

}  // namespace Vantor::UI
