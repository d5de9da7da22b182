#include "engine/cameras/camera_director.h"
#include "game/sky/lighting_properties_manager.h"
#include "game/startup/scene_handler.h"
#include "game/startup/splash_screen_popup_prompt.h"
#include "game/startup/title_menu.h"
#include "game/title_is_seen.h"
#include "run/flow/whole_run.h"

namespace Vantor::Expo {
namespace {

struct Title : WholeRun {
  void SetUp() override {
    ASSERT_TRUE(Comes([] { return TitleIsSeen() && !Service<ISceneLoader>().IsLoading(); }));
    Game.Frames(2);
  }
  void PressStart() {
    for (int times = 0; times < 2; ++times) Press(*scenes->FindAny<TitleMenu>(), "StartButton");
  }
};

TEST_F(Title, IsSeenUntilTheHubCan) {
  const float hour = Sky::LightingPropertiesManager::Instance()->NormalizedTime();
  PressStart();
  bool looksAway = false;
  ASSERT_TRUE(Comes([&] {
    if (!TitleIsSeen()) return true;
    looksAway |= scenes->FindAny<CameraDirector>()->Live()->Name() != "TitleCamera";
    return false;
  }));
  EXPECT_FALSE(looksAway);
  EXPECT_TRUE(Comes([] { return ExplorationController::RunnerSceneReady; }, 0.2));
  const auto skies = scenes->FindAll<Sky::LightingPropertiesManager>();
  ASSERT_EQ(skies.size(), 1u);
  EXPECT_NEAR(skies[0]->NormalizedTime(), hour, 0.01f);
}

TEST_F(Title, LeadsToTheNextSceneInNamedSteps) {
  Service<ISceneLoader>().LoadAndActivateScene("ExplorationScoutMode", true);
  const auto progress = assets->Find<SceneManagement::SceneHandler>("session/scene_handler");
  ASSERT_TRUE(Comes([&] { return progress->LoadingSceneAction != "Done"; }));  // which the way to the title has left
  std::vector<std::string> steps;
  ASSERT_TRUE(Comes([&] {
    const std::string& now = progress->LoadingSceneAction;
    if (!now.empty() && (steps.empty() || steps.back() != now)) steps.push_back(now);
    return now == "Done";
  }));
  EXPECT_THAT(steps, testing::Contains("Unloading Previous Game Scene"));
}

TEST_F(Title, TellsWhyTheHubDoesNotCome) {
  assets->AddText("scenes/exploration_scout_mode", R"({"type": "Scene"})");
  PressStart();
  EXPECT_TRUE(Comes([] { return scenes->FindAny<SplashScreenPopupPrompt>() != nullptr; }));
}

}  // namespace
}  // namespace Vantor::Expo
