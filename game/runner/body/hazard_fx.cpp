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
    if (meter.FillPercent > std::exchange(fill_[static_cast<int>(hazard)], meter.FillPercent)) filling = hazard;
  }
  secondsDry_ = filling == HazardTypes::Hearts ? secondsDry_ + Time::Delta() : 0;
  if (secondsDry_ == 0 || secondsDry_ > Pause) Show(filling);
}

const HazardFX::Hazard& HazardFX::LookOf(HazardTypes hazard) const {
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
    if (std::exchange(isInDanger_, danger) != danger) ShowParticles(danger);
    return;
  }
  const BodyEffects body = runner_->BodyEffects();
  const Hazard &former = LookOf(before), &now = LookOf(hazard);
  for (const auto& particles : {former.Particles, former.Danger}) {
    if (particles) particles->Stop();
  }
  body.EndHazard(NameOfEnum(before));
  Loop_->Stop();
  isInDanger_ = danger;
  ShowParticles(danger);
  body.PlayHazard(NameOfEnum(hazard));
  if (now.Sound) {
    Loop_->Clip = now.Sound;
    Loop_->Play();
  }
  if (!runner_->IsIced()) ShowSteps(hazard);
}

void HazardFX::ShowParticles(bool danger) {
  const Hazard& now = LookOf(shown_);
  const bool changes = danger && now.Danger;
  const auto &on = changes ? now.Danger : now.Particles, &off = changes ? now.Particles : now.Danger;
  if (off) off->Stop();
  if (on) on->Play();
  if (changes && now.DangerBegins) now.DangerBegins->Play();
}

// The runner staggers in poison, slides on ice and hops over fire.
void HazardFX::ShowSteps(HazardTypes hazard) {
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

void HazardFX::HandleCracked() { FX::SpawnAndPlayAt(*IceCracksFX_, runner_->Position()); }

void HazardFX::HandleFree() {
  FrozenFX_->Stop();
  runner_->BodyEffects().EndIce();
  Sounds_->PlayOneShot(IceBreakSound_);
}

}  // namespace Vantor
