/*
 * Reacts when a runner hits an object that damages him and may force a move on him. Setup must
 * come first, as it creates the damage sender and, for actions that move, the controller. A
 * collision is then filtered by its direction and by the bridge the runner stands on, and goes
 * either to the shared delegate or straight to HurtAndMove.
 */
#include "game/track/parts/auto_movement_action_handler.h"

#include <cmath>

#include "engine/physics/collider.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"
#include "game/track/runner/runner_pawn_action_controller.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using AutoMoveAction = AutoMovementActionTraits::AutoMoveAction;

StandardRunnerAction ActionFor(AutoMoveAction action) {
  switch (action) {
    case AutoMoveAction::ForceLaneChangeLeft: return StandardRunnerAction::ForceChangeLaneLeft;
    case AutoMoveAction::ForceLaneChangeRight: return StandardRunnerAction::ForceChangeLaneRight;
    case AutoMoveAction::Ascend: return StandardRunnerAction::Ascend;
    // Descend ends up here. Kill and Default would too, but Setup does not ask for them.
    default: return StandardRunnerAction::FastFall;
  }
}

float Top(const Collider& collider) { return collider.WorldBounds().Max().y; }

// A runner on an ethereal bridge does not collide with the next bridge at the same height.
bool IsLevelWithBridge(const IRunnerPawn& pawn, const Collider& hit) {
  const GroundInfo ground = pawn.GroundInfo();
  // The null check must precede the uses of the ground collider. Tops at 2.00 and 2.05 m count as
  // level, tops at 2.0 and 2.3 m do not.
  return ground.OverGround && ground.GroundCollider &&
         ground.GroundCollider->Owner().FindInParents<IEtherealSurface>() &&
         std::abs(Top(*ground.GroundCollider) - Top(hit)) <= 0.1f;
}

bool CollidedWithFrontFace(const IRunnerPawn& pawn, Vec3 hitNormal) {
  // A face turned straight at the runner gives -1 and counts; a floor under him gives 0 and does
  // not. Both vectors must have length 1.
  return Dot(hitNormal, pawn.Transform().Forward()) <= -0.7f;  // within 45 degrees
}

}  // namespace

void AutoMovementActionHandler::Setup(const AutoMovementActionTraits& traits) {
  const bool moves = traits.MoveAction != AutoMoveAction::Kill && traits.MoveAction != AutoMoveAction::Default;
  // One controller serves every hit on this object until the next Setup.
  actionController_ = moves ? std::make_shared<RunnerPawnActionController>(ActionFor(traits.MoveAction)) : nullptr;
  collisionDamageSender_.emplace(InstanceId());
  collisionDamageSender_->SetDamagePrototype(
      traits.CollisionDamageHandle.InstantiateFor(Name() + ", CollisionDamageHandle"));
}

void AutoMovementActionHandler::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) {
  const Ref<Collider> hit = info.CollisionCollider();
  // The null test stands first because the last test dereferences the collider.
  if (!hit || !CollidedWithFrontFace(pawn, info.Hit.Normal) || IsLevelWithBridge(pawn, *hit)) return;
  // The delegate is given this handler, so it can still call HurtAndMove itself.
  PawnCollisionDelegate ? PawnCollisionDelegate(info, *this, pawn) : HurtAndMove(pawn);
}

void AutoMovementActionHandler::HurtAndMove(IRunnerPawn& pawn) const {
  // Dereferences the optional, so a call before Setup is undefined behaviour. The move follows
  // whatever the damage did.
  collisionDamageSender_->HandleDamageable(pawn);
  if (actionController_) RunnerPawnActionController::PushTo(pawn, actionController_);
}

}  // namespace Ostrel::Nembra::RunnerMode
