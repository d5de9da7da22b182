/*
 * Runs a guard's life as a sequence of modes: it hides above the road, approaches, threatens, may
 * jump away, and is finally defeated and returned to its pool. PerFrameUpdate compares the
 * runner's position with the guard's and starts the next step, while the routines Approach and
 * PlayDefeat spread the movements over several frames. Damage counts only in the Threatening mode;
 * when the hit points run out, OnHitPointsDepleted starts the defeat and pays the runner if he or
 * his pet dealt the blow. ChangeMode keeps the features informed of whether the guard threatens. A
 * separate count of the time in sight decides whether its attacks may hurt.
 */
#include "game/guards/enemy_brain.h"

#include <algorithm>
#include <cmath>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "framework/debug/native_debug.h"
#include "framework/events/game_event_system.h"
#include "framework/events/game_events_helper.h"
#include "framework/objects/service_locator.h"
#include "framework/values/global_game_values.h"
#include "game/coin_meter.h"
#include "game/fallback_settings_assets.h"
#include "game/game_events.h"
#include "game/guards/clear_view.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_damaged_additional_effects.h"
#include "game/guards/enemy_director.h"
#include "game/guards/enemy_events.h"
#include "game/guards/enemy_health_bar.h"
#include "game/guards/moves/rush_movement.h"
#include "game/guards/shots/projectile_launcher.h"
#include "game/raise_safely.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/score/gain_points.h"
#include "game/runner/score/score_floater.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor::Enemies {
namespace {

constexpr Vec3 OffTrack{0, 100, 0};  // metres above its place; with OffTrackScale the guard is too small to be seen
constexpr float OffTrackScale = 0.001f;
// Slightly more, because the view is not checked in every frame.
constexpr float SecondsToBeSeen = EnemyGameplayManager::SecondsToReact + 0.05f;

void Report(int event) { GameEventSystem::Report(event); }

// Statistics of the run's fights.
const GameLifetimeAnalytics::EnemyAnalytics& Counts() {
  // Needs an active run; TakeDamage therefore checks for one before it counts anything.
  return IRunnerGameLifetime::ActiveInstance()->Analytics()->EnemyEvents;
}

}  // namespace

EnemyBrain& EnemyBrain::Of(SceneObject& guard) {
  auto* const brain = guard.Find<EnemyBrain>();
  return brain ? *brain : guard.Add<EnemyBrain>();
}

// The body must have its config and features by now, and the guard must already stand at its place
// on the road, because place_ is read from its position. The state of the previous time in play is
// reset here, since guards are reused.
void EnemyBrain::Initialize(EnemyBody& body, std::shared_ptr<Enemies::SpawnPoint> spawnPoint) {
  body_ = &body;
  const EnemyConfig& kind = body.Config();
  debugIndex_ = nextDebugIndex_++;
  Owner().SetName(Format("Enemy{0}{1}", kind.DebugNameShort(), debugIndex_));
  // A config with 0 gets one hit point. With none, even damage of 0 would defeat the guard.
  hitPoints_ = initialHitPoints_ = kind.BaseHealth == 0 ? 1 : kind.BaseHealth;
  coinsForKill_ = kind.CoinsOnKilledBase;
  petFoodForKill_ = kind.PetFoodOnKilledBase;
  wasKilledByRunner_ = false;
  if (auto* const launcher = body.TryGetFeature<EnemyProjectileLauncher>()) {
    // The launcher is a feature, and Retire destroys it with the others, so this listener is not
    // removed anywhere here.
    launcher->OnLaunch.Add(this, &EnemyBrain::OnProjectileLaunch);
  }
  LinkSpawnPoint(std::move(spawnPoint));
  // Read before HideOffTrack moves the guard; Approach needs it to find the way back.
  place_ = Owner().Position();
  hasShown_ = wasPassed_ = isInSight_ = false;
  secondsInSight_ = 0;
  // Such a guard skips hiding and approaching. It stands at its place and can take damage at once.
  if (kind.AppearDistance < 1) {
    ChangeMode(MovementMode::Threatening);
    body_->PlaySpawnInAnim();
  } else {
    ChangeMode(MovementMode::Hiding);
    HideOffTrack();
  }
  Counts().OnSpawned();
  if (kind.ShowHealthBar) healthBar_ = &EnemyDirector::Current()->CreateHealthBar(body);
}

