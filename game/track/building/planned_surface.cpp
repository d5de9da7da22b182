#include "game/track/building/planned_surface.h"

#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/part_instance.h"
#include "game/track/parts/surface_part_template.h"

namespace Ostrel::Nembra::RunnerMode {

SurfaceDataVoxelGrid PlannedSurface(const std::vector<std::shared_ptr<PartInstance>>& pieces, const SceneObject& root) {
  constexpr Vec3 Cell = VoxelMetrics::SurfaceVoxelSizeInMeters;
  struct Floor {
    Vec3 Min, Max;  // metres, in the stretch
    float SlopeSign;
  };
  std::vector<Floor> floors;
  Vec3 min{0}, max{0};
  for (const auto& piece : pieces) {
    const auto* const kind = dynamic_cast<const SurfacePartTemplate*>(&piece->Template());
    if (!kind || !piece->OccupiesVoxelGrid()) continue;
    const AABBExtents box = piece->GetGridSpaceAABBExtents();
    const Floor floor{
        {box.XMinimum, box.YMinimum, box.ZMinimum}, {box.XMaximum, box.YMaximum, box.ZMaximum}, kind->SlopeSign()};
    min = floors.empty() ? floor.Min : glm::min(min, floor.Min);
    max = floors.empty() ? floor.Max : glm::max(max, floor.Max);
    floors.push_back(floor);
  }

  const auto cells = [&](Vec3 metres) {
    const Vec3 count = glm::round(metres / Cell);
    return Coordinates{static_cast<int>(count.x), static_cast<int>(count.y), static_cast<int>(count.z)};
  };
  const Coordinates all = cells(max - min);
  SurfaceDataVoxelGrid surface({root.WorldPoint(min + Cell / 2.f), root.Forward()}, {all.X, all.Y, all.Z});
  for (const Floor& floor : floors) {
    const Coordinates first = cells(floor.Min - min), size = cells(floor.Max - floor.Min);
    if (floor.SlopeSign == 0) {
      surface.Fill({first, size});
      continue;
    }
    // A slope lies on a solid layer, one cell high.
    surface.Fill({first, {size.X, 1, size.Z}});
    const int rise = size.Y - 1;
    surface.Fill({.Min = first + Coordinates::Up,
                  .Size = {size.X, rise, size.Z},
                  .Slope = floor.SlopeSign * static_cast<float>(rise) / static_cast<float>(size.Z)});
  }
  return surface;
}

}  // namespace Ostrel::Nembra::RunnerMode
