/*
 * Boots the "Application" scene in a simulated game and asks the lifetime object whether start-up
 * is complete. One test goes through the whole start twice with a restart between, so that
 * leftovers of the first start would show in the second. The other registers a boot step that
 * throws on its first run, reads the message shown for it and clicks the confirm button to try
 * again. Both tests put a LogWatch on the log and remove the log handler at the end.
 */
#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "framework/boot/application_lifetime.h"
#include "framework/boot/scene_loader.h"
#include "framework/boot/scriptable_coroutine.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "said.h"
#include "startup/asked_before.h"

using namespace Ostrel::Nembra::GameCore;

TEST(Application, StartsFromItsAuthoredSceneAndOnceMoreAfterAReset) {
  const auto log = LogWatch::Start();
  engine::TestGame game({.FirstScene = "Application"});
  for (int start = 0; start < 2; ++start) {
    ASSERT_NE(ApplicationLifetime::Instance(), nullptr);
    // Checked before the first frames run. On the second pass it shows that Restart has also
    // cleared the services.
    EXPECT_FALSE(ServiceLocator::Exists());
    Vantor::AskedBefore();
    game.Run(2);  // the logo fades in and out
    EXPECT_TRUE(ApplicationLifetime::Instance()->IsApplicationReady()) << ApplicationLifetime::Instance()->Failure();
    EXPECT_FALSE(Services().SceneLoader().IsLoading());
    EXPECT_FALSE(Services().TimeScaleManager().IsPaused());
    game.Restart();
  }
  EXPECT_THAT(log->Lines, testing::Each(testing::StartsWith("[Power"))) << "other than of effects still to come";
  engine::SetLogHandler(nullptr);
}

namespace {
struct FailsOnce final : ScriptableCoroutine {
  engine::Routine Run() override {
    // std::exchange returns the old value: false on the first run, which throws, and true on the
    // next, which goes on to co_return. The flag lives in the object, so a retry succeeds only
    // with the same object.
    if (!std::exchange(tried, true)) throw engine::NotFound("The first try");
    co_return;
  }
  bool tried = false;
};
}  // namespace

TEST(Application, NamesAStepThatFailedAndTriesItAgain) {
  engine::Register<FailsOnce>("FailsOnce");
  const auto log = LogWatch::Start();
  engine::TestGame game;
  // Must be added before the scene loads. The name given here, not the type, is what the message
  // has to show in brackets.
  engine::assets->AddText("boot/event_providers", R"({"type": "FailsOnce", "name": "Stretching"})");
  Vantor::AskedBefore();
  engine::scenes->Load("Application");
  game.Run(1);
  const engine::SceneObject* message = engine::scenes->FindByName("MessageNext");
  ASSERT_NE(message, nullptr);
  EXPECT_THAT(message->Find<engine::Label>()->Text(), testing::HasSubstr("(Stretching)"));
  EXPECT_FALSE(ApplicationLifetime::Instance()->IsApplicationReady());

  engine::scenes->FindByName("ConfirmButton")->Find<engine::Button>()->Click();
  game.Run(2);
  EXPECT_TRUE(ApplicationLifetime::Instance()->IsApplicationReady());
  engine::SetLogHandler(nullptr);
}
