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

// For developers: changes the purse, and lets them buy again what rests or is sold out. Stands in the shop's view.
class ShopDebugManager final : public Component {
 public:
  static void Describe(TypeBuilder<ShopDebugManager>& type);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void TogglePanel(bool visible);
  void Refresh();  // what the player owns: currencies, runners and pets
  void OnEconomyChanged(EconomySystem&) { Refresh(); }
  void OnInventoryChanged(InventorySystem&) { Refresh(); }

  Task<> Reset(std::string procedure, services::Json arguments);  // at the service; the shelves follow
  Task<> AddAmount(std::string currencyId, std::int64_t amount);  // below 0: never more than there is
  Task<> FillCumulativeChest();
  void RotateChests();  // to those that come next, until the shop is opened anew
  Task<> ResetFreeGoldCooldown();
  Task<> ResetOffersCooldown();
  Task<> ResetMaxPurchases();
  Task<> DeleteGemPass();
  ShopModulesManager& Modules() const;

  Ref<SceneObject> DebugButton_, Panel_, Buttons_, InventoryList_, ElementTemplate_;
};

}  // namespace Vantor::Shop::DebugTools
