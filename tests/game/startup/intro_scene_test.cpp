#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/scenes/scenes.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/startup/intro_scene_controller.h"
#include "game/startup/loading_progress.h"

namespace Vantor {
namespace {

struct Progress final : Component, ILoadingProgress {
  float Percent = 0;
  void SetLoadingPercent(float percent) override { Percent = percent; }
  void SetLoadingStepName(const std::string&) override {}
};

struct Loader final : Component, ISceneLoader {
  bool Loading = true;
  std::string Loaded;
  // Only notes the name and never calls the handler, so no scene really changes and the intro
  // stays loaded.
  void LoadAndActivateScene(std::string name, bool, CompleteHandler) override { Loaded = name; }
  void LoadSceneAdditively(std::string, bool, CompleteHandler) override {}
  Routine UnloadLoadingScene() override { co_return; }
  Routine UnloadScene(std::string) override { co_return; }
  bool IsLoading() const override { return Loading; }
};

TEST(IntroScene, LeadsToTheMapOnceNothingElseLoads) {
  TestGame game;
  Register<Loader>("TestLoader");
  auto& loader = game.Add<Loader>();
  if (!ServiceLocator::Exists()) ServiceLocator::Initialize();
  Services().Register<ISceneLoader>(&loader);
  Register<Progress>("TestProgress");
  const auto& progress = game.Add<Progress>();
  assets->AddText("scenes/intro", R"({"type": "Scene", "roots": [
      {"name": "Intro", "components": [{"type": "IntroSceneController", "GameState": "session/game_state"}]}]})");
  scenes->LoadAdditively("Intro");
  game.Frames(5);
  EXPECT_TRUE(GameState::Instance());
  // Five frames have passed with a busy loader, so an empty name shows that the controller waits
  // instead of asking at once.
  EXPECT_EQ(loader.Loaded, "");
  loader.Loading = false;
  game.Frames(2);
  EXPECT_EQ(loader.Loaded, "ExplorationScoutMode");
  // The comparison is exact, so the literal has to be a float: 0.98 as a double differs from the
  // stored value.
  EXPECT_EQ(progress.Percent, 0.98f);
}

}  // namespace
}  // namespace Vantor
