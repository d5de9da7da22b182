#include <gtest/gtest.h>

#include <functional>

#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/ui/button.h"
#include "framework/boot/scene_loader.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/hub/exploration_controller.h"
#include "game/hub/main_hub_view.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "startup/asked_before.h"
#include "startup/knows_it_all.h"

namespace Vantor {
namespace {

// The whole game, from its start.
struct Rounds : testing::Test {
  Rounds() {
    AskedBefore();
    Until("the title", [] { return scenes->IsLoaded("Title") && !Loader().IsLoading(); });
    KnowsItAll();
    Press("StartButton");
    Until("the hub", &InHub);
  }

  template <class F>
  void Until(const char* what, F there) {
    int frame = 0;
    for (; frame < 1200 && !there(); ++frame) game.Frames(1);
    EXPECT_LT(frame, 1200) << what << " does not come";
  }
  static void Press(std::string_view name) {
    const SceneObject* const button = scenes->FindByName(name);
    ASSERT_TRUE(button) << name;
    button->Find<Button>()->Click();
  }
  static ISceneLoader& Loader() { return Services().SceneLoader(); }
  static bool InHub() {
    const auto* const hub = ExplorationController::Instance();
    return hub && hub->HUD() && hub->HUD()->Shown() && !hub->HUD()->IsShowing() && !Loader().IsLoading();
  }
  static bool Running() {
    return IRunnerGameLifetime::ActiveInstance() && IRunnerGameLifetime::ActiveInstance()->IsRunning();
  }

  // Plays one run. Calls `between` at each change of scene, as soon as the old scene has begun to unload.
  void RunOnce(const std::function<void()>& between = [] {}) {
    Press("Run");
    between();
    Until("the run", &Running);
    game.Run(0.5);
    auto& views = Services().Resolve<UI::UIManager>();
    IRunnerGameLifetime::ActiveInstance()->HandlePauseMenuExitButtonClicked();
    Until("the result", [&views] { return views.ViewHasFocus(UI::ViewId::EndGame); });
    game.Run(1);
    Press("MenuButton");
    between();
    Until("the next hub", &InHub);
  }

  TestGame game{{.FirstScene = "Application"}};
};

TEST_F(Rounds, LeaveNothingBehind) {
  const auto components = [] { return scenes->FindAll<Component>(Which::All).size(); };
  RunOnce();
  const std::size_t scenesBefore = scenes->Loaded().size(), componentsBefore = components();
  for (int round = 0; round < 5; ++round) RunOnce();
  EXPECT_EQ(scenes->Loaded().size(), scenesBefore);
  EXPECT_LT(components(), componentsBefore * 5 / 4) << "more than another road has";
}

TEST_F(Rounds, GoOnWhateverInterruptsTheWayBetweenTwoScenes) {
  const auto pressBack = [this] {
    input->SendKey(Key::Escape, true, Time::Real());
    game.Frames(1);
    input->SendKey(Key::Escape, false, Time::Real());
  };
  const auto loseWindow = [this] {
    world->RaiseFocus(false);
    world->RaisePause(true);
    game.Frames(3);
    world->RaisePause(false);
    world->RaiseFocus(true);
  };
  const auto pause = [this] {
    auto& time = Services().TimeScaleManager();
    time.RequestPause();
    game.Frames(30);
    time.RequestUnpause();
  };
  for (const int frames : {1, 8, 20, 40}) {
    for (const std::function<void()>& interrupt :
         {std::function<void()>(pressBack), std::function<void()>(loseWindow), std::function<void()>(pause)}) {
      SCOPED_TRACE(frames);
      RunOnce([&] {
        game.Frames(frames);
        interrupt();
      });
      if (HasFailure()) return;
    }
  }
}

}  // namespace
}  // namespace Vantor
