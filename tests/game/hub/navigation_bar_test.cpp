/*
 * Checks when the tabs of the navigation bar open and when they carry a mark, mostly on a bar that
 * stands alone on a canvas. Its fixture registers the services and the player first, then a test
 * builds the bar, changes what the player owns or wears and looks at whether a child object is
 * active. A level service with a settable level serves the locked tabs. The last test plays the
 * whole game, because it has to visit pages and leave them.
 */
#include <gtest/gtest.h>

#include "account/player_world.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/ui/canvas.h"
#include "framework/objects/service_locator.h"
#include "game/gear/gear_helper.h"
#include "game/hub/navigation_bar_model.h"
#include "game/quests/daily_quests_service.h"
#include "game/shop/shop_service.h"
#include "run/flow/whole_run.h"

using namespace Vantor::UI;

namespace {

// A level that a test sets by hand through Now. Writing it tells nobody, so the bar must be
// refreshed afterwards.
struct Level final : Vantor::AccountLevel::AccountLevelService {
  int Now = 1;
  bool IsFeatureUnlocked(Vantor::AccountLevel::FeatureUnlockKey key) const override {
    return Now >= GetUnlockLevel(key);
  }
  int GetUnlockLevel(Vantor::AccountLevel::FeatureUnlockKey key) const override {
    // Whatever has a key opens at 5: at level 4 it is locked, at 5 it is open. None is open from
    // level 1.
    return key == decltype(key)::None ? 1 : 5;
  }
};

// Has no quests and no news, so a mark on the quests tab can come only from the event that a test
// raises.
struct Quests final : Vantor::Quests::DailyQuestsService {
  using Category = Vantor::Quests::QuestCategory;
  const std::string& Name() const override {
    // Static, because the caller gets a reference that must outlive the call.
    static const std::string name = "Quests";
    return name;
  }
  std::vector<QuestsGroup> Groups(Category) const override { return {}; }
  const services::Achievement* CumulativeQuest(Category) const override { return nullptr; }
  bool IsCategoryEnabled(Category) const override { return false; }
  bool ShouldShowCallToAction(Category) const override { return false; }
  bool HasNewContent(Category) const override { return false; }
  void MarkAsSeen(Category) override {}
  std::int64_t SecondsToNewDay() const override { return 0; }
  engine::Task<services::GrantedReward> Claim(std::string) override { co_return services::GrantedReward(); }
  bool IsClaiming() const override { return false; }
  services::GrantedReward TakeMidnightRewards() override { return {}; }
  void ResetFirstPartyAchievements() override {}
  std::vector<RunProgress> TrackedByRun() const override { return {}; }
  RunTrackers GetRunValueTrackers() override { return {}; }
  engine::Task<> OnRunTrackersUpdated(RunTrackers) override { co_return; }
  StaticTrackers GetStaticTrackersForCriteria(Vantor::Criteria::CriteriaTrigger) override { return {}; }
  engine::Task<> OnStaticTrackersUpdate(StaticTrackers) override { co_return; }
};

struct NewsInTheTabs : Vantor::PlayerWorld {
  using PlayerWorld::PlayerWorld;
  // Runs before a test builds its bar, so the bar finds the services, the player and the canvas in
  // place.
  void SetUp() override {
    Vantor::Services().Register<Vantor::Quests::DailyQuestsService>(std::make_shared<Quests>());
    Vantor::Services().Register(std::shared_ptr<Vantor::Shop::ShopService>(engine::MakeOwned<Vantor::Shop::ShopService>(
        Inventory(), Vantor::Services().Resolve<services::StoreSystem>())));
    player->ExposeGlobal();
    canvas.Add<engine::Canvas>();
  }
  // Makes a template named after the tab that extends the real widget and sets "thisTab", so "Map"
  // gives a bar as it looks on the map's page. The name goes into the JSON as it is and must hold
  // no quotes. Three frames let the bar set itself up.
  engine::SceneObject& BarOf(std::string tab) {
    engine::assets->AddText(tab, R"({"guid": "1f0ad3be-3a40-49a2-8a70-52e4f0a9be3d", "type": "Template",
      "extends": "ui/widgets/navigation_bar", "thisTab": ")" +
                                     tab + "\"}");
    engine::SceneObject& bar = engine::Instantiate(*engine::assets->Find<engine::SceneObject>(tab), &canvas);
    Game.Frames(3);
    return bar;
  }
  // The item must already be in the inventory, as the search result is used unchecked. Waits until
  // the gear is on, so marks can be checked right after.
  void Wear(int slot, const std::string& id) {
    const auto gear = *std::ranges::find(Inventory().Items(), id, &services::IInventoryItem::Id);
    Await(Vantor::GearSystem::GearHelper::SetEquippedGear(*player->GetCurrentRunnerInfo(), slot, gear));
  }

