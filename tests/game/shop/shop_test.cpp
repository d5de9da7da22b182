/*
 * Tests the shop twice over. The first half works on the screen: it taps or clicks cards and waits
 * with Comes, because purchases are answered some frames later. The second half, from ShopRecords
 * on, drives ShopService without the shop's view and checks what is remembered about purchases,
 * offers and videos when answers are lost, another device writes the same record or the game ends
 * halfway. There the service object is released before a restart, and counts are read again
 * afterwards from what was stored.
 */
#include <set>

#include "account/player_world.h"
#include "ads/test_videos.h"
#include "engine/input/input.h"
#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"
#include "engine/text/guid.h"
#include "engine/text/text.h"
#include "engine/ui/interface.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/characters/characters_system.h"
#include "game/rewards/rewards_processor.h"
#include "game/shop/shop_item_ui.h"
#include "game/shop/shop_modules_manager.h"
#include "game/shop/shop_service.h"
#include "game/shop/shop_user_data_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/pressed_by_enter.h"
#include "game/ui/widgets/things_to_press.h"
#include "game/ui/widgets/ui_tooltip.h"
#include "run/flow/recorded_analytics.h"
#include "said.h"
#include "services/backend/answers.h"
#include "services/backend/outbox.h"
#include "services/local/local_service.h"
#include "shop/at_the_shop.h"
#include "storage/trouble.h"

