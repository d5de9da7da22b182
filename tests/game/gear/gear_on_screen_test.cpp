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
  bool Opens() {
    Service<UI::UIManager>().LoadView(UI::ViewId::GearMenu);
    const bool opens = Comes([] { return View<UI_ViewGear>() && View<UI_ViewGear>()->Shown(); });
    Game.Run(0.8);
    return opens;
  }
  // False if the button cannot be pressed now.
  bool Press(const std::string& path) { return Press(View<UI_ViewGear>()->Owner().Child(path)); }
  bool Press(SceneObject* button) {
    if (!button || !button->ActiveInScene() || !button->Find<Button>()->IsInteractable()) return false;
    Read(*button);
    button->Find<Button>()->Click();
    Game.Run(0.8);  // buttons ignore hasty presses
    return true;
  }
  static SceneObject& Bag() {
    return *View<UI_ViewGear>()->Owner().Child("Page/Sheet/Window/Content/GearCardsContainer");
  }
  bool PressPiece(int number) { return Press(Bag().Child(number)); }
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
  static std::string Worn() {
    return GearHelper::GetAllEquippedGearIdsString(VNTPlayerData::Instance()->GetCurrentRunnerInfo().value());
  }
  static int Coins() { return VNTPlayerData::Instance()->Wallet().Coins(); }
};

TEST_F(GearPage, IsThatOfTheChosenRunnerAlsoIfItOpensFromThePageOfALockedOne) {
  VNTPlayerData::Instance()->SetPreviewedRunnerId("character_ilvessa");
  ASSERT_TRUE(Opens());
  VNTPlayerData::Instance()->SetPreviewedRunnerId("");
  EXPECT_TRUE(Press("GearInfoPanel/Buttons/WearButton"));
  EXPECT_EQ(Worn(), "Gear_CoinBooster_Common");
}

TEST_F(GearPage, LeadsFromThreeCommonPursesToAMythicalOneThatIsWorn) {
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/WearButton")) << "the first piece is chosen already";
  EXPECT_EQ(Worn(), "Gear_CoinBooster_Common");
  int coins = Coins();
  for (const std::string rarity : {"Uncommon", "Rare", "Epic", "Legendary", "Mythical"}) {
    SCOPED_TRACE(rarity);
    EXPECT_TRUE(Bag().Child(0)->Child("Mergeable")->ActiveInScene());
    ASSERT_TRUE(PressPiece(0));
    ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
    EXPECT_TRUE(
        View<UI_ViewGear>()->Owner().Child("MergePanel/After")->Find<Label>()->Text().ends_with("Veyla wears it."));
    Merge();
    EXPECT_EQ(Worn(), "Gear_CoinBooster_" + rarity);
    EXPECT_LT(Coins(), coins);
    EXPECT_EQ(GearHelper::GetOwnedGear().size(), 1u);
    EXPECT_FALSE(Bag().Child(0)->Child("Mergeable")->ActiveInScene());
    if (rarity != "Mythical") ASSERT_TRUE(Get({{"coins", 5000}}, {{"Gear_CoinBooster_" + rarity, 2}}));
    coins = Coins();
  }
  ASSERT_TRUE(PressPiece(0));
  EXPECT_FALSE(Press("GearInfoPanel/Buttons/FusionButton")) << "nothing is better";
}

TEST_F(GearPage, ScrollsUpToAMergedPiece) {
  constexpr int Pieces = 60;
  ASSERT_TRUE(Get({{"coins", 5000}}, {{"Gear_OldTotem_Common", Pieces}}));
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(PressPiece(Pieces - 1));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
  Merge();
  const SceneObject& window = *View<UI_ViewGear>()->Owner().Child("Page/Sheet/Window");
  EXPECT_LT(UI::PlaceOf(*Bag().Child(0)).Centre().y, UI::PlaceOf(window).Max.y);
}

