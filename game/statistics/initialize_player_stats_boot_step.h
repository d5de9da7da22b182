#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Has the player's statistics counted. After the live flags and the records.
class InitializePlayerStatsBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