  // Created after the base class, which owns Game; SetUp then adds the canvas component.
  engine::SceneObject& canvas = Game.Create("Canvas");
};

// Hands the base a function that makes the service, so the level is in use from the start.
struct LockedTabs : NewsInTheTabs {
  LockedTabs() : NewsInTheTabs([]() -> Levels { return std::make_shared<Level>(); }) {}
};

TEST_F(LockedTabs, SayWhyAndOpenAtTheirLevel) {
  // Bar and tooltip are siblings, and the bar finds the tooltip as "#Tooltip". Two kinds of lock
  // are set: Map waits for a level through its key, while Gear is on the model's list of locked
  // tabs.
  engine::assets->AddText("page", R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "Template",
      "root": {"components": [{"type": "RectTransform"}], "children": [
        {"extends": "ui/widgets/navigation_bar", "name": "Bar", "tooltip": "#Tooltip", "override": {
          "Tabs/Map:UI_NavigationBarTab.UnlockKey": "Unlocks_Pets", ":UI_NavigationBarModel.LockedTabs": ["Gear"]}},
        {"extends": "ui/widgets/tooltip", "name": "Tooltip"}]}})");
  engine::SceneObject& page = engine::Instantiate(*engine::assets->Find<engine::SceneObject>("page"), &canvas);
  engine::SceneObject& bar = *page.Child("Bar");
  auto& view = *bar.Find<UI_NavigationBarView>();
  // A click on a locked tab makes the tooltip give the reason, which is read here right away.
  const auto press = [&](ENavigationTab tab) {
    view.TabFromEnum(tab).Button().Click();
    return page.Child("Tooltip/Shown/Place/Bubble/Details/Texts/Description")->Find<engine::Label>()->Text();
  };
  Game.Frames(3);

  EXPECT_EQ(press(ENavigationTab::Map), "Opens at level 5");
  EXPECT_EQ(press(ENavigationTab::Gear), "Coming soon!");
  // The cast to a reference throws if another level service is registered. After the refresh Map
  // opens, but Gear stays shut, since its lock does not depend on the level.
  dynamic_cast<Level&>(Vantor::Services().Resolve<Vantor::AccountLevel::AccountLevelService>()).Now = 5;
  bar.Find<UI_NavigationBarModel>()->RefreshTabsInteractible();
  EXPECT_TRUE(view.IsTabInteractible(ENavigationTab::Map));
  EXPECT_FALSE(view.IsTabInteractible(ENavigationTab::Gear));

  Vantor::Services().Resolve<Vantor::Quests::DailyQuestsService>().OnAttentionNeeded(true);
  EXPECT_TRUE(bar.Child("Tabs/Quests/New")->ActiveItself());
}

TEST_F(NewsInTheTabs, IsALevelThatThePlayerCanPay) {
  const engine::SceneObject& mark = *BarOf("Runner").Child("Tabs/Runner/New");
  EXPECT_FALSE(mark.ActiveItself());
  Give({{"coins", 1000}});
  EXPECT_FALSE(mark.ActiveItself()) << "shards are missing";
  // Coins and shards are both needed; the mark comes with the second of them, without a new bar.
  Give({{"csVeyla", 20}});
  EXPECT_TRUE(mark.ActiveItself());
}

