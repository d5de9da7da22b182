#pragma once
#include <span>

#include "engine/math/bounds.h"
#include "engine/math/vector.h"
#include "engine/physics/queries.h"
#include "game/names.h"
#include "game/track/obstacles/obstacle.h"

namespace Vantor {

// Destroys obstacles, with a burst in their colours.
struct DestroyObstacleHelper {
  static bool IsDestructibleObstacle(Obstacle& obstacle);  // false for holes and for zones such as puddles
  // Does nothing unless IsDestructibleObstacle. The run counts obstacles destroyed by the player or the pet.
  static void DestroySafe(Obstacle& obstacle, bool shake, bool destroyedByPlayer = false, bool destroyedByPet = false);
  // Destroys any obstacle. One made of several pieces goes as a whole, or some would hang in the air.
  static void Burst(Obstacle& obstacle, bool shake);
  static void Slam(Obstacle& obstacle);  // hides any obstacle for a second, as a drop of the runner does
  static void DestroyAll(std::span<const ColliderRef> colliders, bool shake);
  // Destroys only obstacles among the first 32 colliders in the zone.
  static void DestroyObstaclesInZone(const Bounds& zone, bool shake);

  static void PlayDestroyObstacleFX(const Obstacle& obstacle, bool shake);
  // The zone is a box that stands on `position`, with its size along the world's axes.
  static void PlayDestroyObstacleFX(Vec3 position, Quat rotation, Vec3 size, bool shake, const Mesh* colours = nullptr);
};

}  // namespace Vantor
