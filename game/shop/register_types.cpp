/*
 * Makes the boot step and the components of the shop known to the engine, each under a string
 * equal to its class name.
 */
#include "engine/data/register.h"
#include "game/shop/chests_module_ui.h"
#include "game/shop/drop_info_popup.h"
#include "game/shop/gem_pass_widget.h"
#include "game/shop/initialize_shop_boot_step.h"
#include "game/shop/offers_module_ui.h"
#include "game/shop/shop_modules_manager.h"
#include "game/shop/ui_view_shop.h"

template <>
void engine::RegisterFolder<"game/shop">() {
  using namespace Vantor::Shop;
  Register<InitializeShopBootStep>("InitializeShopBootStep");
  Register<UI_ViewShop>("UI_ViewShop");
  Register<ShopModulesManager>("ShopModulesManager");
  Register<ModuleNavigationButton>("ModuleNavigationButton");
  // Registered in its own right beside OffersModuleUI, which derives from it: its virtual methods
  // all have bodies, so a plain shelf needs no subclass.
  Register<ShopModuleUI>("ShopModuleUI");
  Register<ChestsModuleUI>("ChestsModuleUI");
  Register<OffersModuleUI>("OffersModuleUI");
  Register<ShopItemUI>("ShopItemUI");
  Register<ShopPurchaseWidget>("ShopPurchaseWidget");
  Register<CumulativeChestUI>("CumulativeChestUI");
  Register<GemPassWidget>("GemPassWidget");
  Register<DropInfoPopup>("DropInfoPopup");
  Register<DropInfoRow>("DropInfoRow");
}
