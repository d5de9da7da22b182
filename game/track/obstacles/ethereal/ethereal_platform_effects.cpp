/*
 * Flashes ethereal platforms by changing one global shader value over time. Both effects write the
 * same value, and 1 is its normal state, to which the routine, Stop and the reset effect return.
 */
#include "game/track/obstacles/ethereal/ethereal_platform_effects.h"

#include "engine/rendering/renderer.h"

namespace Ostrel::Nembra::RunnerMode {

void FlashEtherealPlatforms::SetBrightness(float brightness) {
  renderer->Globals.SetFloat("_EtherealPlatformAlpha", brightness);
}

// The routine ends first; otherwise it could overwrite the reset with its next step.
void FlashEtherealPlatforms::Stop() {
  flashing_.Stop();
  SetBrightness(1);
}

Routine FlashEtherealPlatforms::ExpirationFlash() {
  constexpr float Bright = 10, Short = 0.15f, Long = 0.25f;  // Bright is a factor, the others are seconds
  // Three short flashes, a pause of 0.25 + 0.15 = 0.4 s, then two long flashes.
  constexpr std::pair<float, float> steps[] = {{Bright, Short}, {1, Long},     {Bright, Short}, {1, Long},
                                               {Bright, Short}, {1, Long},     {1, Short},      {Bright, Long},
                                               {1, Short},      {Bright, Long}};
  for (const auto& [brightness, time] : steps) {
    SetBrightness(brightness);
    co_await Seconds{time};
  }
  SetBrightness(1);
}

}  // namespace Ostrel::Nembra::RunnerMode
