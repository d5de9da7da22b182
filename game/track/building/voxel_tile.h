#pragma once
#include <vector>

#include "game/track/building/sub_voxel_tile.h"
#include "game/track/themes/look_template.h"

namespace Ostrel::Nembra::RunnerMode {

// What shows of the road's body where nothing covers it: the sides of holes and steps. Models have their pivot in the
// middle of the near edge of the cell's top, as pieces of floor have.
class VoxelPartsSO final : public DataAsset {
 public:
  // Far sides are never seen from the road: only their rim is.
  struct Faces {
    std::vector<LookTemplate> Near, Left, Right, Far;  // one is taken for each cell

    static void Describe(TypeBuilder<Faces>& type);
  };
  struct Look {
    Ref<SceneObject> Template;
    Vec3 Place;  // metres from the pivot of its cell
  };

  static void Describe(TypeBuilder<VoxelPartsSO>& type);
  struct Cell {
    int AdjacencyHashCode = 0;  // which of its sides are open
    bool IsLowest = false;  // nothing is planned below it
    bool HasRims = true;
    unsigned Variant = 0;  // chooses among models for the same side
  };
  void CollectLooks(Cell cell, std::vector<Look>& looks) const;
  void GetSubobjects(LookTemplates& set) const;

 private:
  Faces Sides_;  // of what one runs on
  Faces DeepSides_;  // of what lies deeper
  Faces Rims_;  // around holes, on the edges of what one runs on
  int StoreysBelow_ = 2;  // how far the body goes on below the lowest cells, until the mist hides it
};

// On the look of a piece that is part of the road's body.
class VoxelTile final : public Component {
 public:
  enum class TileCategory { SurfacePart, GutterLeft, GutterRight };  // gutters fill half of a cell
  struct SubVoxelInfo {
    VoxelCorners Corners = VoxelCorners::None;
    Ref<SubVoxelTile> SubTile;

    static void Describe(TypeBuilder<SubVoxelInfo>& type);
  };
  static void Describe(TypeBuilder<VoxelTile>& type);
  void GetSubobjects(LookTemplates& set) const {  // all that its cells can show
    if (VoxelParts) VoxelParts->GetSubobjects(set);
  }
  Ref<VoxelPartsSO> VoxelParts;
  bool HasRims = true;  // gutters have none: their stones frame the hole
  TileCategory Category = TileCategory::SurfacePart;
  std::vector<SubVoxelInfo> SubVoxelCorners;  // what its cells are made of, where somebody builds them of pieces
};
EnumNames<VoxelTile::TileCategory> NamesOf(VoxelTile::TileCategory);

// On looks that stand in the road's body without being drawn by it, such as a gutter: what their cells count as.
class PseudoVoxelTile final : public Component {
 public:
  static void Describe(TypeBuilder<PseudoVoxelTile>& type) {
    type.Field("ActAsVoxelTile", &PseudoVoxelTile::ActAsVoxelTile)
        .Field("ReflectedVoxelTile", &PseudoVoxelTile::ReflectedVoxelTile);
  }
  const Ref<VoxelTile>& TileFor(bool reflected) const {
    return reflected && ReflectedVoxelTile ? ReflectedVoxelTile : ActAsVoxelTile;
  }
  Ref<VoxelTile> ActAsVoxelTile;
  Ref<VoxelTile> ReflectedVoxelTile;  // when the style mirrors the look; null: the same
};

}  // namespace Ostrel::Nembra::RunnerMode
