/*
 * Forwards contacts, damage and health queries to the guard's brain and moves the figure's
 * animation. Initialize puts a guard into play with a config, the brain for it and freshly made
 * features; Retire undoes this before the guard goes back to its pool. In between, OnUpdate runs
 * the features first and then the brain. These calls go through ActiveBrain, so a guard that is
 * out of play answers with a shared inactive brain instead of its own.
 */
#include "game/guards/enemy_body.h"

#include <cmath>

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/guards/enemy_brain_asset.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/track/gifts/power_pickup_spawner.h"

namespace Vantor::Enemies {

void PlaceholderEnemyAnimation::Describe(TypeBuilder<PlaceholderEnemyAnimation>& type) {
  using A = PlaceholderEnemyAnimation;
  type.Field("AppearAnimationTriggerName", &A::AppearAnimationTriggerName)
      .Field("AttackAnimationTriggerName", &A::AttackAnimationTriggerName)
      .Field("SpeedAnimationParameterName", &A::SpeedAnimationParameterName)
      .Field("JumpBackAnimationTriggerName", &A::JumpBackAnimationTriggerName)
      .Field("DeathAnimationTriggerName", &A::DeathAnimationTriggerName)
      .Field("HopAnimationTriggerName", &A::HopAnimationTriggerName)
      .Field("VictoryAnimationTriggerName", &A::VictoryAnimationTriggerName)
      .Field("HurtAnimationTriggerName", &A::HurtAnimationTriggerName);
}

void EnemyBody::Describe(TypeBuilder<EnemyBody>& type) {
  // Operations are called by these strings. PlayDefeatAnim is not among them, so it can be started
  // only from code.
  type.Field("Animation", &EnemyBody::Animation_)
      .Field("SharedAssets", &EnemyBody::SharedAssets_)
      .Field("LauncherRoot", &EnemyBody::LauncherRoot_)
      .Field("AppearFeedback", &EnemyBody::AppearFeedback)
      .Field("PrepAttackFeedback", &EnemyBody::PrepAttackFeedback)
      .Field("AttackPlayerFeedback", &EnemyBody::AttackPlayerFeedback)
      .Field("AttackRangedFeedback", &EnemyBody::AttackRangedFeedback)
      .Field("DamagedByPlayerFeedback", &EnemyBody::DamagedByPlayerFeedback)
      .Field("KnockedBackFeedback", &EnemyBody::KnockedBackFeedback)
      .Field("KilledByPlayerFeedback", &EnemyBody::KilledByPlayerFeedback)
      .Field("KilledByPetFeedback", &EnemyBody::KilledByPetFeedback)
      .Field("DeathFeedback", &EnemyBody::DeathFeedback)
      .Operation("PlaySpawnInAnim", &EnemyBody::PlaySpawnInAnim)
      .Operation("PlayVictoryAnim", &EnemyBody::PlayVictoryAnim)
      .Operation("PlayAttackAnim", &EnemyBody::PlayAttackAnim)
      .Operation("PlayJumpBackAnim", &EnemyBody::PlayJumpBackAnim)
      .Operation("PlayJumpBackWithTime", &EnemyBody::PlayJumpBackWithTime)
      .Operation("PlayHopAnim", &EnemyBody::PlayHopAnim)
      .Operation("PlayHurtAnim", &EnemyBody::PlayHurtAnim);
}

void EnemyBody::OnCreate() {
  // Sets brain_ as well, so that a body not yet initialised has one. Its mode begins as OutOfPlay,
  // which makes ActiveBrain choose the inactive brain.
  brain_ = usualBrain_ = &EnemyBrain::Of(Owner());
  animator_ = Owner().FindInChildren<Animator>();
  figure_ = Owner().FindInChildren<FigureRenderer>();
}

// The order matters. AddFeature asks brain_ for its mode, so the brain is chosen before the
// features are made, and the brain's Initialize looks for a launcher among the features, so it
// comes last. The health listener is added before that, so it also hears changes made while the
// brain starts.
void EnemyBody::Initialize(const EnemyConfig& config, std::shared_ptr<SpawnPoint> spawnPoint) {
  config_ = &config;
  // brain_ may still be the one that the previous config named, hence the separate usualBrain_.
  brain_ = config.EnemyBrain ? &config.EnemyBrain->GetBrain(Owner()) : usualBrain_.Get();
  features_.clear();
  for (const auto& feature : config.Features) AddFeature(feature->MakeFeature());
  brain_->OnHealthChanged.Add(this, &EnemyBody::ReportHealthChange);
  brain_->Initialize(*this, std::move(spawnPoint));
}

void EnemyBody::ReportHealthChange(int current, int max) { OnHealthChanged(current, max); }

void EnemyBody::Retire() {
  // Must happen while brain_ is still the brain that Initialize subscribed to. A listener left
  // behind would report each change twice after the next Initialize with the same brain.
  brain_->OnHealthChanged.Remove(this, &EnemyBody::ReportHealthChange);
  brain_->LeavePlay();
  features_.clear();
}

// typeid of a reference gives the class of the object itself, so a feature derived from the wanted
// class does not match. The template version uses dynamic_cast and does accept it.
IEnemyFeature* EnemyBody::TryGetFeature(const std::type_info& type) const {
  for (const auto& feature : features_) {
    IEnemyFeature& present = *feature;
    if (typeid(present) == type) return &present;
  }
  return nullptr;
}

// Takes ownership. If the guard already has a feature of this class, the new one is destroyed on
// return, so a config that lists a class twice gets one feature. The reference stays valid after
// the move, because only the pointer moves. A feature whose Register throws does not enter the
// list.
IEnemyFeature& EnemyBody::AddFeature(std::unique_ptr<IEnemyFeature> feature) {
  IEnemyFeature& added = *feature;
  if (IEnemyFeature* const present = TryGetFeature(typeid(added))) return *present;
  added.Register(*this);
  features_.push_back(std::move(feature));
  added.SetThreatening(brain_->IsThreatening());
  return added;
}

// Chosen anew at each call, since the mode can change between two calls in one frame.
IEnemyBrain& EnemyBody::ActiveBrain() const {
  if (brain_->OutOfPlay()) return EnemyInactiveBrain::SharedInstance;
  return *brain_;
}

void EnemyBody::ForEachFeature(void (IEnemyFeature::*act)()) {
  // Goes by index and reads the size each time, because adding to the vector may move its elements
  // and would invalidate iterators. A feature added during the pass gets its turn in the same
  // pass.
  for (std::size_t i = 0; i < features_.size(); ++i) {  // a feature may add another one
    try {
      (*features_[i].*act)();
    } catch (const std::exception&) {
      LogException(std::current_exception(), "A feature of this guard failed", this);
    }
  }
}

void EnemyBody::OnUpdate() {
  if (!IRunnerGameLifetime::ActiveInstance()) return;  // behind the result of a run all stand still
  // Features come first, so the brain already sees what they changed in this frame.
  ForEachFeature(&IEnemyFeature::Update);
  ActiveBrain().PerFrameUpdate();
}

// ---- collisions and damage ----

void EnemyBody::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) {
  ActiveBrain().HandlePawnColliderEntered(pawn, info);
}

