/*
 * Hides each arrow that lacks floor under either end, checked again at every update while the lane
 * has length.
 */
#include "game/guards/shots/shot_lane.h"

#include "engine/objects/scene_object.h"
#include "game/guards/moves/road_probe.h"

namespace Vantor::Enemies {

static bool LiesOnRoad(const SceneObject& arrow) {
  constexpr float NearEnd = -0.4f, FarEnd = 1.2f;  // metres along the arrow
  const auto hasFloor = [&](float along) {
    // The probe starts above the arrow, so that a floor level with it is still found.
    return RoadProbe::FloorBelow(arrow.WorldPoint({0, 0, along}) + Up, 2).has_value();
  };
  return hasFloor(NearEnd) && hasFloor(FarEnd);
}

void ShotLane::OnUpdate() {
  if (Owner().LocalScale().z == 0) return;  // the guard does not aim
  Owner().EachChild([](SceneObject& arrow) { arrow.SetActive(LiesOnRoad(arrow)); });
}

}  // namespace Vantor::Enemies
