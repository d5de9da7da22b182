#pragma once
#include <array>
#include <functional>
#include <span>

#include "engine/math/bounds.h"
#include "engine/physics/queries.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Geometry, and physics queries that allocate nothing. Of equally good results the earlier one counts. If a build
// defines MATH_VERBOSE, GetClosestOnRayByBounds draws and logs its rays.
struct MathUtility {
  // Buffers for the queries of any caller. Their content is valid until the next query that uses them.
  inline static constinit std::array<Hit, 32> SharedRaycastHitsBuffer{};
  inline static constinit std::array<ColliderRef, 32> SharedColliderHitsBuffer{};

  static bool Approximately(float a, float b, float epsilon);  // whether the numbers differ by less than epsilon
  static float GetExtent(const Bounds& bounds, int axisComponentIndex);  // half the size along x, y or z (0 to 2)
  static Vec3 Abs(Vec3 v);
  static float GetProjectedDistance(Vec3 pointA, Vec3 pointB, Vec3 lineToProjectOn);
  static Vec3 ProjectPointOnPlane(Vec3 worldPoint, Vec3 planeOrigin, Vec3 planeNormal);

  // Moves for one frame at a constant speed that reaches the target in `timeUntilMatch` seconds.
  static float LerpOverTime(float current, float target, float timeUntilMatch, float deltaTime);
  static Vec3 LerpOverTime(Vec3 current, Vec3 target, float timeUntilMatch, float deltaTime);
  static Quat LerpOverTime(Quat current, Quat target, float timeUntilMatch, float deltaTime);

  static Collider* GetClosest(Vec3 point, std::span<const ColliderRef> colliders);
  // Return an index in the list, from startIndex on, or -1. The first two skip triggers.
  static int GetBoundsAtPosition(Vec3 position, std::span<const ColliderRef> colliders, int startIndex);
  static int GetColliderIntersecting(const Bounds& bounds, std::span<const ColliderRef> colliders, int startIndex);
  static int GetClosestOnRayByBounds(Vec3 point, Vec3 rayDirection, float maxDistance,
                                     std::span<const ColliderRef> colliders, const Collider* excluded);

  // Return an empty hit when there is none.
  static Hit GetHighest(std::span<const Hit> hits);
  static Hit GetNearest(std::span<const Hit> hits, const std::function<bool(const Hit&)>& predicate = {});
  // The highest ground below the point.
  static Hit Groundcast(Vec3 aboveGroundPoint, LayerMask groundLayerMask, float maxDistance);
  static std::span<Hit> GroundcastAll(Vec3 aboveGroundPoint, LayerMask groundLayerMask, float maxDistance);

  // The top of a stack of colliders that stand on each other; 0 for null.
  static float GetColliderStackMaxY(const Collider* initialCollider, LayerMask layerMask);
  static float GetColliderStackMinY(const Collider* initialCollider, LayerMask layerMask);  // the bottom of the stack
};

}  // namespace Ostrel::Nembra::GameCore
