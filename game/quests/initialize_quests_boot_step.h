#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor::Quests {

// Has quests counted. After the records, the account's level and the statistics; before the day's login is told.
class InitializeQuestsBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::Quests
