/*
 * Turns the id of a perk into the perk together with a power made from its table row.
 * RollPerkForVideo draws the id from the player's drop table and hands it to Find. Either returns
 * nothing when a piece of data is missing, so a caller only has to leave out its offer.
 */
#include "game/run/popups/perk_for_video.h"

#include "engine/log/log.h"
#include "framework/random/system_random.h"
#include "game/account/player/vnt_player_data.h"
#include "game/ads/applovin_initializer.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/powers/powers_table.h"

namespace Vantor {

std::optional<PerkForVideo> PerkForVideo::Find(std::string_view perkID) {
  const PowersTable* const powers = PowersTable::Current();
  const ItemPtr perk = perkID.empty() ? nullptr : Perks::DovuPerkHelper::LookupPerk(perkID);
  const PowersTableEntry* const row =
      perk && powers ? powers->GetEntryByUniqueName(perk->StringProperty("power").value_or("")) : nullptr;
  // One test covers each way to fail: an empty id, an unknown perk, no table, or no row for the
  // perk's "power".
  if (!row) return {};
  return PerkForVideo{Power::CreateFrom(*row), perk};
}

std::optional<PerkForVideo> RollPerkForVideo(const Ads::RewardedConfig& place) {
  const std::string group = place.GetStringProperty("perkGroup");
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  if (group.empty() || !player) return {};
  auto& random = SystemRandomRandomNumberGenerator::GlobalSharedInstance();
  // Covers both the draw and the search, but turns only an Error into an empty result.
  try {
    return PerkForVideo::Find(player->Backpack().PerksDropTable().RollPowerOnTable(group, random));
  } catch (const Error& broken) {  // live data name a group that is missing or empty
    LogError(broken.what());
    return {};
  }
}

}  // namespace Vantor