// Sets the mode directly, so the features are not told; EnemyBody::Retire destroys them right
// after this. The health bar may be null already, because PlayDefeat releases it at the start of a
// defeat.
void EnemyBrain::LeavePlay() {
  LinkSpawnPoint(nullptr);
  pickups_ = {};
  EnemyDirector::Current()->Release(std::exchange(healthBar_, nullptr));
  mode_ = MovementMode::OutOfPlay;
}

void EnemyBrain::LinkSpawnPoint(std::shared_ptr<Enemies::SpawnPoint> point) {
  SpawnPoint::Change(spawnPoint_, std::move(point));
}

// The mode is stored first, because IsThreatening reads it. Features are told at each change, even
// if the answer stays the same, as from Hiding to Approaching. Needs body_.
void EnemyBrain::ChangeMode(MovementMode mode) {
  mode_ = mode;
  for (const auto& feature : body_->AllFeatures()) feature->SetThreatening(IsThreatening());
}

void EnemyBrain::PerFrameUpdate() {
  // Comes before the check for a jump, so that the time in the air counts as time in sight too.
  CountSecondsInSight();
  if (mode_ == MovementMode::Knockback) return;
  RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  ReactToPlayerPosition(runner);
  const EnemyConfig& kind = body_->Config();
  if (!kind.PickupCoins) return;
  // Goes on for a defeated guard, while Gather below does not. The mode is checked only here
  // because ReactToPlayerPosition may just have defeated the guard.
  pickups_.Animate(FallbackSettingsAssets::Or(kind.CoinPickupAnimation)->Data);
  if (mode_ == MovementMode::Defeated) return;  // his coins are paid already
  pickups_.Gather(Owner(), kind.CoinPickupBounds, runner.CoinMagnetizer());
}

// ---- appearing ----

void EnemyBrain::ReactToPlayerPosition(const RunnerPawnExtension& runner) {
  // Positive while the guard is still in front of the runner, negative once he is past it.
  const float ahead = runner.DistanceAhead(Owner().Position());
  const EnemyConfig& kind = body_->Config();
  // Appear leads to Approaching, so the warning below can't follow in the same frame. It waits
  // until Approach has made the guard threatening.
  if (mode_ == MovementMode::Hiding && ahead < static_cast<float>(kind.AppearDistance)) Appear();
  if (IsThreatening() && ahead < kind.TellDistance && !hasShown_) ShowThatItAttacks();
  // Beside another road, such as the other way of a fork, the guard stays until the camera has turned away from him.
  const float behind = -ahead - EnemyDirector::Current()->MetersBehindBend(Owner().Position());
  // For example, 5 m past the guard with 2 m behind a bend gives 5 - 2 = 3 m, which is enough for
  // a trigger distance of 3.
  if (behind >= kind.PassSettings.PassTriggerDistance && mode_ != MovementMode::Defeated) HandlePass(runner);
}

void EnemyBrain::HideOffTrack() {
  Owner().SetPosition(place_ + OffTrack);
  Owner().SetLocalScale(Vec3(OffTrackScale));
}

void EnemyBrain::Appear() {
  // Must precede StartRoutine, since the loop in Approach runs only in this mode.
  ChangeMode(MovementMode::Approaching);
  // This guard is at its place in full size at once, and Approach then only waits for the set
  // duration and clears obstacles. The effect comes after the move, because it plays where the
  // guard is; before it, that would be 100 m up.
  if (body_->Config().AppearOnTrack) {
    Owner().SetLocalScale(Vec3(1));
    Owner().SetPosition(place_);
    PlayOptionalFX(&EnemyFXCollectionAsset::AppearFX);
  }
  body_->PlaySpawnInAnim();
  StartRoutine(Approach());
  RaiseSafely(*body_, body_->AppearFeedback);
}

