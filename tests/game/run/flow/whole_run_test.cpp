#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/damage/damage_tags.h"
#include "game/hub/black_board.h"
#include "game/hub/exploration_controller.h"
#include "game/hub/main_hub_view.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/run/popups/end_game_view.h"
#include "game/run/popups/save_me_popup.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/popups/placeholder_popup.h"

// The game as it is started, from the hub on.
namespace Vantor {
namespace {

struct WholeRun : testing::Test {
  TestGame Game{{.FirstScene = "Application"}};

  void SetUp() override {
    ASSERT_TRUE(Comes([] { return scenes->Active().Name() == "Title" && !Service<ISceneLoader>().IsLoading(); }));
    ExplorationController::SkipFirstBootIntro = true;
    BlackBoard::ExplorationRunnerDebugArguments = std::make_unique<ExplorationRunnerDebugArguments>();
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = 7;
    Service<ISceneLoader>().LoadAndActivateScene("ExplorationScoutMode", true);
  }

  template <class T>
  static T& Service() {
    return ServiceLocator::Current().Resolve<T>();
  }
  template <class T>
  static T* View() {
    return Service<UI::UIManager>().GetView<T>();
  }
  static RunnerPawnExtension& Runner() { return *IRunnerGameLifetime::ActiveInstancePawn(); }
  static void Press(const UI::UIView& view, std::string_view button) {
    view.Owner().Child(button)->Find<Button>()->Click();
  }

  bool Comes(const std::function<bool()>& what, double seconds = 15) {
    for (const double start = Time::UnscaledNow(); !what(); Game.Step(1 / 60.0)) {
      if (Time::UnscaledNow() - start > seconds) return false;
    }
    return true;
  }
  bool HubComes() {
    return Comes([] {
      const auto* const hub = ExplorationController::Instance();
      return hub && hub->HUD() && hub->HUD()->Shown() && ExplorationController::RunnerSceneReady;
    });
  }
  bool RunComes() {
    ExplorationController::Instance()->HUD()->ExploreButtonClicked();
    return Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); });
  }
  void Fall() { Runner().TakeDamage(Damage(1, {DamageTags::LethalTag}, "Test")); }
  bool ResultComes(double seconds = 15) {
    return Comes([] { return View<UI::EndGameView>() && View<UI::EndGameView>()->Shown(); }, seconds);
  }
};

TEST_F(WholeRun, LeadsBackToTheHubAndLeavesNothingBehind) {
  std::vector<std::size_t> things;
  for (int run = 0; run < 3; ++run) {
    ASSERT_TRUE(HubComes());
    Game.Run(1);
    things.push_back(scenes->FindAll<Component>(Which::All).size());
    ASSERT_TRUE(RunComes());
    EXPECT_FALSE(scenes->IsLoaded("ExplorationScoutMode"));
    if (run == 1) Fall();
    ASSERT_TRUE(ResultComes(60)) << "nobody steers";
    Game.Run(2);
    EXPECT_EQ(IRunnerGameLifetime::ActiveInstance(), nullptr);
    Press(*View<UI::EndGameView>(), "MenuButton");
  }
  ASSERT_TRUE(HubComes());
  EXPECT_EQ(things[1], things[2]);
  EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(WholeRun, GoesOnWhereTheRunnerGetsUpAgain) {
  ASSERT_TRUE(HubComes());
  GameState::Instance()->RunsOfThisSession = 2;
  ASSERT_TRUE(RunComes());
  Game.Run(2);
  Fall();
  ASSERT_TRUE(Comes([] { return View<UI::SaveMePopup>() != nullptr; }));
  const float fallenAt = Runner().Position().z;
  Game.Run(1);
  EXPECT_EQ(Time::Scale(), 0);

  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  EXPECT_FALSE(Runner().Health().IsDead());
  EXPECT_GT(Runner().Position().z, fallenAt);
  EXPECT_EQ(View<UI::SaveMePopup>(), nullptr);
  Game.Run(1);
  EXPECT_TRUE(RunnerGameLifetime::Active()->IsRunning());

  Fall();  // the only free offer is used
  EXPECT_TRUE(ResultComes());
}

TEST_F(WholeRun, EndsWhenTheOfferToGetUpRunsOut) {
  ASSERT_TRUE(HubComes());
  GameState::Instance()->RunsOfThisSession = 2;
  ASSERT_TRUE(RunComes());
  Fall();
  ASSERT_TRUE(Comes([] { return View<UI::SaveMePopup>() != nullptr; }));
  EXPECT_TRUE(ResultComes());
}

TEST_F(WholeRun, SaysThatTheRoadIsNotReadyAndTriesAgain) {
  assets->AddText("scenes/runner", R"({"type": "Scene", "roots": [{"name": "Run", "components": [
    {"type": "RunnerGameLifetime", "GameState": "session/game_state"}]}]})");
  const auto notice = [] { return View<UI::PlaceholderPopup>(); };
  ASSERT_TRUE(Comes(notice));
  Game.Run(0.5);
  notice()->ClosePopup(true);
  EXPECT_TRUE(Comes([&] { return !notice(); }));
  EXPECT_TRUE(Comes(notice));
}

}  // namespace
}  // namespace Vantor