TEST_F(StartedGame, ShowsNoGearToAPlayerWithoutAny) {
  BeginWith({});
  ASSERT_TRUE(TitleComes());
  Game.Run(1);
  Service<UI::UIManager>().LoadView(UI::ViewId::GearMenu);
  ASSERT_TRUE(Comes([] { return View<UI_ViewGear>() && View<UI_ViewGear>()->Shown(); }));
  EXPECT_FALSE(GearPage::Bag().FindInChildren<Button>()) << "the cards in the page's file are samples";
}

TEST_F(GearPage, TellsWhatIsChosenAndWhetherItIsToBeMerged) {
  ASSERT_TRUE(Get({}, {{"Gear_OldTotem_Epic", 1}}));  // the best piece, so it comes first
  ASSERT_TRUE(Opens());
  auto& page = *View<UI_ViewGear>();
  std::string told;
  page.OnGearSelectionChanged.Add([&] { told += "another, "; });
  page.OnGearSelectionChangedAndCouldMerge.Add([&] { told += "one of three; "; });
  page.OnGearSelectionChangedAndCannotMerge.Add([&] { told += "alone; "; });
  page.OnMergePanelOpened.Add([&] { told += "opened; "; });
  page.OnMergePanelClosed.Add([&] { told += "closed; "; });
  ASSERT_TRUE(PressPiece(1));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
  ASSERT_TRUE(Press("MergePanel/Buttons/CancelButton"));
  ASSERT_TRUE(PressPiece(0));
  EXPECT_EQ(told, "another, one of three; opened; closed; another, alone; ");
}

TEST_F(GearPage, LeadsToTheLevelsOfTheRunner) {
  ASSERT_TRUE(Opens());
  View<UI_ViewGear>()->UpgradePlayer();
  EXPECT_TRUE(
      Comes([] { return Service<UI::UIManager>().GetViewIdWithFocus() == UI::ViewId::RunnerProgressionPopup; }));
}

TEST_F(GearPage, SaysThatTwoRunnersWillWearTheBetterPiece) {
  for (const char* runner : {"character_veyla", "character_veylaBlue"}) {
    VNTPlayerData::Instance()->SetCurrentRunnerId(runner);
    ASSERT_TRUE(Opens());
    ASSERT_TRUE(Press("GearInfoPanel/Buttons/WearButton"));
    EXPECT_EQ(Worn(), "Gear_CoinBooster_Common");
    PressKey(Key::Escape);
    Game.Run(1);
  }
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(PressPiece(0));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
  EXPECT_TRUE(
      View<UI_ViewGear>()->Owner().Child("MergePanel/After")->Find<Label>()->Text().ends_with("2 runners wear it."));
}

TEST_F(GearPage, EnterMergesAPieceThatEqualsTheWornOne) {
  const auto enter = [this] {
    PressKey(Key::Enter);
    Game.Run(0.5);
  };
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(Press("Page/Sheet/Window/Content/Worn/Energy"));
  enter();
  EXPECT_EQ(Worn(), "") << "it only closes the explanation";
  enter();
  EXPECT_EQ(Worn(), "Gear_CoinBooster_Common");
  ASSERT_TRUE(PressPiece(1));
  EXPECT_FALSE(Press("GearInfoPanel/Buttons/WearButton")) << "it would change nothing";
  enter();
  EXPECT_TRUE(View<UI_ViewGear>()->Owner().Child("MergePanel")->ActiveInScene());
}

TEST_F(GearPage, LeadsOnFromASparePieceThatEqualsTheWornOneAndCannotGetBetter) {
  ASSERT_TRUE(Get({}, {{"Gear_CoinBooster_Mythical", 2}}));
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/WearButton"));
  ASSERT_EQ(Worn(), "Gear_CoinBooster_Mythical");
  ASSERT_TRUE(Get({}, {{"Gear_OldTotem_Common", 1}}));  // for the second place
  ASSERT_TRUE(PressPiece(1));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/WearButton"));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/WearButton"));
  EXPECT_EQ(Worn(), "Gear_CoinBooster_Mythical,Gear_OldTotem_Common");
}

