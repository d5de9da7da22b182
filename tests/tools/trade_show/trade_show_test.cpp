/*
 * Plays a visitor's whole stay at a fair stand: from the title straight into a run, through the
 * result and the purchase popup, and back to the title for the next one. Buttons are found by
 * their names in the scene, so renaming one breaks the path.
 */
#include "tools/trade_show/trade_show.h"

#include "run/flow/whole_run.h"

namespace Vantor::Expo {
namespace {

struct AtTheFair : WholeRun {
  // Replaces the base's preparation instead of adding to it, so the game begins at the title.
  void SetUp() override { TradeShow::Begin(); }
  bool StandsAtTheTitle() {
    // The scene may be active while loading goes on, so both are checked.
    return Comes([] { return scenes->Active().Name() == "Title" && !Service<ISceneLoader>().IsLoading(); });
  }
  static void PressNamed(const char* name) { scenes->FindByName(name)->Find<Button>()->Click(); }
};

TEST_F(AtTheFair, AVisitorRunsAtOnceAndLeavesTheTitleToTheNext) {
  ASSERT_TRUE(StandsAtTheTitle());
  PressNamed("StartButton");
  ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); }));
  EXPECT_FALSE(ExplorationController::Instance()) << "no hub";
  Game.Run(1);
  RunnerGameLifetime::Active()->HandleEndRun();
  ASSERT_TRUE(ResultComes());
  View<UI::EndGameView>()->CloseButtonClicked();
  ASSERT_TRUE(Comes([] {
    const auto* const popup = scenes->FindAny<FinishRunPopup>();
    return popup && popup->Shown();
  }));
  PressNamed("Finish");
  Game.Run(1.5);
  PressNamed("Buy");
  Game.Run(1);
  scenes->FindByName("Back")->Child("Close")->Find<Button>()->Click();
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>() != nullptr; }));
  View<UI::PlaceholderPopup>()->ClosePopup(true);
  EXPECT_TRUE(StandsAtTheTitle());
}

}  // namespace
}  // namespace Vantor::Expo
