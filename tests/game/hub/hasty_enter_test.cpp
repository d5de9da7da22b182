/*
 * Presses Enter, and sometimes the back key, within fractions of a second after a view opens or
 * closes, and checks that nothing is bought, closed or started by it. Each test brings up a view,
 * presses at a chosen moment and then lets the game run on, so that a wrong reaction has time to
 * show. The short waits between presses are the point of the tests: longer ones would turn a hasty
 * press into a deliberate one. Amounts are read just before the critical press, so earlier
 * spending does not count.
 */
#include <gtest/gtest.h>

#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/choosing_frame.h"
#include "run/flow/whole_run.h"
#include "services/backend/economy_system.h"

namespace Vantor {
namespace {

// Presses Enter before one can have read what it does.
struct HastyEnter : WholeRun {
  void SetUp() override {
    WholeRun::SetUp();
    ASSERT_TRUE(HubComes());
    Game.Run(1);
  }
  static std::int64_t Has(std::string_view currency) {
    // Reads the wallet held by the game; a currency missing from it counts as 0.
    const std::int64_t* const amount = Lookup(Service<EconomySystem>().Wallet(), currency);
    return amount ? *amount : 0;
  }
};

TEST_F(HastyEnter, StartsNoRunBehindAQuestionThatIsLeaving) {
  PressKey(Key::Escape);
  Game.Run(1);
  PressKey(Key::Enter);  // answers "Stay"
  // So short that the question is still on its way out when the next Enter comes.
  Game.Run(0.06);
  PressKey(Key::Enter);
  Game.Run(1);
  EXPECT_EQ(Top(), UI::ViewId::MainHub);
}

TEST_F(HastyEnter, ClosesNoResultThatNobodyHasSeen) {
  ASSERT_TRUE(OfferToGetUpComes());
  while (!View<UI::EndGameView>()) Game.Frames(1);  // until the offer to get up runs out
  // Sent in the first frame that has the view, before anything on it can be read.
  PressKey(Key::Enter);
  Game.Run(3);
  EXPECT_TRUE(View<UI::EndGameView>());
}

TEST_F(HastyEnter, AnswersNoQuestionWhetherToEndTheRun) {
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  PressKey(Key::P);
  Game.Run(1);
  const UI::PauseMenu& menu = *View<UI::PauseMenu>();
  // Puts the choice on the button that ends the run, so the first Enter opens the confirmation and
  // the second, 0.1 s later, would answer it.
  menu.Owner().Find<UI::ChoosingFrame>()->Frame(*menu.Owner().Child("PausePanel/Others/EndRunButton"));
  for (int presses = 0; presses < 2; ++presses) {
    PressKey(Key::Enter);
    Game.Run(0.1);
  }
  EXPECT_TRUE(menu.Owner().Child("ComfirmExitPopup")->ActiveItself()) << "the run would go on by surprise";
}

TEST_F(HastyEnter, SpendsNoCoinBehindAVideo) {
  ASSERT_TRUE(Get({{"reviveCoin", 5}}));
  ASSERT_TRUE(OfferToGetUpComes());
  PressKey(Key::Enter);  // a free one
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Game.Run(4);
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  // Read at the second offer, because the first chance was free and must not blur the comparison.
  const std::int64_t before = Has("reviveCoin");
  Game.Run(1);
  Tap(*View<UI::SaveMePopup>()->Owner().Child("PopupRoot/Others/AdButton"));
  for (int presses = 0; presses < 2; ++presses) {
    Game.Run(1);
    PressKey(Key::Enter);
    EXPECT_EQ(Top(), UI::ViewId::Video) << "left without its reward";
  }
  PressKey(Key::Escape);
  // The offer lies beneath the video. An Enter 0.03 s after leaving the video would reach it and
  // spend a coin.
  Game.Run(0.03);
  PressKey(Key::Enter);
  Game.Run(2);
  EXPECT_EQ(Has("reviveCoin"), before);
}

TEST_F(HastyEnter, GivesNoFreeChanceAwayByTheBackKey) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  Game.Run(2);
  Fall();
  ASSERT_TRUE(Comes([] { return View<UI::SaveMePopup>() != nullptr; }));
  // The back key is pressed every 0.05 s while the offer is still appearing; none of these presses
  // may count as a refusal.
  while (!AsksWhetherToGetUp()) {
    PressKey(Key::Escape);
    Game.Run(0.05);
  }
  Game.Run(1);
  EXPECT_TRUE(AsksWhetherToGetUp());
}

TEST_F(HastyEnter, ClosesNoNewLevelOfARunnerUnread) {
  ASSERT_TRUE(Get({{"coins", 6000}, {"csVeyla", 60}}));
  Service<UI::UIManager>().LoadView(UI::ViewId::CharacterHub);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::CharacterHub; }));
  Game.Run(1);
  // Quick presses buy the level and run on into the panel that announces it.
  for (int presses = 0; presses < 3; ++presses) {
    PressKey(Key::Enter);
    Game.Run(0.12);
  }
  const Ref<SceneObject> level = Screen().Child("EarnedTraitPanel");
  // Presses at 0.3 s intervals: 2.5 s means nine presses over 2.7 s, and 2 s means seven over 2.1
  // s. The panel must thus outlast the first 2.7 s but give way by 4.8 s.
  const auto pressOnFor = [&](double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.3) {
      PressKey(Key::Enter);
      Game.Run(0.3);
    }
  };
  pressOnFor(2.5);
  EXPECT_TRUE(level->ActiveItself());
  pressOnFor(2);
  // The panel may have been destroyed with its view, so the Ref is tested before it is used.
  EXPECT_FALSE(level && level->ActiveItself()) << "a player who never pauses is stuck";
}