TEST_F(GearPage, ProposesTheNextPieceOnceAWornOneIsLetGo) {
  ASSERT_TRUE(Get({}, {{"Gear_CoinBooster_Mythical", 1}, {"Gear_OldTotem_Common", 1}}));
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/WearButton"));
  ASSERT_TRUE(PressPiece(0));
  ASSERT_TRUE(PressPiece(0));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/WearButton"));
  EXPECT_EQ(Worn(), "Gear_CoinBooster_Mythical,Gear_OldTotem_Common");
}

TEST_F(GearPage, OfflineItSaysSoAndCostsNothing) {
  ASSERT_TRUE(Opens());
  LocalService::Running()->SetOnline(false);
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/WearButton"));
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>(); }));
  View<UI::PlaceholderPopup>()->ClosePopup(true);
  Game.Run(0.5);
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
  ASSERT_TRUE(Press("MergePanel/Buttons/MergeButton"));
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>(); }));
  LocalService::Running()->SetOnline(true);
  View<UI::PlaceholderPopup>()->ClosePopup(true);
  Game.Run(2);
  EXPECT_EQ(Worn(), "");
  EXPECT_EQ(Coins(), 100);
  EXPECT_EQ(GearHelper::GetOwnedGear().size(), 3u);
}

TEST_F(GearPage, ShowsWhatAMergeWithoutAnAnswerHasBroughtAndMergesNothingElseBefore) {
  ASSERT_TRUE(Get({{"coins", 1000}}, {{"Gear_CoinBooster_Common", 4}}));
  ASSERT_TRUE(Opens());
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/FusionButton"));
  LocalService::Running()->LoseAnswers = 99;
  ASSERT_TRUE(Press("MergePanel/Buttons/MergeButton"));
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>(); }, 60));
  View<UI::PlaceholderPopup>()->ClosePopup(true);
  Game.Run(0.5);
  EXPECT_FALSE(Press("MergePanel/Buttons/MergeButton"));
  LocalService::Running()->LoseAnswers = 0;
  ASSERT_TRUE(Comes([] { return View<Rewards::UI_ViewRewardsPopup>(); }, 60));
  EXPECT_EQ(GearHelper::GetOwnedGear().size(), 5u) << "three have become one";
}

TEST_F(GearPage, NamesThePieceToBeReplacedOnceAllPlacesAreFull) {
  ASSERT_TRUE(Get({}, {{"Gear_OldTotem_Epic", 1}, {"Gear_SpringBoots_Rare", 1}}));  // sorted from the best piece down
  ASSERT_TRUE(Opens());
  const int places = GearHelper::GetNumGearSlots(VNTPlayerData::Instance()->GetCurrentRunnerInfo().value());
  ASSERT_LE(places, 2);
  for (int place = 0; place < places; ++place) ASSERT_TRUE(Press("GearInfoPanel/Buttons/WearButton"));
  ASSERT_TRUE(Press("Page/Back"));
  ASSERT_TRUE(Comes([] { return !View<UI_ViewGear>(); }));
  ASSERT_TRUE(Opens());
  const auto says = [](const std::string& words) {
    const SceneObject& text = *View<UI_ViewGear>()->Owner().Child("GearInfoPanel/Gear/Words/GearDescLabel");
    return text.Find<Label>()->Text().find(words) != std::string::npos;
  };
  ASSERT_TRUE(PressPiece(2));
  EXPECT_TRUE(says("Epic Old Totem"));
  PressKey(Key::Enter);
  Game.Run(0.5);
  EXPECT_TRUE(View<UI_ViewGear>()->Owner().Child("MergePanel")->ActiveInScene()) << "it is worse, but can be merged";
  ASSERT_TRUE(Press("Page/Back"));
  ASSERT_TRUE(Press("GearInfoPanel/Buttons/WearButton"));
  EXPECT_FALSE(says("Old Totem"));
}

TEST_F(GearPage, OpensAtOnceLikeAllPagesWhenThePlayerOwnsEverything) {
  Amounts all;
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
  for (const UI::ViewId id :
       {CharacterHub, CharacterSelection, RunnerProgressionPopup, TalentTree, AccountLevel, ShopPopup, GearMenu}) {
    Game.Run(1);  // the former picture has faded out
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    Service<UI::UIManager>().LoadView(id);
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
