#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor::Quests {

// Starts counting quests. Runs after the boot steps of records, account level and statistics, and before the one that
// reports the day's login.
class InitializeQuestsBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::Quests
