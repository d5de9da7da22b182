// Touches of obstacles, and the way of a hit through invincibility, shields, talents and meters to the hearts.
#include <algorithm>
#include <cmath>
#include <utility>

#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "framework/random/random_utilities.h"
#include "game/damage/damage_table.h"
#include "game/game_events.h"
#include "game/powers/power.h"
#include "game/runner/body/hazard_fx.h"
#include "game/runner/hurt/elemental_damage_helper.h"
#include "game/runner/hurt/runner_collision_helper.h"
#include "game/runner/powers/make_runner_invincible_effect.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "game/runner/states/states.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/lanes/track_lane_follower_2.h"
#include "game/track/obstacles/obstacle.h"

namespace Vantor {

// ---- touches ----

MotorCollisionResponse RunnerPawnExtension::HandleColliderEntered(const MotorCollisionInfo& info) {
  // Reading the flag also clears it, so after DamageReactionWarp one entry is ignored and the next
  // one counts again.
  if (std::exchange(FtueDeathWasJustPreventedFlag_, false)) return {MotorCollisionResponse::ResponseType::Ignore};
  return RunnerCollisionHelper::HandleColliderEntered(*this, info);
}

// The first case that applies ends the touch: rift walk, slam, destruction, near miss. What passes
// all four hurts the runner, so a new way to escape a hit has to stand before Brushes.
void RunnerPawnExtension::OnObstacleCollisionEntered(const ObstacleCollision& collision,
                                                     const MotorCollisionInfo& info) {
  const auto letThrough = [&] {  // the obstacle's pool makes the collider solid again
    if (const Ref<Collider> touched = info.CollisionCollider()) touched->SetTrigger(true);
  };
  if (riftWalkState_->Value() > 0) {
    letThrough();
    return GameEventSystem::Report(GameEvents::RiftWalkedThroughObstacle);
  }
  // A gap obstacle is not slammed even in a fast fall; it goes on to the checks below.
  if (CanSlamObstacles() && collision.Source.Source && !RunnerCollisionHelper::IsGapObstacle(*this, collision.Source))
    return DestroyObstacleHelper::Slam(collision.Source);
  if (destroyObstaclesLevel_->Value() > 0 && DestroyObstacleHelper::IsDestructibleObstacle(collision.Source))
    return DestroyObstacleHelper::DestroySafe(collision.Source, false, true);
  if (RunnerCollisionHelper::IsNearMissForObstacle(*this, Settings().ObstacleMissForgivenessHeight(), info.Hit,
                                                   collision.Source)) {
    return letThrough();
  }
  Brushes(info);  // sets LastForgivenessReaction; no brush is forgiven, only a near miss
  // The damage goes before the test for death below, which has to see the outcome of this very
  // hit.
  collision.Source.InflictCollisionDamage(*this, false, collision.Traits);
  // A block that the runner has got into bursts. So does one beside a dead runner: it would stand between him and the
  // camera.
  if (!PawnHealth().IsDead() || IsBeside(info)) DestroyObstacleHelper::DestroySafe(collision.Source, true);
}

// The nearest point of the touched collider must be less than 0.05 ahead. A distance of 0.3 means
// that it is still in front; 0 or a negative one means beside. Without a collider the answer is
// no, and a dead runner then leaves the obstacle standing.
bool RunnerPawnExtension::IsBeside(const MotorCollisionInfo& touch) const {
  const Ref<Collider> touched = touch.CollisionCollider();
  return touched && DistanceAhead(touched->ClosestPoint(Center())) < 0.05f;
}

// ---- damage ----

void RunnerPawnExtension::TakeDamage(Damage damage) {
  // Stands before all the early returns, so the protection goes even when the hit itself is then
  // dropped.
  if (Motor().IsInUnrecoverableFall()) LoseProtection();
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  if (run && run->InPerkChoiceMoment()) return;  // the runner took the keystone in the same frame
  if (PawnHealth().IsDead()) return;  // a dead runner keeps his shields for the revive
  // Comes ahead of the immunities below, so the ice breaks also at a touch that they would have
  // stopped.
  if (IsIced() && (damage.DamageSource() == "Obstacles" || damage.DamageSource() == "Wall")) {
    return DeactivateIceHazardEffects();  // the ice breaks, and the runner loses no heart
  }
  if (ShouldIgnore(damage) || (damage.HasTag(DamageTags::ObstacleTag) && immunityObstacles_->Value() > 0)) return;
  if (IsImmuneTo(damage)) return;
  // Lowers the value before talents, shields and WouldKill look at it, so they judge the hit that
  // is left.
  Resist(damage);
  // Poison, ice and fire fill their meters also while the runner is safe.
  const bool isSafe = HasInvincibilityOfType(InvincibilityType::NoDamage) && !damage.AlwaysLethal() &&
                      ElementalDamageHelper::GetElement(damage) == HazardTypes::Hearts;
  // For a safe runner no luck is drawn and no dodge is reported.
  const char* const talent = isSafe ? nullptr : TalentThatStops(damage);
  if (talent) {
    // The value is zero from here on, so the test for OnHitDodged below asks RawValue instead.
    damage.ModifiedValue = 0;
  } else {
    // Reached when no talent has stopped the hit, so a dodged one uses up no shield.
    Shields.Handle(damage);
  }
  // Judged on the value that the shields leave. The return comes before PawnHealth hears of the
  // hit, so the warp takes the place of the lost hearts.
  if (!isSafe && FtuePreventDeathFlag_ && WouldKill(damage)) return DamageReactionWarp();

  PawnHealth().TakeDamage(damage);
  if (talent && damage.RawValue() > 0) OnHitDodged(talent);
  if (isSafe || talent) return;
  OnDamageTaken(damage);
  // A hit that kills leaves the earlier LastDamage_ in place. The move has to stay the last use of
  // damage.
  if (!PawnHealth().IsDead()) LastDamage_ = std::move(damage);
}

// Powers that protect the runner end, too: at their usual end they would take away the protection after a revive.
void RunnerPawnExtension::LoseProtection() {
  Shields.RemoveAllShields();
  // The powers are gathered in a list of their own first, so ending one of them does not disturb
  // the walk over them.
  std::vector<std::shared_ptr<Power>> powers;
  ActivePowers()->GetAllActivePowers(powers);
  for (const auto& power : powers) {
    if (power->Row().FindEffect<Powers::MakeRunnerInvincibleEffect>())
      ActivePowers()->DeactivatePower(power->ID(), true);
  }
  RemoveAllInvincibility();
  // RemoveAllInvincibility has taken NoDeath as well, and SetPreventDeathFtueEnabled adds it only
  // when its flag changes. So it is put back here while the flag is on.
  if (FtuePreventDeathFlag_) AddInvincibility(InvincibilityType::NoDeath);
}

// Obstacles and elemental hazards get a no here whatever the immunities say; TakeDamage tests
// immunityObstacles_ itself. Of the rest, immunityCrags_ stops every hit and
// autoMovementAscendImmunity_ a single source.
bool RunnerPawnExtension::IsImmuneTo(const Damage& damage) const {
  if (damage.AlwaysLethal() || damage.HasTag(DamageTags::ObstacleTag) || damage.HasTag(DamageTags::ElementalHazardTag))
    return false;
  return immunityCrags_->Value() > 0 ||
         (autoMovementAscendImmunity_->Value() > 0 && damage.DamageSource() == "Auto Movement Ascend");
}

// Talents take at least one heart off a hit, but never its last one.
void RunnerPawnExtension::Resist(Damage& damage) const {
  float& hearts = damage.ModifiedValue;
  // This fixed part may bring a hit down to zero, unlike the percentage below.
  hearts = std::max(hearts - static_cast<float>(CurrentDamageResistance), 0.f);
  const int percent = Services().Resolve<IChosenRunner>().DamageReductionPercentage();
  // Without this return the minimum of one heart below would be saved even with no percentage at
  // all.
  if (percent < 1) return;
  // With 25 %, a hit of 10 hearts saves 2.5, cut to 2, and 8 remain. A hit of 2 would save 0.5,
  // cut to 0 and raised to 1, so 1 remains.
  const float saved = std::max(std::trunc(static_cast<float>(percent) / 100 * hearts), 1.f);
  // The lower bound is one heart, or the hit itself if that is smaller: 1 stays 1, and 0 stays 0
  // instead of turning negative.
  hearts = std::max(hearts - saved, std::min(hearts, 1.f));
}

// Hearts are whole, and most hits cost one. So 10 % less damage means that one hit in ten does no harm.
const char* RunnerPawnExtension::TalentThatStops(const Damage& damage) const {
  if (damage.AlwaysLethal() || damage.DamageOverTime()) return nullptr;
  const auto& chosen = Services().Resolve<IChosenRunner>();
  // The chances add up, and the order decides which name is reported. With 10, 20 and 15 a draw of
  // 25 leaves 15 after the first and falls below zero at the second, so EnhanceArmorHit stops the
  // hit. A draw of 45 or more stops nothing.
  const std::pair<int, const char*> talents[] = {
      {chosen.AvoidDamagePercentage(), "Talent_Agility_Nimble"},
      {chosen.DamageReductionPercentage(), "Talent_Agility_EnhanceArmorHit"},
      {damage.IsProjectile() ? chosen.ProjectileDamageReductionPercentage() : 0, "Talent_Agility_EnhanceArmorRange"}};
  float luck = -1;  // drawn once, if the player has one of them
  for (const auto& [percent, name] : talents) {
    if (percent <= 0) continue;
    // Below zero means not drawn yet. A talent that fails leaves zero or more, so the same draw
    // serves for the next one.
    if (luck < 0) luck = RandomUtilities::sharedRandomNumberGenerator->ValueFrom0To(100);
    luck -= static_cast<float>(percent);
    if (luck < 0) return name;
  }
  return nullptr;
}

// A hit of another element than Hearts is not counted as deadly unless it is always lethal. With 2
// hearts left a value of 2 kills, and 1 does not.
bool RunnerPawnExtension::WouldKill(const Damage& damage) const {
  if (damage.AlwaysLethal()) return true;
  return ElementalDamageHelper::GetElement(damage) == HazardTypes::Hearts &&
         damage.ModifiedValue >= static_cast<float>(PawnHealth().HitPointsRemaining());
}

void RunnerPawnExtension::SetPreventDeathFtueEnabled(bool on) {
  // A second call with the same value does nothing, so NoDeath is added and removed once per
  // switch.
  if (FtuePreventDeathFlag_ == on) return;
  FtuePreventDeathFlag_ = on;
  // Full meters of hazards take hearts without a hit that WouldKill could see.
  on ? AddInvincibility(InvincibilityType::NoDeath) : RemoveInvincibility(InvincibilityType::NoDeath);
}

void RunnerPawnExtension::DamageReactionWarp() {
  // Set before the teleport, so that a collider entered during the move or right after it does no
  // harm.
  FtueDeathWasJustPreventedFlag_ = true;
  SetPaused(false);
  Motor().ResetVerticalSpeed();
  PawnHealth().ClearDamageSources();
  ReturnToStartOfStretch();
  ChangeState(States().Running);
}

// In the runner's own lane, so that a lesson about blocked lanes comes again.
void RunnerPawnExtension::ReturnToStartOfStretch() {
  constexpr float Inside = 0.1f;  // metres: right at its start the next call would lead to the stretch before
  // The cast gives null both for no follower and for one of another type; the runner then stays
  // where he is.
  const auto* const follower = dynamic_cast<const TrackLaneFollower2*>(TrackLaneFollower());
  if (!follower) return;
  TeleportToPosition(follower->Lane()->ContainingLane->FirstLineSegment().GetPositionAtDistance(Inside));
}

void RunnerPawnExtension::HandleDamageApplied(const Damage& damage) {
  // A hit brought down to zero costs no heart and leaves no entry in the list.
  if (damage.ModifiedValue <= 0) return;
  OnHeartLose();
  constexpr std::size_t Longest = 35;
  const Ref<TrackSegment> segment = GetCurrentTrackSegment();
  const std::string place = segment && segment->Blueprint
                                ? TrackBlueprintTemplate::WithoutPrefix(segment->Blueprint->Template->Name())
                                : "Unknown";
  // The limit cuts the place and not the source. A wall hit with no known segment is listed as
  // "Wall_Unknown".
  DamageSourceOfHeartLoss_.push_back(damage.DamageSource() + "_" + place.substr(0, Longest));
}

// ---- hazards ----

EnumNames<RunnerPawnExtension::InvincibilityDamageType> NamesOf(RunnerPawnExtension::InvincibilityDamageType) {
  using enum RunnerPawnExtension::InvincibilityDamageType;
  static constexpr std::pair<std::string_view, RunnerPawnExtension::InvincibilityDamageType> names[] = {
      {"None", None},   {"Poison", Poison}, {"Obstacles", Obstacles}, {"Wall", Wall},          {"Spikes", Spikes},
      {"Water", Water}, {"Fall", Fall},     {"Enemy", Enemy},         {"ApeChaser", ApeChaser}};
  return names;
}

void RunnerPawnExtension::StartContinuousUnavoidablePoisonDamage() {
  StartContinuousUnavoidableDamage(DamageIds::Poison);
}
void RunnerPawnExtension::StartContinuousUnavoidableIceDamage() { StartContinuousUnavoidableDamage(DamageIds::Ice); }
void RunnerPawnExtension::StartContinuousUnavoidableFireDamage() { StartContinuousUnavoidableDamage(DamageIds::Fire); }

void RunnerPawnExtension::StartContinuousUnavoidableDamage(int damageId) {
  // Poison, ice and fire share this one field, so starting one replaces the one before.
  continuousDamage_ = DamageTableEntryHandle{damageId}.GetEntry().Instantiate();
  // With this tag IsImmuneTo answers no, so immunityCrags_ does not hold this damage off in
  // TakeDamage, while immunityObstacles_ does.
  continuousDamage_->AddTag(DamageTags::ObstacleTag);
}

// A meter may fill while the runner is safe, but then he does not freeze. The other hazards have
// no effect at this point.
void RunnerPawnExtension::HandleMeterFilled(HazardTypes hazard) {
  const bool isSafe = HasInvincibilityOfType(InvincibilityType::NoDamage);
  if (hazard == HazardTypes::Ice && !isSafe) ActivateIceHazardEffects();
}

void RunnerPawnExtension::ActivateIceHazardEffects() {
  // Another full meter must not set the counter back for a runner who is already breaking out.
  if (IsIced()) return;
  Motor().IsPawnCoveredInIce = true;
  CurrentActionsToStopIce_ = 0;
  OnIceHazardEfectEnable();
  OnPercentageToBreakIceChanged(0);
}

void RunnerPawnExtension::AddToActionsToBreakIce(int actions) {
  if (!IsIced() || actions < 1) return;
  CurrentActionsToStopIce_ += actions;
  OnValidActionToBreakIcePerformed();
  // Both counts become floats, or 3 of 10 would give 0 instead of 0.3. A last step larger than
  // needed can bring the share above 1.
  OnPercentageToBreakIceChanged(static_cast<float>(CurrentActionsToStopIce_) / static_cast<float>(ActionsToStopIce_));
  if (CurrentActionsToStopIce_ >= ActionsToStopIce_) DeactivateIceHazardEffects();
}

void RunnerPawnExtension::DeactivateIceHazardEffects() {
  if (!IsIced()) return;
  Motor().IsPawnCoveredInIce = false;
  OnIceHazardEfectDisable();
  // HandleStateChanged thaws the runner as he enters Death. A change to Running from there would
  // be taken for a revive.
  if (PawnHealth().IsDead()) return;
  IsGrounded() ? ChangeState(States().Running) : ChangeState(States().Falling);
}

void RunnerPawnExtension::ActivateFireHazardEffects() {
  // The exchange returns the old value, so the event comes when the effects go from off to on, not
  // at repeated calls.
  if (!std::exchange(FireHazardEffectsActive_, true)) OnFireHazardEffectEnable();
}

void RunnerPawnExtension::DeactivateFireHazardEffects() {
  if (std::exchange(FireHazardEffectsActive_, false)) OnFireHazardEffectDisable();
}

void RunnerPawnExtension::PlayPoisonVFX(float poisonValue) {
  if (auto* const hazards = Owner().FindInChildren<HazardFX>()) hazards->PlayPoison(poisonValue);
}

void RunnerPawnExtension::StopPoisonVFX() {
  if (auto* const hazards = Owner().FindInChildren<HazardFX>()) hazards->StopPoison();
}

// The routine keeps a plain reference over the wait, so the runner has to live until it has ended.
static Routine StopPoisonAfter(RunnerPawnExtension& runner, float seconds) {
  co_await Seconds(seconds);
  runner.StopPoisonVFX();
}
void RunnerPawnExtension::PoisonVFXCoroutine(float poisonValue, float seconds) {
  PlayPoisonVFX(poisonValue);
  StartRoutine(StopPoisonAfter(*this, seconds));
}

// Each call returns at once if its effect is off, so this can run at any time. The poison effect
// is not included; StopPoisonVFX ends that one.
void RunnerPawnExtension::DeactivateAllEffects() {
  DeactivateIceHazardEffects();
  DeactivateFireHazardEffects();
}

}  // namespace Vantor
