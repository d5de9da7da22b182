// Lane changes and jumps with their animations, as the states use them.
#include <algorithm>
#include <cmath>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "framework/values/axis_aligned_rotation_utilities.h"
#include "game/game_events.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// A wall straight ahead blocks the sidestep anyway, so the refusal has no animation.
bool IsBlockedRejectedLaneChangeInFront(const ForwardBlockerInfo& blocker, Vec3 forward) {
  // Two opposite unit vectors give -1. The limit lets the wall be turned by less than one degree;
  // a slanted one does not count as straight ahead.
  return blocker.IsBlockedInFront && Dot(blocker.HitInfo.Normal, forward) < -0.9999f;
}

struct LaneChangeMoves {
  const AnimatorControllerState &Left, &Right, &RejectedLeft, &RejectedRight;
};
const LaneChangeMoves& MovesOf(LaneChangeStance stance) {
  const auto& moves = CHAR_RunnerPawn_Base::States();
  // The rows are found by the number of the stance: air, run, slide. They have to keep the order
  // of LaneChangeStance, or a stance would play the moves of another.
  static const LaneChangeMoves all[] = {{moves.LaneChangeAirLeft, moves.LaneChangeAirRight,
                                         moves.LaneChangeRejectAirLeft, moves.LaneChangeRejectAirRight},
                                        {moves.LaneChangeRunLeft, moves.LaneChangeRunRight,
                                         moves.LaneChangeRejectRunLeft, moves.LaneChangeRejectRunRight},
                                        {moves.LaneChangeSlideLeft, moves.LaneChangeSlideRight,
                                         moves.LaneChangeRejectSlideLeft, moves.LaneChangeRejectSlideRight}};
  const auto index = static_cast<std::size_t>(stance);
  // A stance without a row ends in the exception below instead of a read past the table.
  if (index < std::size(all)) return all[index];
  throw NotImplemented(
      Format("No corresponding case exists for lane change stance {0}. Make sure a case is provided for each "
             "LaneChangeStance entry",
             index));
}

}  // namespace

bool RunnerPawn::FliesHigh() const {
  constexpr float Margin = 0.3f;  // metres; his own jump reaches a little higher than MaxJumpHeight
  const RunnerMode::GroundInfo ground = GroundInfo();
  // With no ground below the height is 0, so over a gap only a forced jump counts as high. With a
  // MaxJumpHeight of 2 the runner has to be more than 2.3 above the ground.
  const float height = ground.OverGround ? Position().y - ground.HitLocation.y : 0;
  return !IsGrounded() && (IsJumpForced || height > Motor_->MaxJumpHeight() + Margin);
}

// ---- changes of lane ----

bool RunnerPawn::CanChangeLane(LaneChangeDirection direction) const {
  // Passes on the way that the runner covers in the shortest change: at a speed of 10 and a time
  // of 0.3 that is 3.
  return Motor_->CanChangeLane(direction, ForwardSpeed() * Motor_->Settings().MinLaneChangeTime());
}

// Forced changes go before plain ones, and left before right if both are asked for. The caller
// must make sure that one of the four is set, as the method throws otherwise.
LaneChangeDirection RunnerPawn::ChooseLaneChangeDirection(const RunnerPawnActions& actions) {
  if (actions[StandardRunnerAction::ForceChangeLaneLeft]) return LaneChangeDirection::ForceLeft;
  if (actions[StandardRunnerAction::ForceChangeLaneRight]) return LaneChangeDirection::ForceRight;
  if (actions[StandardRunnerAction::ChangeLaneLeft]) return LaneChangeDirection::Left;
  if (actions[StandardRunnerAction::ChangeLaneRight]) return LaneChangeDirection::Right;
  throw InvalidArgument(Format("No lane change direction exists for provided actions: {0}", actions), "actions");
}