// Ends early when the guard jumps away meanwhile.
Routine EnemyBrain::Approach() {
  for (const double since = Time::Now(); mode_ == MovementMode::Approaching; co_await NextFrame()) {
    // The steps below only come closer and closer to the place, so the end sets position and size
    // exactly. Until then the guard takes no damage.
    if (Time::Now() - since >= body_->Config().AppearDurationSeconds) {
      Owner().SetPosition(place_);
      Owner().SetLocalScale(Vec3(1));
      co_return ChangeMode(MovementMode::Threatening);
    }
    // Independent of the frame rate: a frame of 1/30 s covers 1 - 0.75 * 0.75 = 0.4375 of the way,
    // as much as two frames of 1/60 s. A fall from 100 m has about 3 m left after 12 frames of
    // 1/60 s.
    const float step = 1 - std::pow(0.75f, Time::Delta() * 60);  // per step of 1/60 s a quarter of the remaining way
    Owner().SetPosition(Lerp(Owner().Position(), place_, step));
    Owner().SetLocalScale(Lerp(Owner().LocalScale(), Vec3(1), step));
    DestroyObstaclesAroundSpawn();
  }
}

// Approach calls this in each frame, with the zone taken anew from the guard, which is moving
// meanwhile.
void EnemyBrain::DestroyObstaclesAroundSpawn() {
  DestroyObstacleHelper::DestroyObstaclesInZone(body_->Config().NoObstaclesSpawnZone.Of(Owner()), false);
}

// Called in each frame while the runner is past the guard. A guard that is still appearing, or finds no place to jump
// to, tries again in a later frame.
void EnemyBrain::HandlePass(const RunnerPawnExtension& runner) {
  // Distances are compared as squares, which spares a square root. A limit of 0 means no limit; a
  // limit of 3 m accepts squares below 9.
  const Vec3 way = Owner().Position() - runner.Position();
  const float squared = Dot(way, way);
  const auto isWithin = [=](float distance) { return distance == 0 || squared < distance * distance; };

  const EnemyConfig::PlayerPassSettings& pass = body_->Config().PassSettings;
  // A runner who was revived beyond the guard did not run past it.
  const bool isNews = IsThreatening() && !std::exchange(wasPassed_, true) && !runner.Paused();
  // isNews holds for one call at most until wasPassed_ is reset. While the guard is still
  // approaching, the flag stays untouched, so the pass can count later. If the runner is paused,
  // the flag is set all the same, and the pass will not count when he runs on.
  if (isNews && pass.IncreaseDangerOnPass && isWithin(pass.DangerIncreaseProximityPrereq)) {
    // A config value of 0 stands for the director's default, so a config can't ask for an increase
    // of 0 this way; it clears IncreaseDangerOnPass instead.
    const float usual = EnemyDirector::Current()->Settings().DefaultDangerIncreaseForPass;
    EnemyGameplayManager::RaiseDangerLevel(pass.DangerIncreaseOnPass == 0 ? usual : pass.DangerIncreaseOnPass);
  }
  // A guard that is passed too far away to jump gives up too. GiveUp goes through TakeDamage, so
  // it has no effect before the guard threatens.
  if (!pass.KnockbackOnPass || !isWithin(pass.KnockbackProximityPrereq)) return GiveUp(EnemyDamagedReason::PassedBy);
  DoKnockback({}, false, {.Reason = EnemyJumpReason::PlayerPass});
}

// ---- visibility ----

