#pragma once
#include <vector>

#include "engine/math/colour.h"
#include "framework/objects/singleton.h"
#include "game/names.h"
#include "game/track/building/voxel_builder.h"

namespace Vantor::Tools {

// Coloured boxes in place of a land's pieces of ground, one colour for each category: they show which piece goes where.
// Made on first use.
class SubVoxelPieces final : public Singleton<SubVoxelPieces> {
 public:
  SubVoxelPieces();
  VoxelTile& Tile() const { return *tile_; }
  BakedVoxelTileSO& Baked() const { return *baked_; }  // gives a cell with neighbours on all sides a single block

  static Colour ColourOf(SubvoxelCategory category);

 private:
  SceneObject& MakePiece(SubvoxelCategory category, Coordinates side) const;
  static void AddBox(SceneObject& piece, Vec3 centre, Vec3 size, Colour colour);

  Ref<SceneObject> templates_;  // inactive parent of the templates
  Ref<VoxelTile> tile_;
  std::vector<Owned<SubVoxelTile>> corners_;
  Owned<BakedVoxelTileSO> baked_;
};

}  // namespace Vantor::Tools
