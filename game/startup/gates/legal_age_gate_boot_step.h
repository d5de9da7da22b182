#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Asks the player's age, once on this device.
class LegalAgeGateBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
