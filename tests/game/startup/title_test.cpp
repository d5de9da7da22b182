/*
 * Tests the title screen: its developer button, its start button and the way to the next scene.
 * The fixture stops at the title and does not go on as a whole run would. From there the tests
 * press buttons or call the loader, and watch the scene handler's named steps or the objects that
 * appear.
 */
#include "game/scenes.h"
#include "game/startup/scene_handler.h"
#include "game/startup/splash_screen_popup_prompt.h"
#include "game/startup/title_menu.h"
#include "run/flow/whole_run.h"

namespace Vantor::Expo {
namespace {

struct Title : WholeRun {
  // This replaces the SetUp of WholeRun without calling it, which keeps the game on the title. The
  // loader must be idle too, since the scene can be loaded while the loader is still at work.
  void SetUp() override {
    ASSERT_TRUE(Comes([] { return scenes->IsLoaded(Scenes::Title) && !Service<ISceneLoader>().IsLoading(); }));
    Game.Frames(2);
  }
  void PressStart() {
    // Two presses in a row: the second must not disturb the start that the first began.
    for (int times = 0; times < 2; ++times) Press(*scenes->FindAny<TitleMenu>(), "StartButton");
  }
};

TEST_F(Title, EmptiesTheAccountAndGoesOnWithIt) {
  const VNTPlayerData& player = *VNTPlayerData::Instance();
  // Only coins and consumables count. Other items may remain after the account is emptied.
  const auto ownsAnything = [&] {
    const auto& items = Service<services::InventorySystem>().Items();
    return player.Wallet().Coins() > 0 ||
           std::ranges::any_of(items, [](const auto& item) { return item->Consumable(); });
  };
  // The account must own something first, or the check after the click would pass without any
  // clearing.
  ASSERT_TRUE(Get({{"coins", 100}}) && ownsAnything());
  SceneObject& forDevelopers = *scenes->FindAny<TitleMenu>()->Owner().Child("DeveloperButtons");
  forDevelopers.SetActive(true);
  forDevelopers.Child("ClearSave")->Find<Button>()->Click();
  EXPECT_TRUE(Comes([&] { return !ownsAnything(); }));
  PressStart();
  EXPECT_TRUE(Comes([] { return ExplorationController::RunnerSceneReady; }, 20));
}

TEST_F(Title, LeadsToTheNextSceneInNamedSteps) {
  Service<ISceneLoader>().LoadAndActivateScene("ExplorationScoutMode", true);
  const auto progress = assets->Find<SceneManagement::SceneHandler>("session/scene_handler");
  // Without this wait the loop below would meet the old "Done" and end with no steps.
  ASSERT_TRUE(Comes([&] { return progress->LoadingSceneAction != "Done"; }));  // which the way to the title has left
  std::vector<std::string> steps;
  ASSERT_TRUE(Comes([&] {
    const std::string& now = progress->LoadingSceneAction;
    // This runs once a frame, so a step lasting several frames is noted once, and empty names are
    // skipped.
    if (!now.empty() && (steps.empty() || steps.back() != now)) steps.push_back(now);
    return now == "Done";
  }));
  EXPECT_THAT(steps, testing::Contains("Unloading Previous Game Scene"));
}

TEST_F(Title, TellsWhyTheHubDoesNotCome) {
  // The hub's scene is replaced by one without any objects, so it loads but the hub never gets
  // ready.
  assets->AddText("scenes/exploration_scout_mode", R"({"type": "Scene"})");
  PressStart();
  EXPECT_TRUE(Comes([] { return scenes->FindAny<SplashScreenPopupPrompt>() != nullptr; }));
}

}  // namespace
}  // namespace Vantor::Expo