void EnemyBrain::CountSecondsInSight() {
  constexpr float Pause = 0.05f;  // seconds
  // Once the total is reached, looking stops and isInSight_ stays true, because only a successful
  // look can have raised the total over the limit.
  if (mode_ == MovementMode::Hiding || mode_ == MovementMode::Defeated || secondsInSight_ > SecondsToBeSeen) return;
  const auto sinceLook = static_cast<float>(Time::Now() - lastLook_);
  if (sinceLook < Pause) return;
  lastLook_ = Time::Now();
  // Kept until the next look, at least 0.05 s later. One look adds at most 0.075 s.
  isInSight_ = ClearView::Shows(Owner().Position(), body_->Height());
  // Limited, because much time may pass before the first check.
  if (isInSight_) secondsInSight_ += std::min(sinceLook, 1.5f * Pause);
}

bool EnemyBrain::MayHurt() const { return IsThreatening() && secondsInSight_ > SecondsToBeSeen; }

bool EnemyBrain::LeavesTimeToReact(float seconds, float speed) const {
  constexpr float Reach = 1.5f;  // distance in metres between the centres of guard and runner when they touch
  constexpr float Spare = 0.2f;  // seconds, in case something hides the guard for a moment
  if (!isInSight_) return false;
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  const float runs = runner.ForwardSpeed(), ahead = runner.DistanceAhead(Owner().Position()) - Reach;
  // The runner runs on for `seconds`; then he and the attack close the rest of the gap together.
  // With a gap of 20 m, a start in 1 s and 10 m/s each, they meet after 1 + (20 - 10) / 20 = 1.5
  // s. Time already in sight is added to that.
  if (secondsInSight_ + seconds + (ahead - runs * seconds) / (runs + speed) < SecondsToBeSeen + Spare) return false;
  // The vector leads from the guard back towards the runner and ends 1.5 m short of him, as
  // `ahead` is already reduced by Reach.
  return !ClearView::IsBehindGift(Owner().Position(), runner.Owner().Forward() * -ahead);
}

void EnemyBrain::ShowThatItAttacks() {
  // Keeps ReactToPlayerPosition from repeating the warning in each frame.
  hasShown_ = true;
  body_->PlayAttackAnim();
  RaiseSafely(*body_, body_->PrepAttackFeedback);
}

void EnemyBrain::OnProjectileLaunch() { RaiseSafely(*body_, body_->AttackRangedFeedback); }

// ---- damage ----

void EnemyBrain::GiveUp(EnemyDamagedReason reason) {
  // Rounded up, so that no fraction of a hit point is left. The damage carries no
  // EnemyHitDirection, so PlayDefeat removes the guard without throwing it.
  Damage damage(std::ceil(hitPoints_), {DamageTags::GetTagID("GameRule")});
  TakeDamage(std::move(damage.WithExtensionData(reason)), false);
}

void EnemyBrain::TakeDamage(Damage damage, bool showFX) {
  // Also keeps a defeated guard from being defeated and paid for again.
  if (!IsThreatening() || !IRunnerGameLifetime::ActiveInstance()) return;
  // A bonus of 0.5 turns damage of 2 into 3; without the value the damage stays as it is. The
  // changed value is also what events and statistics receive.
  damage.ModifiedValue *= 1 + GlobalGameValues::Get<float>("RunnerAllAttackDamageBonus", 0).Value();
  // Compared before the subtraction, as afterwards a first hit could no longer be told from later
  // ones.
  const bool isFirst = hitPoints_ == initialHitPoints_;
  hitPoints_ -= damage.ModifiedValue;
  if (showFX) {
    if (damage.ModifiedValue > 0) PlayDamageFX(damage.ModifiedValue);
    RaiseSafely(*body_, body_->DamagedByPlayerFeedback);
  }
  RaiseSafely(*body_, OnHealthChanged, GetCurrentHealth(), GetCurrentHealthMax());
  GameEventsHelper::Report(EnemyDamagedEventData(&body_->Config(), damage));
  if (isFirst) Counts().OnFirstDamaged();
  Counts().OnDamaged(damage);
  const bool isBeaten = hitPoints_ <= 0;
  if (!isBeaten) body_->PlayHurtAnim();
  EnemyDamagedAdditionalEffects::ApplyAdditionalEffects(damage, *body_);  // while the guard still counts as there
  // Comes last, because it leaves the Threatening mode, after which calls such as LeavePowerPickup
  // do nothing.
  if (isBeaten) OnHitPointsDepleted(damage);
}

