/*
 * Checks what goes with the save file: the legal version and the coin total fall back to 0, while
 * the experience that was granted before stays at 70.
 */
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/save_data.h"
#include "game/game_state.h"
#include "startup/started_game.h"

namespace Vantor {
namespace {

TEST_F(StartedGame, LosesOnlyWhatThisDeviceKnowsWithItsSaveFile) {
  ASSERT_TRUE(TitleComes());
  ASSERT_TRUE(Get({{"xp", 70}}));
  VNTPlayerData& player = *VNTPlayerData::Instance();
  // Waits, as the granted 70 take a while to arrive.
  ASSERT_TRUE(Comes([&player] { return player.PlayerExperience == 70; }));
  player.SetLegalLatestVersion(3);
  GameState::Instance()->TotalAmountOfCoins = 5;
  Service<ISaveDataStorage<SaveSystem::SaveData>>().DeleteSaveFile({});
  EXPECT_EQ(player.LegalLatestVersion(), 0);
  EXPECT_EQ(GameState::Instance()->TotalAmountOfCoins, 0);
  EXPECT_EQ(player.PlayerExperience, 70);
}

}  // namespace
}  // namespace Vantor
