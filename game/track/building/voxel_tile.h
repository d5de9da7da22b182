#pragma once
#include <vector>

#include "game/track/building/sub_voxel_tile.h"
#include "game/track/themes/look_template.h"

namespace Ostrel::Nembra::RunnerMode {

// Models for the open sides of the road's body, at holes and steps. Their pivot is the middle of the near edge of the
// cell's top, as for pieces of floor.
class VoxelPartsSO final : public DataAsset {
 public:
  // The camera looks along the road and never sees the far side of a cell, so only rims have models for Far.
  struct Faces {
    std::vector<LookTemplate> Near, Left, Right, Far;  // one model is chosen for each cell

    static void Describe(TypeBuilder<Faces>& type);
  };
  struct Look {
    Ref<SceneObject> Template;
    Vec3 Place;  // metres from the pivot of its cell
  };

  static void Describe(TypeBuilder<VoxelPartsSO>& type);
  struct Cell {
    int AdjacencyHashCode = 0;  // TrackVoxelBlueprint::Face flags of the closed sides
    bool IsLowest = false;  // no cell is planned below
    bool HasRims = true;
    unsigned Variant = 0;  // chooses among the models for the same side
  };
  void CollectLooks(Cell cell, std::vector<Look>& looks) const;
  void GetSubobjects(LookTemplates& set) const;

 private:
  Faces Sides_;  // sides of cells with a floor on top
  Faces DeepSides_;  // sides of the cells below those
  Faces Rims_;  // edges of holes, for cells with a floor on top
  int StoreysBelow_ = 2;  // number of layers drawn below the lowest cells, until the mist hides them
};

// Marks the look of a piece that is part of the road's body.
class VoxelTile final : public Component {
 public:
  enum class TileCategory { SurfacePart, GutterLeft, GutterRight };  // gutters fill half of a cell
  struct SubVoxelInfo {
    VoxelCorners Corners = VoxelCorners::None;
    Ref<SubVoxelTile> SubTile;

    static void Describe(TypeBuilder<SubVoxelInfo>& type);
  };
  static void Describe(TypeBuilder<VoxelTile>& type);
  void GetSubobjects(LookTemplates& set) const {  // adds all models that the cells can show
    if (VoxelParts) VoxelParts->GetSubobjects(set);
  }
  Ref<VoxelPartsSO> VoxelParts;
  bool HasRims = true;  // false for gutters, whose own stones frame the hole
  TileCategory Category = TileCategory::SurfacePart;
  std::vector<SubVoxelInfo> SubVoxelCorners;  // pieces for each corner, for VoxelBuilder
};
EnumNames<VoxelTile::TileCategory> NamesOf(VoxelTile::TileCategory);

// Marks looks that fill cells of the road's body but draw them themselves, such as gutters, and names the tile that
// those cells count as.
class PseudoVoxelTile final : public Component {
 public:
  static void Describe(TypeBuilder<PseudoVoxelTile>& type) {
    type.Field("ActAsVoxelTile", &PseudoVoxelTile::ActAsVoxelTile)
        .Field("UseDifferentVoxelTileWhenReflected", &PseudoVoxelTile::UseDifferentVoxelTileWhenReflected)
        .Field("ReflectedVoxelTile", &PseudoVoxelTile::ReflectedVoxelTile);
  }
  const Ref<VoxelTile>& TileFor(bool reflected) const {
    return reflected && UseDifferentVoxelTileWhenReflected ? ReflectedVoxelTile : ActAsVoxelTile;
  }
  Ref<VoxelTile> ActAsVoxelTile;
  bool UseDifferentVoxelTileWhenReflected = false;  // true: mirrored looks count as ReflectedVoxelTile
  Ref<VoxelTile> ReflectedVoxelTile;
};

}  // namespace Ostrel::Nembra::RunnerMode
