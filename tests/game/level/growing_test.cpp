/*
 * These tests play the time between two runs through the pages themselves: levels, talents,
 * runners, gear and perk cards. The fixture adds to the whole game a way to wait for a page, to
 * press its buttons by path or name and to unwrap gifts that come in between. Money and experience
 * are granted through the economy, after which a test waits for the page that should follow,
 * presses on and compares labels, layout or the player's data. Since requests and animations take
 * time, a step that depends on an earlier one first waits for it.
 */
#include "engine/data/json_text.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/scroll_view.h"
#include "framework/objects/part_of.h"
#include "game/account/account_level_service.h"
#include "game/characters/characters_system.h"
#include "game/characters/screens/character_hub_view.h"
#include "game/gear/gear_changes.h"
#include "game/gear/gear_helper.h"
#include "game/hub/navigation_bar.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/rewards/rewards_popup.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/things_to_press.h"
#include "game/ui/widgets/ui_tooltip.h"
#include "run/flow/whole_run.h"
#include "services/backend/answers.h"
#include "services/backend/economy_system.h"
#include "services/local/local_service.h"

namespace Vantor {
namespace {

using UI::ViewId;

// A player between two runs who levels up by pressing buttons.
struct Growing : WholeRun {
  // Yields the focused view itself, looked up anew at each call. After a press it may be another
  // page, so a lambda that uses it must be called while the page it expects is on top.
  static UI::UIView& Top() { return *Service<UI::UIManager>().GetView(Service<UI::UIManager>().GetViewIdWithFocus()); }
  // Focus alone is not enough: the wait also lasts until the view has finished showing, so that
  // the next press meets a settled page.
  bool Shows(ViewId id) {
    return Comes([id] { return Service<UI::UIManager>().GetViewIdWithFocus() == id && !Top().IsShowing(); });
  }
  bool RunnerComesWithMoney() {  // the runner's page, with enough for several of his levels
    if (!HubComes()) return false;
    Service<services::EconomySystem>().Grant({{"coins", 6000}, {"csVeyla", 60}});
    Service<UI::UIManager>().LoadView(ViewId::CharacterHub);
    return Shows(ViewId::CharacterHub);
  }
  // The path starts at the focused view and must exist there. The base's method is called by its
  // full name because this one hides it.
  void Press(std::string_view button) {
    Read(*Top().Owner().Child(button));
    WholeRun::Press(Top(), button);
  }
  // Finds its target by name in the scenes instead of by a path in the page, which suits entries
  // of lists and trees. The click goes straight to the first button found in it.
  static void PressNamed(std::string_view name) { scenes->FindByName(name)->FindInChildren<Button>()->Click(); }
  // Unwraps gifts and presses on until the condition holds.
  bool Unwraps(const std::function<bool()>& until) {
    // At each check an open popup gets one click, on its accept button if that is active and
    // otherwise on the popup itself. The condition is asked just when no popup is left, so it may
    // use Top() to look for parts of the page below.
    return Comes([&] {
      if (const auto* const gifts = View<Rewards::UI_ViewRewardsPopup>()) {
        const SceneObject& accept = *gifts->Owner().Child("AcceptButton");
        (accept.ActiveInScene() ? accept : gifts->Owner()).Find<Button>()->Click();
      }
      return !View<Rewards::UI_ViewRewardsPopup>() && until();
    });
  }
  static VNTPlayerData& Player() { return *VNTPlayerData::Instance(); }
  static int LevelOf(const std::string& runner) {
    const auto* const owned = Characters::CharactersSystem::Instance().OwnedRunners().Find(runner);
    // Zero means that the player does not own the runner, which keeps him apart from one at level
    // 1.
    return owned ? owned->Level() : 0;
  }
};

TEST_F(Growing, LevelsTalentsAndRunnersAreThereInTheNextRunAndAfterARestart) {
  ASSERT_TRUE(HubComes());
  // 60 experience is the exact price of level 2. The coins and shards are meant for the talent,
  // the invitation and the upgrade further down.
  Service<services::EconomySystem>().Grant({{"xp", 60}, {"coins", 6000}, {"csDunric", 10}});
  ASSERT_TRUE(Shows(ViewId::LevelUp));
  Press("ContinueButton");  // in haste
  Press("ContinueButton");
  ASSERT_TRUE(Unwraps([] { return Service<AccountLevel::AccountLevelService>().PlayerLevel() == 2; }));
  ASSERT_TRUE(Comes([] { return Top().Owner().Child("Page/Back")->Find<Button>()->Interactable(); }));
  // Labels called "Name" that are active are collected from the whole page. The count of 7 proves
  // that just one level shows its gifts by name, and the three names show which level that is.
  std::vector<std::string> announced;
  for (const auto* const text : Top().Owner().FindAllInChildren<Label>())
    if (text->Owner().Name() == "Name" && text->Owner().ActiveInScene()) announced.push_back(text->Text());
  EXPECT_THAT(announced, testing::IsSupersetOf({"Pets", "Valley Chest", "Lanternfly"})) << "of level 3";
  EXPECT_EQ(announced.size(), 7) << "other levels show no names below their gifts";

  Press("Foot/Row/TalentsButton");
  ASSERT_TRUE(Shows(ViewId::TalentTree));
  PressNamed("Reward_CoinHunter");
  ASSERT_TRUE(Shows(ViewId::TalentPopup));
  EXPECT_EQ(Top().Owner().Child("Popup/TxtAttributes")->Find<Label>()->Text(), "Coins  + 8%");
  // This talent is looked at and closed without buying, so the purchase below starts again from
  // the tree.
  Press("Popup/Buttons/BtnClose");
  ASSERT_TRUE(Shows(ViewId::TalentTree));
  PressNamed("Score_Multiplier");
  ASSERT_TRUE(Shows(ViewId::TalentPopup));
  // Read just before the purchase, because the unwrapped gifts may have changed the purse since
  // the grant. The price is then seen as a difference of 250.
  const int coins = Player().Wallet().Coins();
  Press("Popup/Buttons/BtnBuy");
  ASSERT_TRUE(Comes([] { return Player().HasTalent(2); }));
  EXPECT_EQ(Player().Wallet().Coins(), coins - 250);
  ASSERT_TRUE(Shows(ViewId::TalentTree));
  Press("Page/Back");
  ASSERT_TRUE(Shows(ViewId::AccountLevel));
  Press("Page/Back");
  ASSERT_TRUE(Shows(ViewId::MainHub));

  Top().Owner().FindInChildren<UI::UI_NavigationBarView>()->TabFromEnum(UI::ENavigationTab::Runner).Button().Click();
  ASSERT_TRUE(Shows(ViewId::CharacterSelection));
  PressNamed("character_veyla");
  ASSERT_TRUE(Shows(ViewId::CharacterHub));
  Press("Runner/SelectButton/Button");
  ASSERT_TRUE(Shows(ViewId::CharacterSelection));
  const std::string dunric = "character_dunric";
  EXPECT_TRUE(IsKnownToLessons("CharacterSlot_Active"));
  EXPECT_TRUE(IsKnownToLessons("CharacterSlot_" + dunric));
  PressNamed(dunric);
  ASSERT_TRUE(Shows(ViewId::CharacterHub));
  EXPECT_EQ(Player().SelectedRunnerId(), "character_veyla") << "one may look at who is not there";
  using GearSystem::GearHelper;
  // Returns a copy of the owned runner. The runner must be owned already, since the result of the
  // search is dereferenced at once.
  const auto runner = [](const std::string& id) {
    return *Characters::CharactersSystem::Instance().OwnedRunners().Find(id);
  };
  const ItemPtr gear = GearHelper::GetOwnedGear().at(0);
  // Veyla has to wear the gear before Dunric is invited, since he is expected to take over what
  // the runner before him wears.
  const Task<> worn = GearHelper::SetEquippedGear(runner("character_veyla"), 1, gear);
  ASSERT_TRUE(Comes([&] { return worn.Done(); }));
  Press("Runner/Panel/Buttons/InviteButton");
  ASSERT_TRUE(Unwraps([&] { return Player().SelectedRunnerId() == dunric; }));
  EXPECT_TRUE(Comes([&] { return GearHelper::GetAllEquippedGearIdsString(runner(dunric)) == gear->Id(); }))
      << "like the runner before him";
  EXPECT_EQ(LevelOf(dunric), 1);
  // Three presses come without a frame run by the test between them, and a fourth follows while
  // the panel for the earned trait is open. Together they may raise the runner by one level, from
  // 1 to 2.
  for (int presses = 0; presses < 3; ++presses) Press("Runner/Panel/Buttons/UpgradeButton");
  ASSERT_TRUE(Comes([] { return Top().Owner().Child("EarnedTraitPanel")->ActiveInScene(); }));
  Press("Runner/Panel/Buttons/UpgradeButton");
  Game.Run(0.5);
  Press("EarnedTraitPanel/CloseButton");
  Game.Run(2);
  EXPECT_EQ(LevelOf(dunric), 2) << "once, however often the button is pressed";
  Press("Runner/BackButton");
  ASSERT_TRUE(Shows(ViewId::CharacterSelection)) << "the list in which the player has chosen";
  Press("Page/Back");
  ASSERT_TRUE(Shows(ViewId::MainHub));

  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  // The multiplier of 2 shows that the talent bought on the page counts in the run.
  EXPECT_EQ(static_cast<int>(Runner().GetScoreMultiplier()), 2) << "the talent";
  EXPECT_EQ(Runner().PawnHealth().MaxHitPoints(), 3);

  // After the restart nothing is granted or bought again, so what is compared below must have been
  // stored. Player() and the other helpers look up their objects at each call and therefore reach
  // those of the new game.
  Game.Restart();
  SetUp();
  EXPECT_EQ(Player().SelectedRunnerId(), dunric);
  EXPECT_EQ(LevelOf(dunric), 2);
  EXPECT_TRUE(Player().HasTalent(2));
  EXPECT_EQ(Service<AccountLevel::AccountLevelService>().PlayerLevel(), 2);
}

TEST_F(Growing, ARunnerFromAChestWearsWhatTheOneBeforeHimWore) {
  using GearSystem::GearHelper;
  const auto runner = [](const std::string& id) {
    return *Characters::CharactersSystem::Instance().OwnedRunners().Find(id);
  };
  // Opens the list of runners, presses the one with this name and waits for his page. It returns
  // false if either page fails to come, for the caller to assert.
  const auto chooses = [&](const std::string& id) {
    Service<UI::UIManager>().LoadView(ViewId::CharacterSelection);
    if (!Shows(ViewId::CharacterSelection)) return false;
    PressNamed(id);
    return Shows(ViewId::CharacterHub);
  };
  const auto wears = [&](const std::string& id) { return GearHelper::GetAllEquippedGearIdsString(runner(id)); };
  ASSERT_TRUE(HubComes());
  const std::string veyla = "character_veyla", dunric = "character_dunric";
  // The runner is granted straight to the inventory, so he joins without the invite button and has
  // not been chosen yet.
  const auto won = Service<InventorySystem>().Grant({{dunric, 1}});
  ASSERT_TRUE(Comes([&] { return won.Done(); }));
  const ItemPtr gear = GearHelper::GetOwnedGear().at(0);
  const Task<> worn = GearHelper::SetEquippedGear(runner(veyla), 0, gear);
  ASSERT_TRUE(Comes([&] { return worn.Done(); }));
  ASSERT_TRUE(chooses(dunric));
  // Choosing him for the first time brings the gear over. This takes a while, hence the wait
  // instead of a single comparison.
  EXPECT_TRUE(Comes([&] { return wears(dunric) == gear->Id(); }));

  // A null item empties the place. Leaving for Veyla and coming back then gives the game a second
  // occasion to hand the gear down, which it must not use.
  const Task<> undressed = GearHelper::SetEquippedGear(runner(dunric), 0, nullptr);
  ASSERT_TRUE(Comes([&] { return undressed.Done(); }));
  ASSERT_TRUE(chooses(veyla));
  ASSERT_TRUE(chooses(dunric));
  // That something does not happen cannot be waited for, so half a second is given in which gear
  // could still arrive.
  Game.Run(0.5);
  EXPECT_EQ(wears(dunric), "") << "the player has taken it off";

  const std::string mad = "character_mad";
  const auto second = Service<InventorySystem>().Grant({{mad, 1}, {"Gear_SpringBoots_Common", 1}});
  ASSERT_TRUE(Comes([&] { return second.Done(); }));
  const ItemPtr other = GearHelper::GetOwnedGear().back();
  // The change goes to the backend directly and under a foreign request id, past GearHelper, as if
  // sent from elsewhere. It stores the gear under its InstanceId, while the comparison below uses
  // its Id.
  const Change dressed{.Updates = {{runner(mad).Item()->InstanceId(),
                                    {.Strings = {{GearSystem::GearPlace::KeyOf(0), other->InstanceId()}}}}},
                       .RequestId = "another device"};
  const auto byOther = Service<NakamaSystem>().Ask("change", ToJson(dressed));
  ASSERT_TRUE(Comes([&] { return byOther.Done(); }));
  ASSERT_TRUE(chooses(veyla));
  ASSERT_TRUE(chooses(mad));
  // The other gear must win over what Veyla wears. If both had the same Id, this could not tell
  // the two outcomes apart.
  EXPECT_TRUE(Comes([&] { return wears(mad) == other->Id(); })) << "another device has dressed him";
}

TEST_F(Growing, WhatIsMissingForARunnerCoversNoWordsOfHisPage) {
  ASSERT_TRUE(HubComes());
  Service<UI::UIManager>().LoadView(ViewId::CharacterSelection);
  ASSERT_TRUE(Shows(ViewId::CharacterSelection));
  PressNamed("character_first");
  ASSERT_TRUE(Shows(ViewId::CharacterHub));
  // Nothing has been granted for this runner, so the press is expected to open a bubble that tells
  // what is missing.
  Press("Runner/Panel/Buttons/InviteButton");
  Game.Run(0.5);
  const SceneObject& bubble = *Top().Owner().Child("Tooltip/Shown/Place/Bubble");
  ASSERT_TRUE(bubble.ActiveInScene());
  // Each label found on the runner's part of the page is compared with the bubble, and a failure
  // names the text that was covered.
  for (const auto* const text : Top().Owner().Child("Runner")->FindAllInChildren<Label>())
    EXPECT_FALSE(UI::PlaceOf(bubble).Overlaps(UI::PlaceOf(text->Owner()))) << text->Text();
}

TEST_F(Growing, TheHubRemindsOfTalentsAgainAtEachNewLevel) {
  ASSERT_TRUE(HubComes());
  // Looks for the mark in the focused view, so the hub must be on top when this is called.
  const auto reminds = [] { return Top().Owner().Child("Level/CallToAction")->ActiveInScene(); };
  const auto returns = [&] {
    // The back button stays locked for a while after new levels. A press before it is usable would
    // not lead home.
    if (!Comes([] { return Top().Owner().Child("Page/Back")->Find<Button>()->Interactable(); })) return false;
    Press("Page/Back");
    return Shows(ViewId::MainHub);
  };
  // Takes the player through one level from grant to hub. The experience must suffice for exactly
  // the given level, and the 1000 coins make a talent affordable, without which there would be no
  // mark.
  const auto rise = [&](std::int64_t experience, int level) {
    Service<services::EconomySystem>().Grant({{"xp", experience}, {"coins", 1000}});
    if (!Shows(ViewId::LevelUp)) return false;
    Game.Run(1);
    // One press is enough here because the page had a second to settle; tests that press at once
    // need two.
    Press("ContinueButton");
    return Unwraps([&] { return Service<AccountLevel::AccountLevelService>().PlayerLevel() == level; }) && returns();
  };
  Player().TotalRuns = 2;  // after the first run there are other marks
  ASSERT_TRUE(rise(60, 2));
  EXPECT_TRUE(reminds());
  Press("Level");
  ASSERT_TRUE(Shows(ViewId::AccountLevel));
  ASSERT_TRUE(returns());
  // The visit to the page has put the mark out, although no talent was bought and the coins are
  // still there. The next level, for 70 more, lights it again.
  EXPECT_FALSE(reminds());
  ASSERT_TRUE(rise(70, 3));
  EXPECT_TRUE(reminds());
}

TEST_F(Growing, TheHubRemindsOfATalentAsSoonAsItsCoinsAreThere) {
  ASSERT_TRUE(HubComes());
  const auto reminds = [] { return Top().Owner().Child("Level/CallToAction")->ActiveInScene(); };
  Player().TotalRuns = 2;
  // One coin changes the purse without making a talent affordable. The check thus shows that a
  // change alone does not light the mark.
  Service<services::EconomySystem>().Grant({{"coins", 1}});
  Game.Run(1);
  EXPECT_FALSE(reminds());
  Service<services::EconomySystem>().Grant({{"coins", 1000}});
  // The hub stays open during the grant, so the mark has to follow the purse without the page
  // being loaded again.
  EXPECT_TRUE(Comes(reminds));
}

TEST_F(Growing, OnePageNamesWhatAllNewLevelsBringExceptGiftsThatAreUnwrappedLater) {
  ASSERT_TRUE(HubComes());
  // Joins the page into one line: the number of the level, the name of each entry and after a
  // colon the text of the button. One comparison then covers content and order.
  const auto announced = [] {
    std::string all = Top().Owner().Child("New/Number")->Find<Label>()->Text();
    Top().Owner().Child("Rewards/RewardsContainer/Rewards")->EachChild([&](const SceneObject& gift) {
      all += ", " + gift.Child("Name")->Find<Label>()->Text();
    });
    return all + ": " + Top().Owner().Child("ContinueButton/Text")->Find<Label>()->Text();
  };
  // The second step pays for levels 3 and 4 at once, 70 and 90. The page is expected to come once,
  // with the number 4 and what both levels open, and its button no longer speaks of gifts because
  // theirs are unwrapped later.
  const std::pair<std::int64_t, const char*> steps[] = {
      {60, "2, Quests<br>now open, Coins, Energy, Veyla's Shards: Take the gifts"},
      {70 + 90, "4, Pets<br>now open, Shop<br>now open: Continue"}};
  for (const auto& [experience, expected] : steps) {
    Service<services::EconomySystem>().Grant({{"xp", experience}});
    ASSERT_TRUE(Shows(ViewId::LevelUp));
    Press("ContinueButton");  // in haste
    // Five seconds show that the hasty press has not left the page, neither at once nor later.
    Game.Run(5);
    ASSERT_EQ(Service<UI::UIManager>().GetViewIdWithFocus(), ViewId::LevelUp);
    EXPECT_EQ(announced(), expected);
    const SceneObject& panel = *Top().Owner().Child("Rewards");
    const int gifts = panel.Child("RewardsContainer/Rewards")->ChildCount();
    // The limit grows with the entries: four of them must take less than 960, two less than 480.
    EXPECT_LT(UI::PlaceOf(panel).Size().x, gifts * 240) << "the panel looks empty beside few gifts";
    EXPECT_EQ(Top().Owner().Child("New/Number")->LocalScale(), Vec3(1)) << "a larger number covers the page";
    Press("ContinueButton");
    ASSERT_TRUE(Shows(ViewId::AccountLevel));
    // The condition looks for the back button through Top(), which works because Unwraps asks it
    // just when no popup covers the page.
    ASSERT_TRUE(Unwraps([] { return Top().Owner().Child("Page/Back")->Find<Button>()->Interactable(); }));
    Press("Page/Back");
    ASSERT_TRUE(Shows(ViewId::MainHub));
  }
}

TEST_F(Growing, EachNewLevelShowsItsOwnGiftsTheLowestFirst) {
  ASSERT_TRUE(HubComes());
  const auto level = [] { return Service<AccountLevel::AccountLevelService>().PlayerLevel(); };
  // The sum of 220 pays for levels 2, 3 and 4 at once, so three sets of gifts are waiting.
  Service<services::EconomySystem>().Grant({{"xp", 60 + 70 + 90}});
  ASSERT_TRUE(Shows(ViewId::LevelUp));
  // Claims the gifts of level 2 at the backend with the player's own token, past the game's level
  // service. It must be done before the presses below, so that the game finds them taken when it
  // asks for them itself.
  const services::Json claim = {
      {"request", "elsewhere"}, {"ids", {"level_02"}}, {"progress", services::Json::object()}};
  const auto taken = services::LocalService::Running()->Ask("claimAchievements", claim,
                                                            Service<services::NakamaSystem>().Session()->AuthToken);
  ASSERT_TRUE(Comes([&] { return taken.Done(); }));
  Press("ContinueButton");
  Press("ContinueButton");
  ASSERT_TRUE(Shows(ViewId::RewardsPopup)) << "what another device has taken holds up nothing";
  Game.Run(1);
  // Level 2 is passed over and the popup already belongs to level 3, while level 4 still waits.
  EXPECT_EQ(level(), 3);
  // The popup has the focus now, so the page beneath is fetched by its id instead of through
  // Top().
  const UI::UIView& levels = *Service<UI::UIManager>().GetView(ViewId::AccountLevel);
  const auto canLeave = [&] { return levels.Owner().Child("Page/Back")->Find<Button>()->Interactable(); };
  // The way back stays closed between two sets of gifts and opens when those of level 4 are
  // unwrapped too.
  EXPECT_FALSE(canLeave());
  EXPECT_TRUE(Unwraps([&] { return level() == 4; }));
  EXPECT_TRUE(Unwraps(canLeave));
}

TEST_F(Growing, EnterBuysNoLevelBehindThePerkCards) {
  ASSERT_TRUE(RunnerComesWithMoney());
  const auto pressEnter = [this] {
    PressKey(Key::Enter);
    Game.Run(1);
  };
  Press("Runner/PerkCardsButton/Button");
  Game.Frames(1);  // the cards are laid out
  pressEnter();
  // The money for an upgrade is there, so a level still at 1 means that Enter did not reach the
  // button behind the cards.
  EXPECT_EQ(LevelOf("character_veyla"), 1);
}

TEST_F(Growing, ACardShowsThatTheShardsSufficeAndTakesTurnsWithBothPrices) {
  ASSERT_TRUE(HubComes());
  // Four shards are enough for the next level while the coins are not, as the assertion below
  // makes sure. The arrow therefore depends on the shards alone.
  Service<services::EconomySystem>().Grant({{"csVeyla", 4}});
  Service<UI::UIManager>().LoadView(ViewId::CharacterSelection);
  ASSERT_TRUE(Shows(ViewId::CharacterSelection));
  ASSERT_LT(Player().Wallet().Coins(), 150) << "too little for the level";
  const SceneObject& card = *scenes->FindByName("character_veyla");
  EXPECT_TRUE(card.Child("Arrow")->ActiveInScene());
  const auto isSeen = [&card](std::string_view price) {
    // A price in the middle of fading counts as not seen, so two prices can't both pass while one
    // replaces the other.
    return card.Child(price)->Find<CanvasGroup>()->Alpha() > 0.9f;
  };
  Game.Run(1);
  EXPECT_TRUE(isSeen("Progress/GoldCost"));
  // After one second the coins are shown, and after four the shards have taken their turn.
  Game.Run(3);
  EXPECT_TRUE(isSeen("Progress/ShardsCost"));
  EXPECT_FALSE(isSeen("Progress/GoldCost"));
}

TEST_F(Growing, WhatANewLevelChangesIsWrittenWhenItsPictureLands) {
  ASSERT_TRUE(RunnerComesWithMoney());
  const auto textOf = [](std::string_view part) { return Top().Owner().Child(part)->Find<Label>()->Text(); };
  const auto cards = [&] { return std::stoi(textOf("Runner/PerkCardsButton/Button/PerkCardsAmount/Text")); };
  const auto level = [&] { return textOf("Runner/CharacterInfoWidget/Facts/LevelText/Text"); };
  // Gives the price on the button, or an empty text while the button cannot be used, so one value
  // tells both.
  const auto button = [&] {
    const bool isUsable = Top().Owner().Child("Runner/Panel/Buttons/UpgradeButton")->Find<Button>()->Interactable();
    return isUsable ? textOf("Runner/Panel/Buttons/UpgradeButton/Cost/Text") : "";
  };
  const int before = cards();
  // Price and count are read before the upgrade, because afterwards the page shows those of the
  // next level.
  const std::string price = button();
  Press("Runner/Panel/Buttons/UpgradeButton");
  ASSERT_TRUE(Comes([] { return Top().Owner().Child("EarnedTraitPanel")->ActiveInScene(); }));
  EXPECT_TRUE(Top().Owner().Child("EarnedTraitPanel/Card")->ActiveInScene()) << "the new perk";
  Press("EarnedTraitPanel/CloseButton");
  // The following steps sample one animation after the panel is closed. At 0.2 seconds nothing has
  // changed and the button is locked; at 0.6 the card is counted and the new price stands there,
  // but the level is still the old one; at 1.2 the level is written too.
  Game.Run(0.2);
  EXPECT_EQ(cards(), before);
  EXPECT_EQ(button(), "") << "a second tap on \"Continue\" buys nothing";
  Game.Run(0.4);
  EXPECT_EQ(cards(), before + 1);
  EXPECT_THAT(button(), testing::AllOf(testing::Ne(""), testing::Ne(price)));
  EXPECT_EQ(level(), "Level 1");
  Game.Run(0.6);
  EXPECT_EQ(level(), "Level 2");
}

TEST_F(Growing, AnotherPageMayOpenWhileWhatARunnerHasLearntFliesToItsPlace) {
  ASSERT_TRUE(RunnerComesWithMoney());
  Game.Run(1);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return LevelOf("character_veyla") == 2; }));
  Game.Run(2);
  // The first Enter has bought the level, and this one leads on from what it brought. The other
  // page is then opened 0.2 seconds later, in the middle of the flight.
  PressKey(Key::Enter);
  Game.Run(0.2);
  Service<UI::UIManager>().LoadView(ViewId::GearMenu);
  // Two seconds give the flight time to end while its page is no longer on top.
  Game.Run(2);
  EXPECT_TRUE(Shows(ViewId::GearMenu));
}

