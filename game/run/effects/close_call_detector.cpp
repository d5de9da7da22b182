#include "game/run/effects/close_call_detector.h"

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
    return guard->Brain().IsThreatening() && runner && !runner->HasInvincibilityOfType(InvincibilityType::NoDamage);
  }
  auto* const obstacle = avoided.Find<Obstacle>();
  return obstacle && DestroyObstacleHelper::IsDestructibleObstacle(*obstacle);  // holes and puddles do not count
}

void CloseCallDetector::OnTriggerExit(Collider& other) {
  // An obstacle that the runner has destroyed also leaves the trigger, but was not avoided.
  if (other.Owner().Layer() != Layer::Obstacle || !other.ActiveAndEnabled()) return;
  AvoidDetectType_ == AvoidDetectType::CloseCall ? CheckForCloseCall(&other) : Notify();
}

void CloseCallDetector::Notify() {
  GameState* const run = GameState::Instance();
  if (!run || AvoidDetectType_ == AvoidDetectType::None) return;
  AvoidDetectType_ == AvoidDetectType::CloseCall ? run->OnCloseCall(1) : run->OnBypassObstacle(1);
}

void CloseCallDetector::CheckForCloseCall(Collider* avoided) {
  if (!avoided || !IsCloseCall(avoided->Owner())) return;
  GameState* const run = GameState::Instance();
  if (run && AvoidDetectType_ != AvoidDetectType::CloseCall) run->OnCloseCall(1);
  Notify();
  ShowCloseCall(avoided->Owner());
}

void CloseCallDetector::ShowCloseCall(const SceneObject& avoided) const {
  if (NearMissFX_) {
    FX& effect = FX::Spawn(*NearMissFX_);
    effect.Owner().SetParent(&Owner(), Keep::LocalPose);
    effect.Play();
  }
  if (!Source_) return;
  Source_->Pan = Dot(avoided.Position() - Owner().Position(), Owner().Right()) < 0 ? -0.8f : 0.8f;
  Source_->PlayOneShot(NearMissSound_);
}

}  // namespace Vantor
