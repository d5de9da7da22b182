#include "game/coins/coin_chime.h"

#include "engine/loop/time.h"
#include "game/coins/runner_pawn_coin_magnetizer.h"

namespace Vantor {

constexpr double LongestPause = 0.5;  // seconds; after a longer pause the pitch starts from the lowest tone again
constexpr int Steps = 50;  // after so many coins the pitch starts again, too
constexpr float LowestPitch = 0.5f, PitchStep = 0.03f;

void CoinChime::ListenTo(RunnerPawnCoinMagnetizer& magnet) { magnet.PickedUpCoin.Add(this, &CoinChime::Ring); }

void CoinChime::Ring(CoinPickup& coin) {
  if (!coin.PickupSound()) return;
  climbed_ = Time::Now() - lastCoin_ > LongestPause ? 0 : (climbed_ + 1) % Steps;
  lastCoin_ = Time::Now();
  Source_->Pitch = LowestPitch + PitchStep * static_cast<float>(climbed_);
  Source_->PlayOneShot(coin.PickupSound());
}

}  // namespace Vantor