namespace Vantor {
namespace {

using Shop::ShopItemUI;
using UI::ViewId;

// The offer that the shop shows when its chain stands at this place.
const Ware* OfferAt(int place) {
  // Writing the place is not enough: the shelves are refreshed by hand, so that the cards show the
  // new offer before they are searched. The result is null when no card shows an offer.
  Shop::ShopUserDataManager::Data().CurrentOfferIndex = place;
  const SceneObject& shop = WholeRun::Screen();
  for (auto* const shelf : shop.FindAllInChildren<Shop::ShopModuleUI>()) shelf->Refresh();
  for (ShopItemUI* const item : shop.FindAllInChildren<ShopItemUI>()) {
    // A card may carry a ware that the store does not know, so the result is tested before its
    // category is read.
    const Ware* const ware = Services().Resolve<StoreSystem>().Find(item->WareId());
    if (ware && ware->Category == "Offers") return ware;
  }
  return nullptr;
}

TEST_F(AtTheShop, OffersThatHaveBecomeFewerGoOnWithTheLast) {
  // Place 99 lies beyond the end of the chain; an offer must be shown all the same.
  const Ware* const offer = OfferAt(99);
  ASSERT_TRUE(offer);
  // Gives exactly what the offer costs, whatever that is. Once the last offer is bought, the chain
  // starts again at 0.
  ASSERT_TRUE(Get(offer->Cost));
  Item(offer->Id).OnClick(Item(offer->Id));
  EXPECT_TRUE(Comes([] { return Shop::ShopUserDataManager::Data().CurrentOfferIndex == 0; }));
}

TEST_F(AtTheShop, AChestIsPaidOpenedAndInTheBagAlsoAfterARestart) {
  const int coins = Coins();
  const auto gear = Gear();
  const SceneObject& chest = *Screen().Child("Page/Sheet/Window/Content/Chests/Items")->Child(0);
  EXPECT_TRUE(IsKnownToLessons("ShopButton_keystone_chest"));
  Tap(*chest.Child("Art"));
  EXPECT_EQ(Coins(), coins) << "a picture only tells what it is";
  Game.Run(0.5);
  PressKey(Key::Escape);
  Game.Run(1);
  ASSERT_EQ(Top(), ViewId::ShopPopup) << "the back key only closes what tells about the chest";
  EXPECT_FALSE(Screen().Child("DropInfoPopup")->ActiveItself());
  Tap(*chest.Child("Price"));
  // Coins must fall by 250 and not 500, so the second tap may not start another purchase while the
  // first is under way.
  Tap(*chest.Child("Price"));  // a second tap right after the first
  ASSERT_TRUE(Comes([] { return Top() == ViewId::RewardsPopup; }));
  ASSERT_TRUE(Comes([this] { return LooksAt(ViewId::ShopPopup); }, 30));
  EXPECT_EQ(Coins(), coins - 250);
  // At least one piece, since the test does not fix what the chest holds.
  EXPECT_GE(Gear(), gear + 1);
  EXPECT_EQ(Screen().Child("Page/Sheet/Window/Content/Chests/CumulativeChest/ProgressLabel")->Find<Label>()->Text(),
            "1/10");
  Game.Run(0.5);
  // The neighbour also costs 250, which makes 500 in the purse and in the statistic of coins
  // spent.
  Tap(*Screen().Child("Page/Sheet/Window/Content/Chests/Items")->Child(1)->Child("Price"));
  ASSERT_TRUE(Comes([] { return Top() == ViewId::RewardsPopup; }));
  ASSERT_TRUE(Comes([this] { return LooksAt(ViewId::ShopPopup); }, 30));
  ASSERT_EQ(Coins(), coins - 500);
  EXPECT_EQ(*Lookup(Service<StatsSystem>().PublicStats(), "TotalCoinsSpent"), 500);

  const auto now = Gear();
  Game.Restart();
  // Calls the base SetUp and not the shop's own, which would hand out coins once more and spoil
  // the comparison with the balance from before.
  WholeRun::SetUp();
  ASSERT_TRUE(HubComes());
  EXPECT_EQ(Coins(), coins - 500);
  EXPECT_EQ(Gear(), now);
}

TEST_F(AtTheShop, SaysThatTheMoneyIsMissingAndWhenItCannotSell) {
  Tap(*Item("keystone_chest").Owner().Child("Price"));
  Game.Run(0.5);
  const SceneObject& bubble = *Screen().Child("Tooltip/Shown/Place/Bubble");
  const auto labels = bubble.FindAllInChildren<Label>();
  // The bubble must hold this one sentence and no details of the ware.
  ASSERT_EQ(labels.size(), 1u);
  EXPECT_EQ(labels[0]->Text(), texts->Find("Misc_NotEnoughCurrencies"));
  // The bubble may not cover the card it speaks about.
  EXPECT_FALSE(UI::PlaceOf(bubble).Overlaps(UI::PlaceOf(Item("keystone_chest").Owner()))) << "hides the ware";

  // The card has to follow the connection both ways while the shop stays open.
  LocalService::Running()->SetOnline(false);
  Game.Run(0.5);
  EXPECT_TRUE(Item("offer_boots").Owner().Child("Ware/Offline")->ActiveItself());
  LocalService::Running()->SetOnline(true);
  Game.Run(0.5);
  EXPECT_FALSE(Item("offer_boots").Owner().Child("Ware/Offline")->ActiveItself());
}

TEST_F(AtTheShop, SellsRightAfterATapOnAPriceThatIsTooHigh) {
  const SceneObject& dear = Item("keystone_chest").Owner();
  const SceneObject& affordable = *dear.Parent()->Child(0);
  Tap(*dear.Child("Price"));
  Game.Run(0.5);
  // Taps a point of the screen, where the bubble from the first tap may still be showing. It must
  // not swallow the tap, or no reward would come within the 3 seconds.
  Tap(UI::PlaceOf(*affordable.Child("Price")).Centre());
  EXPECT_TRUE(Comes([] { return Top() == UI::ViewId::RewardsPopup; }, 3));
}

TEST_F(AtTheShop, SaysThatTheDiskIsFull) {
  ASSERT_TRUE(Get({{"gems", 100}}));
  Game.Run(1);
  // The disk stays full to the end of the test, so the purchase begins when it can't be recorded.
  // The player must be told the reason, and not just that something failed.
  const FullDisk disk(4);
  Item("gold_bag").OnClick(Item("gold_bag"));
  ASSERT_TRUE(Comes([] { return Service<UI::UIManager>().GetView<UI::PlaceholderPopup>() != nullptr; }, 20));
  EXPECT_THAT(scenes->FindByName("Message")->Find<Label>()->Text(), testing::HasSubstr("no room"));
}

TEST_F(AtTheShop, OpensWhereAGiftWaits) {
  // Leaves the shop and opens it again without going to the chests as SetUp does, since the test
  // is about where the shop opens by itself.
  PressKey(Key::Escape);
  ASSERT_TRUE(Comes([this] { return LooksAt(ViewId::MainHub); }));
  Game.Run(0.5);
  Tap(*Screen().Child("Tabs/Tabs/Shop"));
  ASSERT_TRUE(Comes([] { return Top() == ViewId::ShopPopup; }));
  Game.Run(0.5);
  const int coins = Coins();
  Tap(*Item("Gold_Free").Owner().Child("Free"));
  EXPECT_TRUE(Comes([&] { return Coins() > coins; }));
}

TEST_F(AtTheShop, ShowsTheFreeChestAlsoFarBelow) {
  ASSERT_TRUE(Get({{"gems", 1000}}));
  // Scrolls to the far end first, so the shop itself has to bring the claim button into view.
  Screen().FindInChildren<engine::ScrollView>()->SetVerticalPosition(0);
  const SceneObject& take = *Screen().Child("Page/Sheet/Window/Content/Chests/CumulativeChest/ClaimButton");
  for (int chests = 0; chests < 10; ++chests) {
    ASSERT_FALSE(take.Find<Button>()->Interactable());
    // Buys through the store and not through the cards, so no tap moves the list. Before each of
    // the ten purchases the button must still be locked.
    const auto bought = Service<StoreSystem>().Buy("keystone_chest");
    ASSERT_TRUE(Comes([&] { return bought.Done(); }));
  }
  EXPECT_TRUE(Comes([&] { return UI::IsInSight(take); }, 1));
}

TEST_F(AtTheShop, SaysWhatTheNextOfferBrings) {
  const SceneObject& next = *Screen().Child("Page/Sheet/Window/Content/Offers/Offer/Next/What")->Child(0);
  // Brings the picture into the window before the tap, because it may lie outside the visible part
  // of the list.
  next.FindInParents<ScrollView>()->BringToMiddle(UI::PlaceOf(next).Centre());
  Game.Run(0.5);
  Tap(next);
  EXPECT_TRUE(Screen().FindInChildren<UI::UI_Tooltip>()->IsShown());
}

TEST_F(AtTheShop, TheNextOfferLosesTheBackgroundOfTheFormer) {
  const Ware& next = *OfferAt(0);
  // A copy of the same ware with a background added, so the background is the one difference
  // between the two calls of Init. The card is used again for the next ware and has to remove what
  // the former one put behind it.
  Ware former = next;
  former.Properties.emplace_back("background_prefab", "ui/kit/icon");
  ShopItemUI& card = Item(next.Id);
  const SceneObject& behind = *card.Owner().Child("BackgroundContainer");
  card.Init(former, 0);
  EXPECT_EQ(behind.ChildCount(), 1);
  card.Init(next, 0);
  EXPECT_EQ(behind.ChildCount(), 0);
}

TEST_F(AtTheShop, SaysWhatARunnerCanDo) {
  const SceneObject& picture = *Item("character_mad").Owner().Child("Art");
  // A tap needs a picture that is in view; the half second after it lets the list come to rest.
  picture.FindInParents<ScrollView>()->BringToMiddle(UI::PlaceOf(picture).Centre());
  Game.Run(0.5);
  Tap(picture);
  const auto& words = *Screen().Child("Tooltip/Shown/Place/Bubble/Details/Texts/Description")->Find<Label>();
  EXPECT_TRUE(Contains(words.Text(), engine::texts->Find("Trait_SpringHeels_TITLE"))) << words.Text();
}

TEST_F(AtTheShop, ItsPriceBuysAWareAlsoWhileItIsExplained) {
  ASSERT_TRUE(Get({{"gems", 10}}));
  Tap(*Screen().Child("Modules/Gold"));
  Game.Run(1);
  const SceneObject& ware = Item("gold_bag").Owner();
  // Opens the bubble that explains the ware. The price below is tapped while this is open, and
  // must buy at the first tap.
  Tap(*ware.Child("Art"));
  const SceneObject& bubble = *Screen().Child("Tooltip/Shown/Place/Bubble");
  EXPECT_EQ(bubble.Child("Details/Texts/Description")->Find<Label>()->Text(), texts->Find("Currency_coins_Desc"));
  const int coins = Coins();
  Game.Run(1);
  Tap(*ware.Child("Price"));
  EXPECT_TRUE(Comes([&] { return Coins() == coins + 250; }));
}

TEST_F(AtTheShop, AWareForVideosSaysHowManyAreLeftToWatch) {
  // A limit of 9 leaves room for the two videos, so a refusal can't come from the daily limit of
  // the placement.
  TestVideos& videos = TestVideos::Provide(Game, {{"RV_Purchase", {{"limit", "9"}}}});
  const int coins = Coins();
  const auto price = [] { return Item("gold_video").Owner().Child("Videos/Text")->Find<Label>()->Text(); };
  // Plays one video from the click to its end. Views from elsewhere are added while it is showing,
  // so they are there when the purchase is reckoned. Shown is emptied at the end, or the next
  // round would take the old video for the new one.
  const auto watch = [&](int onAnotherDevice) {
    Item("gold_video").OnClick(Item("gold_video"));
    ASSERT_TRUE(Comes([&] { return videos.Shown.Placement == "RV_Purchase"; }));
    Shop::ShopUserDataManager::Data().AdViewCount["gold_video"] += onAnotherDevice;
    videos.End();
    videos.Shown = {};
  };
  EXPECT_EQ(price(), "2");
  watch(0);
  EXPECT_TRUE(Comes([&] { return price() == "1"; }));
  EXPECT_EQ(Coins(), coins);
  // One view is counted from before, one is added from the other device and one comes from this
  // video: 3. The ware takes 2, so 1 is left for the next time.
  watch(1);
  EXPECT_TRUE(Comes([&] { return Coins() == coins + 250; }));
  EXPECT_EQ(Shop::ShopUserDataManager::GetAdViewCount("gold_video"), 1) << "one too many counts for the next time";
}

TEST_F(AtTheShop, VideosPayForOnePurchaseAlsoIfItsAnswerIsLost) {
  TestVideos& videos = TestVideos::Provide(Game, {{"RV_Purchase", {{"limit", "9"}}}});
  const int coins = Coins();
  for (int watched = 0; watched < 2; ++watched) {
    videos.Shown = {};
    Item("gold_video").OnClick(Item("gold_video"));
    ASSERT_TRUE(Comes([&] { return videos.Shown.Placement == "RV_Purchase"; }));
    // Set before the video ends, so the answers to the purchase it pays are lost as well. The
    // first video was counted normally.
    if (watched == 1) LocalService::Running()->LoseAnswers = 99;
    videos.End();
    Game.Run(2);
  }
  ASSERT_TRUE(Comes([] { return Top() != ViewId::ShopPopup; }, 60)) << "the player is told that no answer came";
  LocalService::Running()->LoseAnswers = 0;
  ASSERT_TRUE(Comes([&] { return Coins() == coins + 250; }, 120));
  Game.Run(5);
  // Two videos were watched and two were spent. A purchase booked twice, or a view counted again
  // when sending resumes, would show here or in the coins.
  EXPECT_EQ(Shop::ShopUserDataManager::GetAdViewCount("gold_video"), 0);
}

TEST_F(AtTheShop, APurchaseWithoutAnAnswerIsPaidOnceThoughThePlayerTriesAgain) {
  const auto gems = [] { return VNTPlayerData::Instance()->Wallet().Gems(); };
  const int before = gems(), coins = Coins();
  const auto buy = [] { Item("gold_bag").OnClick(Item("gold_bag")); };
  // Answers are lost and requests are not: the service books the purchase, while the game can't
  // know whether it did.
  LocalService::Running()->LoseAnswers = 99;
  buy();
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>() != nullptr; }, 60)) << "the player is told";
  View<UI::PlaceholderPopup>()->ClosePopup(true);
  LocalService::Running()->LoseAnswers = 0;
  ASSERT_TRUE(Comes([&] { return gems() == before - 10; }, 60)) << "it was booked";
  Game.Run(2);
  // The first new attempt must deliver the purchase that was already booked, so gems stay at 10
  // below the start and coins reach +250. The second is a purchase of its own and takes another 10
  // gems.
  for (const int purchases : {1, 2}) {
    buy();
    Game.Run(2);
    ASSERT_TRUE(Comes([this] { return LooksAt(ViewId::ShopPopup); }, 30));
    EXPECT_EQ(gems(), before - 10 * purchases);
    EXPECT_EQ(Coins(), coins + 250 * purchases);
  }
}

