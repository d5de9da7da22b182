/*
 * Drives the gear page of a started game as a finger would, and checks afterwards what the player
 * data, the coins and the labels say. GearPage brings the title; its helpers open the page, press
 * objects by their path below it, merge and leave, and run the game long enough for the next press
 * to count. Choosing a piece and wearing it are two steps: a choice reaches Worn() when the player
 * leaves the slot or the page, and this decides the order of steps in the tests.
 */
#include <gtest/gtest.h>

#include <chrono>

#include "engine/input/input.h"
#include "engine/ui/label.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/characters_system.h"
#include "game/gear/screens/ui_view_gear.h"
#include "game/rewards/rewards_popup.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/widgets/choosing_frame.h"
#include "services/local/local_service.h"
#include "startup/started_game.h"

namespace Vantor::GearSystem {
namespace {

using UI::UI_ViewGear;

// The gear page over the title, and a finger on it.
struct GearPage : StartedGame {
  GearPage() {
    TitleComes();
    Game.Run(1);
  }
  // Runs on for 0.8 s after the page is shown, since buttons ignore a press that comes too early.
  // The other helpers look the page up without checking for null, so a test has to assert this
  // result before it uses them.
  bool Opens() {
    Service<UI::UIManager>().LoadView(UI::ViewId::GearMenu);
    const bool opens = Comes([] { return View<UI_ViewGear>() && View<UI_ViewGear>()->Shown(); });
    Game.Run(0.8);
    return opens;
  }
  // False if the button cannot be pressed now.
  bool Press(const std::string& path) { return Press(View<UI_ViewGear>()->Owner().Child(path)); }
  // Null, inactive and disabled buttons give false instead of a failure, so that tests can also
  // expect a press to be impossible. True means that the click was delivered, not that the action
  // behind it succeeded.
  bool Press(SceneObject* button) {
    if (!button || !button->ActiveInScene() || !button->Find<Button>()->IsInteractable()) return false;
    Read(*button);
    button->Find<Button>()->Click();
    Game.Run(0.8);  // buttons ignore hasty presses
    return true;
  }
  // Static, so that the test on the plain StartedGame below can use it too. The page must be open.
  static SceneObject& Bag() {
    return *View<UI_ViewGear>()->Owner().Child("Page/Sheet/Window/Content/GearCardsContainer");
  }
  // Counts the cards from 0. The tests rely on better rarities standing further back: the three
  // common pieces of the start are 0 to 2, and an added Rare one is 3.
  bool PressPiece(int number) { return Press(Bag().Child(number)); }
  // Returns void because the ASSERT macros need that; a failure in here ends only this helper. The
  // merge panel must be open with a piece chosen that can be merged. It is over when the reward
  // has been accepted and the gear page has the focus again, which later presses depend on.
  void Merge() {
    ASSERT_TRUE(Press("MergePanel/Buttons/MergeButton"));
    ASSERT_TRUE(Comes([] {
      auto* const gift = View<Rewards::UI_ViewRewardsPopup>();
      return gift && gift->Owner().Child("AcceptButton")->ActiveInScene();
    }));
    Game.Run(0.5);
    View<Rewards::UI_ViewRewardsPopup>()->Owner().Child("AcceptButton")->Find<Button>()->Click();
    ASSERT_TRUE(Comes([] { return View<UI_ViewGear>()->HasFocus(); }));
    Game.Run(0.5);
  }
  bool Leaves() {
    return Press("Page/Back") && Comes([] { return !View<UI_ViewGear>(); });
  }
  // Ids of what the current runner wears, joined by commas. An empty slot leaves no gap: with only
  // the second one filled the text is just that one id.
  static std::string Worn() {
    return GearHelper::GetAllEquippedGearIdsString(VNTPlayerData::Instance()->GetCurrentRunnerInfo().value());
  }
  static int Coins() { return VNTPlayerData::Instance()->Wallet().Coins(); }
};

TEST_F(GearPage, IsThatOfTheChosenRunnerAlsoIfItOpensFromThePageOfALockedOne) {
  VNTPlayerData::Instance()->SetPreviewedRunnerId("character_ilvessa");
  ASSERT_TRUE(Opens());
  // The preview lasts only while the page opens. Worn() asks for the current runner, so the check
  // at the end fails if the page has put the piece on the previewed one.
  VNTPlayerData::Instance()->SetPreviewedRunnerId("");
  ASSERT_TRUE(PressPiece(0));
  ASSERT_TRUE(Leaves());
  EXPECT_EQ(Worn(), "Gear_CoinBooster_Common");
}

// Tries four ways out of a slot in turn: another slot, another page, the Escape key and the back
// button.
TEST_F(GearPage, SavesTheChoiceHoweverThePlayerLeavesTheSlot) {
  ASSERT_TRUE(Get({}, {{"Gear_OldTotem_Rare", 1}, {"Gear_CoinBooster_Epic", 1}}));
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(PressPiece(0));
  EXPECT_EQ(Worn(), "") << "it is only chosen";
  // Turning to the second slot is what saves the choice made for the first.
  ASSERT_TRUE(Press(View<UI_ViewGear>()->Owner().Child("Page/Sheet/Window/Content/Slots")->Child(1)));
  EXPECT_EQ(Worn(), "Gear_CoinBooster_Common");
  // Number 3 is the Rare totem, behind the three common pieces and before the Epic one.
  ASSERT_TRUE(PressPiece(3));
  Service<UI::UIManager>().SwitchToPage(UI::ViewId::CharacterSelection);
  EXPECT_TRUE(Comes([] { return Worn() == "Gear_CoinBooster_Common,Gear_OldTotem_Rare"; })) << "a tab has led away";

  // Opens the page with a slot already selected, so that a piece worn there counts as chosen from
  // the beginning. The tests on Opens() pass no slot.
  const auto opensAt = [this](int slot) {
    Service<UI::UIManager>().Load<UI_ViewGear>(UI::ViewId::GearMenu,
                                               [=](UI_ViewGear& page) { page.SetInitialSelectedGear(slot); });
    return Comes([] { return View<UI_ViewGear>() && View<UI_ViewGear>()->Shown(); });
  };
  ASSERT_TRUE(opensAt(0));
  Game.Run(0.8);
  ASSERT_TRUE(PressPiece(0));
  PressKey(Key::Escape);
  ASSERT_TRUE(Comes([] { return !View<UI_ViewGear>(); }));
  EXPECT_EQ(Worn(), "Gear_OldTotem_Rare") << "a second press lets go of a piece";
  // The second slot still holds the totem. Leaving without a press must keep it and not save an
  // empty choice.
  ASSERT_TRUE(opensAt(1));
  Game.Run(0.8);
  ASSERT_TRUE(Leaves());
  EXPECT_EQ(Worn(), "Gear_OldTotem_Rare") << "nothing was pressed";
}

TEST_F(GearPage, LeadsFromThreeCommonPursesToAMythicalOneThatIsWorn) {
  ASSERT_TRUE(Opens());
  // Puts the piece on before the first merge, because the label and Worn() are to show that the
  // better piece takes the place of a worn one.
  ASSERT_TRUE(PressPiece(0));
  ASSERT_TRUE(Leaves());
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(PressPiece(0));
  int coins = Coins();
  // Each round merges three pieces into one of the named rarity. No card is pressed in between, so
  // the merged piece has to stay chosen for the next round.
  for (const std::string rarity : {"Uncommon", "Rare", "Epic", "Legendary", "Mythical"}) {
    SCOPED_TRACE(rarity);
    EXPECT_TRUE(Bag().Child(0)->Child("Mergeable")->ActiveInScene());
    ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
    EXPECT_TRUE(
        View<UI_ViewGear>()->Owner().Child("MergePanel/After")->Find<Label>()->Text().ends_with("Veyla wears it."));
    Merge();
    EXPECT_EQ(Worn(), "Gear_CoinBooster_" + rarity);
    EXPECT_LT(Coins(), coins);
    EXPECT_EQ(GearHelper::GetOwnedGear().size(), 1u);
    EXPECT_FALSE(Bag().Child(0)->Child("Mergeable")->ActiveInScene());
    // Two more pieces and the one just merged make the three for the next round. Nothing is added
    // after Mythical, the last rarity.
    if (rarity != "Mythical") ASSERT_TRUE(Get({{"coins", 5000}}, {{"Gear_CoinBooster_" + rarity, 2}}));
    // Read after the gift of 5000, otherwise the next comparison would hold the price against a
    // balance from before it.
    coins = Coins();
  }
}

TEST_F(GearPage, ExplainsWhyNothingCanBeMerged) {
  ASSERT_TRUE(Get({}, {{"Gear_OldTotem_Rare", 1}, {"Gear_OldTotem_Mythical", 1}}));
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton")) << "also without a chosen piece";
  // Expects that merging is impossible, then presses a slot and returns the text of the tooltip,
  // or an empty one if none is shown. The former tooltip has to go first, or its text could pass
  // for the new answer.
  const auto says = [this](const std::string& slot) {
    EXPECT_FALSE(Press("MergePanel/Buttons/MergeButton"));
    engine::ui->Pressed(Vec2(-1));  // hides the former tooltip
    EXPECT_TRUE(Press("MergePanel/Slots/" + slot));
    const SceneObject& tooltip = *View<UI_ViewGear>()->Owner().Child("Tooltip/Shown");
    return tooltip.ActiveInScene() ? tooltip.Child("Place/Bubble/Details/Texts/Description")->Find<Label>()->Text()
                                   : "";
  };
  for (const char* const slot : {"PrimarySlot", "MergeResultSlot"}) EXPECT_EQ(says(slot), "Choose a piece first.");
  // Number 3 is the single Rare totem, which lacks two of its kind; number 4 is the Mythical one,
  // which has no rarity above it.
  ASSERT_TRUE(PressPiece(3));
  for (const char* const slot : {"TertiarySlot", "MergeResultSlot"}) EXPECT_EQ(says(slot), "Not enough of a kind.");
  ASSERT_TRUE(PressPiece(4));
  EXPECT_EQ(says("MergeResultSlot"), "No piece is better than this one.");
}

TEST_F(GearPage, ScrollsToAMergedPiece) {
  ASSERT_TRUE(Get({{"coins", 5000}}, {{"Gear_OldTotem_Common", 60}}));
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(PressPiece(0));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
  Merge();
  // 60 totems and the 3 pieces of the start are 63 cards. A merge makes 61 of them, so the better
  // piece is the last, number 60. Its centre must lie above the info panel, which would otherwise
  // cover it.
  const SceneObject &panel = *View<UI_ViewGear>()->Owner().Child("GearInfoPanel"), &better = *Bag().Child(60);
  EXPECT_GT(UI::PlaceOf(better).Centre().y, UI::PlaceOf(panel).Max.y);
}

TEST_F(StartedGame, ShowsNoGearToAPlayerWithoutAny) {
  // Has to come before the title. The test uses StartedGame itself because the constructor of
  // GearPage would already have brought the title with the usual pieces.
  BeginWith({});
  ASSERT_TRUE(TitleComes());
  Game.Run(1);
  Service<UI::UIManager>().LoadView(UI::ViewId::GearMenu);
  ASSERT_TRUE(Comes([] { return View<UI_ViewGear>() && View<UI_ViewGear>()->Shown(); }));
  EXPECT_FALSE(GearPage::Bag().FindInChildren<Button>()) << "the cards in the page's file are samples";
}

TEST_F(GearPage, TellsWhatIsChosenAndWhetherItIsToBeMerged) {
  ASSERT_TRUE(Get({}, {{"Gear_OldTotem_Epic", 1}}));  // the best piece, so it comes last
  ASSERT_TRUE(Opens());
  auto& page = *View<UI_ViewGear>();
  // Collects the events in one text, so that their order is checked along with their number.
  // Opening and closing the merge panel must not report a new choice.
  std::string told;
  page.OnGearSelectionChanged.Add([&] { told += "another, "; });
  page.OnGearSelectionChangedAndCouldMerge.Add([&] { told += "one of three; "; });
  page.OnGearSelectionChangedAndCannotMerge.Add([&] { told += "alone; "; });
  page.OnMergePanelOpened.Add([&] { told += "opened; "; });
  page.OnMergePanelClosed.Add([&] { told += "closed; "; });
  ASSERT_TRUE(PressPiece(0));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
  ASSERT_TRUE(Press("MergePanel/Buttons/CancelButton"));
  ASSERT_TRUE(PressPiece(3));
  EXPECT_EQ(told, "another, one of three; opened; closed; another, alone; ");
}

TEST_F(GearPage, LeadsToTheLevelsOfTheRunner) {
  ASSERT_TRUE(Opens());
  View<UI_ViewGear>()->UpgradePlayer();
  EXPECT_TRUE(
      Comes([] { return Service<UI::UIManager>().GetViewIdWithFocus() == UI::ViewId::RunnerProgressionPopup; }));
}

TEST_F(GearPage, SaysThatTwoRunnersWillWearTheBetterPiece) {
  // Both runners put on the same kind of piece one after the other. With two wearers the label
  // gives their number, where for a single one it gives the name.
  for (const char* runner : {"character_veyla", "character_veylaBlue"}) {
    VNTPlayerData::Instance()->SetCurrentRunnerId(runner);
    ASSERT_TRUE(Opens());
    ASSERT_TRUE(PressPiece(0));
    ASSERT_TRUE(Leaves());
    EXPECT_EQ(Worn(), "Gear_CoinBooster_Common");
  }
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(PressPiece(0));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
  EXPECT_TRUE(
      View<UI_ViewGear>()->Owner().Child("MergePanel/After")->Find<Label>()->Text().ends_with("2 runners wear it."));
}

TEST_F(GearPage, OfflineItSaysSoAndCostsNothing) {
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(PressPiece(0));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
  LocalService::Running()->SetOnline(false);
  // Closes the popup as well, because the page below is pressed again afterwards.
  const auto saysSo = [this] {
    const bool comes = Comes([] { return View<UI::PlaceholderPopup>(); });
    if (comes) View<UI::PlaceholderPopup>()->ClosePopup(true);
    Game.Run(0.5);
    return comes;
  };
  // The press itself succeeds; it is the merge behind it that fails without a connection.
  ASSERT_TRUE(Press("MergePanel/Buttons/MergeButton"));
  EXPECT_TRUE(saysSo());
  ASSERT_TRUE(Press("MergePanel/Buttons/CancelButton"));
  ASSERT_TRUE(Leaves());
  EXPECT_TRUE(saysSo()) << "the chosen piece is not put on";
  LocalService::Running()->SetOnline(true);
  // Leaves time online for anything still under way, so that the checks show the merge and the
  // choice were dropped and not just delayed.
  Game.Run(2);
  EXPECT_EQ(Worn(), "");
  EXPECT_EQ(Coins(), 100);
  EXPECT_EQ(GearHelper::GetOwnedGear().size(), 3u);
}

TEST_F(GearPage, ShowsWhatAMergeWithoutAnAnswerHasBroughtAndMergesNothingElseBefore) {
  // Makes seven common pieces. Four remain after a merge, enough for another one, so the disabled
  // button further down is due to the unanswered merge and not to a lack of pieces.
  ASSERT_TRUE(Get({{"coins", 1000}}, {{"Gear_CoinBooster_Common", 4}}));
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(PressPiece(0));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
  LocalService::Running()->LoseAnswers = 99;
  ASSERT_TRUE(Press("MergePanel/Buttons/MergeButton"));
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>(); }, 60));
  View<UI::PlaceholderPopup>()->ClosePopup(true);
  Game.Run(0.5);
  EXPECT_FALSE(Press("MergePanel/Buttons/MergeButton"));
  LocalService::Running()->LoseAnswers = 0;
  ASSERT_TRUE(Comes([] { return View<Rewards::UI_ViewRewardsPopup>(); }, 60));
  // 7 - 3 + 1 = 5. A second merge would leave 3.
  EXPECT_EQ(GearHelper::GetOwnedGear().size(), 5u) << "three have become one";
}