TEST_F(Growing, EnterLeadsOnFromNewGiftsAndLearnsTalentsOnlyWhenAsked) {
  ASSERT_TRUE(HubComes());
  Service<services::EconomySystem>().Grant({{"xp", 60}, {"coins", 300}});
  // Asks the condition before each press, so no further Enter is sent once it holds; one more
  // could already act on the next page. After 12 presses it gives up.
  const auto pressesEnterUntil = [this](const std::function<bool()>& until) {
    for (int presses = 0; presses < 12 && !until(); ++presses) {
      PressKey(Key::Enter);
      Game.Run(1.5);
    }
    return until();
  };
  const auto isHome = [] { return Service<UI::UIManager>().GetViewIdWithFocus() == ViewId::MainHub; };
  ASSERT_TRUE(Shows(ViewId::LevelUp));
  ASSERT_TRUE(pressesEnterUntil(isHome));
  // The coins would pay for a talent, and still the presses that led home have learnt none. Once
  // the player opens the page of levels himself, the same key does learn one.
  EXPECT_FALSE(Player().HasTalent(1));

  Press("Level");
  ASSERT_TRUE(Shows(ViewId::AccountLevel));
  EXPECT_TRUE(pressesEnterUntil([] { return Player().HasTalent(1); }));
}

TEST_F(Growing, TouchedHeartsSayWithWhichLevelTheNextOneComes) {
  ASSERT_TRUE(HubComes());
  const auto granted = Service<services::InventorySystem>().Grant({{"character_corvanth", 1}});
  ASSERT_TRUE(Comes([&] { return granted.Done(); }));
  Service<UI::UIManager>().LoadView(ViewId::CharacterSelection);
  ASSERT_TRUE(Shows(ViewId::CharacterSelection));
  PressNamed("character_corvanth");
  ASSERT_TRUE(Shows(ViewId::CharacterHub));
  Press("Runner/CharacterInfoWidget/Facts/HeartsContainer");
  // The last label of the tooltip is taken as its text, both for the words and for their place.
  const auto words = Top().Owner().Child("Tooltip")->FindAllInChildren<Label>();
  EXPECT_THAT(words.back()->Text(), testing::HasSubstr("Level 9"));
  Game.Run(0.5);
  const engine::Rect trait = UI::PlaceOf(*Top().Owner().Child("Runner/CharacterInfoWidget/Trait"));
  EXPECT_LE(UI::PlaceOf(words.back()->Owner()).Max.y, trait.Min.y) << "the words cover the runner's trait";
}

