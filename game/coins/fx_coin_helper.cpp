/*
 * Blinks a coin by switching its renderer on and off from a routine, and leaves it visible when
 * the blinking ends.
 */
#include "game/coins/fx_coin_helper.h"

#include <cmath>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"

namespace Vantor {

void FX_CoinHelper::Describe(TypeBuilder<FX_CoinHelper>& type) {
  type.Field("renderer", &FX_CoinHelper::renderer_)
      .Field("warning_frequency", &FX_CoinHelper::warning_frequency_)
      .Field("warning_amplitude", &FX_CoinHelper::warning_amplitude_)
      .Operation("ToggleWarning", &FX_CoinHelper::ToggleWarning);
}

void FX_CoinHelper::SetCoinWarning(bool active) {
  if (!renderer_) return;
  if (!active) {
    blinking_.Stop();
    // The routine may have stopped in a hidden phase, so the coin must be shown again.
    renderer_->SetEnabled(true);
  } else if (Owner().ActiveInScene()) {
    StartRoutine(blinking_, Blink());
  }
}
void FX_CoinHelper::OnDisable() { SetCoinWarning(false); }

Routine FX_CoinHelper::Blink() {
  co_await NextFrame();
  for (float time = 0;; co_await NextFrame()) {
    time += Time::Delta();
    // A triangle wave from 0 to 1 and back. With frequency 1 and amplitude 0.5, the coin shows
    // until 0.5 s, hides until 1.5 s and shows again until 2 s, when the wave restarts.
    const float share = 1 - std::abs(std::fmod(time * warning_frequency_, 2.0f) - 1);
    renderer_->SetEnabled(share < warning_amplitude_);
  }
}

}  // namespace Vantor
