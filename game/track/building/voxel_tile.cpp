#include "game/track/building/voxel_tile.h"

#include "game/track/building/track_voxel_blueprint.h"
#include "game/track/building/voxel_metrics.h"

namespace Ostrel::Nembra::RunnerMode {

void VoxelPartsSO::Faces::Describe(TypeBuilder<Faces>& type) {
  type.Field("Near", &Faces::Near).Field("Left", &Faces::Left).Field("Right", &Faces::Right).Field("Far", &Faces::Far);
}

void VoxelPartsSO::Describe(TypeBuilder<VoxelPartsSO>& type) {
  type.Field("Sides", &VoxelPartsSO::Sides_)
      .Field("DeepSides", &VoxelPartsSO::DeepSides_)
      .Field("Rims", &VoxelPartsSO::Rims_)
      .Field("StoreysBelow", &VoxelPartsSO::StoreysBelow_);
}

void VoxelPartsSO::CollectLooks(Cell cell, std::vector<Look>& looks) const {
  using Models = std::vector<LookTemplate> Faces::*;
  static constexpr std::pair<int, Models> faces[] = {{TrackVoxelBlueprint::Near, &Faces::Near},
                                                     {TrackVoxelBlueprint::Left, &Faces::Left},
                                                     {TrackVoxelBlueprint::Right, &Faces::Right},
                                                     {TrackVoxelBlueprint::Far, &Faces::Far}};
  constexpr Vec3 Size = VoxelMetrics::SurfaceVoxelSizeInMeters;
  const bool isDeep = cell.AdjacencyHashCode & TrackVoxelBlueprint::Up;
  for (const auto& [face, models] : faces) {
    if (cell.AdjacencyHashCode & face) continue;
    const Vec3 edge{0, 0, face == TrackVoxelBlueprint::Far ? Size.z : 0};
    const auto add = [&](const Faces& from, int storey) {
      const std::vector<LookTemplate>& choice = from.*models;
      if (!choice.empty())
        looks.push_back({choice[cell.Variant++ % choice.size()], edge - Vec3(0, storey * Size.y, 0)});
    };
    if (cell.HasRims && !isDeep) add(Rims_, 0);
    add(isDeep ? DeepSides_ : Sides_, 0);
    for (int storey = 1; cell.IsLowest && storey <= StoreysBelow_; ++storey) add(DeepSides_, storey);
  }
}

void VoxelPartsSO::GetSubobjects(LookTemplates& set) const {
  for (const Faces* faces : {&Sides_, &DeepSides_, &Rims_}) {
    for (const auto* models : {&faces->Near, &faces->Left, &faces->Right, &faces->Far}) {
      set.insert(models->begin(), models->end());
    }
  }
}

EnumNames<VoxelTile::TileCategory> NamesOf(VoxelTile::TileCategory) {
  using enum VoxelTile::TileCategory;
  static constexpr std::pair<std::string_view, VoxelTile::TileCategory> names[] = {
      {"SurfacePart", SurfacePart}, {"GutterLeft", GutterLeft}, {"GutterRight", GutterRight}};
  return names;
}
void VoxelTile::SubVoxelInfo::Describe(TypeBuilder<SubVoxelInfo>& type) {
  type.Field("Corners", &SubVoxelInfo::Corners).Field("SubTile", &SubVoxelInfo::SubTile);
}
void VoxelTile::Describe(TypeBuilder<VoxelTile>& type) {
  type.Field("VoxelParts", &VoxelTile::VoxelParts)
      .Field("HasRims", &VoxelTile::HasRims)
      .Field("Category", &VoxelTile::Category)
      .Field("SubVoxelCorners", &VoxelTile::SubVoxelCorners);
}

}  // namespace Ostrel::Nembra::RunnerMode
