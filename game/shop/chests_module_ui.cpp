#include "game/shop/chests_module_ui.h"

#include <algorithm>

#include "engine/math/random.h"
#include "engine/text/text.h"
#include "framework/random/random_utilities.h"
#include "game/account/player/vnt_player_data.h"
#include "game/server_clock.h"
#include "game/shop/shop_service.h"

namespace Vantor::Shop {

using Progression::ServerClock;

void ChestsModuleUI::Describe(TypeBuilder<ChestsModuleUI>& type) {
  type.Base<ShopModuleUI>()
      .Field("CumulativeChest", &ChestsModuleUI::CumulativeChest_)
      .Field("RotationTimer", &ChestsModuleUI::RotationTimer_);
}

std::int64_t ChestsModuleUI::SecondsSinceTheFirst() const {
  return static_cast<std::int64_t>((ServerClock::CurrentDateTime() - ReferenceDateTime).TotalSeconds());
}

std::int64_t ChestsModuleUI::PassedRotationCycles() const {
  return SecondsSinceTheFirst() / RemoteConfig::RotatingChestsDurationSec;
}
std::int64_t ChestsModuleUI::RotationRemainingTime() const {
  return RemoteConfig::RotatingChestsDurationSec - SecondsSinceTheFirst() % RemoteConfig::RotatingChestsDurationSec;
}

// The priority tells the kind of a chest: 5 to 7 are permanent, higher ones are not for sale, the others rotate.
ShopModuleUI::Wares ChestsModuleUI::FilterItems() {
  Wares free, changing, lasting;
  for (const Ware* ware : OfCategory()) {
    if (ware->Id.ends_with("_Keys")) continue;
    const Ware& chest = OfferForKeys(*ware);
    const int kind = PriorityOf(chest);
    if (kind > 7 || !ValidateSchedule(*ware)) continue;
    (IsCumulativeChest(chest) ? free : kind >= 5 ? lasting : changing).push_back(&chest);
  }

  CumulativeChest_->Owner().SetActive(!free.empty());
  if (!free.empty()) CumulativeChest_->Setup(*RandomUtilities::GetRandomItem(free));
  RotationTimer_->CountDown(RotationRemainingTime(), this, &ChestsModuleUI::Refresh);

  Wares all = GetCurrentRotatingChests(std::move(changing));
  all.insert(all.end(), lasting.begin(), lasting.end());
  // After the draw, which is the same for all players: a chest that this player has sold out must not change it.
  std::erase_if(all, [](const Ware* chest) { return !IsOnTheShelf(*chest); });
  return all;
}

const Ware& ChestsModuleUI::OfferForKeys(const Ware& chest) const {
  const auto id = TryGetStringProperty(chest, ShopConstants::AdditionalKeyChestId);
  const Ware* const forKeys = id ? Service().Purchaser().Store().Find(*id) : nullptr;
  const bool hasKeys =
      forKeys && HasCurrencyCost(*forKeys) && VNTPlayerData::Instance()->Wallet().MissingFor(forKeys->Cost).empty();
  return hasKeys ? *forKeys : chest;
}

// The number of the rotation is the random seed, so all players get the same chests.
ShopModuleUI::Wares ChestsModuleUI::GetCurrentRotatingChests(Wares chests) const {
  constexpr std::size_t RotatingChestsAmount = 3;
  Random random(static_cast<std::int32_t>(PassedRotationCycles()));
  std::vector<std::pair<double, std::size_t>> drawn;  // random value and index in `chests`
  for (std::size_t i = 0; i < chests.size(); ++i) drawn.emplace_back(random.Unit(), i);
  std::ranges::sort(drawn);
  drawn.resize(std::min(drawn.size(), RotatingChestsAmount));
  Wares chosen;
  for (const auto& [luck, place] : drawn) chosen.push_back(chests[place]);
  SortItemsByPriority(chosen);
  return chosen;
}

}  // namespace Vantor::Shop
