#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor::BattlePass {

// Starts the season. Runs after the boot steps of records and account level.
class InitializeSeasonBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::BattlePass
