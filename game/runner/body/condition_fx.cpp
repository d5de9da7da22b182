#include "game/runner/body/condition_fx.h"

#include <algorithm>

#include "game/powers/active_powers.h"
#include "game/powers/powers_table.h"
#include "game/runner/powers/make_runner_invincible_effect.h"
#include "game/runner/powers/shield_effects.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

// Seconds before a protection's end. Power_AfterHit lasts as long as BlinksFor, so that all of it blinks. The body's
// glow ends early, after a fade of 0.25 s, because a hit right at the end would seem to ignore the protection.
static constexpr float BlinksFor = 1.5f, GlowEnds = 0.5f;

void ConditionFX::Describe(TypeBuilder<ConditionFX>& type) {
  type.Field("Hits", &ConditionFX::Hits_)
      .Field("Sounds", &ConditionFX::Sounds_)
      .Field("HitSound", &ConditionFX::HitSound_)
      .Field("HeartLostSound", &ConditionFX::HeartLostSound_)
      .Field("HeartGainedSound", &ConditionFX::HeartGainedSound_)
      .Field("ShieldOnSound", &ConditionFX::ShieldOnSound_)
      .Field("ShieldBreakSound", &ConditionFX::ShieldBreakSound_)
      .Field("ReviveSound", &ConditionFX::ReviveSound_)
      .Field("ShieldedFX", &ConditionFX::ShieldedFX_)
      .Field("HealedFX", &ConditionFX::HealedFX_)
      .Field("RevivedFX", &ConditionFX::RevivedFX_);
}

void ConditionFX::OnStart() {
  runner_ = Owner().FindInParents<RunnerPawnExtension>();
  runner_->PawnHealth().DamageApplied.Add(this, &ConditionFX::HandleHit);
  runner_->Shields.OnShieldHit.Add(this, &ConditionFX::HandleShieldHit);
  runner_->OnHeartsGained.Add(this, [this](int) { HandleHeartsGained(); });
  runner_->OnPawnRevive.Add(this, &ConditionFX::HandleRevive);
}

void ConditionFX::OnUpdate() {
  if (!runner_->RunStarted()) return;
  // A fallen runner shows no shields and powers. Those that still last show again after a revive.
  const bool isAlive = !runner_->Health().IsDead();
  runner_->ActivePowers()->SetShown(isAlive);
  const BodyEffects body = runner_->BodyEffects();
  ShowShields(body, isAlive);
  ShowSafety(body, isAlive);
}

// RunnerPawn lets the body flash and stumble when a heart is lost.
void ConditionFX::HandleHit(const Damage& damage) {
  if (damage.ModifiedValue > 0) {
    Hits_->PlayOneShot(HitSound_);
    Hits_->PlayOneShot(HeartLostSound_);
  } else if (damage.RawValue() > 0) {
    Hits_->PlayOneShot(ShieldBreakSound_);
    ShowSaved();
  }
}

// Talents and pets take hits without a visible shield. One bursts nevertheless, or the hit would seem not to count.
void ConditionFX::ShowSaved() const {
  if (ShieldedFX_->IsStopping()) return;
  ShieldedFX_->Play();
  ShieldedFX_->Stop();
}

// The shield bursts. If it is not used up, OnUpdate shows it again once the pieces are gone.
void ConditionFX::HandleShieldHit(IShield& shield) {
  if (!shield.Invisible() && ShieldedFX_->IsPlaying()) ShieldedFX_->Stop();
}

void ConditionFX::HandleHeartsGained() {
  runner_->BodyEffects().PlayHealOneShot();
  PlayOnRunner(HealedFX_);
  Sounds_->PlayOneShot(HeartGainedSound_);
}

void ConditionFX::HandleRevive() {
  runner_->BodyEffects().PlayReviveOneShot();
  PlayOnRunner(RevivedFX_);
  Sounds_->PlayOneShot(ReviveSound_);
}

void ConditionFX::PlayOnRunner(const Ref<FX>& effect) const {
  FX& played = FX::Spawn(*effect);
  played.Owner().SetParent(&runner_->Owner(), Keep::LocalPose);
  played.Play();
}

// Returns false if there is no such power. Then the shield or invincibility has another source and does not run out.
template <class Effect>
bool ConditionFX::EndsWithin(float seconds) {
  runner_->ActivePowers()->GetAllActivePowers(powers_);
  std::erase_if(powers_, [](const auto& power) { return !power->Row().template FindEffect<Effect>(); });
  return !powers_.empty() && std::ranges::all_of(powers_, [=](const auto& power) {
    const std::optional<float> left = power->SecondsLeft();
    return left && *left <= seconds;
  });
}

void ConditionFX::ShowShields(const BodyEffects& body, bool isAlive) {
  const bool isShielded = isAlive && std::ranges::any_of(runner_->Shields.AllShields(), [](const auto& shield) {
                            return shield->IsActive() && !shield->Invisible();
                          });
  ShowShield(isShielded);
  if (std::exchange(isShielded_, isShielded) != isShielded) isShielded ? body.PlayShielded() : body.EndShielded();
  if (!ShieldedFX_->IsPlaying()) return;
  const bool endsSoon = EndsWithin<Powers::AddDamageLimitShieldEffect>(BlinksFor);
  const bool blinks = ShieldedFX_->ActiveSubState().Name() != "Active";
  if (endsSoon && !blinks) ShieldedFX_->GoToLastState();
  if (blinks && !endsSoon) ShieldedFX_->GoToFirstState();
}

void ConditionFX::ShowShield(bool isUp) const {
  if (isUp == ShieldedFX_->IsPlaying()) return;
  if (!isUp) return ShieldedFX_->StopImmediately();  // the shield ran out without a hit, so it does not burst
  if (!ShieldedFX_->ReadyToPlay()) return;  // the pieces of the last burst are still flying
  ShieldedFX_->Play();
  Sounds_->PlayOneShot(ShieldOnSound_);
}

// The body glows while the runner is invincible, and blinks when that ends soon, as it always does after a hit.
void ConditionFX::ShowSafety(const BodyEffects& body, bool isAlive) {
  const int sources = runner_->PawnHealth().SourcesOfInvincibility(InvincibilityType::NoDamage);
  bool isSafe = isAlive && sources > 0, blinks = false;
  if (isSafe && EndsWithin<Powers::MakeRunnerInvincibleEffect>(BlinksFor)) {
    int fromPowers = 0;  // a lesson may protect him, too
    for (const auto& power : powers_) fromPowers += power->CurrentStackLevel();
    blinks = sources <= fromPowers;
    isSafe = !blinks || !EndsWithin<Powers::MakeRunnerInvincibleEffect>(GlowEnds);
  }
  if (std::exchange(isSafe_, isSafe) == isSafe && blinks_ == blinks) return;
  blinks_ = blinks;
  body.EndInvincibility();
  if (isSafe) body.PlayInvincibility();
  if (isSafe && blinks) body.FlashInvincibility();
}

}  // namespace Vantor
