#include "game/coins/runner_pawn_coin_magnetizer.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "game/layer_masks.h"
#include "game/track/blueprints/track_segment.h"

namespace Ostrel::Nembra::RunnerMode {

constexpr float TurningSpeed = 180;  // degrees a second

void RunnerPawnCoinMagnetizerSettings::Describe(TypeBuilder<RunnerPawnCoinMagnetizerSettings>& type) {
  type.Base<ModifiableOperationsProvider>()
      .Field("CoinCollectionHitBox", &RunnerPawnCoinMagnetizerSettings::CoinCollectionHitBox)
      .Field("CoinCollectionHitBoxOffset", &RunnerPawnCoinMagnetizerSettings::CoinCollectionHitBoxOffset)
      .Field("CollectionRadius", &RunnerPawnCoinMagnetizerSettings::CollectionRadius_)
      .Field("CollectionAcceleration", &RunnerPawnCoinMagnetizerSettings::CollectionAcceleration_);
}

RunnerPawnCoinMagnetizer::RunnerPawnCoinMagnetizer(const RunnerPawnCoinMagnetizerSettings& settings,
                                                   const IRunnerPawn& runner)
    : settings_(settings),
      runner_(runner),
      radius_(GlobalGameValues::Create<float>("CoinPickupRadius", settings.StartingCollectionRadius().BaseValue)),
      acceleration_(GlobalGameValues::Create<float>("CoinPickupAcceleration",
                                                    settings.StartingCollectionAcceleration().BaseValue)) {}

void RunnerPawnCoinMagnetizer::Remove(CoinPickup& coin) {
  coins_.erase(coin.Owner().InstanceId());
  std::erase_if(possessed_, [&](const PossessedCoin& held) { return held.Coin == &coin; });
}

void RunnerPawnCoinMagnetizer::PossessCoin(CoinPickup& coin) {
  const auto isCoin = [&](const PossessedCoin& held) { return held.Coin == &coin; };
  if (std::ranges::none_of(possessed_, isCoin)) possessed_.push_back({&coin});
}

void RunnerPawnCoinMagnetizer::Tick(float seconds) {
  GetCoinsInCapsule(radius_.Value(), found_);
  for (const Ref<CoinPickup>& coin : found_) PossessCoin(*coin);
  PullCoins(seconds);
  GetCoinsInBox(found_);
  for (const Ref<CoinPickup>& coin : found_) {
    if (!coin) continue;  // whoever heard of the one before may have taken this one away
    std::erase_if(possessed_, [&](const PossessedCoin& held) { return held.Coin == coin; });
    PickedUpCoin(*coin);
  }
}

void RunnerPawnCoinMagnetizer::PullCoins(float seconds) {
  std::erase_if(possessed_, [](const PossessedCoin& held) { return !held.Coin; });
  strongest_ = possessed_.empty() ? 0 : std::max(strongest_, acceleration_.Value());
  const Vec3 centre = runner_.Center();
  for (PossessedCoin& held : possessed_) {
    SceneObject& coin = held.Coin->Owner();
    coin.SetPosition(MoveTowards(coin.Position(), centre, (held.Speed + strongest_ * seconds / 2) * seconds));
    held.Speed += strongest_ * seconds;
  }
}

CoinPickup* RunnerPawnCoinMagnetizer::Known(const Ref<Collider>& collider) const {
  const auto found = coins_.find(collider->Owner().InstanceId());
  return found == coins_.end() ? nullptr : found->second.Get();
}

void RunnerPawnCoinMagnetizer::GetCoinsInCapsule(float radius, Coins& coins) {
  coins.clear();
  if (radius <= 0) return;
  constexpr float ownRadius = CoinPickup::DefaultCoinPickupRadius;
  const Ref<TrackSegment> stretch = runner_.GetCurrentTrackSegment();
  const Vec3 forward = stretch ? stretch->Owner().Forward() : runner_.Rotation() * Forward;
  for (const ColliderRef& collider :
       OverlapCapsule(runner_.Center(), runner_.CenterLastUpdate(), std::max(radius - ownRadius, ownRadius), colliders_,
                      LayerMasks::Pickups)) {
    CoinPickup* const coin = Known(collider);
    if (coin && Approximately(coin->ParentForward(), forward)) coins.push_back(coin);
  }
}

void RunnerPawnCoinMagnetizer::GetCoinsInBox(Coins& coins) {
  coins.clear();
  const Vec3 offset = runner_.Rotation() * settings_.CoinCollectionHitBoxOffset;
  const Vec3 now = runner_.Center() + offset, back = runner_.CenterLastUpdate() - runner_.Center();
  const Vec3 direction = Normalized(back);
  const Quat rotation = direction == Zero ? runner_.Rotation() : LookRotation(direction);
  const Vec3 extents = settings_.CoinCollectionHitBox / 2.f + Vec3(0, 0, Length({back.x, 0, back.z}));
  for (const ColliderRef& collider : OverlapBox(now + back / 2.f, extents, rotation, colliders_, LayerMasks::Pickups)) {
    if (CoinPickup* const coin = Known(collider)) coins.push_back(coin);
  }
}

void RunnerPawnCoinMagnetizer::UpdateCoins() {
  const Quat turn = AngleAxis(Time::Delta() * TurningSpeed, Up);
  for (const auto& [object, coin] : coins_) {
    if (coin) coin->RotateBy(turn);
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
