/*
 * Builds a ShopService on the currently registered inventory and store systems and puts it in the
 * place of one from an earlier run.
 */
#include "game/shop/initialize_shop_boot_step.h"

#include "framework/objects/service_locator.h"
#include "game/shop/shop_service.h"

namespace Vantor::Shop {

Routine InitializeShopBootStep::Run() {
  ServiceLocator& services = Services();
  const std::shared_ptr<ShopService> shop =
      MakeOwned<ShopService>(services.Resolve<InventorySystem>(), services.Resolve<StoreSystem>());
  if (services.Contains<ShopService>()) services.Unregister<ShopService>();
  services.Register(shop);
  co_return;
}

}  // namespace Vantor::Shop