StandardRunnerAction RunnerPawn::GetLaneChangeActionFor(LaneChangeDirection direction) {
  // Gives back the plain action even for a forced direction, so a change that RetryLaneChange
  // restores is no longer forced.
  return IsToTheLeft(direction) ? StandardRunnerAction::ChangeLaneLeft : StandardRunnerAction::ChangeLaneRight;
}

void RunnerPawn::ConfigureLaneChange(LayerMask laneChangeMask) {
  const LaneChangeDirection direction = ChooseLaneChangeDirection(ConsolidatedActions_);
  // Returns before anything is released, so the request stays in the latch.
  if (!Motor_->CanQueueLaneChange(direction)) return;
  // The direction is copied into the check, which may outlive this call. For a forced change the
  // check accepts no blocker.
  Motor_->QueueLaneChange(direction, laneChangeMask, [=, this](const Hit& hit) {
    return !IsForced(direction) && ActiveState().IsValidBlocker(hit, *this);
  });
  using enum StandardRunnerAction;
  LaneChangeTimeLeft_ = 0;
  // All four are released, so that no second request is left over from the same moment. The
  // longest time is kept: 0.1 and 0.25 give 0.25.
  for (const auto action : {ChangeLaneLeft, ChangeLaneRight, ForceChangeLaneLeft, ForceChangeLaneRight}) {
    LaneChangeTimeLeft_ = std::max(LaneChangeTimeLeft_, ActionsLatch_.Release(action));
  }
}

bool RunnerPawn::RetryLaneChange(LaneChangeDirection direction) {
  if (LaneChangeTimeLeft_ <= 0) return false;
  // The request comes back with the time it had left at its release, not with a fresh full one.
  ActionsLatch_.Restore(GetLaneChangeActionFor(direction), LaneChangeTimeLeft_);
  return true;
}

void RunnerPawn::TryQueueLaneChangeToExpandingLane(LaneChangeDirection direction) {
  if (!Motor_->CanQueueLaneChangeToExpandingLane(direction)) return;
  // Only asks for the change, as the player's own input would; ConfigureLaneChange is what puts it
  // in the motor's queue.
  ActionsLatch_.RequestAction(GetLaneChangeActionFor(direction));
}

// Feels for room in the other lane right behind the blocker, at a height above the obstacle ahead.
bool RunnerPawn::CanQueueLaneChangeAfter(const LaneBlockerInfo& laneBlockerInfo) const {
  const Vec3 forward = Owner().Forward(), position = Position();
  const Ref<Collider> blocker = laneBlockerInfo.HitInfo.Collider;
  if (!blocker || IsBlockedRejectedLaneChangeInFront(laneBlockerInfo.ForwardBlockerInfo, forward)) return false;

  constexpr float Margin = 0.2f;  // metres
  const LayerMask ground = Motor_->Settings().GroundHitMaskValue();
  const Vec3 along = AxisAlignedRotationUtilities::ToAxisVector(forward);
  const Bounds bounds = blocker->WorldBounds();
  // Half the blocker's length along the track. The axis may point the negative way, hence the
  // absolute value.
  const float extent = std::abs(Dot(bounds.Extents, along));
  // Starts a little behind the runner, so that an obstacle right at his position is still met.
  const Hit ahead = RayCast(position - forward * Margin, forward, extent, ground);
  // With nothing ahead, the runner's own height takes the place of the obstacle's top.
  const float top = ahead.Collider ? ahead.Collider->WorldBounds().Max().y : position.y;

  const Vec3 aside = Cross(engine::Up, along) * (IsToTheLeft(laneBlockerInfo.LaneChangeDirection) ? -1.f : 1.f);
  // Starts past the blocker's far end and to the side that the runner comes from. With the centre
  // at 10 along the track and an extent of 3 that is 13.2, and 3 to the side; the ray of length 3
  // then ends level with the centre.
  Vec3 origin = bounds.Centre + along * (extent + Margin) - aside * extent;
  // The higher of the two counts: the blocker's centre, or just over the obstacle ahead.
  origin.y = std::max(origin.y, top + Margin);
  return !RayCast(origin, aside, extent, ground).Collider;
}