TEST_F(AtTheShop, AVideoCountsForItsWareAlsoIfTheNetworkTellsOfItLate) {
  TestVideos& videos = TestVideos::Provide(Game, {{"RV_Purchase", {{"limit", "9"}}}});
  const auto counted = [] { return Shop::ShopUserDataManager::GetAdViewCount("gold_video"); };
  // Closes the video without a word about the reward. The count must not rise at this point, since
  // the network may still report it or not.
  const auto close = [&] {
    videos.Shown = {};
    Item("gold_video").OnClick(Item("gold_video"));
    ASSERT_TRUE(Comes([&] { return videos.Shown.Placement == "RV_Purchase"; }));
    videos.Hidden(videos.Shown);
    Game.Run(3);
  };
  close();
  EXPECT_EQ(counted(), 0);
  close();
  // The report arrives 3 seconds after the video was hidden and belongs to the second one, the
  // video that Shown now holds. The first never gets a report, so the count ends at 1.
  videos.Earned(videos.Shown);
  Game.Run(1);
  EXPECT_EQ(counted(), 1) << "the first video was left early";
  EXPECT_EQ(*Lookup(Service<StatsSystem>().PublicStats(), "RVWatchCount"), 1);
}

struct NewWareAtTheShop : AtTheShop {
  void SetUp() override {
    const std::string store = ReadAsset("services/store.json").value();
    // Slips the new ware in as the first element of the store's array and keeps the rest. The
    // comma relies on at least one ware following it.
    ReplaceAsset("services/store.json", "[" + New + "," + store.substr(store.find('[') + 1));
    AtTheShop::SetUp();
  }
  const std::string New =
      R"({"id": "sack", "category": "Gems", "name": "valley_chest", "cost": {"coins": 10},
          "text": {"reward_id": "sack_of_all"}, "reward": {"gems": 1, "coins": 1}})";
};
TEST_F(NewWareAtTheShop, HasAnOrdinaryCardWithTheNameThatTheBackendGives) {
  const SceneObject& card = Item("sack").Owner();
  EXPECT_EQ(card.Parent()->Name(), "Items");
  // The label is made from the name, "valley_chest" becoming "Valley Chest", and not from the id
  // "sack".
  EXPECT_EQ(card.Child("Text")->Find<Label>()->Text(), "Valley Chest");
}

