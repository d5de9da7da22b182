/*
 * Keeps the road's coins in groups, each of which remembers its spots and the coins lying on them.
 * Initialize makes the pools and must come before coins are laid. Reissue stores a number and a
 * pattern, so that groups created later are filled the same way. It walks the spots in order, and
 * Lay decides for each slot whether its coin stays or is swapped through the pools.
 */
#include "game/run/coins/coin_groups.h"

#include <algorithm>

#include "engine/text/guid.h"
#include "game/coins/coin_pickup_pool.h"
#include "game/coins/runner_pawn_coin_magnetizer.h"

namespace Ostrel::Nembra::RunnerMode {

constexpr int CoinsOfAKind = 512;  // copies of each coin that are made in advance

void CoinGroups::Initialize(const TrackCoinManagerSettings& settings,
                            std::initializer_list<const CoinTemplate*> coins) {
  operations_.emplace(settings);
  startingCoinsPerSpawnPoint_ = operations_->GenerateOperationTarget(settings.StartingCoinsPerSpawnPoint());
  coinsPerSpawnPoint_ =
      &GlobalGameValues::Create<float>("ExtraCoinsPerSpawn", settings.StartingCoinsPerSpawnPoint().BaseValue);
  // By pointer, because the error of an unset Ref only names its field if the field itself is used, not a copy.
  for (const CoinTemplate* const coin : coins) {
    SceneObject& original = (*coin)->Owner();
    // Two templates may name the same coin, which then shares one pool.
    if (pools_.HasPoolForAsset(original)) continue;
    pools_.RegisterPoolFor(original, std::make_unique<CoinPickupPool>(**coin, false, CoinsOfAKind, CoinsOfAKind));
  }
}

void CoinGroups::SetPawn(IRunnerPawn* pawn) {
  pawn_ = pawn;
  for (const Group& group : groups_) {
    for (const LaidCoin& laid : group.Coins) {
      // Inactive coins are skipped; the others get the new runner and keep their direction.
      if (laid.Coin && laid.Coin->Owner().ActiveItself()) laid.Coin->Initialize(pawn, laid.Coin->ParentForward());
    }
  }
}

float CoinGroups::CoinsPerSpot() const {
  constexpr float Most = 100;  // broken live data must not fill the road, because each coin is an object
  return coinsPerSpawnPoint_ ? std::min(coinsPerSpawnPoint_->ModifyValue(startingCoinsPerSpawnPoint_->Value()), Most) : 0;
}

std::string CoinGroups::CreateCoinGroup(std::span<const CoinInitData> spots) {
  // With a count of 0 the group gets no coins but keeps its spots, so a later Reissue can fill
  // them.
  Group& group = groups_.emplace_back(Group{Guid::Random().ToString(), {spots.begin(), spots.end()}, {}});
  Reissue(group);
  return group.Id;
}

void CoinGroups::DestroyCoinGroup(std::string_view id) {
  const auto group = std::ranges::find(groups_, id, &Group::Id);
  if (group == groups_.end()) return;
  for (const LaidCoin& coin : group->Coins) Release(coin);
  groups_.erase(group);
}

void CoinGroups::Reissue(int coinsPerSpot, std::vector<CoinTemplate> pattern) {
  coinsPerSpot_ = coinsPerSpot;
  pattern_ = std::move(pattern);
  for (Group& group : groups_) Reissue(group);
}

// Coins lie in pairs around the spot, with one in the middle if the count is odd. For a distance
// of 0.75, 3 coins lie at 0 and ±0.375, and 4 coins at ±0.1875 and ±0.375.
void CoinGroups::Reissue(Group& group) {
  const int count = coinsPerSpot_;
  const int pairs = count / 2;
  const float spacing = MaxCoinDistanceFromCenter_ / static_cast<float>(2 * pairs);  // not used without pairs
  Laying laying{group.Coins};
  for (std::size_t i = 0; i < group.Spots.size(); ++i) {
    const CoinInitData& spot = group.Spots[i];
    // The kind changes per spot, not per coin: a pattern of 3 gives 5 spots the kinds 0, 1, 2, 0,
    // 1. It must not be empty here, because its size is the divisor.
    const CoinTemplate& kind = pattern_[i % pattern_.size()];
    if (count % 2 == 1) Lay(laying, kind, spot, spot.Position);
    for (int pair = 1; pair <= pairs; ++pair) {
      const Vec3 aside = spot.RightVector * spacing * static_cast<float>(pair);
      Lay(laying, kind, spot, spot.Position + aside);
      Lay(laying, kind, spot, spot.Position - aside);
    }
  }
  // A smaller count leaves a surplus at the end: 10 spots going from 3 coins to 1 release the last
  // 20.
  for (; group.Coins.size() > laying.Count; group.Coins.pop_back()) Release(group.Coins.back());
}

// A coin that is already right stays, because replacing it would make it blink.
void CoinGroups::Lay(Laying& laying, const CoinTemplate& kind, const CoinInitData& spot, Vec3 position) {
  if (laying.Count == laying.Coins.size()) laying.Coins.emplace_back();
  LaidCoin& laid = laying.Coins[laying.Count++];
  if (laid.Coin && laid.Kind == kind && laid.Coin->Owner().ActiveItself() &&
      laid.Coin->Owner().Position() == position) {
    return;
  }
  // The old coin must go back before its slot is overwritten, or the group could no longer release
  // it.
  Release(laid);
  SceneObject& coin = pools_.GetInstanceOf(kind->Owner(), position, LookRotation(spot.ForwardVector));
  laid = {coin.Find<CoinPickup>(), kind};
  laid.Coin->Initialize(pawn_.Get(), spot.ForwardVector);
  laid.Coin->SetRotation(spot.Rotation);
}

void CoinGroups::Release(const LaidCoin& coin) {
  if (coin.Coin) pools_.Release(coin.Coin->Owner());
}

void CoinGroups::SpinCoins() {
  if (pawn_ && pawn_->CoinMagnetizer()) pawn_->CoinMagnetizer()->UpdateCoins();
}

void CoinGroups::OnDestroy() {
  for (const Group& group : groups_) {
    for (const LaidCoin& coin : group.Coins) Release(coin);
  }
  groups_.clear();
}

}  // namespace Ostrel::Nembra::RunnerMode
