/*
 * Watches a trigger and reports to the GameState what the runner has passed. Entering only
 * remembers a guard or an obstacle, while leaving reports the pass, shows effects if it was a
 * close call, and forgets the object. AvoidDetectType_ decides whether passes are reported as
 * close calls or as bypassed obstacles, and only a detector for close calls shows effects.
 */
#include "game/run/effects/close_call_detector.h"

#include "engine/errors/errors.h"
#include "engine/physics/collider.h"
#include "game/game_state.h"
#include "game/guards/enemy_body.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor {

EnumNames<CloseCallDetector::AvoidDetectType> NamesOf(CloseCallDetector::AvoidDetectType) {
  using enum CloseCallDetector::AvoidDetectType;
  static constexpr std::pair<std::string_view, CloseCallDetector::AvoidDetectType> names[] = {
      {"None", None}, {"CloseCall", CloseCall}, {"Bypass", Bypass}};
  return names;
}

void CloseCallDetector::Describe(TypeBuilder<CloseCallDetector>& type) {
  type.Field("AvoidDetectType", &CloseCallDetector::AvoidDetectType_)
      .Field("NearMissFX", &CloseCallDetector::NearMissFX_)
      .Field("Source", &CloseCallDetector::Source_)
      .Field("NearMissSound", &CloseCallDetector::NearMissSound_)
      .Operation("Notify", &CloseCallDetector::Notify)
      .Operation("CheckForCloseCall", &CloseCallDetector::CheckForCloseCall);
}

static bool IsCloseCall(SceneObject& avoided) {
  if (const auto* const guard = avoided.FindInParents<Enemies::EnemyBody>()) {
    // A runner who is invincible after a hit has not avoided this guard.
    const auto* const runner = IRunnerGameLifetime::ActiveInstancePawn();
    // Without a pawn there is nobody who could have avoided the guard, so the answer is false.
    return guard->Brain().IsThreatening() && runner && !runner->HasInvincibilityOfType(InvincibilityType::NoDamage);
  }
  auto* const obstacle = avoided.Find<Obstacle>();
  return obstacle && DestroyObstacleHelper::IsDestructibleObstacle(*obstacle);  // holes and puddles do not count
}

void CloseCallDetector::OnTriggerEnter(Collider& other) {
  // Keeps the owner of the EnemyBody and not the collider's own object, so that Forget recognises
  // the guard by whichever of its colliders leaves.
  if (const auto* const guard = other.Owner().FindInParents<Enemies::EnemyBody>()) guard_ = &guard->Owner();
  // A guard takes precedence: while one is remembered, an entering obstacle is not recorded.
  if (!guard_) obstacle_ = other.Owner().Find<Obstacle>() ? &other.Owner() : nullptr;
}

void CloseCallDetector::OnTriggerExit(Collider& other) {
  // An obstacle that the runner has destroyed also leaves the trigger, but was not avoided.
  if (other.Owner().Layer() != Layer::Obstacle || !other.ActiveAndEnabled()) return;
  // The pass is reported before IsCloseCall is asked, so that test limits only the effects and not
  // what the run counts.
  Notify();
  if (AvoidDetectType_ == AvoidDetectType::CloseCall && IsCloseCall(other.Owner())) ShowCloseCall(other.Owner());
  Forget(other.Owner());
}

void CloseCallDetector::Forget(const SceneObject& avoided) {
  const auto* const guard = avoided.FindInParents<Enemies::EnemyBody>();
  // Only the remembered object is cleared. If obstacles A and B enter in turn, B is remembered,
  // and A's leaving does not erase it.
  if (guard && guard_ == &guard->Owner()) guard_ = nullptr;
  if (obstacle_.Get() == &avoided) obstacle_ = nullptr;
}

std::string CloseCallDetector::CloseObjectName() const {
  return guard_ ? guard_->Name() : obstacle_ ? obstacle_->Name() : "";
}

void CloseCallDetector::Notify() {
  using enum AvoidDetectType;
  // A detector without a type would otherwise fall into the bypass branch below.
  if (AvoidDetectType_ == None) throw OutOfRange("This detector has no type", "AvoidDetectType");
  GameState* const run = GameState::Instance();
  if (run) AvoidDetectType_ == CloseCall ? run->OnCloseCall(1) : run->OnBypassObstacle(1);
}

void CloseCallDetector::CheckForCloseCall(Collider* avoided) {
  if (!avoided || !IsCloseToSomething()) return;
  if (GameState* const run = GameState::Instance()) run->OnCloseCall(1);
  Notify();
  Forget(avoided->Owner());
}

void CloseCallDetector::ShowCloseCall(const SceneObject& avoided) const {
  if (NearMissFX_) {
    FX& effect = FX::Spawn(*NearMissFX_);
    effect.Owner().SetParent(&Owner(), Keep::LocalPose);
    effect.Play();
  }
  if (!Source_) return;
  // The sign of the dot product tells the side: an object 1 m to the left gives -1 and pans left,
  // while one straight ahead gives 0 and pans right.
  Source_->Pan = Dot(avoided.Position() - Owner().Position(), Owner().Right()) < 0 ? -0.8f : 0.8f;
  Source_->PlayOneShot(NearMissSound_);
}

}  // namespace Vantor