struct ShopWithoutPlaceForPasses : AtTheShop {
  void SetUp() override {
    const std::string page = ReadAsset("ui/views/shop.json").value(),
                      passes = R"("ItemTemplate": "ui/widgets/shop_gem_pass", )";
    // Fails here if the page no longer has this text; otherwise the test would go on with an
    // unaltered page.
    ASSERT_TRUE(Contains(page, passes));
    ReplaceAsset("ui/views/shop.json", Replace(page, passes, ""));
    AtTheShop::SetUp();
  }
};
TEST_F(ShopWithoutPlaceForPasses, ShowsAllElse) {
  // Without its template the gem pass has no card, but the shelves after it must still be filled.
  EXPECT_THROW(Item("gem_pass"), NotFound);
  EXPECT_NO_THROW(Item("gems_once"));
  EXPECT_NO_THROW(Item("character_dunric"));
}

struct AChildAtTheShop : AtTheShop {
  // The constructor runs before SetUp, so the age is already stored when the game starts and
  // builds the shop.
  AChildAtTheShop() { preferences->SetInt("ReportedAge", 12); }
};
TEST_F(AChildAtTheShop, SeesNothingThatOnlyVideosPay) {
  EXPECT_NO_THROW(Item("gold_bag"));
  EXPECT_THROW(Item("gold_video"), NotFound);
}

