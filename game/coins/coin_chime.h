#pragma once
#include <limits>

#include "engine/audio/sound_source.h"
#include "game/coins/coin_pickup.h"
#include "game/names.h"

namespace Vantor {

// Plays the sound of collected coins. The pitch rises with each coin of a quick series.
class CoinChime final : public Component {
 public:
  static void Describe(TypeBuilder<CoinChime>& type) { type.Field("Source", &CoinChime::Source_); }
  void ListenTo(RunnerPawnCoinMagnetizer& magnet);
  void Ring(CoinPickup& coin);
  float Pitch() const { return Source_->Pitch; }

 private:
  Ref<SoundSource> Source_;
  double lastCoin_ = -std::numeric_limits<double>::infinity();  // game time at which the last coin was collected
  int climbed_ = 0;
};

}  // namespace Vantor
