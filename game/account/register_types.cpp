/*
 * Tells the engine which types of the folder game/account it can make by name. The text beside
 * each type is the name it is registered under.
 */
#include "engine/data/register.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/account/player/initialize_player_data_boot_step.h"
#include "game/account/player/player_profile.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/purse/currency_so.h"
#include "game/account/purse/price_on_button.h"
#include "game/account/purse/price_tag.h"
#include "game/account/purse/vnt_wallet.h"

// The folder's name is the template argument, so this specialization serves "game/account" alone.
template <>
void engine::RegisterFolder<"game/account">() {
  using namespace Vantor;
  Register<CurrencySO>("CurrencySO");
  Register<InitializePlayerDataBootStep>("InitializePlayerDataBootStep");
  // Registered without its namespace: the name is "PlayerProfile", not "Player::PlayerProfile".
  Register<Player::PlayerProfile>("PlayerProfile");
  Register<Player::PlayerProfileData>("PlayerProfileData");
  Register<PriceOnButton>("PriceOnButton");
  Register<PriceTag>("PriceTag");
  Register<VNTBackpack>("VNTBackpack");
  Register<VNTPlayerData>("VNTPlayerData");
  Register<VNTWallet>("VNTWallet");
}