TEST_F(NewsInTheTabs, IsANewPetAlsoWhileTheTabsAreShown) {
  const engine::SceneObject& mark = *BarOf("Map").Child("Tabs/Runner/New");
  EXPECT_FALSE(mark.ActiveItself());
  // Given after the bar was built, so the bar has to notice the pet by itself, within a second.
  Give({}, {{"pet_mossmoth", 1}});
  Game.Run(1);
  EXPECT_TRUE(mark.ActiveItself());
}

TEST_F(NewsInTheTabs, IsNothingAboutARunnerWhomThePlayerOnlyLooksAt) {
  player->SetPreviewedRunnerId("character_corvanth");
  EXPECT_FALSE(BarOf("Runner").Child("Tabs/Runner/New")->ActiveItself());
}

TEST_F(NewsInTheTabs, CanBeGearToMerge) {
  // Empties the purse first, so that the 100 coins below are what brings the mark.
  Give({{"coins", -player->Wallet().Coins()}});
  Wear(0, "Gear_CoinBooster_Common");  // one of three
  const engine::SceneObject& mark = *BarOf("Map").Child("Tabs/Gear/New");
  EXPECT_FALSE(mark.ActiveItself()) << "the coins are missing";
  Give({{"coins", 100}});
  EXPECT_TRUE(mark.ActiveItself());
}

// The sign needs two things at once: gear that is worn and too little energy. Taking four units is
// not enough while nothing is worn. The count then reads 0 after one more is taken, and at two
// units the sign goes away.
TEST_F(NewsInTheTabs, CanBeARunWithoutEnergyForTheGear) {
  const engine::SceneObject& sign = *BarOf("Map").Child("Tabs/Gear/Energy/Sign");
  EXPECT_FALSE(sign.ActiveItself()) << "there is enough";
  Give({{"gearEnergy", -4}});
  EXPECT_FALSE(sign.ActiveItself()) << "no gear is worn";
  Wear(0, "Gear_CoinBooster_Common");
  EXPECT_TRUE(sign.ActiveItself());
  Give({{"gearEnergy", -1}});
  EXPECT_EQ(sign.Child("Count")->Find<engine::Label>()->Text(), "0");
  Give({{"gearEnergy", 2}});
  EXPECT_FALSE(sign.ActiveItself());
}

struct MarksOnTabs : Vantor::WholeRun {
  // The answer tells whether the page came in time; the extra second lets it settle before the
  // next click or check.
  bool Opens(ENavigationTab tab, Vantor::UI::ViewId page) {
    Screen().FindInChildren<UI_NavigationBarView>()->TabFromEnum(tab).Button().Click();
    const bool comes = Comes([&] { return Top() == page; });
    Game.Run(1);
    return comes;
  }
  // Reads the bar of the screen on top, so the mark belongs to the page that is open now.
  static bool IsMarked(ENavigationTab tab) {
    return Screen().FindInChildren<UI_NavigationBarView>()->TabFromEnum(tab).Owner().Child("New")->ActiveItself();
  }
};

TEST_F(MarksOnTabs, StayAwayOnceThePlayerHasLeftTheTab) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"coins", 5000}, {"csVeyla", 100}}));
  const std::pair<ENavigationTab, ViewId> tabs[] = {{ENavigationTab::Gear, ViewId::GearMenu},
                                                    {ENavigationTab::Runner, ViewId::CharacterSelection}};
  for (const auto& [tab, page] : tabs) {
    EXPECT_TRUE(IsMarked(tab));
    ASSERT_TRUE(Opens(tab, page));
    ASSERT_TRUE(Opens(ENavigationTab::Map, ViewId::MainHub));
    // The same goods as before, and gear on top, would be reason enough for a mark. It must stay
    // away because the tab has been visited.
    ASSERT_TRUE(Get({{"coins", 5000}, {"csVeyla", 100}}, {{"Gear_CoinBooster_Common", 3}}));
    EXPECT_FALSE(IsMarked(tab));
  }
}

}  // namespace
