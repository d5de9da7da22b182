#pragma once
#include <memory>
#include <string>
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

// Lets one see and hear how the runner above it fares, without a look at any display: hits and hearts, shields, and the
// moments in which nothing can hurt it.
class ConditionFX final : public Component {
 public:
  // One that helps against one kind of hit only must not look like one that stops everything.
  struct ShieldLook {
    std::string Shield;  // its type
    Ref<FX> Effect;  // as ShieldedFX

    static void Describe(TypeBuilder<ShieldLook>& type);
  };
  static void Describe(TypeBuilder<ConditionFX>& type);
  void OnStart() override;
  void OnUpdate() override;

 private:
  void HandleHit(const Damage& damage);
  void HandleShieldHit(IShield& shield);
  void HandleHeartsGained();
  void HandleRevive();
  void PlayOnRunner(const Ref<FX>& effect) const;
  const ShieldLook* OwnLook(const IShield& shield) const;  // null: it looks like one that stops everything
  void ShowShields(const BodyEffects& body, bool isAlive);
  void ShowShield(const Ref<FX>& effect, bool isUp) const;
  void ShowSafety(const BodyEffects& body, bool isAlive);
  template <class Effect>
  bool EndsSoon();  // whatever power has that effect

  Ref<SoundSource> Hits_, Sounds_;  // the former lowers the music
  Ref<SoundClip> HitSound_, HeartLostSound_, HeartGainedSound_, ShieldOnSound_, ShieldBreakSound_, ReviveSound_;
  Ref<FX> ShieldedFX_;  // beside it; stopping it lets the shield burst. Its last stage is for the time before it ends
  std::vector<ShieldLook> ShieldLooks_;  // of all others
  Ref<FX> HealedFX_, RevivedFX_;  // templates

  Ref<RunnerPawnExtension> runner_;
  std::vector<std::shared_ptr<Power>> powers_;  // of this frame
  bool isShielded_ = false, isSafe_ = false, blinks_ = false;  // as its body shows it
};

}  // namespace Vantor