TEST_F(AtTheShop, MarksTheTappedShelfUntilThePlayerScrolls) {
  const auto isMarked = [](const std::string& shelf) {
    return Screen().Child("Modules/" + shelf)->Find<Shop::ModuleNavigationButton>()->IsSelected();
  };
  for (const std::string shelf : {"Special", "Gems", "Offers"}) {
    Tap(*Screen().Child("Modules/" + shelf));
    Game.Run(1);
    EXPECT_TRUE(isMarked(shelf)) << shelf;
  }
  auto& list = *Screen().Child("Page/Sheet/Window")->Find<ScrollView>();
  // A scroll by the player takes the mark away, since the list no longer stands where the tab led.
  // The second half shows the same for a position set from code.
  list.Scroll({0, -10});
  Game.Run(1);
  EXPECT_FALSE(isMarked("Offers"));

  Tap(*Screen().Child("Modules/Special"));
  Game.Run(1);
  list.SetVerticalPosition(1);  // as the keys do, which bring what they frame into view
  Game.Run(0.1);
  EXPECT_FALSE(isMarked("Special"));
}

TEST_F(AtTheShop, EachTabLeavesTheSameSpaceAboveItsShelf) {
  const auto top = [](const std::string& shelf) {
    return UI::PlaceOf(*Screen().Child("Page/Sheet/Window/Content/" + shelf)).Max.y;
  };
  Screen().Child("Page/Sheet/Window")->Find<ScrollView>()->SetVerticalPosition(1);
  Game.Run(0.1);
  // With the list at its top, the upper edge of the first shelf is the measure. Each tab must
  // bring its own shelf to that height, within 1 unit. Chests is the last of the three, so the way
  // back up is tried as well.
  const float first = top("Chests");
  for (const std::string shelf : {"Offers", "Gold", "Chests"}) {
    Tap(*Screen().Child("Modules/" + shelf));
    Game.Run(1);
    EXPECT_NEAR(top(shelf), first, 1) << shelf;
  }
}

TEST_F(AtTheShop, APictureBehindTheShelvesScrollsMoreSlowly) {
  // Derives a page from the real one and points its Background at an added object, which hangs at
  // the upper edge and is 1000 high.
  assets->AddText(
      "shop",
      R"({"type": "Template", "extends": "ui/views/shop", "override": {":ShopModulesManager.Background": "#Behind"},
    "root": {"children": [{"name": "Behind", "components": [{"type": "RectTransform", "Anchors": {"Min": [0, 1], "Max": [1, 1], "Pivot": [0.5, 1]}, "Size": [0, 1000]}]}]}})");
  SceneObject& page = Instantiate(*assets->Find<SceneObject>("shop"), Screen().Parent());
  Game.Run(0.2);
  auto& list = PartOf<ScrollView>(*page.Child("Page/Sheet/Window"));
  const auto& behind = PartOf<RectTransform>(*page.Child("Behind"));
  list.SetVerticalPosition(1);
  Game.Run(0.1);
  EXPECT_NEAR(behind.AnchoredPosition().y, 0, 0.01f);
  list.SetVerticalPosition(0);
  Game.Run(0.1);
  // At the bottom of the list the content has moved by its whole way. The picture moves a fifth of
  // that and grows by the same distance measured in window heights: with a way of 3000 and a
  // window of 1500 it moves 600 and is scaled to 1 + 600 / 1500 = 1.4.
  const float way = list.Content()->AnchoredPosition().y, window = PartOf<RectTransform>(list.Owner()).Height();
  EXPECT_GT(way, 1000);
  EXPECT_NEAR(behind.AnchoredPosition().y, 0.2f * way, 1);
  EXPECT_NEAR(behind.Owner().LocalScale().y, 1 + 0.2f * way / window, 0.01f);
}

// ---- what the shop remembers ----

struct Plainly final : Rewards::RewardsProcessor {
  static Task<> Wait(Task<GrantedReward> claim) { co_await claim; }
  Task<> Give(Parcel, Task<GrantedReward> claim) override { return Wait(std::move(claim)); }
};

