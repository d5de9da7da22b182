#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor::Shop {

// Opens the shop. Runs after the backend's boot step, and again when live data has changed.
class InitializeShopBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::Shop
