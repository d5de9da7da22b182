/*
 * Works the developers' tools in the shop and checks that each one lifts the block it is meant
 * for. Both fixtures open the shop, but only the developer's one sets the switches first; the
 * plain one shows that the tools and their service call are missing for players. A purchase runs
 * as a task, so tests wait for it before they look at the result.
 */
#include "tools/shop/shop_debug_manager.h"

#include <nlohmann/json.hpp>

#include "game/platform/developer.h"
#include "game/shop/shop_service.h"
#include "game/shop/shop_user_data_manager.h"
#include "game/ui/framework/view_id.h"
#include "services/backend/backend_error.h"
#include "services/local/local_service.h"
#include "shop/at_the_shop.h"

namespace Vantor {
namespace {

using Shop::DebugTools::ShopDebugManager;

struct AtTheShopAsDeveloper : AtTheShop {
  void SetUp() override {
    // Set before the shop is opened, since without the switches it comes up with no tools.
    LocalService::ServesDevelopers = isDeveloper = true;
    AtTheShop::SetUp();
  }
  static SceneObject& Tools() { return Screen().FindInChildren<ShopDebugManager>()->Owner(); }
  void Use(std::string_view tool) {
    Tools().Child("Panel/Buttons")->Child(tool)->Find<Button>()->Click();
    Game.Run(0.5);
  }
};

TEST_F(AtTheShopAsDeveloper, ToolsFillThePurseAndLetHimBuyAgain) {
  Tap(*Tools().Child("DebugButton"));
  ASSERT_TRUE(Tools().Child("Panel")->ActiveInScene());
  Use("DecreaseCoins");
  EXPECT_EQ(Coins(), 0) << "never below";
  Use("AddCoins");
  EXPECT_EQ(Coins(), 5000);

  Use("AddCoins");
  const auto& store = Service<StoreSystem>();
  // A ware can be blocked by its own cooldown, by the one that offers share, or by its purchase
  // limit. All three must be clear, so one check serves the four tools.
  const auto canBuy = [&](const char* id) {
    const Ware& ware = *store.Find(id);
    return Shop::ShopUserDataManager::GetCooldownRemainingTime(ware) == 0 &&
           Shop::ShopUserDataManager::GetCooldownRemainingTime(Shop::ShopConstants::OffersCooldownId) == 0 &&
           !Shop::ShopUserDataManager::HasReachedMaxPurchases(ware);
  };
  for (const auto& [ware, tool] : {std::pair{"Gold_Free", "ResetFreeGold"},
                                   {"offer_boots", "ResetOffers"},
                                   {"gems_once", "ResetMaxPurchases"},
                                   {"gem_pass", "DeleteGemPass"}}) {
    Shop::ShopPurchaser& purchaser = Service<Shop::ShopService>().Purchaser();
    const auto bought = purchaser.PurchaseItem({.WareId = ware});
    ASSERT_TRUE(Comes([&] { return bought.Done(); }));
    // Without this the tool could pass by doing nothing.
    EXPECT_FALSE(canBuy(ware)) << ware;
    // The shop has to be in front again before the tool's button is pressed.
    ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30));
    Use(tool);
    EXPECT_TRUE(canBuy(ware)) << ware;
  }

  Use("FillCumulativeChest");
  EXPECT_TRUE(Screen().Child("Page/Sheet/Window/Content/Chests/CumulativeChest/ClaimButton")->ActiveInScene());
}

TEST_F(AtTheShop, PlayersHaveNoToolsAndTheServiceKnowsNone) {
  EXPECT_FALSE(Screen().FindInChildren<ShopDebugManager>());
  const auto asked = Service<NakamaSystem>().Ask("forgetPurchases", services::Json::object());
  ASSERT_TRUE(Comes([&] { return asked.Done(); }));
  // The task ends in an error, which is thrown when its result is read.
  EXPECT_THROW(asked.Result(), services::BackendError);
}

}  // namespace
}  // namespace Vantor