struct ShopRecords : PlayerWorld {
  ShopRecords() { Open(); }
  void Open() {
    // Registered before the shop service is made, so a processor is there from its first purchase
    // on.
    Services().Register<Rewards::RewardsProcessor>(std::make_shared<Plainly>());
    shop = MakeOwned<Shop::ShopService>(Inventory(), Services().Resolve<StoreSystem>());
  }
  // Remember moves the offer on, just as buying an offer does. The tests read CurrentOfferIndex
  // afterwards to see whether this was kept together with the purchase or dropped with it.
  Task<bool> Buy(const std::string& ware) {
    return shop->Purchaser().PurchaseItem(
        {.WareId = ware, .Remember = [] { ++Shop::ShopUserDataManager::Data().CurrentOfferIndex; }});
  }
  // Hands the counted view to the outbox and does not wait for an answer, so a test can let
  // anything else happen while it is on its way.
  void WatchVideo() {
    Services().Resolve<NakamaSystem>().Outbox().SendPrepared(
        nlohmann::ordered_json::array({Records().ShopRecord().CountVideo("gold_video")}));
  }
  void ChangeOnAnotherDevice() {  // watches a video there, and comes to the next offer
    // Starts from a copy of what this game knows and sends the raised record straight to the
    // service. The game itself is not told, so its own copy is out of date from then on. The fresh
    // RequestId makes each call a change of its own.
    CustomMetaData::ShopPersistentData theirs = Records().Shop();
    ++theirs.AdViewCount["gold_video"];
    ++theirs.CurrentOfferIndex;
    const auto& items = Inventory().Items();
    const ItemPtr record = *std::ranges::find(items, "ShopSave", [](const ItemPtr& item) { return item->Id(); });
    const Change change{.Updates = {{record->InstanceId(), theirs.Save()}}, .RequestId = Guid::Random().ToString()};
    Await(Services().Resolve<NakamaSystem>().Ask("change", ToJson(change)));
  }
  static CustomMetaData::CustomMetaDataSystem& Records() { return *CustomMetaData::CustomMetaDataSystem::Instance(); }
  // Set to null before a restart, so that no service from the former game lives on into the next.
  engine::Owned<Shop::ShopService> shop;
};

TEST_F(ShopRecords, TravelWithThePurchaseOrStayAsTheyWere) {
  const auto log = LogWatch::Start();
  EXPECT_TRUE(IsRefused(Buy("gems_once"))) << "100 coins are too little";
  // The offer index was to be raised by Remember; a refused purchase must leave it and the count
  // untouched.
  EXPECT_EQ(Shop::ShopUserDataManager::Data().CurrentOfferIndex, 0);
  EXPECT_EQ(Shop::ShopUserDataManager::GetPurchasesCount("gems_once"), 0);
  SetLogHandler(nullptr);

  Give({{"coins", 700}});
  EXPECT_TRUE(Await(Buy("gems_once")));
  shop = nullptr;
  Restart();
  EXPECT_EQ(Shop::ShopUserDataManager::Data().CurrentOfferIndex, 1);
  EXPECT_EQ(Shop::ShopUserDataManager::GetPurchasesCount("gems_once"), 1);
}

TEST_F(ShopRecords, StayAsTheyWereIfTheGameIsClosedBeforeThePurchaseIsSent) {
  Give({{"coins", 700}});
  // Here the requests are lost, so the service never hears of the purchase, unlike in the tests
  // with lost answers.
  LocalService::Running()->LoseRequests = 99;
  auto& records = *CustomMetaData::CustomMetaDataSystem::Instance();
  // An unrelated change that waits to be saved. It has to survive the end of the game, while the
  // purchase that was never sent must leave no trace in the same store of data.
  records.SetInt("rank", 1);
  Game.Run(0.1);
  Buy("gems_once");
  Game.Run(0.5);
  // Called through the base class, as the engine does when the application ends.
  static_cast<Component&>(records).OnApplicationQuit();
  LocalService::Running()->LoseRequests = 0;
  shop = nullptr;
  Restart();
  // Instance is static, so this asks for the records of the restarted game and not for those held
  // before.
  EXPECT_EQ(records.Instance()->GetInt("rank"), 1);
  EXPECT_EQ(Shop::ShopUserDataManager::GetPurchasesCount("gems_once"), 0);
}

TEST_F(ShopRecords, OfAnotherDeviceAreReadAnewAndNotReplaced) {
  Give({{"coins", 700}});
  ChangeOnAnotherDevice();
  WatchVideo();
  const auto log = LogWatch::Start();
  // Refused because the purchase rests on a record that the other device has changed since. In the
  // following seconds the game reads it anew; the same purchase then succeeds, with the views of
  // both devices kept.
  EXPECT_TRUE(IsRefused(Buy("gems_once")));
  SetLogHandler(nullptr);
  Game.Run(5);
  EXPECT_EQ(Shop::ShopUserDataManager::GetAdViewCount("gold_video"), 2) << "one was watched on each";
  EXPECT_TRUE(Await(Buy("gems_once")));
  shop = nullptr;
  Restart();
  EXPECT_EQ(Shop::ShopUserDataManager::GetAdViewCount("gold_video"), 2);
  EXPECT_EQ(Shop::ShopUserDataManager::GetPurchasesCount("gems_once"), 1);
}

