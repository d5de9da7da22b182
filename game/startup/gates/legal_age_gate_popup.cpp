/*
 * Lets the player choose an age and raises ResponseProvided with it when he accepts. Slider and
 * typed text both end in lastSetAge_, the value that Accept sends, and both decide whether the
 * accept button can be pressed. The popup saves nothing and stays open after an answer; only the
 * back key makes it close itself.
 */
#include "game/startup/gates/legal_age_gate_popup.h"

#include "engine/loop/time.h"
#include "engine/system/browser.h"
#include "engine/text/numbers.h"
#include "game/analytics/ftue_named_step.h"

namespace Vantor::UI {

void LegalAgeGatePopup::Describe(TypeBuilder<LegalAgeGatePopup>& type) {
  type.Base<UIView>()
      .Field("AgeSlider", &LegalAgeGatePopup::AgeSlider_)
      .Field("AgeText", &LegalAgeGatePopup::AgeText_)
      .Field("AcceptButton", &LegalAgeGatePopup::AcceptButton_)
      .Field("PrivacyPolicyButton", &LegalAgeGatePopup::PrivacyPolicyButton_)
      .Field("TermsOfUseButton", &LegalAgeGatePopup::TermsOfUseButton_)
      .Field("EndUserAgreementButton", &LegalAgeGatePopup::EndUserAgreementButton_)
      .Field("PrivacyPolicyPage", &LegalAgeGatePopup::PrivacyPolicyPage_)
      .Field("TermsOfUsePage", &LegalAgeGatePopup::TermsOfUsePage_)
      .Field("AgeLimit", &LegalAgeGatePopup::AgeLimit_)
      .Field("DefaultAge", &LegalAgeGatePopup::DefaultAge_)
      .Field("OnValueChangeSFX", &LegalAgeGatePopup::OnValueChangeSFX)
      .Field("LegalAgeGateSFX", &LegalAgeGatePopup::LegalAgeGateSFX)
      .Operation("ParseAgeValue", &LegalAgeGatePopup::ParseAgeValue);
}

void LegalAgeGatePopup::OnStart() {
  using namespace FTUE;
  UIView::OnStart();
  FTUENamedStep::SendEvent(FtueStepNames::AgeConsentShown, FtueStepSequenceIds::Loadscreen);
  AgeSlider_->Changed.Add(this, &LegalAgeGatePopup::UpdateAgeValue);
  AgeSlider_->SetWithoutEvent(static_cast<float>(DefaultAge_));
  // The slider was set without an event, so this call fills the text, lastSetAge_ and the button's
  // state. With the defaults, 18 meets the limit of 18 and the player can accept at once.
  UpdateAgeValue(static_cast<float>(DefaultAge_));
  AcceptButton_->Clicked.Add(this, &LegalAgeGatePopup::Accept);
  const auto opens = [this](Button& button, const std::string& page) {
    button.Owner().SetActive(!page.empty());
    // The listener keeps its own copy of the address, as the parameter is gone when the button is
    // clicked.
    button.Clicked.Add(this, [page] { browser->Open(page); });
  };
  opens(*PrivacyPolicyButton_, PrivacyPolicyPage_);
  opens(*TermsOfUseButton_, TermsOfUsePage_);
  opens(*EndUserAgreementButton_, PrivacyPolicyPage_);
  LegalAgeGateSFX();
  FTUENamedStep::SendEvent(FtueStepNames::PrivacyPolicy, FtueStepSequenceIds::Loadscreen);
}

// Without a listener nobody would learn that the question was left, so the key does nothing then.
// Otherwise the listeners hear of it before the popup closes.
void LegalAgeGatePopup::OnBackPressed() {
  if (Left.Empty()) return;
  Left();
  Close();
}

void LegalAgeGatePopup::UpdateAgeValue(float value) {
  // The fraction is cut off: 17.9 is shown as 17, and is still below a limit of 18.
  lastSetAge_ = static_cast<int>(value);
  AgeText_->SetText(std::to_string(lastSetAge_));
  AcceptButton_->SetInteractable(value >= static_cast<float>(AgeLimit_));
  if (value != 0) PlayDelayedClickSFX();
}

void LegalAgeGatePopup::ParseAgeValue(const std::string& value) {
  // Text that is no number becomes 0, which is outside the accepted range and so disables the
  // button.
  lastSetAge_ = ParseNumber<int>(value).value_or(0);
  AcceptButton_->SetInteractable(lastSetAge_ >= 1 && lastSetAge_ <= 122);
}

// Dragging the slider raises many changes, so clicks are at least 0.05 seconds apart: of changes
// at 0, 0.02 and 0.06 seconds, the first and the last are heard.
void LegalAgeGatePopup::PlayDelayedClickSFX() {
  if (Time::Now() < nextClick_) return;
  nextClick_ = Time::Now() + 0.05;
  OnValueChangeSFX();
}

}  // namespace Vantor::UI
