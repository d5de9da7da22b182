#include "game/run/coins/vnt_track_coin_manager.h"

#include <algorithm>

#include "engine/text/guid.h"
#include "engine/text/numbers.h"
#include "game/coins/coin_pickup_pool.h"
#include "game/coins/runner_pawn_coin_magnetizer.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/track/planning/track_system.h"

namespace Vantor {

constexpr int CoinsOfAKind = 512;  // copies of each coin that are made in advance

void VNTTrackCoinManager::Describe(TypeBuilder<VNTTrackCoinManager>& type) {
  type.Field("GoldCoin", &VNTTrackCoinManager::GoldCoin_)
      .Field("RedCoin", &VNTTrackCoinManager::RedCoin_)
      .Field("BlueCoin", &VNTTrackCoinManager::BlueCoin_)
      .Field("BaseCoinDensitySettings", &VNTTrackCoinManager::BaseCoinDensitySettings_)
      .Field("MaxCoinDistanceFromCenter", &VNTTrackCoinManager::MaxCoinDistanceFromCenter_)
      .Field("UseDebugCoinDensityEscalation", &VNTTrackCoinManager::UseDebugCoinDensityEscalation_)
      .Field("DistanceBetweenDensityEscalations", &VNTTrackCoinManager::DistanceBetweenDensityEscalations_);
}

void VNTTrackCoinManager::Initialize(const TrackCoinManagerSettings& settings, IRunnerPawn* pawn) {
  operations_.emplace(settings);
  startingCoinsPerSpawnPoint_ = operations_->GenerateOperationTarget(settings.StartingCoinsPerSpawnPoint());
  pawn_ = pawn;
  coinDensityIndex_ = &GlobalGameValues::Get<float>("CoinDensityIndex");
  coinsPerSpawnPoint_ =
      &GlobalGameValues::Create<float>("ExtraCoinsPerSpawn", settings.StartingCoinsPerSpawnPoint().BaseValue);
  // By pointer, because the error of an unset Ref only names its field if the field itself is used, not a copy.
  for (const CoinTemplate* const coin : {&GoldCoin_, &RedCoin_, &BlueCoin_}) {
    SceneObject& original = (*coin)->Owner();
    if (pools_.HasPoolForAsset(original)) continue;
    pools_.RegisterPoolFor(original, std::make_unique<CoinPickupPool>(**coin, false, CoinsOfAKind, CoinsOfAKind));
  }
  ReissueAllCoins();
}

void VNTTrackCoinManager::SetPawn(IRunnerPawn* pawn) {
  pawn_ = pawn;
  for (const CoinGroup& group : groups_) {
    for (const LaidCoin& laid : group.Coins) {
      if (laid.Coin && laid.Coin->Owner().ActiveItself()) laid.Coin->Initialize(pawn, laid.Coin->ParentForward());
    }
  }
}

// ---- number and kinds of coins ----

int VNTTrackCoinManager::CoinsPerSpawnPoint() const {
  constexpr float Most = 9;  // limits the effect of powers, because each coin is an object on the road
  return FloorToInt(std::min(coinsPerSpawnPoint_->ModifyValue(startingCoinsPerSpawnPoint_->Value()), Most));
}

static const CoinDensityOrchestratorExtension* DensityOfTheRoad() {
  const auto* run = IRunnerGameLifetime::ActiveInstance();
  const Ref<TrackOrchestratorConfiguration> road = run ? run->NembraConfigurationAsset() : nullptr;
  return road ? road->TryGetExtension<CoinDensityOrchestratorExtension>() : nullptr;
}

static const CoinDensityExperienceExtension* DensityOfTheExperience() {
  const auto* run = IRunnerGameLifetime::ActiveInstance();
  const TrackSystem* track = run ? run->ExposeTrackSystem() : nullptr;
  const IExperience* experience = track ? track->CurrentExperience() : nullptr;
  return experience ? experience->TryGetExtension<CoinDensityExperienceExtension>() : nullptr;
}

int VNTTrackCoinManager::GetCurrentCoinDensity() const {
  int index = FloorToInt(coinDensityIndex_->GetBaseValue());
  if (const auto* road = DensityOfTheRoad()) index = road->DensityIndex;
  if (const auto* experience = DensityOfTheExperience()) index = experience->DensityIndex;
  if (UseDebugCoinDensityEscalation_) {
    index = pawn_ ? FloorToInt(pawn_->TotalDistanceRan() / DistanceBetweenDensityEscalations_) : 0;
  }
  return FloorToInt(coinDensityIndex_->ModifyValue(static_cast<float>(index)));
}

void VNTTrackCoinManager::ReadPattern() {
  const auto* road = DensityOfTheRoad();
  const Ref<CoinDensitySettings> settings =
      road && road->OverrideDensitySettings ? road->OverrideDensitySettings : BaseCoinDensitySettings_;
  laidDensity_ = GetCurrentCoinDensity();
  pattern_.clear();
  if (settings && !settings->CoinDensityPatterns().empty()) {
    const auto& patterns = settings->CoinDensityPatterns();
    for (const char letter : patterns[std::clamp(laidDensity_, 0, static_cast<int>(patterns.size()) - 1)]) {
      if (letter == 'Y') pattern_.push_back(GoldCoin_);
      if (letter == 'R') pattern_.push_back(RedCoin_);
      if (letter == 'B') pattern_.push_back(BlueCoin_);
    }
  }
  if (pattern_.empty()) pattern_.push_back(GoldCoin_);
}

// ---- placing coins ----

std::string VNTTrackCoinManager::CreateCoinGroup(std::span<const CoinInitData> spots) {
  CoinGroup& group = groups_.emplace_back(CoinGroup{Guid::Random().ToString(), {spots.begin(), spots.end()}, {}});
  ReissueCoinsForGroup(group);
  return group.Id;
}

void VNTTrackCoinManager::DestroyCoinGroup(std::string_view id) {
  const auto group = std::ranges::find(groups_, id, &CoinGroup::Id);
  if (group == groups_.end()) return;
  for (const LaidCoin& coin : group->Coins) Release(coin);
  groups_.erase(group);
}

void VNTTrackCoinManager::ReissueAllCoins() {
  laidPerSpawnPoint_ = CoinsPerSpawnPoint();
  ReadPattern();
  for (CoinGroup& group : groups_) ReissueCoinsForGroup(group);
}

void VNTTrackCoinManager::ReissueCoinsForGroup(CoinGroup& group) {
  const int count = laidPerSpawnPoint_;
  const int pairs = count < 2 ? 0 : count < 4 ? 1 : count / 2;
  const float spacing = count < 2 ? 0 : MaxCoinDistanceFromCenter_ / static_cast<float>(count / 2 * 2);
  Laying laying{group.Coins};
  for (std::size_t i = 0; i < group.Spots.size(); ++i) {
    const CoinInitData& spot = group.Spots[i];
    const CoinTemplate& kind = pattern_[i % pattern_.size()];
    if (count > 0 && count % 2 == 1) Lay(laying, kind, spot, spot.Position);
    for (int pair = 1; pair <= pairs; ++pair) {
      const Vec3 aside = spot.RightVector * spacing * static_cast<float>(pair);
      Lay(laying, kind, spot, spot.Position + aside);
      Lay(laying, kind, spot, spot.Position - aside);
    }
  }
  for (; group.Coins.size() > laying.Count; group.Coins.pop_back()) Release(group.Coins.back());
}

// A coin that is already right stays, because replacing it would make it blink.
void VNTTrackCoinManager::Lay(Laying& laying, const CoinTemplate& kind, const CoinInitData& spot, Vec3 position) {
  if (laying.Count == laying.Coins.size()) laying.Coins.emplace_back();
  LaidCoin& laid = laying.Coins[laying.Count++];
  if (laid.Coin && laid.Kind == kind && laid.Coin->Owner().ActiveItself() &&
      laid.Coin->Owner().Position() == position) {
    return;
  }
  Release(laid);
  SceneObject& coin = pools_.GetInstanceOf(kind->Owner(), position, LookRotation(spot.ForwardVector));
  laid = {coin.Find<CoinPickup>(), kind};
  laid.Coin->Initialize(pawn_.Get(), spot.ForwardVector);
  laid.Coin->SetRotation(spot.Rotation);
}

void VNTTrackCoinManager::Release(const LaidCoin& coin) {
  if (coin.Coin) pools_.Release(coin.Coin->Owner());
}

// ---- each frame ----

void VNTTrackCoinManager::OnUpdate() {
  if (!operations_) return;
  if (CoinsPerSpawnPoint() != laidPerSpawnPoint_ || GetCurrentCoinDensity() != laidDensity_) ReissueAllCoins();
  if (pawn_ && pawn_->CoinMagnetizer()) pawn_->CoinMagnetizer()->UpdateCoins();
}

void VNTTrackCoinManager::OnDestroy() {
  for (const CoinGroup& group : groups_) {
    for (const LaidCoin& coin : group.Coins) Release(coin);
  }
  groups_.clear();
}

}  // namespace Vantor