void RunnerPawn::PlayLaneChangingFX(LaneChangeStance stance, LaneChangeDirection direction) {
  const bool left = IsToTheLeft(direction);
  Play(left ? MovesOf(stance).Left : MovesOf(stance).Right);
  PlayPawnFX(left ? RunnerPawnFXType::LaneChangeLeft : RunnerPawnFXType::LaneChangeRight);
}

void RunnerPawn::TryPlayLaneChangeRejected(const ForwardBlockerInfo& forwardBlocker, LaneChangeStance stance,
                                           LaneChangeDirection direction) {
  if (IsBlockedRejectedLaneChangeInFront(forwardBlocker, Owner().Forward())) return;
  Play(IsToTheLeft(direction) ? MovesOf(stance).RejectedLeft : MovesOf(stance).RejectedRight);
}

// ---- jumps ----

void RunnerPawn::ForceJump(float height) {
  if (Health_->IsDead()) return;
  if (&ActiveState() == &States_->Jumping) ChangeState(States_->Falling);  // a second jump enters the state again
  IsJumpForced = true;
  // The height is there for the Jumping state as it is entered and is cleared right after, so a
  // later jump does not inherit it. IsJumpForced is left on, and FliesHigh reads it.
  ForcedJumpHeight_ = height;
  ChangeState(States_->Jumping);
  ForcedJumpHeight_ = 0;
}

void RunnerPawn::PlayJumpAnimation(bool forced) {
  const auto& moves = CHAR_RunnerPawn_Base::States();
  // A forced jump outranks the boots, and the boots outrank the count of extra jumps.
  if (forced) return Play(moves.JumpStartHigh);
  if (ActivePowers_->GetActivePowerByID(MoonBootsPower_)) return Play(moves.PWR_MoonBoots);
  switch (Motor_->ConsumedAdditionalJumps()) {
    case 1: return Play(moves.DoubleJump);
    case 2: return Play(moves.TripleJump);
    default: return Play(moves.JumpStart);
  }
}

// ---- obstacles dodged ----

void RunnerPawn::CountJumpOverObstacle() {
  // Looks up to the height that a jump can reach: a sensor at 0.5 and a jump of 2 give 2.5. The
  // slide below uses the sensor's height alone.
  JumpedOver_.Look(*this, Motor_->GetScaledMoveSensorHeight() + Motor_->MaxJumpHeight(),
                   Vantor::GameEvents::JumpOverObstacle, ObstacleJumpOver);
}
void RunnerPawn::CountSliderUnderObstacle() {
  SlidUnder_.Look(*this, Motor_->GetScaledMoveSensorHeight(), Vantor::GameEvents::SlideUnderObstacle,
                  ObstacleSlideUnder);
}
// Goes on with obstacles that are already tracked and starts no new ones, so it does nothing if
// the runner neither jumped nor slid.
void RunnerPawn::CountObstaclesLeftBehind() {
  if (JumpedOver_.IsTracked()) CountJumpOverObstacle();
  if (SlidUnder_.IsTracked()) CountSliderUnderObstacle();
}

// ---- effects ----

Ref<FX> RunnerPawn::PlayPawnFX(RunnerPawnFXType type, bool attachToTransform, bool positionOnPawn) {
  for (const RunnerPawnFXInfo& info : FXInfos_) {
    // The first entry of the type wins, and further ones of the same type are not played. If there
    // is none, the caller gets null.
    if (info.FXType != type) continue;
    const bool atOwnPlace = !positionOnPawn && info.Transform;
    FX& effect = FX::SpawnAndPlayAt(*info.FX, atOwnPlace ? info.Transform->Position() : Position());
    // The parent does not depend on positionOnPawn: an effect started at the runner's position
    // still hangs on the entry's own transform if it has one.
    if (attachToTransform) effect.Owner().SetParent(info.Transform ? info.Transform.Get() : &Owner());
    return &effect;
  }
  return nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
