/*
 * Signs a player in through a service whose answers the test gives by hand. Both waits, for the
 * user and for the token, first run into their time limit and then still accept the late answer.
 */
#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "framework/objects/service_locator.h"
#include "game/account/session/backend_manager.h"
#include "game/account/session/firebase_tolvane_manager.h"
#include "game/analytics/analytics_service_manager.h"
#include "said.h"

namespace Vantor {

struct SlowServices final : AppServices {
  Task<std::string> SignInAnonymously() override { return User.Get(); }
  Task<> RequestToken() override { return Token.Get(); }
  // Nobody sets this source, so sign-in has to get along without a session number.
  Task<std::int64_t> SessionNumber() override { return TaskSource<std::int64_t>().Get(); }
  TaskSource<std::string> User;
  TaskSource<> Token;
};

TEST(AppServices, MayAnswerLateAndSignOutAgain) {
  TestGame game;
  ServiceLocator::Initialize();
  auto& backend = game.Add<BackendManager>();
  Services().Register(&backend);
  const auto services = std::make_shared<SlowServices>();
  Services().Register<AppServices>(services);
  const auto log = LogWatch::Start(true);
  game.Add<FirebaseTolvaneManager>();
  // There is no timeout after 4.5 seconds but one after 5.5, so the limit lies between them.
  game.Run(4.5);
  EXPECT_THAT(log->Last(), testing::Not(testing::HasSubstr("Timed out")));
  game.Run(1);
  EXPECT_THAT(log->Last(), testing::EndsWith("status: [False]. Response: [Sign-in Timed out.]"));

  services->User.Set("somebody");
  game.Run(6);
  EXPECT_TRUE(backend.IsLogged());
  EXPECT_EQ(backend.UserId(), "somebody");
  EXPECT_THAT(log->Last(), testing::EndsWith("status: [False]. Response: [Get Token Timed out]"));
  services->Token.Set();
  game.Frames(2);
  EXPECT_FALSE(Analytics::AppServicesAccount::Instance().SessionToken.empty());

  // An empty user id means signed out, and the analytics account has to forget the player too.
  services->AuthStateChanged("");
  EXPECT_FALSE(backend.IsLogged());
  EXPECT_EQ(Analytics::AppServicesAccount::Instance().PlayerId, "");
}

}  // namespace Vantor
