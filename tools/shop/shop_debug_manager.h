#pragma once
#include "engine/objects/component.h"
#include "game/names.h"
#include "services/backend/connection.h"
#include "services/backend/economy_system.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Shop {
class ShopModulesManager;
}

namespace Vantor::Shop::DebugTools {

// Panel of the shop's view for developers: changes balances, and ends cooldowns and purchase limits.
class ShopDebugManager final : public Component {
 public:
  static void Describe(TypeBuilder<ShopDebugManager>& type);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void TogglePanel(bool visible);
  void Refresh();  // lists the currencies, runners and pets that the player owns
  void OnEconomyChanged(EconomySystem&) { Refresh(); }
  void OnInventoryChanged(InventorySystem&) { Refresh(); }

  Task<> Reset(std::string procedure, services::Json arguments);  // asks the backend, then refreshes the shelves
  Task<> AddAmount(std::string currencyId, std::int64_t amount);  // negative amounts take away, at most down to 0
  Task<> FillCumulativeChest();
  void RotateChests();  // shows the next chests of the rotation until the shop is closed
  Task<> ResetFreeGoldCooldown();
  Task<> ResetOffersCooldown();
  Task<> ResetMaxPurchases();
  Task<> DeleteGemPass();
  ShopModulesManager& Modules() const;

  Ref<SceneObject> DebugButton_, Panel_, Buttons_, InventoryList_, ElementTemplate_;
};

}  // namespace Vantor::Shop::DebugTools