TEST_F(Growing, ThePerkCardsOfTheRunnerStandWhereHisPageDoes) {
  // The wide window is set before the hub comes, so the pages are laid out for it from the start.
  // In it the page begins to the right of the left edge.
  engine::renderer->SetSize(1280, 720);
  ASSERT_TRUE(HubComes());
  Service<UI::UIManager>().LoadView(ViewId::CharacterHub);
  ASSERT_TRUE(Shows(ViewId::CharacterHub));
  Press("Runner/PerkCardsButton/Button");
  Game.Run(1);
  const auto corners = [](const SceneObject& part) { return part.Find<RectTransform>()->WorldCorners(); };
  const auto page = corners(Top().Owner());
  EXPECT_GT(page[0].x, 0) << "beside the scene";
  const auto cards = Top().Owner().FindAllInChildren<PerkChoice::PerkOptionWidget>();
  ASSERT_FALSE(cards.empty());
  for (const auto* const card : cards) {
    // Corner 0 gives the left edge and corner 2 the right one, so each card must lie within the
    // width of the page.
    EXPECT_GE(corners(card->Owner())[0].x, page[0].x);
    EXPECT_LE(corners(card->Owner())[2].x, page[2].x);
  }
  EXPECT_FALSE(Top().Owner().Child("Runner")->ActiveInScene());
  // Position 0 is the end of the list. There the last card must stand above the upper edge of the
  // navigation bar, read from its corner 1.
  Top().Owner().Child("PerkCards")->FindInChildren<ScrollView>()->SetVerticalPosition(0);
  Game.Run(0.5);
  EXPECT_GE(corners(cards.back()->Owner())[0].y, corners(*Top().Owner().Child("NavigationBar"))[1].y) << "cut off";
  Press("PerkCards/Back");
  EXPECT_TRUE(Top().Owner().Child("Runner")->ActiveInScene());
}

