// What a hit does to the runner, and how it looks.
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/powers/power.h"
#include "game/runner/revive/i_revive_offer.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

// Uses TakeDamage and not Health_ directly, because TakeDamage first removes the invincibility
// that could otherwise keep a falling runner alive.
void RunnerPawn::HandleUnrecoverableFall() { TakeDamage(FallDamageHandle_.GetEntry().Instantiate()); }

bool RunnerPawn::ShouldIgnore(const Damage& damage) const {
  // Either the damage itself or the reaction mapping can call a hit off. An ignored hit changes no
  // health and leaves the footsteps on.
  return damage.ShouldIgnore() ||
         ReactionToDamageMapping_->GetFeedbackReactionFor(damage) == NonFatalDamageReaction::Ignore;
}

// RunnerPawnExtension replaces this and OnObstacleCollisionEntered, for shields, talents and near misses.
void RunnerPawn::TakeDamage(Damage damage) {
  // Has to come before ShouldIgnore, so that the test no longer sees invincibility during a fall
  // without return.
  if (Motor_->IsInUnrecoverableFall()) RemoveAllInvincibility();
  if (ShouldIgnore(damage)) return;
  Health_->TakeDamage(std::move(damage));
  FootstepsEnabled = false;
}

bool RunnerPawn::Brushes(const MotorCollisionInfo& info) {
  const BodyForgivenessResult touch = ForgivenessMap_->GetForgivenessResultFor(info);
  // Stored for hits that are not forgiven too, so it describes the latest hit tested and not the
  // latest near miss.
  LastForgivenessReaction = touch.Reaction;
  return touch.IsForgiven;
}

void RunnerPawn::OnObstacleCollisionEntered(const ObstacleCollision& collision, const MotorCollisionInfo& info) {
  collision.Source.InflictCollisionDamage(*this, Brushes(info), collision.Traits);
}

void RunnerPawn::OnObstacleCollisionStay(const ObstacleCollision& collision) {
  if (!collision.Traits.IsVolumetric || Health_->IsDead()) return;
  // Passes false, since forgiveness is judged only on entering: staying inside a volume is never a
  // brush.
  collision.Source.InflictCollisionDamage(*this, false, collision.Traits);
}

void RunnerPawn::HandleDamageApplied(const Damage& damage) {
  // Damage that arrives when the runner is already dying must not report a second death or start
  // the Death state again.
  if (&ActiveState() == &States_->Death) return;
  if (!Health_->IsDead()) {
    HandleDamageAppliedVisualOnly(damage, true, true);
    // The hurt reaction has been shown by now; such damage only goes without the spell of
    // invincibility that follows other hits.
    if (damage.DoesNotApplyInvincibility()) return;
    return ActivePowers_->ActivatePower(Power::CreateFrom(InvincibilityHandle_.GetEntry()));
  }

  // The order matters: ReportDeath reads the state and the reaction stored here, and after
  // ChangeState the active state would already be Death. The popup flag is also set before the
  // change, so the Death state finds it ready. Without an IReviveOffer there is no popup.
  StateBeforeDeath_ = &ActiveState();
  ReactionToLethalDamage_ = ReactionToDamageMapping_->GetDeathReactionFor(damage);
  ReportDeath(damage);
  const auto* const offer = ServiceLocator::Find<IReviveOffer>();
  ShouldShowRevivePopup = offer && offer->ShouldShowRevivePopup(TimesRevivedFree, TimesRevivedWithAd);
  ChangeState(States_->Death);
}

void RunnerPawn::HandleDamageAppliedVisualOnly(const Damage& damage, bool screenShake, bool flash) {
  ActiveState().PlayPartialDamageReaction(*this, damage);
  if (screenShake) PlayPawnFX(RunnerPawnFXType::PartialDamage);
  if (flash) BodyEffects().PlayHurtOneShot();
}

void RunnerPawn::ReportDeath(const Damage& damage) const {
  std::string tags;
  for (int tag = 0; tag < DamageTags::MaxTag; ++tag) {
    if (damage.HasTag(tag)) tags += (tags.empty() ? "" : ",") + DamageTags::GetTagName(tag);
  }
  const Vec3 position = Position();
  engine::Log(
      Format("[DEATH REPORT] state before death: {0}, position: {1}, \ngrounded? {2}, Damage value: '{3}', Damage "
             "source string: '{4}', Damage Table Entry: '{5}', Reaction {6} \nDamage tags: '{7}'",
             StateBeforeDeath_->DisplayName(),
             Format("({0:0.00}, {1:0.00}, {2:0.00})", position.x, position.y, position.z),
             IsGrounded() ? "True" : "False", damage.ModifiedValue, damage.DamageSource(), damage.DamageTableIndex(),
             NameOfEnum(ReactionToLethalDamage_), tags),
      this);
}

// ---- the body's conditions ----

Vantor::BodyEffects RunnerPawn::BodyEffects() const {
  // Made anew from the present body at each call, so a result should not be kept across SetBody.
  return Vantor::BodyEffects(PartOf<Vantor::CharacterMaterialFXController>(BodyWrapper_->Owner()));
}

// ---- dying in the air ----

Routine RunnerPawn::ResolveAirborneForwardImpact() {
  const auto& moves = CHAR_RunnerPawn_Base::States();
  Play(moves.MidairForwardImpact);
  for (float timeLeft = 5; !IsGrounded(); timeLeft -= Time::Delta()) {
    // Gives up after five seconds in the air, about 250 frames of 0.02 s. The end animation and
    // the halt are then left out, as there was no landing to show.
    if (timeLeft < 0) co_return;
    co_await NextFrame{};
  }
  Play(moves.AirDeathForwardEnd);
  Motor_->SwitchMode(RunnerMotorMode::Halt);
}

Routine RunnerPawn::ResolveAirborneWallImpact() {
  const auto& moves = CHAR_RunnerPawn_Base::States();
  // Drops the vertical speed, so that the fall along the wall starts from rest and does not carry
  // on a jump.
  Motor_->ResetVerticalSpeed();
  Play(moves.MidairWallImpact);
  for (float timeLeft = 3; !IsGrounded(); timeLeft -= Time::Delta()) {
    if (timeLeft < 0) co_return;
    co_await NextFrame{};
  }
  Play(moves.MidairWallImpactEnd);
}

}  // namespace Ostrel::Nembra::RunnerMode
