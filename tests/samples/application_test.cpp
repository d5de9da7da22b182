#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/ui/label.h"
#include "framework/boot/application_lifetime.h"
#include "framework/boot/scene_loader.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "said.h"

using namespace Ostrel::Nembra::GameCore;

TEST(Application, StartsFromItsAuthoredSceneAndOnceMoreAfterAReset) {
  const auto log = LogWatch::Start();
  engine::TestGame game({.FirstScene = "Application"});
  for (int start = 0; start < 2; ++start) {
    ASSERT_NE(ApplicationLifetime::Instance(), nullptr);
    EXPECT_FALSE(ServiceLocator::Exists());
    game.Run(1);
    EXPECT_TRUE(ApplicationLifetime::Instance()->IsApplicationReady()) << ApplicationLifetime::Instance()->Failure();
    EXPECT_FALSE(ServiceLocator::Current().SceneLoader().IsLoading());
    EXPECT_FALSE(ServiceLocator::Current().TimeScaleManager().IsPaused());
    game.Restart();
  }
  EXPECT_THAT(log->Lines, testing::IsEmpty());
  engine::SetLogHandler(nullptr);
}

TEST(Application, ShowsThePlayerWhichStepFailed) {
  const auto log = LogWatch::Start();
  engine::TestGame game;
  engine::assets->AddText("boot/services", R"({"type": "InstantiatePrefabBootStep"})");
  engine::scenes->Load("Application");
  game.Run(1);
  const engine::SceneObject* reason = engine::scenes->FindByName("Reason");
  ASSERT_NE(reason, nullptr);
  EXPECT_THAT(reason->Find<engine::Label>()->Text(),
              testing::StartsWith("Boot sequence failed at step 'InstantiatePrefabBootStep'"));
  engine::SetLogHandler(nullptr);
}
