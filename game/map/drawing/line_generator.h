#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/triangle_list.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Draws a way over a map, from the object tagged "Beginning" to the one tagged "Vorhold", by those tagged "Waypoint":
// always to the nearest one in sight that leads closer to the end.
class LineGenerator final : public Component {
 public:
  static void Describe(TypeBuilder<LineGenerator>& type);

  void GenerateLine() { FindAllWaypoints(); }
  void FindAllWaypoints();  // waypoints too near to a round obstacle are switched off
  const std::vector<Vec3>& Path() const { return path_; }
  const std::vector<Vec3>& Line() const { return line_; }  // the same, smooth

  void OnLateUpdate() override;

 private:
  int smoothingSections_ = 5;  // points of the line for each of the path
  float overlapRadius_ = 5;  // metres
  float width_ = 0.2f;  // metres
  Colour colour_{1, 1, 1, 1};

  std::vector<Vec3> path_, line_;
  TriangleList list_;
};

}  // namespace Vantor::ExplorationScoutMode
