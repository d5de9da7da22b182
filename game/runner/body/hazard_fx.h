#pragma once
#include <array>

#include "engine/audio/sound_source.h"
#include "engine/rendering/particle_system.h"
#include "framework/effects/fx.h"
#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;

// Lets one see and hear what clings to the runner above it: poison, fire and ice, while they fill their meters, and the
// ice around a runner who had too much of it.
class HazardFX final : public Component {
 public:
  struct Hazard {
    Ref<ParticleSystem> Particles;  // while it fills
    Ref<ParticleSystem> Danger, DangerBegins;  // instead, when the meter is nearly full; may be null
    Ref<SoundClip> Sound;  // a loop

    static void Describe(TypeBuilder<Hazard>& type);
  };

  static void Describe(TypeBuilder<HazardFX>& type);
  void OnStart() override;
  void OnUpdate() override;

 private:
  const Hazard& LookOf(HazardTypes hazard) const;
  void Show(HazardTypes hazard);  // Hearts: none clings to it
  void ShowParticles(bool danger);
  void ShowSteps(HazardTypes hazard);
  void HandleFrozen();
  void HandleCracked();
  void HandleFree();

  Hazard Poison_, Ice_, Fire_;
  float ValueToPlayDangerParticles_ = 0.6f;  // share of the meter
  Ref<SoundSource> Loop_, Sounds_;
  Ref<FX> FrozenFX_;  // beside it; stopping it lets the ice break
  Ref<FX> IceCracksFX_;  // a template: each move that helps
  Ref<SoundClip> IceBreakSound_;

  Ref<RunnerPawnExtension> runner_;
  std::array<float, 4> fill_{};  // of each meter in the last frame, by hazard
  HazardTypes shown_ = HazardTypes::Hearts;
  bool isInDanger_ = false;
  float secondsDry_ = 0;  // since one filled last
};

}  // namespace Vantor
