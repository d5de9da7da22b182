#pragma once
#include <vector>

#include "engine/math/colour.h"
#include "framework/objects/singleton.h"
#include "game/names.h"
#include "game/track/building/voxel_builder.h"

namespace Vantor::Tools {

// Pieces for cells of ground, to see which one goes where: boxes that reach as far as the cell beside them, in a colour
// for each kind. Made when they are first asked for.
class SubVoxelPieces final : public Singleton<SubVoxelPieces> {
 public:
  SubVoxelPieces();
  VoxelTile& Tile() const { return *tile_; }
  BakedVoxelTileSO& Baked() const { return *baked_; }  // a cell with others all around is one block

  static Colour ColourOf(SubvoxelCategory category);

 private:
  SceneObject& MakePiece(SubvoxelCategory category, Coordinates side) const;
  static void AddBox(SceneObject& piece, Vec3 centre, Vec3 size, Colour colour);

  Ref<SceneObject> templates_;  // never seen
  Ref<VoxelTile> tile_;
  std::vector<Owned<SubVoxelTile>> corners_;
  Owned<BakedVoxelTileSO> baked_;
};

}  // namespace Vantor::Tools
