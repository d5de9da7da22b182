/*
 * Each tick starts pulling nearby coins, moves the pulled ones and then reports those inside the
 * collection box through PickedUpCoin. Only coins registered with the magnet take part. Rotation
 * is separate: UpdateCoins turns all registered coins and needs its own call each frame.
 */
#include "game/coins/runner_pawn_coin_magnetizer.h"

#include "engine/loop/time.h"
#include "framework/values/global_game_values.h"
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

// The settings are kept by reference and read in each box search, so they must outlive this
// object.
RunnerPawnCoinMagnetizer::RunnerPawnCoinMagnetizer(const RunnerPawnCoinMagnetizerSettings& settings,
                                                   const IRunnerPawn& runner)
    : PickupMagnet(runner,
                   GlobalGameValues::Create<float>("CoinPickupRadius", settings.StartingCollectionRadius().BaseValue),
                   GlobalGameValues::Create<float>("CoinPickupAcceleration",
                                                   settings.StartingCollectionAcceleration().BaseValue)),
      settings_(settings) {}

void RunnerPawnCoinMagnetizer::Tick(float seconds) {
  const Ref<TrackSegment> stretch = runner_.GetCurrentTrackSegment();
  const Vec3 forward = stretch ? stretch->Owner().Forward() : runner_.Rotation() * Forward;
  // Only coins that face along the current stretch are pulled, so those on a stretch in another
  // direction stay in place even when within reach.
  PossessNearby([&](const CoinPickup& coin) { return Approximately(coin.ParentForward(), forward); });
  Pull(seconds);
  // Searched after the pull, so a coin that reaches the runner in this frame is collected in the
  // same frame.
  GetCoinsInBox();
  for (const Ref<CoinPickup>& coin : found_) {
    if (!coin) continue;  // a listener of an earlier coin may have removed this one
    // Released before the event, so that the magnet no longer moves a coin its listeners handle.
    LetGo(*coin);
    PickedUpCoin(*coin);
  }
}

void RunnerPawnCoinMagnetizer::GetCoinsInBox() {
  found_.clear();
  const Vec3 offset = runner_.Rotation() * settings_.CoinCollectionHitBoxOffset;
  const Vec3 now = runner_.Center() + offset, back = runner_.CenterLastUpdate() - runner_.Center();
  const Vec3 direction = Normalized(back);
  // A runner who has not moved gives no direction to look along, so his own rotation is used.
  const Quat rotation = direction == Zero ? runner_.Rotation() : LookRotation(direction);
  // The path length is added to the half size. With a box of 1 m and 2 m travelled on flat ground,
  // the half length is 2.5 m around a point 1 m back, so the box reaches from 1.5 m ahead to 3.5 m
  // behind.
  const Vec3 extents = settings_.CoinCollectionHitBox / 2.f + Vec3(0, 0, Length({back.x, 0, back.z}));
  for (const ColliderRef& collider : OverlapBox(now + back / 2.f, extents, rotation, colliders_, LayerMasks::Pickups)) {
    if (CoinPickup* const coin = Known(collider)) found_.push_back(coin);
  }
}

void RunnerPawnCoinMagnetizer::UpdateCoins() {
  // Scaled by frame time, so the speed does not depend on the frame rate: a frame of 0.02 s turns
  // the coins by 3.6 degrees.
  const Quat turn = AngleAxis(Time::Delta() * TurningSpeed, Up);
  ForEach([&](CoinPickup& coin) { coin.RotateBy(turn); });
}

}  // namespace Ostrel::Nembra::RunnerMode
