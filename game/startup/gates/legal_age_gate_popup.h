#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Asks the player's age. Whoever opens it stores the answer and closes it.
class LegalAgeGatePopup final : public UIView {
 public:
  static void Describe(TypeBuilder<LegalAgeGatePopup>& type);
  void OnStart() override;
  void OnUpdate() override;

  Event<int> ResponseProvided;  // years
  Event<> Left;  // by the back key, which only works when somebody listens
  void BeginWith(int years) { DefaultAge_ = years; }  // before it is seen

  void UpdateAgeValue(float value);
  void ParseAgeValue(const std::string& value);  // typed

 private:
  void OnBackPressed() override;
  void Accept() { ResponseProvided(lastSetAge_); }
  void PlayDelayedClickSFX();

  Ref<Slider> AgeSlider_;
  Ref<Label> AgeText_;
  Ref<Button> AcceptButton_, PrivacyPolicyButton_, TermsOfUseButton_, EndUserAgreementButton_;
  std::string PrivacyPolicyPage_, TermsOfUsePage_;  // addresses; without one there is no button
  int AgeLimit_ = 18;  // years; who is younger cannot accept
  int DefaultAge_ = 18;  // where the slider begins
  Event<> OnValueChangeSFX, LegalAgeGateSFX;

  int lastSetAge_ = 0;
  double nextClick_ = 0;  // game time from which the slider may click again
};

}  // namespace Vantor::UI