// The number appears behind the guard, where the runner is heading.
void EnemyBrain::PlayDamageFX(float amount) {
  const Vec3 ahead = -Owner().Forward();
  ScoreFloater::SpawnText(IRunnerGameLifetime::ActiveInstance()->DamageTextPrefab(), Format("{0:n0}", amount),
                          Owner().Position() + Up + ahead * 8.f, ahead);
}

// `effect` names a field of the config's effect collection. Nothing plays if the config has no
// collection or the field is empty. Without a location, the effect appears at the guard.
void EnemyBrain::PlayOptionalFX(Ref<FX> EnemyFXCollectionAsset::*effect, std::optional<Vec3> location) const {
  const Ref<EnemyFXCollectionAsset>& effects = body_->Config().FXCollection;
  const Ref<FX> found = effects ? (*effects).*effect : nullptr;
  if (!found) return;
  FX& played = FX::Spawn(*found);
  played.Owner().SetPose(location.value_or(Owner().Position()), Owner().Rotation());
  played.Play();
}

// ---- defeat ----

void EnemyBrain::OnHitPointsDepleted(const Damage& lastDamage) {
  // Set before the features hear of the death, so that they can already ask WasKilledByRunner. The
  // mode changes before that too, so damage dealt from OnDeath is ignored.
  wasKilledByRunner_ = lastDamage.HasTag(DamageTags::PlayerTag) || lastDamage.HasTag(DamageTags::PetTag);
  ChangeMode(MovementMode::Defeated);
  body_->ForEachFeature(&IEnemyFeature::OnDeath);
  const auto* const from = lastDamage.TryGetExtensionData<EnemyHitDirection>();
  // The direction is passed as a copy, because the routine outlives lastDamage. The reward below
  // can still use the guard, since the routine waits at least one frame before it returns the
  // guard to the pool.
  StartRoutine(PlayDefeat(from ? std::optional(*from) : std::nullopt));
  RaiseSafely(*body_, body_->DeathFeedback);
  PlayOptionalFX(&EnemyFXCollectionAsset::DefeatFX);
  if (wasKilledByRunner_) RewardRunner(*IRunnerGameLifetime::ActiveInstancePawn(), lastDamage);
}

Routine EnemyBrain::PlayDefeat(std::optional<EnemyHitDirection> from) {
  EnemyDirector::Current()->Release(std::exchange(healthBar_, nullptr));
  body_->PlayDefeatAnim();
  const double since = Time::Now();
  // With 0 seconds the loop is skipped, and the guard is gone after one frame.
  const float seconds = from ? body_->Config().DeathAnimationDuration : 0;  // only a blow throws the guard
  constexpr float SecondsToTurnOver = 0.36f;  // a guard on its feet would look as if it were still active
  constexpr float SecondsToShrink = 0.25f;  // at the end of the animation; slow enough to be seen on guards far ahead
  for (float age = 0; age < seconds; age = static_cast<float>(Time::Now() - since)) {
    body_->TurnOver(std::min(age / SecondsToTurnOver, 1.f));
    FlingAway(*from, 1 - age / seconds);
    // Full size until the last 0.25 s. With an animation of 1 s, the scale at 0.875 s is 0.125 /
    // 0.25 = 0.5.
    Owner().SetLocalScale(Vec3(std::min((seconds - age) / SecondsToShrink, 1.f)));
    co_await NextFrame();
  }
  co_await NextFrame();  // whatever dealt the damage may still use the guard and its features
  // Undoes the shrinking, as the same object will be used for another guard.
  Owner().SetLocalScale(Vec3(1));
  EnemyDirector::Current()->ReturnToPool(*body_);
}

