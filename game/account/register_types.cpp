#include "engine/data/register.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/account/player/initialize_player_data_boot_step.h"
#include "game/account/player/player_profile.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/purse/currency_so.h"
#include "game/account/purse/vnt_wallet.h"
#include "game/account/server_clock.h"

template <>
void engine::RegisterFolder<"game/account">() {
  using namespace Vantor;
  using Progression::serverClock;
  using TalentUpgrades::TalentTreeTable;
  KeepWhileRunning<serverClock>();
  Register<CurrencySO>("CurrencySO");
  Register<InitializePlayerDataBootStep>("InitializePlayerDataBootStep");
  Register<Player::PlayerProfile>("PlayerProfile");
  Register<Player::PlayerProfileData>("PlayerProfileData");
  Register<TalentTreeTable>("TalentTreeTable");
  Register<VNTBackpack>("VNTBackpack");
  Register<VNTPlayerData>("VNTPlayerData");
  Register<VNTWallet>("VNTWallet");
}