TEST_F(Growing, ThePageOfTheRunnerCountsPerkCardsThatWereWonAndThoseForWornGear) {
  ASSERT_TRUE(HubComes());
  // Loads the page anew for each count and leaves it again, so the number is not one written
  // earlier. It uses EXPECT because ASSERT returns without a value, which a lambda that returns a
  // number does not allow.
  const auto countCards = [this] {
    Service<UI::UIManager>().LoadView(ViewId::CharacterHub);
    EXPECT_TRUE(Shows(ViewId::CharacterHub));
    const std::string amount =
        Top().Owner().Child("Runner/PerkCardsButton/Button/PerkCardsAmount/Text")->Find<Label>()->Text();
    Press("Runner/BackButton");
    EXPECT_TRUE(Shows(ViewId::CharacterSelection));
    return std::stoi(amount);
  };
  const int before = countCards();
  const auto won = Service<services::InventorySystem>().Grant({{"Perk_FriendlyFace", 1}});
  ASSERT_TRUE(Comes([&] { return won.Done(); }));
  EXPECT_EQ(countCards(), before + 1);
  const auto boots = Service<services::InventorySystem>().Grant({{"Gear_SpringBoots_Common", 1}});
  ASSERT_TRUE(Comes([&] { return boots.Done(); }));
  using GearSystem::GearHelper;
  const auto gear = GearHelper::GetOwnedGear();
  // Searches by Id through a projection, since the player may own other gear and its order is not
  // relied on.
  const auto pair = std::ranges::find(gear, "Gear_SpringBoots_Common", &services::IInventoryItem::Id);
  ASSERT_NE(pair, gear.end());
  const auto worn = GearHelper::SetEquippedGear(*Player().GetCurrentRunnerInfo(), 0, *pair);
  ASSERT_TRUE(Comes([&] { return worn.Done(); }));
  // One card was won and one comes with the boots, which count once they are worn.
  EXPECT_EQ(countCards(), before + 2) << "a card for the boots";
}

