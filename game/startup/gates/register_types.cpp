#include "engine/data/register.h"
#include "game/startup/gates/legal_age_gate_boot_step.h"
#include "game/startup/gates/legal_age_gate_popup.h"
#include "game/startup/gates/privacy_consent.h"

template <>
void engine::RegisterFolder<"game/startup/gates">() {
  using namespace Vantor;
  Register<LegalAgeGateBootStep>("LegalAgeGateBootStep");
  Register<PromptCCPAConsentBootStep>("PromptCCPAConsentBootStep");
  Register<UI::LegalAgeGatePopup>("LegalAgeGatePopup");
}
