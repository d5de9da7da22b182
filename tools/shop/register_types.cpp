/*
 * Makes ShopDebugManager known to the engine by its name.
 */
#include "engine/data/register.h"
#include "tools/shop/shop_debug_manager.h"

template <>
void engine::RegisterFolder<"tools/shop">() {
  Register<Vantor::Shop::DebugTools::ShopDebugManager>("ShopDebugManager");
}