TEST_F(Growing, ASkillShowsWhichOfItsLevelsAreLocked) {
  ASSERT_TRUE(HubComes());
  // The skills are replaced before the page is loaded, as it is built from them. The active skill
  // and "Light Feet" are to be shown; "Hidden" is not marked for display, which leaves two
  // entries.
  OverwriteFromJson(R"({"Runners": [{"ID": "character_veyla", "BodyTemplate": "animation/runner/body",
    "ActiveAbility": {"Name": "Whistle", "AbilityLevels": [{"Level": 2}]},
    "MilestoneAbilities": [
      {"Name": "Light Feet", "DisplayAsMilestone": true, "AbilityLevels": [{"Level": 1}, {"Level": 3}, {"Level": 5}]},
      {"Name": "Hidden"}
    ]}]})",
                    *assets->Find<Characters::CharactersAssets>("account/runners"));
  Service<UI::UIManager>().LoadView(ViewId::CharacterHub);  // of a runner at level 1
  ASSERT_TRUE(Shows(ViewId::CharacterHub));
  const SceneObject& skills = *Top().Owner().Child("Runner/Skills");
  ASSERT_EQ(skills.ChildCount(), 2);
  PartOf<Button>(*skills.Child(0)).Click();
  ASSERT_TRUE(Shows(ViewId::RunnerSkillActivePopup));
  Press("Popup/BtnClose");
  ASSERT_TRUE(Shows(ViewId::CharacterHub));
  PartOf<Button>(*skills.Child(1)).Click();
  ASSERT_TRUE(Shows(ViewId::RunnerSkillPassivePopup));
  const SceneObject& popup = *Top().Owner().Child("Popup");
  EXPECT_FALSE(popup.Child("IconLock")->ActiveItself());
  std::vector<bool> locked;
  popup.Child("SkillLevels")->EachChild([&](SceneObject& row) {
    locked.push_back(row.Child("IconLock")->ActiveItself());
  });
  // The runner is at level 1, so of the steps at 1, 3 and 5 the first is open and the other two
  // are locked.
  EXPECT_EQ(locked, (std::vector{false, true, true}));
  Press("Popup/BtnClose");
  EXPECT_TRUE(Shows(ViewId::CharacterHub));
}

}  // namespace
}  // namespace Vantor
