/*
 * Moves a shape by sweeping it along the way and then testing what it overlaps at the end. Move
 * first lets CollectActiveCollisions report new colliders to the listener, which may change the
 * end point, and then ReportStayedAndExited compares the result with lastCheckedCollisions_. That
 * list is the memory between moves: it decides which colliders are new, still touched or left.
 * Sub-classes supply the queries and refresh their shape in UpdateBounds, which has to run after
 * position_ changes and before a query.
 */
#include "game/runner/motion/collider_sensor.h"

#include <algorithm>

#include "engine/objects/scene_object.h"
#include "framework/debug/debug_drawer.h"
#include "framework/pools/collection_pools.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using ColliderPool = ListPool<ColliderRef>;  // short lists: a search costs less than a hash, and their order is fixed

bool Has(const std::vector<ColliderRef>& colliders, const ColliderRef& collider) {
  return std::ranges::find(colliders, collider) != colliders.end();
}

}  // namespace

ColliderSensor::ColliderSensor(Vec3 startingPosition, LayerMask layerMask, const Collider& body)
    : position_(startingPosition), layerMask_(layerMask), body_(&body) {}

Vec3 ColliderSensor::Move(Vec3 moveDelta) {
  const Vec3 before = position_;
  const auto active = ColliderPool::Get();
  position_ = CollectActiveCollisions(moveDelta, *active);
  ReportStayedAndExited(*active);
  // Differs from moveDelta if the listener stopped or redirected the move.
  return position_ - before;
}

// Leaves position_ and the list of touched colliders alone, so a way can be probed without moving
// or reporting.
std::span<Hit> ColliderSensor::Sweep(Vec3 moveDelta, std::span<Hit> sweepHits, LayerMask layerMask) {
  UpdateBounds();
  const auto hits = PhysicsSweep(Normalized(moveDelta), sweepHits, Length(moveDelta), layerMask);
  if (DebugDrawer::IsOn()) DrawDebug(moveDelta, hits);
  return hits;
}

// Reports each new collider on the way to the listener. Gives the end of the move.
Vec3 ColliderSensor::CollectActiveCollisions(Vec3 moveDelta, std::vector<ColliderRef>& active) {
  const Vec3 start = position_, direction = Normalized(moveDelta);
  Vec3 end = start + moveDelta;
  for (const Hit& hit : Sweep(moveDelta, sweepHits_, layerMask_)) {
    // Colliders touched since an earlier move are left to ReportStayedAndExited, so the listener
    // hears of a touch only at its start.
    if (!hit.Collider || hit.Collider.Get() == body_.Get() || Has(lastCheckedCollisions_, hit.Collider)) continue;
    active.push_back(hit.Collider);
    const SensorCollisionResponse response =
        ColliderEnteredListener({hit, end, start + direction * hit.Distance, moveDelta});
    // Taken over for every response type, Ignore included. A listener that wants no change must
    // return DesiredEndPosition, as a default Position would send the shape to the origin.
    end = response.Position;
    // Hits come sorted by distance, so those skipped here lie no nearer than the one that stopped
    // the move.
    if (response.Type == MotorCollisionResponse::ResponseType::Stop) break;
  }
  return end;
}

void ColliderSensor::ReportStayedAndExited(std::vector<ColliderRef>& active) {
  // The shape still stands where the sweep began; the overlap has to be tested at the new
  // position.
  UpdateBounds();
  for (const ColliderRef& collider : PhysicsOverlap(overlapHits_, layerMask_)) {
    if (collider.Get() != body_.Get() && !Has(active, collider)) active.push_back(collider);
  }
  const auto stayed = ColliderPool::Get(), exited = ColliderPool::Get();
  for (const ColliderRef& collider : lastCheckedCollisions_) {
    // Destroyed colliders fall out of both lists here.
    if (collider) (Has(active, collider) || BodyTouches(*collider) ? *stayed : *exited).push_back(collider);
  }
  // The survivors come first and the new ones are appended, which keeps the oldest at the front. A
  // collider first touched in this move is not in stayed, so its ColliderStayed starts with the
  // next move.
  lastCheckedCollisions_ = *stayed;
  for (const ColliderRef& collider : active) {
    if (!Has(lastCheckedCollisions_, collider)) lastCheckedCollisions_.push_back(collider);
  }
  // Events are raised from the local lists once the memory is up to date. Each collider is tested
  // again because an earlier handler may have destroyed it.
  for (const ColliderRef& collider : *stayed) {
    if (collider) ColliderStayed(*collider);
  }
  for (const ColliderRef& collider : *exited) {
    if (collider) ColliderExited(*collider);
  }
}

bool ColliderSensor::BodyTouches(const Collider& collider) const {
  // Compares bounds, not exact shapes, so a touch can outlast the sensor's own contact until the
  // body has passed too. A disabled collider counts as left.
  return collider.ActiveAndEnabled() && body_ && body_->WorldBounds().Overlaps(collider.WorldBounds());
}

void ColliderSensor::DrawDebug(Vec3 moveDelta, std::span<const Hit> hits) const {
  constexpr float Seconds = 0.5f;
  constexpr Colour Free{0, 1, 0, 1}, Touched{1, 0, 0, 1}, Point{1, 0.68f, 0, 1};
  DebugDrawer::DrawLine(position_, position_ + moveDelta, hits.empty() ? Free : Touched, Seconds);
  for (const Hit& hit : hits) {
    if (hit.Collider) DebugDrawer::DrawBox(hit.Collider->WorldBounds(), Point, Seconds);
    DebugDrawer::DrawCross(hit.Point, Point, Seconds, 0.1f);
    DebugDrawer::DrawLine(hit.Point, hit.Point + hit.Normal * 0.5f, Point, Seconds);
  }
}

CapsuleColliderSensor::CapsuleColliderSensor(Vec3 startingPosition, float capsuleRadius, float capsuleHeight,
                                             LayerMask layerMask, const Collider& body)
    : ColliderSensor(startingPosition, layerMask, body), CapsuleHeight(capsuleHeight), capsuleRadius_(capsuleRadius) {
  // Called here because the base constructor cannot reach this override. It makes the cylinder
  // ends valid before the first move.
  UpdateBounds();
}

void CapsuleColliderSensor::UpdateBounds() {
  // With height 2 and radius 0.5 the ends lie 0.5 above and below the centre, and a GroundOffset
  // of 0.3 raises the lower one to 0.2 below. A height under twice the radius gives a sphere, and
  // a large offset lifts the lower end to the centre at most.
  const float arm = std::max(CapsuleHeight / 2 - capsuleRadius_, 0.f);
  cylinderTop_ = Position() + Up * arm;
  cylinderBottom_ = Position() - Up * (arm - std::min(GroundOffset, arm));
}

std::span<Hit> CapsuleColliderSensor::PhysicsSweep(Vec3 direction, std::span<Hit> hitBuffer, float sweepDistance,
                                                   LayerMask layerMask) {
  return CapsuleCast(cylinderTop_, cylinderBottom_, capsuleRadius_, direction, sweepDistance, hitBuffer, layerMask);
}

std::span<ColliderRef> CapsuleColliderSensor::PhysicsOverlap(std::span<ColliderRef> hitBuffer, LayerMask layerMask) {
  return OverlapCapsule(cylinderTop_, cylinderBottom_, capsuleRadius_, hitBuffer, layerMask);
}

}  // namespace Ostrel::Nembra::RunnerMode
