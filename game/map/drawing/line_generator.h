#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/triangle_list.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Draws a line over a map, from the object tagged "Beginning" to the one tagged "Vorhold". It passes objects tagged
// "Waypoint": each time the nearest visible one that is closer to the end.
class LineGenerator final : public Component {
 public:
  static void Describe(TypeBuilder<LineGenerator>& type);

  void GenerateLine() { FindAllWaypoints(); }
  void FindAllWaypoints();  // also disables waypoints that are too near to a round obstacle
  const std::vector<Vec3>& Path() const { return path_; }
  const std::vector<Vec3>& Line() const { return line_; }  // the smoothed path

  void OnLateUpdate() override;

 private:
  int smoothingSections_ = 5;  // points of the line for each point of the path
  float overlapRadius_ = 5;  // metres
  float width_ = 0.2f;  // metres
  Colour colour_{1, 1, 1, 1};

  std::vector<Vec3> path_, line_;
  TriangleList list_;
};

}  // namespace Vantor::ExplorationScoutMode
