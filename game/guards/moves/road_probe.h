#pragma once
#include <optional>

#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::Enemies {

// Queries for objects that move along the road without lane logic, such as rushing guards, barrels and shells.
struct RoadProbe {
  static Vec3 NearestLanePosition(Vec3 place);  // returns the place itself if there is no road
  static Vec3 OnLane(Vec3 place);  // like NearestLanePosition, but keeps the height of `place`

  // Heights in world space. Obstacles and hidden bridges don't count as floor.
  static std::optional<float> FloorBelow(Vec3 place, float reach);
  static std::optional<float> GapBelow(Vec3 place);  // height of the nearest hole's upper edge

  // Distance to the next obstacle or hole that the runner can neither run through nor slide under.
  static float MetersFree(Vec3 from, Vec3 forward, float farthest);
  static float MetersAfterIce(Vec3 place, Vec3 forward, float farthest);  // back to the nearest ice in the same lane
  // Checks the next two metres; slopes go from 0 (level) to 1 (vertical).
  static bool IsWall(Vec3 from, Vec3 forward, float steepestSlope);
  // Whether an object moving straight on would leave the road between these points.
  static bool LaneTurnsAway(Vec3 from, Vec3 to);
};

// Moves an object along the road, over steps and ramps, and lets it fall into holes.
class RoadMover {
 public:
  struct View {
    std::optional<float> Floor;  // metres above the lower end of the object
    bool HasGap = false;
    bool IsBlocked = false;  // a wall or the end of the lane is ahead
  };

  float Speed = 0;  // m/s
  float GravityScale = 10;  // multiplies the world's gravity
  float SteepestSlope = 0.75f;  // steepest slope that it can climb or follow downwards; 1 is vertical
  float MaxDropDistance = 12;  // metres; deeper ground does not count as floor
  float Radius = 0;  // metres from the object's position down to its lower end
  float LookHeight = 1;  // metres above the lower end at which it looks for walls
  // Metres ahead to the point whose lane is compared with the object's own; the road ends where they lie apart.
  float ToNextLane = 2;

  View LookAhead(const SceneObject& object) const;
  void Move(SceneObject& object, const View& ahead, float seconds);
  bool IsLost() const;  // whether it has fallen out of sight
  void Land() { fallingSpeed_ = fallen_ = 0; }

 private:
  float fallingSpeed_ = 0, fallen_ = 0;  // m/s and metres, downwards
};

}  // namespace Vantor::Enemies
