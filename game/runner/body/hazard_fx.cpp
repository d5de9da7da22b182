/*
 * Shows on the runner which hazard is filling its meter, with particles, a body effect, a looping
 * sound and a matching run animation. Each frame, OnUpdate compares the meters with their last
 * fills and passes the rising one to Show, or Hearts after a short pause. Show then switches from
 * the old look to the new one. PlayPoison and StopPoison drive the poison particles from outside,
 * and isPoisonPlayed_ keeps Show from stopping them. Separately, the runner's ice events drive the
 * block of ice.
 */
#include "game/runner/body/hazard_fx.h"

#include "engine/loop/time.h"
#include "game/animator_tables.h"
#include "game/runner/body/tints/body_effects.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/states/states.h"

namespace Vantor {

void HazardFX::Hazard::Describe(TypeBuilder<Hazard>& type) {
  type.Field("Particles", &Hazard::Particles)
      .Field("Danger", &Hazard::Danger)
      .Field("DangerBegins", &Hazard::DangerBegins)
      .Field("Sound", &Hazard::Sound);
}

void HazardFX::Describe(TypeBuilder<HazardFX>& type) {
  type.Field("Poison", &HazardFX::Poison_)
      .Field("Ice", &HazardFX::Ice_)
      .Field("Fire", &HazardFX::Fire_)
      .Field("ValueToPlayDangerParticles", &HazardFX::ValueToPlayDangerParticles_)
      .Field("Loop", &HazardFX::Loop_)
      .Field("Sounds", &HazardFX::Sounds_)
      .Field("FrozenFX", &HazardFX::FrozenFX_)
      .Field("IceCracksFX", &HazardFX::IceCracksFX_)
      .Field("IceBreakSound", &HazardFX::IceBreakSound_);
}

void HazardFX::OnStart() {
  // The runner is used at once, so this component must sit below an object with a
  // RunnerPawnExtension.
  runner_ = Owner().FindInParents<RunnerPawnExtension>();
  runner_->OnIceHazardEfectEnable.Add(this, &HazardFX::HandleFrozen);
  runner_->OnValidActionToBreakIcePerformed.Add(this, &HazardFX::HandleCracked);
  runner_->OnIceHazardEfectDisable.Add(this, &HazardFX::HandleFree);
}

void HazardFX::OnUpdate() {
  if (!runner_->RunStarted()) return;
  constexpr float Pause = 0.1f;  // seconds during which the meter has to stay unchanged before the effects end
  HazardTypes filling = HazardTypes::Hearts;
  for (const auto& [hazard, meter] : runner_->PawnHealth().Meters) {
    // Every fill is stored, even after a rising meter was found, so the next frame compares with
    // fresh values. If several rise at once, the last one visited wins.
    if (meter.FillPercent > std::exchange(fill_[static_cast<int>(hazard)], meter.FillPercent)) filling = hazard;
  }
  secondsDry_ = filling == HazardTypes::Hearts ? secondsDry_ + Time::Delta() : 0;
  // A meter that rises in small steps must not make the effects flicker. After 0.08 s without a
  // rise the old look stays, and beyond 0.1 s Hearts clears it.
  if (secondsDry_ == 0 || secondsDry_ > Pause) Show(filling);
}

const HazardFX::Hazard& HazardFX::LookOf(HazardTypes hazard) const {
  // Static, because the function returns a reference to it. Its empty fields make Hearts show no
  // particles and play no sound.
  static const Hazard none;
  switch (hazard) {
    case HazardTypes::Poison: return Poison_;
    case HazardTypes::Ice: return Ice_;
    case HazardTypes::Fire: return Fire_;
    case HazardTypes::Hearts: break;
  }
  return none;
}

void HazardFX::Show(HazardTypes hazard) {
  const bool danger = fill_[static_cast<int>(hazard)] >= ValueToPlayDangerParticles_;
  const HazardTypes before = std::exchange(shown_, hazard);
  if (before == hazard) {
    // While the hazard stays the same, only crossing the danger threshold swaps particles, so
    // sound and animation are not restarted each frame.
    if (std::exchange(isInDanger_, danger) != danger) ShowParticles(LookOf(hazard), danger);
    return;
  }
  const BodyEffects body = runner_->BodyEffects();
  const Hazard& now = LookOf(hazard);
  // The old look ends before the new one begins, since both share the body and the loop source.
  StopParticles(before);
  body.EndHazard(NameOfEnum(before));
  Loop_->Stop();
  isInDanger_ = danger;
  ShowParticles(now, danger);
  body.PlayHazard(NameOfEnum(hazard));
  if (now.Sound) {
    Loop_->Clip = now.Sound;
    Loop_->Play();
  }
  // A frozen runner keeps the Frozen animation.
  if (!runner_->IsIced()) ShowSteps(hazard);
}

void HazardFX::ShowParticles(const Hazard& of, bool danger) {
  // A hazard without Danger particles keeps its normal ones, however full the meter is.
  const bool changes = danger && of.Danger;
  const auto &on = changes ? of.Danger : of.Particles, &off = changes ? of.Particles : of.Danger;
  // Plays the opening burst only on the change into danger, not when Danger is already playing.
  if (changes && of.DangerBegins && !on->IsPlaying()) of.DangerBegins->Play();
  if (off) off->Stop();
  if (on) on->Play();
}

void HazardFX::StopParticles(HazardTypes hazard) {
  // PlayPoison holds these particles until StopPoison, even if the meters move on to another look.
  if (hazard == HazardTypes::Poison && isPoisonPlayed_) return;
  for (const auto& particles : {LookOf(hazard).Particles, LookOf(hazard).Danger}) {
    if (particles) particles->Stop();
  }
}

void HazardFX::PlayPoison(float fill) {
  isPoisonPlayed_ = true;
  // With the default threshold of 0.6, a fill of 0.3 shows Particles and 0.7 shows Danger. A fill
  // of 0 starts nothing, but the hold is still set.
  if (fill > 0) ShowParticles(Poison_, fill >= ValueToPlayDangerParticles_);
}

void HazardFX::StopPoison() {
  // Has to be cleared first, or StopParticles would return early. If a meter is showing poison at
  // the moment, the particles stay.
  isPoisonPlayed_ = false;
  if (shown_ != HazardTypes::Poison) StopParticles(HazardTypes::Poison);
}

// The runner staggers in poison, slides on ice and hops over fire.
void HazardFX::ShowSteps(HazardTypes hazard) {
  // Other states, such as a jump, keep their own animation.
  if (runner_->CurrentState() != &runner_->States().Running) return;
  const auto& moves = CHAR_RunnerPawn_Base::States();
  switch (hazard) {
    case HazardTypes::Poison: return runner_->Play(moves.PoisonRun);
    case HazardTypes::Ice: return runner_->Play(moves.IceRun);
    case HazardTypes::Fire: return runner_->Play(moves.FireRun);
    case HazardTypes::Hearts: return runner_->Play(moves.RunLoop);
  }
}

// ---- wrapped in ice ----

void HazardFX::HandleFrozen() {
  FrozenFX_->Play();
  runner_->Play(CHAR_RunnerPawn_Base::States().Frozen);
  runner_->BodyEffects().PlayIce();
}

// Spawns a separate effect for each move, so quick moves do not cut each other's cracks short.
void HazardFX::HandleCracked() { FX::SpawnAndPlayAt(*IceCracksFX_, runner_->Position()); }

void HazardFX::HandleFree() {
  FrozenFX_->Stop();
  runner_->BodyEffects().EndIce();
  Sounds_->PlayOneShot(IceBreakSound_);
}

}  // namespace Vantor
