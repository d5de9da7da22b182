/*
 * Makes the gates that can hold up a start, and the popups they use, known to the engine under
 * text names, all in one specialisation for this folder's path.
 */
#include "engine/data/register.h"
#include "game/startup/gates/enforce_game_version_boot_step.h"
#include "game/startup/gates/game_version_conflict.h"
#include "game/startup/gates/legal_age_gate_boot_step.h"
#include "game/startup/gates/legal_age_gate_popup.h"
#include "game/startup/gates/privacy_consent.h"

template <>
void engine::RegisterFolder<"game/startup/gates">() {
  using namespace Vantor;
  Register<CCPAPopupPrompt>("CCPAPopupPrompt");
  Register<EnforceGameVersionBootStep>("EnforceGameVersionBootStep");
  Register<iOSAppTrackingTransparencyPromptBootStep>("iOSAppTrackingTransparencyPromptBootStep");
  Register<LegalAgeGateBootStep>("LegalAgeGateBootStep");
  Register<PromptCCPAConsentBootStep>("PromptCCPAConsentBootStep");
  // The names leave out the namespace: UI::LegalAgeGatePopup below is found as plain
  // LegalAgeGatePopup.
  Register<UI::UI_GameVersionConflict>("UI_GameVersionConflict");
  Register<UI::LegalAgeGatePopup>("LegalAgeGatePopup");
}
