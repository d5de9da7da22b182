#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor::BattlePass {

// Opens the season. After the records and the account's level.
class InitializeSeasonBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::BattlePass
