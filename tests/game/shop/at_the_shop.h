#pragma once
#include "game/shop/shop_item_ui.h"
#include "game/ui/framework/view_id.h"
#include "run/flow/whole_run.h"

namespace Vantor {

// A player at the level that opens the shop. Tests touch nothing but the screen.
struct AtTheShop : WholeRun {
  void SetUp() override {
    WholeRun::SetUp();
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(GrowsBy({{"xp", 400}, {"coins", 400}}));
    Game.Run(0.5);
    Tap(*Screen().Child("Tabs/Tabs/Shop"));
    ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::ShopPopup; }));
    GoToChests();
  }
  void GoToChests() {  // the shop opens at its free gift
    Game.Run(0.5);
    Tap(*Screen().Child("Modules/Chests"));
    Game.Run(0.7);
  }

  static Shop::ShopItemUI& Item(std::string_view id) {
    std::vector<Shop::ShopItemUI*> items;
    Screen().FindAllInChildren(items);
    for (Shop::ShopItemUI* item : items)
      if (item->WareId() == id) return *item;
    throw NotFound("Nobody sells " + std::string(id));
  }
  static int Coins() { return VNTPlayerData::Instance()->Wallet().Coins(); }
  static std::ptrdiff_t Gear() {
    return std::ranges::count(Service<InventorySystem>().Items(), "gear",
                              [](const ItemPtr& i) { return ToLower(i->Category()); });
  }
};

}  // namespace Vantor
