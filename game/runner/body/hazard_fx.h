#pragma once
#include <array>

#include "engine/audio/sound_source.h"
#include "engine/rendering/particle_system.h"
#include "framework/effects/fx.h"
#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;

// Effects and sounds on the runner while poison, ice or fire fills its meter, and the block of ice around a frozen
// runner. Sits on an object below the runner.
class HazardFX final : public Component {
 public:
  struct Hazard {
    Ref<ParticleSystem> Particles;  // play while the meter fills
    Ref<ParticleSystem> Danger, DangerBegins;  // replace Particles when the meter is nearly full; may be null
    Ref<SoundClip> Sound;  // loops while the meter fills

    static void Describe(TypeBuilder<Hazard>& type);
  };

  static void Describe(TypeBuilder<HazardFX>& type);
  void OnStart() override;
  void OnUpdate() override;

  void PlayPoison(float fill);  // the particles of a meter with this fill, until StopPoison, whatever the meters do
  void StopPoison();

 private:
  const Hazard& LookOf(HazardTypes hazard) const;
  void Show(HazardTypes hazard);  // Hearts hides all effects
  static void ShowParticles(const Hazard& of, bool danger);
  void StopParticles(HazardTypes hazard);
  void ShowSteps(HazardTypes hazard);
  void HandleFrozen();
  void HandleCracked();
  void HandleFree();

  Hazard Poison_, Ice_, Fire_;
  float ValueToPlayDangerParticles_ = 0.6f;  // fill of the meter, from 0 to 1, at which it is nearly full
  Ref<SoundSource> Loop_, Sounds_;
  Ref<FX> FrozenFX_;  // part of the same template, not copied; Stop() shows the ice breaking
  Ref<FX> IceCracksFX_;  // template of the effect for each move that loosens the ice
  Ref<SoundClip> IceBreakSound_;

  Ref<RunnerPawnExtension> runner_;
  std::array<float, 4> fill_{};  // fill of each meter in the last frame, by HazardTypes
  HazardTypes shown_ = HazardTypes::Hearts;
  bool isInDanger_ = false, isPoisonPlayed_ = false;
  float secondsDry_ = 0;  // seconds since a meter has last filled
};

}  // namespace Vantor
