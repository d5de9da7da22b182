#include "game/startup/gates/legal_age_gate_boot_step.h"

#include "engine/storage/preferences.h"
#include "game/startup/gates/age_question.h"

namespace Vantor {

Routine LegalAgeGateBootStep::Run() {
  if (preferences->GetInt("SetAge") == 0) co_await AskAge();
}

}  // namespace Vantor
