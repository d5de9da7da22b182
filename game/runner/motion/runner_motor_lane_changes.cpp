#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "framework/values/axis_aligned_rotation_utilities.h"
#include "framework/values/math_utility.h"
#include "game/runner/hurt/ice_slip_mechanic_helper.h"
#include "game/runner/motion/kinematics.h"
#include "game/runner/motion/runner_motor.h"

namespace Ostrel::Nembra::RunnerMode {

// ---- requests ----

void RunnerMotor::QueueLaneChange(LaneChangeDirection direction, LayerMask moveMask,
                                  std::function<bool(const Hit&)> isValidLaneBlocker) {
  if (isLaneChanging_) CompleteLaneChange();
  laneChangeRequest_ = {direction, moveMask, std::move(isValidLaneBlocker)};
  laneChangeQueued_ = true;
}

bool RunnerMotor::CanQueueLaneChange(LaneChangeDirection direction) const {
  const LaneChangeDirection last = laneChangeRequest_.DesiredDirection;
  if (!isLaneChanging_) {  // a queued lane change may still wait for a corner
    return !laneChangeQueued_ || IsToTheLeft(direction) != IsToTheLeft(last);
  }
  return !IsForced(last) && IsToTheLeft(direction) != IsToTheLeft(last);
}

bool RunnerMotor::CanQueueLaneChangeToExpandingLane(LaneChangeDirection direction) const {
  const float seconds = settings_->MaxQueueExpandLaneChangeTime() + settings_->MinLaneChangeTime();
  return follower_->CanChangeToExpandingLane(direction, ForwardSpeed() * seconds);
}

bool RunnerMotor::CanChangeLane(LaneChangeDirection direction, float laneChangeDistance) const {
  return follower_->CanChangeLane(direction, laneChangeDistance);
}

// ---- the change ----

void RunnerMotor::ProcessPendingLaneChange(float deltaTime) {
  if (isLaneChanging_ || !laneChangeQueued_) return;
  const LaneChangeDirection direction = laneChangeRequest_.DesiredDirection;
  // Before a corner the request waits until the runner has reached it, and then makes him turn.
  if (follower_->GetDistanceToTurn(direction).value_or(0) > ForwardSpeed() * deltaTime) return;
  laneChangeQueued_ = false;
  if (follower_->CanTurnToLane(direction)) {
    follower_->ChangeLanes(direction);
    LaneChangeCompleted();
  } else if (follower_->CanChangeLane(direction, ForwardSpeed() * settings_->MinLaneChangeTime())) {
    TryLaneChange(direction, deltaTime);
  } else {
    InvalidLaneChangeRejected(direction);
  }
}

void RunnerMotor::TryLaneChange(LaneChangeDirection direction, float deltaTime) {
  const Vec3 position = transform_->Position();
  const float height = GetScaledMoveSensorHeight();
  if (IsGrounded() && (IsPawnCoveredInIce ||
                       Vantor::IceSlipMechanicHelper::GetIceBelowPosition(position + Up * (height / 2), height))) {
    const int lanes = Vantor::IceSlipMechanicHelper::GetNumAdjacentIcedLanes(*this, direction, IsPawnCoveredInIce);
    if (lanes > 0) return BeginLaneChange(direction, std::min(lanes, 10), deltaTime);
  }

  const float distance = ForwardSpeed() * settings_->MinLaneChangeTime();
  const Vec3 delta = follower_->GetPositionInLaneOffsetFromCurrentPosition(direction, distance) - follower_->Position();
  const Vec3 forward = transform_->Forward();
  const float ahead = std::abs(Dot(forward, delta));
  const Hit front =
      RayCast(position + Up * capsule_->SkinWidth(), forward, ahead, settings_->GroundHitMaskValue(), Triggers::Ignore);
  const ForwardBlockerInfo forwardBlocker{static_cast<bool>(front.Collider), front};

  Vec3 move = delta + CalculateLaneChangeGravityDeltaFrom(delta, forwardBlocker);
  move.y += HeightToSlope(move, forwardBlocker, ahead);
  LaneBlockerInfo blocker = GetLaneBlockerInfoLaneChanging(move);
  blocker.ForwardBlockerInfo = forwardBlocker;
  if (blocker.IsBlocked && !IsForced(direction)) return LaneChangeRejected(blocker);

  BeginLaneChange(direction, 1, deltaTime);
}

void RunnerMotor::BeginLaneChange(LaneChangeDirection direction, int laneCount, float deltaTime) {
  for (int i = 0; i < laneCount; ++i) follower_->ChangeLanes(direction);
  const Vec3 right = Cross(Up, RoadForward());
  activeLaneChange_ = {.StartTime = Time::Now() - deltaTime,  // this frame is part of the change
                       .LaneChangeTime = settings_->MinLaneChangeTime() * static_cast<float>(laneCount),
                       .StartingOffset = Dot(transform_->Position() - follower_->Position(), right),
                       .LaneCount = laneCount};
  isLaneChanging_ = true;
  LaneChangeStarted(direction);
}

void RunnerMotor::CompleteLaneChange() {
  UndoIncompleteLaneChanges();
  isLaneChanging_ = false;
  LaneChangeCompleted();
}

// Also drops a queued change.
void RunnerMotor::EndLaneChange() {
  laneChangeQueued_ = false;
  if (isLaneChanging_) CompleteLaneChange();
}

// After a slide over several lanes the follower goes back to the lane that the runner has reached. After a change of
// one lane it stays there, and the runner catches up.
void RunnerMotor::UndoIncompleteLaneChanges() {
  const int count = activeLaneChange_.LaneCount;
  if (count < 2) return;
  const int reached = RoundToInt(activeLaneChange_.LaneChangePercent() * static_cast<float>(count));
  const bool wentLeft = IsToTheLeft(laneChangeRequest_.DesiredDirection);
  for (int i = reached; i < count; ++i) {
    follower_->ChangeLanes(wentLeft ? LaneChangeDirection::Right : LaneChangeDirection::Left);
  }
}

// ---- what is in the way ----

// Where the ground rises, the way to the other lane ends on the slope, not inside it.
float RunnerMotor::HeightToSlope(Vec3 move, const ForwardBlockerInfo& forwardBlocker, float probeLength) const {
  const Vec3 position = transform_->Position();
  const Hit below = RayCast(position + Up * (GetScaledMoveSensorHeight() / 2), -Up, probeLength,
                            settings_->GroundHitMaskValue(), Triggers::Ignore);
  Vec3 normal, point;
  if (below.Collider && Dot(below.Normal, transform_->Forward()) < -0.3f) {
    normal = below.Normal;
    point = position;
  } else if (forwardBlocker.IsBlockedInFront && forwardBlocker.HitInfo.Normal.y > 0.3f) {
    normal = forwardBlocker.HitInfo.Normal;
    point = forwardBlocker.HitInfo.Point;
  } else {
    return 0;
  }
  return Approximately(normal.y, 0) ? 0 : Dot(normal, point - position - move) / normal.y;
}

LaneBlockerInfo RunnerMotor::GetLaneBlockerInfoLaneChanging(Vec3 moveDelta) {
  LaneBlockerInfo info{.LaneChangeDirection = laneChangeRequest_.DesiredDirection};
  const Vec3 back = IsToTheLeft(info.LaneChangeDirection) ? transform_->Right() : -transform_->Right();
  constexpr float Hop = 0.5f;  // metres; at the top of steps the runner is in the air for a moment
  const float feet = transform_->Position().y;
  const bool isLow = IsGrounded() || (OverSolidGround() && feet - groundInfo_.HitLocation.y < Hop);
  UpdateMoveSensorPosition();
  for (const Hit& hit : sensor_.Sweep(moveDelta, sweepHits_, laneChangeRequest_.MoveMask)) {
    const float facing = Dot(back, hit.Normal);  // only walls beside the runner count
    if (facing < 0.3f || facing > 1.05f || hit.Collider == capsule_) continue;
    // On steps that lead down, the way to the other lane grazes the edge of its floor.
    const bool isFloor = isLow && hit.Normal.y > 0.3f && hit.Point.y < feet;
    if (isFloor) continue;
    if (!laneChangeRequest_.IsValidLaneBlockerFunction(hit)) continue;
    info.IsBlocked = true;
    info.HitInfo = hit;
    break;
  }
  return info;
}

// ---- how high the runner will be ----

Vec3 RunnerMotor::CalculateGroundedLaneChangeGravityDelta(Vec3 laneChangeDelta, const ForwardBlockerInfo& info) const {
  const Vec3 forward = transform_->Forward();
  if (jumpQueued_) {
    const float gravity = GetScaledGravity();
    const float speed = Kinematics::CalculateJumpVerticalVelocity(gravity, queuedJumpHeight_);
    return Up * Kinematics::CalculateJumpHeight(speed, gravity, settings_->MinLaneChangeTime());
  }
  if (info.IsBlockedInFront) {
    const bool wall = Dot(info.HitInfo.Normal, forward) < -0.9999f;
    if (wall || !info.HitInfo.Collider) return Vec3(0);
    const Bounds ramp = info.HitInfo.Collider->WorldBounds();
    const float rise = ramp.Max().y - transform_->Position().y;
    const float length = 2 * std::abs(AxisAlignedRotationUtilities::GetValueAlongAxisSigned(ramp.Extents, forward));
    return Up * (std::abs(Dot(forward, laneChangeDelta)) * rise / length);
  }
  const Vec3 nextFrame =
      follower_->GetPositionOffsetFromCurrentPosition(Time::Delta() * ForwardSpeed()) - follower_->Position();
  RunnerMode::GroundInfo ground;
  const bool fallsAway =
      IsOverGroundAtOffset({nextFrame.x, 0, nextFrame.z}, 10, ground) && Dot(ground.GroundSurfaceNormal, forward) > 0;
  // A rough guess is enough down a slope: the normal's height, somewhat less than a metre.
  return fallsAway ? Up * -ground.GroundSurfaceNormal.y : Vec3(0);
}

Vec3 RunnerMotor::CalculateFallingLaneChangeGravityDelta(Vec3 laneChangeDelta, const ForwardBlockerInfo& info) const {
  if (!info.IsBlockedInFront || !info.HitInfo.Collider) return Up * CalculateAirborneHeightChange(laneChangeDelta);
  constexpr float Clearance = 0.7f;  // metres above the obstacle in front
  const float feet = transform_->Position().y - capsule_->SkinWidth();
  return Up * (info.HitInfo.Collider->WorldBounds().Max().y - feet + Clearance);
}

Vec3 RunnerMotor::CalculateJumpingLaneChangeGravityDelta(Vec3 laneChangeDelta) const {
  return Up * CalculateAirborneHeightChange(laneChangeDelta);
}

// Returns the height down to the ground of the other lane, or the height that the runner flies during the lane change.
float RunnerMotor::CalculateAirborneHeightChange(Vec3 laneChangeDelta) const {
  const float flight =
      Kinematics::CalculateJumpHeight(verticalSpeed_, GetScaledGravity(), settings_->MinLaneChangeTime());
  const Vec3 forward = transform_->Forward();
  RunnerMode::GroundInfo there, here;
  // The ground there may be higher than here, up to the next whole metre.
  const bool lands = IsOverGroundAtOffset(laneChangeDelta, flight, there) &&
                     IsOverGroundAtOffset(forward * Dot(forward, laneChangeDelta), flight, here) &&
                     there.HitLocation.y <= std::ceil(here.HitLocation.y) &&
                     transform_->Position().y >= there.HitLocation.y;
  return lands ? there.HitLocation.y - transform_->Position().y : flight;
}

bool RunnerMotor::IsOverGroundAtOffset(Vec3 moveDelta, float maxDistance,
                                       RunnerMode::GroundInfo& overGroundInfo) const {
  const Vec3 from = transform_->Position() + capsule_->Centre() + moveDelta;
  const Hit hit = RayCast(from, -Up, std::abs(maxDistance), settings_->GroundHitMaskValue(), Triggers::Ignore);
  overGroundInfo = {static_cast<bool>(hit.Collider), hit.Point, hit.Normal, hit.Collider};
  return overGroundInfo.OverGround;
}

}  // namespace Ostrel::Nembra::RunnerMode