// The fourth power makes the throw strong at first and weak soon: halfway, 0.5 to the fourth
// leaves 1/16 of the speed. At 20 m/s over 1 s the guard flies about 20 / 5 = 4 m. A hit from the
// side pushes it aside as far as back, and turns it at a steady rate.
void EnemyBrain::FlingAway(EnemyHitDirection from, float strength) {
  const EnemyConfig& kind = body_->Config();
  const float step = Time::Delta() * std::pow(strength, 4.f) * kind.DeathAnimationFlyBackSpeed;
  const float aside = PushOf(from);
  Owner().SetPosition(Owner().Position() - Owner().Forward() * step + Owner().Right() * (aside * step));
  Owner().Turn({0, -aside * kind.DeathAnimationSideHitRotation * Time::Delta(), 0});
}

void EnemyBrain::RewardRunner(RunnerPawnExtension& runner, const Damage& lastDamage) {
  const EnemyConfig& kind = body_->Config();
  const Vec3 ahead = -Owner().Forward();
  GainPoints(MetricType::Enemies, kind.ScoreOnKilled, Owner().Position() + Up + ahead * 5.f, ahead);
  const bool byProjectile = lastDamage.IsProjectile();
  ReportKilledToAnalytics(byProjectile);
  if (byProjectile) RaiseSafely(*body_, body_->KilledByPetFeedback);
  if (lastDamage.HasTag(DamageTags::PetTag)) {
    GameEventsHelper::Report(EnemyKilledEventData(GameEvents::EnemyKilledByPet, &kind, lastDamage));
  } else {
    // The attack stored in the damage takes precedence; the runner's present state is used only if
    // the damage names none. States without a case report no special event, but EnemyKilled below
    // is reported for them too.
    const auto* const attack = lastDamage.TryGetExtensionData<MeleeAttackState>();
    switch (attack ? *attack : runner.GetMeleeAttackState()) {
      case MeleeAttackState::Sliding: Report(GameEvents::EnemyKilledBySlideAttack); break;
      case MeleeAttackState::FastFalling: Report(GameEvents::EnemyKilledBySlamDownAttack); break;
      case MeleeAttackState::StandingLaneChange: Report(GameEvents::EnemyKilledByLaneChangeAttack); break;
      default: break;
    }
  }
  RaiseSafely(*body_, body_->KilledByPlayerFeedback);
  GameEventsHelper::Report(EnemyKilledEventData(GameEvents::EnemyKilled, &kind, lastDamage));
  // Taking the collected coins and berries adds them to the fixed reward: 2 coins for the kill and
  // 3 collected pay 5.
  Pay(runner, coinsForKill_ + pickups_.TakeCoins(), petFoodForKill_ + pickups_.TakeBerries());
}

// A kill by a pet counts in both totals.
void EnemyBrain::ReportKilledToAnalytics(bool byPet) {
  Counts().OnKilled();
  if (byPet) Counts().OnKilledByPet();
}

// Amounts of 0 or less are skipped. The coin meter is optional and fills by the same number of
// coins as the runner receives.
void EnemyBrain::Pay(RunnerPawnExtension& runner, int coins, int petFood) {
  if (coins > 0) {
    runner.AddCoinsToInventory(coins, true);
    if (auto* const meter = ServiceLocator::Find<ICoinMeter>()) meter->AddFillAmount(coins);
  }
  if (petFood > 0) runner.AddPetFoodToInventory(petFood, true);
}

bool EnemyBrain::IsMovingTarget(const SceneObject& target) {
  const auto* const guard = target.Find<EnemyBody>();
  if (!guard) return false;
  // May be null, as not every guard has this feature; such a guard counts as moving only during a
  // jump.
  const auto* const rush = guard->TryGetFeature<EnemyRushMovement>();
  return guard->Brain().MoveMode() == MovementMode::Knockback || (rush && !rush->IsStopped());
}

// Without ENEMY_LOGGING the body is empty, hence the attribute. Callers still build the message.
void EnemyBrain::DebugLog([[maybe_unused]] const std::string& message) {
#ifdef ENEMY_LOGGING
  NativeDebug::Log(message);
#endif
}

}  // namespace Vantor::Enemies
