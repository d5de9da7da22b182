/*
 * Checks that a profile loaded by a scene shows the signed-in account's id, creation time, level
 * and experience, even after the backend's clock has moved on by two days.
 */
#include "game/account/player/player_profile.h"

#include <gtest/gtest.h>

#include "account/signed_in_player.h"

namespace Vantor::Player {
namespace {

TEST(PlayerProfile, ShowsTheAccountAlsoInAGameThatHasBeenOpenForDays) {
  TestGame game;
  SignedInPlayer player(game);
  player.Await(player.Stats().Update({{"xp", 240}}));
  LocalService::Running()->ClockAhead += 2 * 86400;  // the session has ended while the game was open
  assets->AddText("who", R"({"type": "Template", "root": {"components": [
    {"type": "PlayerProfile", "PlayerProfileData": "account/profile"}]}})");
  Instantiate(*assets->Find<SceneObject>("who"));
  const auto profile = assets->Find<PlayerProfileData>("account/profile");
  // Stops once Xp leaves 0, or after 600 frames, which are 10 seconds of game time, so a profile
  // that stays empty fails the test instead of hanging it.
  for (int frame = 0; frame < 600 && profile->Xp == 0; ++frame) game.Step(1 / 60.0);
  EXPECT_EQ(profile->UsedID, player.Coordinator->NakamaSystem().UserId());
  EXPECT_NEAR((DateTime::UtcNow() - profile->CreateTime).TotalMinutes(), 0, 5);
  EXPECT_EQ(profile->Level, 1);
  EXPECT_EQ(profile->Xp, 240);
}

}  // namespace
}  // namespace Vantor::Player
