#pragma once
#include <optional>

#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::Enemies {

// What somebody feels of the road who moves along it without lanes: rushing guards, barrels, shells.
struct RoadProbe {
  static Vec3 NearestLanePosition(Vec3 place);  // the place itself while no road stands
  static Vec3 OnLane(Vec3 place);  // the same, but as high as the place

  // Heights in the world. Obstacles and what sleeps over a hole are no floor.
  static std::optional<float> FloorBelow(Vec3 place, float reach);
  static std::optional<float> GapBelow(Vec3 place);  // where the nearest hole begins

  // Up to what one can neither run through nor slide under: an obstacle or a hole.
  static float MetersFree(Vec3 from, Vec3 forward, float farthest);
  static bool IsWall(Vec3 from, Vec3 forward, float steepestSlope);  // within two metres; 0 is level, 1 upright
  static bool LaneTurnsAway(Vec3 from, Vec3 to);  // what runs straight on leaves the road between them
};

// Moves an object along the road: over steps and ramps, and down into holes.
class RoadMover {
 public:
  struct View {
    std::optional<float> Floor;  // metres above what it stands on
    bool HasGap = false;
    bool IsBlocked = false;  // by a wall, or its lane ends
  };

  float Speed = 0;  // metres a second
  float GravityScale = 10;  // times that of the world
  float SteepestSlope = 0.75f;  // that it climbs, and follows downwards; 1 is upright
  float MaxDropDistance = 12;  // metres: what lies deeper is no floor
  float Radius = 0;  // metres from its middle to what it stands on

  View LookAhead(const SceneObject& object) const;
  void Move(SceneObject& object, const View& ahead, float seconds);
  bool IsLost() const;  // it has fallen out of sight
  void Land() { fallingSpeed_ = fallen_ = 0; }

 private:
  float fallingSpeed_ = 0, fallen_ = 0;  // metres a second, and metres, downwards
};

}  // namespace Vantor::Enemies
