#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor::AccountLevel {

// Provides the account's level. Runs after the backend's boot step.
class InitializeAccountLevelBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::AccountLevel
