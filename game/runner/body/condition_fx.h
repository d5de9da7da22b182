#pragma once
#include <memory>
#include <vector>

#include "engine/audio/sound_source.h"
#include "framework/effects/fx.h"
#include "game/names.h"
#include "game/runner/body/tints/body_effects.h"

namespace Ostrel::Nembra::RunnerMode {
class Damage;
class Power;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor {

class IShield;
class RunnerPawnExtension;

// Effects and sounds on the runner for hits, hearts, shields and invincibility, so that the player need not look at the
// meters. Sits on an object below the runner.
class ConditionFX final : public Component {
 public:
  static void Describe(TypeBuilder<ConditionFX>& type);
  void OnStart() override;
  void OnUpdate() override;

 private:
  void HandleHit(const Damage& damage);
  void HandleShieldHit(IShield& shield);
  void ShowSaved() const;
  void HandleHeartsGained();
  void HandleRevive();
  void PlayOnRunner(const Ref<FX>& effect) const;
  void ShowShields(const BodyEffects& body, bool isAlive);
  void ShowShield(bool isUp) const;
  void ShowSafety(const BodyEffects& body, bool isAlive);
  template <class Effect>
  bool EndsWithin(float seconds);  // whether all active powers with this effect do

  Ref<SoundSource> Hits_, Sounds_;  // sounds from Hits_ lower the music
  Ref<SoundClip> HitSound_, HeartLostSound_, HeartGainedSound_, ShieldOnSound_, ShieldBreakSound_, ReviveSound_;
  // Part of the same template, not copied. Its last stage blinks, for a shield that runs out; Stop() shows it bursting.
  Ref<FX> ShieldedFX_;
  Ref<FX> HealedFX_, RevivedFX_;  // templates

  Ref<RunnerPawnExtension> runner_;
  std::vector<std::shared_ptr<Power>> powers_;  // reused each frame
  bool isShielded_ = false, isSafe_ = false, blinks_ = false;  // what the runner's body shows at the moment
};

}  // namespace Vantor
