/*
 * Asks for the age unless the preferences hold SetAge, which AskAge writes only after an answer,
 * so quitting at the question brings it back at the next start.
 */
#include "game/startup/gates/legal_age_gate_boot_step.h"

#include "engine/storage/preferences.h"
#include "game/analytics/ftue_named_step.h"
#include "game/hub/exploration_controller.h"
#include "game/startup/gates/age_question.h"

namespace Vantor {

using namespace FTUE;

Routine LegalAgeGateBootStep::Run() {
  if (preferences->GetInt("SetAge") != 0 || ExplorationController::SkipHub) co_return;  // developers are not asked
  co_await AskAge(false);
  FTUENamedStep::SendEvent(FtueStepNames::AgeConsentCompleted, FtueStepSequenceIds::Loadscreen);
}

}  // namespace Vantor