TEST_F(HastyEnter, MergesNoGearBeforeItsPriceIsRead) {
  ASSERT_TRUE(Get({{"coins", 5000}}, {{"Gear_CoinBooster_Common", 3}}));
  Service<UI::UIManager>().LoadView(UI::ViewId::GearMenu);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::GearMenu; }));
  Game.Run(1);
  const std::int64_t before = Has("coins");
  // With the choice on the fusion button, the three presses within 0.9 s would merge the gear if
  // they counted.
  Screen().Find<UI::ChoosingFrame>()->Frame(*Screen().Child("GearInfoPanel/Buttons/FusionButton"));
  for (int presses = 0; presses < 3; ++presses) {
    PressKey(Key::Enter);
    Game.Run(0.3);
  }
  EXPECT_EQ(Top(), UI::ViewId::GearMenu);
  EXPECT_EQ(Has("coins"), before);
}

TEST_F(HastyEnter, ClosesNoGiftsUnseen) {
  ASSERT_TRUE(GrowsBy({{"xp", 400}, {"coins", 400}}));
  Service<UI::UIManager>().LoadView(UI::ViewId::ShopPopup);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::ShopPopup; }));
  Game.Run(1);
  Screen().Child("Page/Sheet/Window/Content/Chests/Items")->Child(0)->Child("Price")->Find<Button>()->Click();
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::RewardsPopup; }));
  const SceneObject& accept = *Screen().Child("AcceptButton");
  // Enter may hurry the opening along until the accept button shows. The next press follows
  // without a pause and must not close the popup.
  while (!accept.ActiveInScene()) {
    PressKey(Key::Enter);
    Game.Run(0.12);
  }
  PressKey(Key::Enter);
  Game.Run(1);
  EXPECT_EQ(Top(), UI::ViewId::RewardsPopup);
}

TEST_F(HastyEnter, TakesNothingThatIsScrolledOutOfSight) {
  ASSERT_TRUE(GrowsBy({{"xp", 400}, {"coins", 400}}));
  Game.Run(1);
  Tap(*Screen().Child("Tabs/Tabs/Shop"));
  Game.Run(2);
  Tap(*Screen().Child("Modules/Chests"));  // away from the free gift
  Game.Run(1);
  // Enter would take the free gift if the choice still reached it out of sight, and the coins
  // would change.
  const std::int64_t before = Has("coins");
  PressKey(Key::Enter);
  Game.Run(3);
  EXPECT_EQ(Has("coins"), before);
}

}  // namespace
}  // namespace Vantor