void EnemyBody::TakeDamage(Damage damage) { ActiveBrain().TakeDamage(std::move(damage), true); }

void EnemyBody::TakeFatalDamage(Damage damage) {
  // Rounded up, so that 2.4 hit points take damage of 3 and end below zero. The brain still
  // ignores it unless the guard is threatening.
  damage.ModifiedValue = std::ceil(brain_->HitPoints());
  TakeDamage(std::move(damage));
}

int EnemyBody::GetCurrentHealth() const { return ActiveBrain().GetCurrentHealth(); }
int EnemyBody::GetCurrentHealthMax() const { return ActiveBrain().GetCurrentHealthMax(); }

void EnemyBody::LeavePowerPickup(int powerID) {
  if (!brain_->IsThreatening()) return;  // the guard is already defeated or not visible yet
  const Vec3 place = Owner().Position() + Owner().Forward() * 2.f;
  // The effect plays even if no gift can be spawned afterwards.
  brain_->PlayOptionalFX(&EnemyFXCollectionAsset::TurnToGoldFX, place);
  auto* const gifts = ServiceLocator::Find<PowerPickupSpawner>();
  if (!gifts) return;
  PowerPickup* gift = nullptr;
  const Ref<EnemyFXCollectionAsset>& own = config_->FXCollection;
  // A gift of the guard's own look needs both the template and the settings. If either is absent,
  // the spawner makes its usual gift for this power.
  if (own && own->PowerPickupTemplate && own->PowerPickupSpawnerSettings) {
    gift = &Instantiate(*own->PowerPickupTemplate);
    gift->Owner().SetPose(place, Owner().Rotation());
    gift->SetPowersTableEntryHandle({powerID});
    gifts->SetLookOf(*gift, own->PowerPickupSpawnerSettings.Get());
  } else {
    gift = gifts->SpawnByID(powerID, place, Owner().Rotation());
  }
  constexpr float Stays = 20;  // seconds; the road that the gift lies on does not take it away
  if (gift) Destroy(&gift->Owner(), Stays);
}

// ---- looks ----

void EnemyBody::Play(const std::string& trigger) { animator_->SetTrigger(trigger); }
void EnemyBody::PlayJumpBackWithTime(float seconds) {
  // The trigger goes first, so that the time skipped belongs to the jump and not to the animation
  // before it.
  PlayJumpBackAnim();
  animator_->Advance(seconds);
}
void EnemyBody::ShowSpeed(float metresPerSecond) {
  animator_->SetFloat(Animation_.SpeedAnimationParameterName, metresPerSecond);
}
void EnemyBody::StopHurting() { animator_->ResetTrigger(TextHash(Animation_.HurtAnimationTriggerName)); }
// Turns the figure about the middle of the collider instead of its feet, and adds an arc that
// peaks halfway. With a collider 2 m high, share 0 gives no offset; share 0.5 has the middle at 1
// + 1 = 2 m; share 1 puts the feet at 2 m and the head on the ground.
void EnemyBody::TurnOver(float share) {
  constexpr float Leap = 1;  // metres
  const Quat turn = AngleAxis(180 * share, Forward);
  const Vec3 toMiddle = Up * (PartOf<BoxCollider>(Owner()).Size().y / 2);
  figure_->Owner().SetLocalPose(toMiddle + Up * (Leap * std::sin(Pi * share)) - turn * toMiddle, turn);
}

}  // namespace Vantor::Enemies
