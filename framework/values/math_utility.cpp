/*
 * Small geometry helpers, plus searches over lists of colliders and ray hits. The closest and
 * highest searches make one pass and replace their candidate only on a strict improvement, which
 * lets the earlier of two equals win. GroundcastAll writes into the shared hit buffer and
 * Groundcast reduces that span to one copied hit through GetHighest, so the copy outlives later
 * queries while the span does not.
 */
#include "framework/values/math_utility.h"

#include <cfloat>
#include <cmath>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/physics/collider.h"
#include "engine/text/format.h"
#include "framework/debug/debug_visualizer.h"

namespace Ostrel::Nembra::GameCore {

#ifdef MATH_VERBOSE
static constexpr bool Verbose = true;
#else
static constexpr bool Verbose = false;
#endif

// The comparison is strict: a difference of exactly epsilon fails, and with an epsilon of 0 even
// equal numbers do.
bool MathUtility::Approximately(float a, float b, float epsilon) { return std::abs(b - a) < epsilon; }

float MathUtility::GetExtent(const Bounds& bounds, int axisComponentIndex) {
  if (axisComponentIndex < 0 || axisComponentIndex > 2) {
    throw OutOfRange("An axis is 0, 1 or 2.", "axisComponentIndex");
  }
  return bounds.Extents[axisComponentIndex];
}

Vec3 MathUtility::Abs(Vec3 v) { return glm::abs(v); }

float MathUtility::GetProjectedDistance(Vec3 pointA, Vec3 pointB, Vec3 lineToProjectOn) {
  // The result is signed, negative when pointB lies behind pointA along the line. It is a true
  // distance only if the line has length 1: a step of (3, 0, 0) on a line of (2, 0, 0) gives 6.
  return Dot(pointB - pointA, lineToProjectOn);
}

Vec3 MathUtility::ProjectPointOnPlane(Vec3 worldPoint, Vec3 planeOrigin, Vec3 planeNormal) {
  const float size = Dot(planeNormal, planeNormal);
  // Dividing by the squared length below lets the normal have any length except 0, for which the
  // point is returned unchanged. Point (0, 5, 0), origin 0 and normal (0, 2, 0) give 5 - 2 * (10 /
  // 4) = 0 for y.
  if (size < FLT_TRUE_MIN) return worldPoint;
  return worldPoint - planeNormal * (Dot(worldPoint - planeOrigin, planeNormal) / size);
}

// ---- ways over time ----

float MathUtility::LerpOverTime(float current, float target, float timeUntilMatch, float deltaTime) {
  // The test also catches a remaining time of 0 before the division. The speed stays constant only
  // if the caller lowers timeUntilMatch by the elapsed time: from 0 to 10 with 2 s left, a 0.5 s
  // frame gives 2.5, and the next one, with 1.5 s left, gives 5.
  return timeUntilMatch <= deltaTime ? target : current + (target - current) / timeUntilMatch * deltaTime;
}
Vec3 MathUtility::LerpOverTime(Vec3 current, Vec3 target, float timeUntilMatch, float deltaTime) {
  return timeUntilMatch <= deltaTime ? target : current + (target - current) / timeUntilMatch * deltaTime;
}
Quat MathUtility::LerpOverTime(Quat current, Quat target, float timeUntilMatch, float deltaTime) {
  return timeUntilMatch <= deltaTime ? target : Slerp(current, target, deltaTime / timeUntilMatch);
}

// ---- among colliders ----

Collider* MathUtility::GetClosest(Vec3 point, std::span<const ColliderRef> colliders) {
  Collider* closest = nullptr;
  float least = INFINITY;
  for (const ColliderRef& collider : colliders) {
    const Vec3 way = collider->ClosestPoint(point) - point;
    // Squared distances have the same order as distances, so no square root is needed.
    if (Dot(way, way) >= least) continue;
    least = Dot(way, way);
    closest = collider.Get();
  }
  return closest;
}

// Shared scan of the two bounds searches. To find further matches, a caller passes the last result
// plus 1; a start at or past the end returns -1, and a negative start is not allowed. World bounds
// are boxes, so a match does not prove that the collider's own shape is met.
template <class F>
static int FirstFrom(int startIndex, std::span<const ColliderRef> colliders, F fits) {
  for (int i = startIndex; i < static_cast<int>(colliders.size()); ++i) {
    if (!colliders[i]->IsTrigger() && fits(colliders[i]->WorldBounds())) return i;
  }
  return -1;
}

int MathUtility::GetBoundsAtPosition(Vec3 position, std::span<const ColliderRef> colliders, int startIndex) {
  return FirstFrom(startIndex, colliders, [&](const Bounds& box) { return box.Contains(position); });
}

int MathUtility::GetColliderIntersecting(const Bounds& bounds, std::span<const ColliderRef> colliders, int startIndex) {
  return FirstFrom(startIndex, colliders, [&](const Bounds& box) { return box.Overlaps(bounds); });
}

int MathUtility::GetClosestOnRayByBounds(Vec3 point, Vec3 rayDirection, float maxDistance,
                                         std::span<const ColliderRef> colliders, const Collider* excluded) {
  // Normalized so that the length of rayDirection does not affect the comparison with maxDistance.
  const Ray ray{point, Normalized(rayDirection)};
  int closest = -1;
  float least = INFINITY;
  for (int i = 0; i < static_cast<int>(colliders.size()); ++i) {
    if (colliders[i].Get() == excluded) continue;
    const auto entry = colliders[i]->WorldBounds().EntryOf(ray);
    // An empty entry means that the ray misses the box. Unlike the two searches above, this one
    // accepts triggers.
    if (!entry || *entry > maxDistance || *entry >= least) continue;
    least = *entry;
    closest = i;
  }
  if constexpr (Verbose) {
    // The cap keeps the drawn line finite when maxDistance is infinite.
    const Vec3 end = ray.Origin + ray.Direction * std::min(maxDistance, 1000.0f);
    DebugVisualizer::Instance().DrawLine(ray.Origin, end, {0, 0, 1, 1}, 5);
    Log(Format("[MathUtility] {0} of {1} colliders is the closest on the ray from {2} to {3}", closest,
               colliders.size(), ray.Origin, end));
  }
  return closest;
}

// Follows a stack of colliders that touch in the middle of their tops or bottoms, and returns its end.
static float EndOfStack(const Collider* initialCollider, LayerMask layerMask, float direction) {
  // A direction of 1 selects the top and -1 the bottom: a box with centre y 2 and half height 0.5
  // ends at 2.5 or 1.5.
  const auto end = [=](const Collider& collider) {
    const Bounds box = collider.WorldBounds();
    return box.Centre + Up * (box.Extents.y * direction);
  };
  float height = 0;
  for (const Collider* current = initialCollider; current;) {
    const Vec3 here = end(*current);
    height = here.y;
    current = nullptr;
    ColliderRef buffer[8];
    for (const ColliderRef& next : OverlapSphere(here, 0.1f, buffer, layerMask)) {
      // The sphere can also find the current collider, whose end is no farther than height and is
      // skipped here. Since each step must go strictly farther in the direction, no collider is
      // followed twice and the loop ends.
      if ((end(*next).y - height) * direction <= 0) continue;
      current = next.Get();
      break;
    }
  }
  return height;
}
float MathUtility::GetColliderStackMaxY(const Collider* initialCollider, LayerMask layerMask) {
  return EndOfStack(initialCollider, layerMask, 1);
}
float MathUtility::GetColliderStackMinY(const Collider* initialCollider, LayerMask layerMask) {
  return EndOfStack(initialCollider, layerMask, -1);
}

// ---- among hits ----

Hit MathUtility::GetHighest(std::span<const Hit> hits) {
  Hit highest;
  for (const Hit& hit : hits) {
    // The empty Collider marks that nothing was taken yet, so the first hit counts even at a
    // negative height.
    if (!highest.Collider || hit.Point.y > highest.Point.y) highest = hit;
  }
  return highest;
}

Hit MathUtility::GetNearest(std::span<const Hit> hits, const std::function<bool(const Hit&)>& predicate) {
  Hit nearest;
  for (const Hit& hit : hits) {
    // An empty predicate accepts every hit; calling it would throw.
    if (predicate && !predicate(hit)) continue;
    if (!nearest.Collider || hit.Distance < nearest.Distance) nearest = hit;
  }
  return nearest;
}

std::span<Hit> MathUtility::GroundcastAll(Vec3 aboveGroundPoint, LayerMask groundLayerMask, float maxDistance) {
  return RayCastAll(aboveGroundPoint, -Up, maxDistance, SharedRaycastHitsBuffer, groundLayerMask);
}

Hit MathUtility::Groundcast(Vec3 aboveGroundPoint, LayerMask groundLayerMask, float maxDistance) {
  return GetHighest(GroundcastAll(aboveGroundPoint, groundLayerMask, maxDistance));
}

}  // namespace Ostrel::Nembra::GameCore