// However soon the game ends after the video.
TEST_F(ShopRecords, CountEachVideoOnceBesideAnotherDevice) {
  shop = nullptr;
  int videos = 0;
  // The times put the restart before, during and after the sending of the view. Each round adds 2,
  // one view from each device, whatever stage the sending had reached.
  for (const float seconds : {0.f, 0.05f, 0.5f, 1.f, 3.f}) {
    ChangeOnAnotherDevice();
    WatchVideo();
    Game.Run(seconds);
    Restart();
    videos += 2;
    EXPECT_EQ(Shop::ShopUserDataManager::GetAdViewCount("gold_video"), videos) << seconds;
  }
  // A further restart without a new video shows that nothing left in the outbox is counted a
  // second time.
  Restart();
  EXPECT_EQ(Shop::ShopUserDataManager::GetAdViewCount("gold_video"), videos);
}

// On a full disk only the outbox has room, in reserve.
TEST_F(ShopRecords, CountRefusedVideosAlsoIfOnlyTheOutboxIsStoredBeforeTheGameIsKilled) {
  shop = nullptr;
  int videos = 0;
  for (const double seconds : {0.1, 0.3, 0.5, 0.7, 1.1}) {  // the connection breaks before each of the answers
    ChangeOnAnotherDevice();
    LocalService::Running()->Delay = 0.2;
    auto watched = nlohmann::ordered_json::array();
    {
      // The disk is full just while the views are counted, so they can't be stored with the
      // records. The scope ends before the outbox sends them.
      const FullDisk disk(4);
      for (int i = 0; i < 3; ++i) watched.push_back(Records().ShopRecord().CountVideo("gold_video"));
    }
    Services().Resolve<NakamaSystem>().Outbox().SendPrepared(watched);
    Game.Run(seconds);
    LocalService::Running()->SetOnline(false);
    Game.Run(0.5);
    Restart();
    // One view from the other device and three from this one. The first writes meet a record
    // changed elsewhere and have to be repeated, with the connection breaking at a different step
    // each round.
    videos += 4;
    EXPECT_EQ(Shop::ShopUserDataManager::GetAdViewCount("gold_video"), videos) << seconds;
  }
}

TEST_F(ShopRecords, CountAVideoOnceHoweverItMeetsAPurchase) {
  int videos = 0;
  for (const double after : {0., 0.1, 0.3, 0.6, 0.9}) {
    Give({{"gems", 60}});
    LocalService::Running()->Delay = 0.5;
    // The task is kept and awaited after both videos. With a delay of 0.5 seconds the purchase is
    // still open for the early values of after and answered for the late ones, so the views fall
    // before, between and behind its answer.
    const Task<bool> bought = Buy("keystone_chest");
    Game.Run(after);
    WatchVideo();
    Game.Run(0.2);
    WatchVideo();
    videos += 2;
    EXPECT_TRUE(Await(bought)) << after;
    // Leaves time for refused or waiting views to be sent again before the count is judged; a lost
    // view would give one less than expected, a repeated one more.
    Game.Run(8);
    LocalService::Running()->Delay = 0;
    Game.Run(1);
    EXPECT_EQ(Shop::ShopUserDataManager::GetAdViewCount("gold_video"), videos) << after;
  }
}

TEST_F(ShopRecords, HoldTheLastVideoBeforeThePurchaseThatItPays) {
  WatchVideo();
  Game.Run(1);
  Records().SetInt("rank", 1);
  Game.Frames(1);  // its save is under way
  WatchVideo();
  // The ware costs two videos and the second is still waiting behind the other save, so this
  // succeeds only if the purchase takes that view along.
  EXPECT_TRUE(Await(Buy("gold_video")));
}

TEST_F(ShopRecords, AreReportedAsTheyWere) {
  const auto told = std::make_shared<RecordedAnalytics>();
  Analytics::AnalyticsServiceManager::RegisterService(told);
  const auto log = LogWatch::Start();
  EXPECT_TRUE(IsRefused(Buy("tenth_chest"))) << "no chest was bought yet";
  // A refusal for lack of money is reported as a failed sale; one for another reason is not
  // reported at all.
  EXPECT_FALSE(told->Events.contains("store_event")) << "money was not the reason";
  EXPECT_TRUE(IsRefused(Buy("keystone_chest")));
  EXPECT_EQ(told->Events["store_event"]["success"], "False");
  SetLogHandler(nullptr);

  // Pays for eleven chests at 60 gems: ten that fill the progress and one more while the reward is
  // still unclaimed.
  Give({{"gems", 11 * 60}});
  for (int i = 0; i < 10; ++i) Await(Buy("keystone_chest"));
  EXPECT_EQ(told->Events["store_offer_progression"]["step"], "10");
  // Cleared so that the last check sees the events of the eleventh chest alone.
  told->Events.clear();
  Await(Buy("keystone_chest"));
  EXPECT_EQ(told->Events["store_event"]["success"], "True");
  EXPECT_FALSE(told->Events.contains("store_offer_progression")) << "the tenth chest waits, so this one does not count";
}