TEST_F(GearPage, OpensAtOnceLikeAllPagesWhenThePlayerOwnsEverything) {
  Amounts all;
  // Seven of each kind of gear, and each runner who is not unlocked yet, make the pages as full as
  // they can be for the timing below.
  for (const ItemPtr& kind : Service<InventorySystem>().Catalog()) {
    if (kind->Category() == "gear") all.emplace_back(kind->Id(), 7);
    if (kind->Category() == "character" && !Characters::CharactersSystem::Instance().IsUnlocked(kind->Id()))
      all.emplace_back(kind->Id(), 1);
  }
  ASSERT_TRUE(Get({}, all));
  ASSERT_GT(GearHelper::GetOwnedGear().size(), 300u);
  VNTPlayerData& player = *VNTPlayerData::Instance();
  std::vector<int> talents;
  for (const auto& tier : player.TalentsTable().TalentTierList())
    for (const auto& talent : tier.TalentUpgradesList) talents.push_back(talent.Id);
  player.SetAcquiredTalentsIdsList(std::move(talents));

  using enum UI::ViewId;
  // The gear page comes last, because Bag() is read after the loop.
  for (const UI::ViewId id :
       {CharacterHub, CharacterSelection, RunnerProgressionPopup, TalentTree, AccountLevel, ShopPopup, GearMenu}) {
    Game.Run(1);  // the former picture has faded out
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    Service<UI::UIManager>().LoadView(id);
    // The frames belong to the measured time, so work that a page puts off until its first frames
    // counts too.
    Game.Frames(3);
    const double seconds = std::chrono::duration<double>(Clock::now() - start).count();
    ASSERT_TRUE(Service<UI::UIManager>().GetView(id)) << NameOfEnum(id);
    EXPECT_LT(seconds, 1) << NameOfEnum(id) << ": 0.2 s when nobody else needs the processor";
    std::printf("%s opened in %.3f s\n", std::string(NameOfEnum(id)).c_str(), seconds);
  }
  EXPECT_TRUE(Bag().Child(300));
}

}  // namespace
}  // namespace Vantor::GearSystem
