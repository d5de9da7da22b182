#pragma once
#include <span>

#include "engine/math/bounds.h"
#include "engine/math/vector.h"
#include "engine/physics/queries.h"
#include "game/names.h"
#include "game/track/obstacles/obstacle.h"

namespace Vantor {

// Takes obstacles off the road, in a burst of their own colours.
struct DestroyObstacleHelper {
  static bool IsDestructibleObstacle(Obstacle& obstacle);  // no holes, and nothing that one can stand in
  // Nothing happens to one that is not. The run counts what the player or the pet destroys.
  static void DestroySafe(Obstacle& obstacle, bool shake, bool destroyedByPlayer = false, bool destroyedByPet = false);
  // Whatever it is. What is made of pieces goes as a whole: else some would hang in the air.
  static void Burst(Obstacle& obstacle, bool shake);
  static void DestroyAll(std::span<const ColliderRef> colliders, bool shake);
  static void DestroyObstaclesInZone(const Bounds& zone, bool shake);  // the first 32 colliders there

  static void PlayDestroyObstacleFX(const Obstacle& obstacle, bool shake);
  // Fills a box that stands on the position; its size is along the world's axes.
  static void PlayDestroyObstacleFX(Vec3 position, Quat rotation, Vec3 size, bool shake, const Mesh* colours = nullptr);
};

}  // namespace Vantor