TEST_F(ShopRecords, TheGemPassGivesItsGemsOnEachOfThirtyDays) {
  constexpr std::int64_t Hour = 3600;
  Give({{"coins", 4500}});
  const std::int64_t gems = Confirmed("gems");
  EXPECT_FALSE(shop->HasGemPass());
  EXPECT_TRUE(Await(Buy("gem_pass")));
  EXPECT_TRUE(shop->HasGemPass());
  EXPECT_FALSE(shop->CanClaimGemPass()) << "the gems of the first day came with it";
  EXPECT_NEAR(static_cast<double>(shop->GetTimespanUntilGemPassExpiration()), 30 * 86400, 60);
  for (int day = 1; day < 30; ++day) {
    // Odd days look 2 hours early and even days 2 hours late, so the looks lie at 22, 50, 70 and
    // 98 hours, with gaps of 28 and 20 hours in turn. A rule of 24 hours since the last claim
    // would fail at the short gaps; the day has to be counted from the purchase.
    Service().ClockAhead = 24 * Hour * day + (day % 2 ? -2 : 2) * Hour;  // one look each evening, early or late
    for (int answer = 0; answer < 2; ++answer) Give({{"coins", 1}});  // two answers bring the service's time
    ASSERT_TRUE(shop->CanClaimGemPass()) << day;
    const auto first = shop->ClaimGemPass(), second = shop->ClaimGemPass();  // two claims at once
    Await(first);
    // The second claim starts before the first is answered and must end in an error without paying
    // again.
    EXPECT_TRUE(second.Error());
    EXPECT_FALSE(shop->CanClaimGemPass());
  }
  // The first 5 gems came with the purchase and 29 claims followed, which makes 30 days.
  EXPECT_EQ(Confirmed("gems"), gems + 30 * 5);
}

TEST_F(ShopRecords, TheGemPassGivesTheGemsOfADayToOneOfTwoDevices) {
  Give({{"coins", 4500}});
  EXPECT_TRUE(Await(Buy("gem_pass")));
  Service().ClockAhead = 86400;
  Give({{"coins", 1}});  // any answer brings the service's time
  const auto& items = Inventory().Items();
  const ItemPtr pass = *std::ranges::find(items, "GemPass_30Days", [](const ItemPtr& item) { return item->Id(); });
  // Writes the claim to the service as another device would, past this game, which therefore still
  // offers the gems.
  const ItemProperties taken{.Numbers = {{Shop::ShopConstants::LastClaimTimeProperty, 1}}};
  const Change theirs{.Updates = {{pass->InstanceId(), taken}}, .RequestId = Guid::Random().ToString()};
  Await(Services().Resolve<NakamaSystem>().Ask("change", ToJson(theirs)));
  const std::int64_t gems = Confirmed("gems");
  ASSERT_TRUE(shop->CanClaimGemPass());
  // The service has the last word: the claim is refused with an error of its own, and the
  // confirmed gems stay as they were.
  EXPECT_THROW(Await(shop->ClaimGemPass()), services::TakenAlready) << "the player is told so";
  EXPECT_EQ(Confirmed("gems"), gems);
}

TEST_F(ShopRecords, AGemPassThatEndsIsForSaleAgain) {
  Give({{"coins", 4500}});
  EXPECT_TRUE(Await(Buy("gem_pass")));
  // The card finds the service through Services, so ownership moves there and the member is empty
  // from here on.
  Services().Register(std::shared_ptr<Shop::ShopService>(std::move(shop)));
  assets->Find<VNTPlayerData>("account/player_data")->ExposeGlobal();
  SceneObject& shelf = Instantiate(*assets->Find<SceneObject>("ui/widgets/shop_gem_pass"));
  // One day more than the pass lasts; the coin after it brings the new time to the game before the
  // card is filled.
  Service().ClockAhead = 31 * 86400;
  Give({{"coins", 1}});
  // Fills the card at the moment when the pass has just ended but is still among the player's
  // things. This has to work without an error, and the service must no longer report a pass.
  PartOf<ShopItemUI>(shelf).Init(*Services().Resolve<StoreSystem>().Find("gem_pass"), 0);
  EXPECT_FALSE(Services().Resolve<Shop::ShopService>().HasGemPass());
}

}  // namespace
}  // namespace Vantor
