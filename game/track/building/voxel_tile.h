#pragma once
#include <vector>

#include "game/track/building/baked_voxels.h"
#include "game/track/building/sub_voxel_tile.h"
#include "game/track/themes/look_template.h"

namespace Ostrel::Nembra::RunnerMode {

// Models for the road's body: either baked ones, a model for each cell and curbs along inner edges, or sides, one for
// each open side of a cell at holes and steps. The pivot of a side is the middle of the near edge of the cell's top, as
// for pieces of floor.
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
  void CheckContent(const Reader& reader) const;

  // ---- baked ----
  Ref<BakedVoxelSO> VoxelsScriptableObject;  // whole cells by AdjacencyHashCodeMajorAxisOnly; null: sides are used
  Ref<BakedVoxelSO> CurbsScriptableObject;  // curbs by the code of the one cell beyond their edge
  // Curbs lie where the cell beyond an edge is empty, and both cells beside that one are filled.
  std::vector<LookTemplate> GetCurbsByGrid(int adjacencyHashCode, bool isGutter) const;
  std::vector<LookTemplate> GetCurbsByGrid(const Grid3D<bool>& gridWithBorder, Coordinates cell, bool isGutter) const {
    return GetCurbsByGrid(BakedVoxelSO::GridToHashCode(gridWithBorder, cell), isGutter);
  }

  // For tools: these add the selected models to the two sets, by their names. A name of a cell ends in six digits, 1
  // for each filled neighbour: left, right, below, above, near, far, as in "Rock_110011". That of a curb names its
  // edge: "Rock_LU" lies left above.
  std::vector<LookTemplate> SelectedToAdd;
  void PopulateVoxelsWithSelected();
  void PopulateCurbsWithSelected();
  void ClearSelected() { SelectedToAdd.clear(); }
  bool TrackByMajorAxisNotNull() const { return VoxelsScriptableObject && !SelectedToAdd.empty(); }
  bool CurbsNotNull() const { return CurbsScriptableObject && !SelectedToAdd.empty(); }

  // ---- sides ----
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
