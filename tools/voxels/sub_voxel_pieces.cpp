/*
 * Builds a complete tile out of coloured boxes, all of it in the constructor. Each corner in
 * WindingOrder gets one piece for each category, whose boxes follow from the neighbours that lead
 * to that category. The pieces end up in a VoxelTile, and the filled ones also in a baked entry
 * with a single block to replace them.
 */
#include "tools/voxels/sub_voxel_pieces.h"

#include "engine/data/assets.h"
#include "engine/objects/world.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scenes/scenes.h"
#include "game/track/building/voxel_metrics.h"

namespace Vantor::Tools {

Colour SubVoxelPieces::ColourOf(SubvoxelCategory category) {
  using enum SubvoxelCategory;
  switch (category) {
    case Filled: return {0.55f, 0.55f, 0.55f, 1};
    case Terminal: return {0.8f, 0.6f, 0.45f, 1};
    case TubeX:
    case TubeY:
    case TubeZ: return {1, 0.85f, 0.2f, 1};
    case DoubleTubeXY:
    case DoubleTubeXZ:
    case DoubleTubeYZ: return {1, 0.5f, 0.1f, 1};
    case TripleTube: return {1, 0.3f, 0.6f, 1};
    case FlatX:
    case FlatY:
    case FlatZ: return {0.3f, 0.8f, 0.4f, 1};
    case CouplingX:
    case CouplingY:
    case CouplingZ: return {0.2f, 0.7f, 1, 1};
    case CurbXY:
    case CurbXZ:
    case CurbYZ: return {0.4f, 0.4f, 1, 1};
    case CurbCorner: return {0.7f, 0.3f, 1, 1};
    // Leaves the switch for the red below, which also catches values outside the enum.
    case Invalid: break;
  }
  return {1, 0.1f, 0.1f, 1};
}

SubVoxelPieces::SubVoxelPieces() : templates_(&world->Create("Pieces of voxels")) {
  // Keeps the templates themselves out of sight. They must outlive a change of scene, because this
  // singleton goes on referring to them.
  templates_->SetActive(false);
  scenes->KeepAcrossScenes(*templates_);
  baked_ = MakeOwned<BakedVoxelTileSO>();
  auto& block = baked_->Entries.emplace_back();
  SceneObject& whole = world->Create("Block", templates_.Get());
  AddBox(whole, Vec3(0), VoxelMetrics::SurfaceVoxelSizeInMeters, ColourOf(SubvoxelCategory::Filled));
  block.Template = Ref(&whole);

  std::vector<VoxelTile::SubVoxelInfo> tiles;
  for (const auto& [corner, side] : WindingOrder) {
    corners_.push_back(MakeOwned<SubVoxelTile>());
    for (const auto& [name, category] : NamesOf(SubvoxelCategory())) {
      const LookTemplate piece = Ref(&MakePiece(category, side));
      corners_.back()->Tiles.push_back({category, piece});
      // The filled pieces of all corners together are what the whole block stands for.
      if (category == SubvoxelCategory::Filled) block.Pieces.push_back(piece);
    }
    // The tile only points to the corner, which corners_ owns. Growth of that vector moves the
    // owners, not the corners.
    tiles.push_back({corner, corners_.back().get()});
  }
  tile_ = &world->Create("Boxes", templates_.Get()).Add<VoxelTile>();
  tile_->SubVoxelCorners = std::move(tiles);
}

// The neighbours that a corner needs at least to get a piece of this category.
static VoxelNeighbors ReasonFor(SubvoxelCategory category) {
  // Tries the combinations of neighbour bits in numeric order and takes the first that fits. There
  // is no upper limit, so every category passed in must be reachable.
  int filled = 0;
  while (CategoryFor(static_cast<VoxelNeighbors>(filled)) != category) ++filled;
  return static_cast<VoxelNeighbors>(filled);
}

// A box in the middle of the cell, and a slab towards each neighbour that is filled.
SceneObject& SubVoxelPieces::MakePiece(SubvoxelCategory category, Coordinates side) const {
  constexpr float Slab = 0.3f;  // metres
  SceneObject& piece = world->Create(std::string(NameOfEnum(category)), templates_.Get());
  const Vec3 outwards{side.X, side.Y, side.Z};
  const auto add = [&](Coordinates step) {
    Vec3 centre, size;
    for (int axis = 0; axis < 3; ++axis) {
      const float whole = VoxelMetrics::SubvoxelSize[axis];
      // Along an axis of 1 m, the middle box is 0.7 long with its centre at -0.15, from -0.5 to
      // 0.2. The slab of 0.3 has its centre at 0.35 and fills the rest, from 0.2 to 0.5. A step
      // along two axes gives a bar that is thin in both.
      size[axis] = step[axis] ? Slab : whole - Slab;
      centre[axis] = step[axis] ? (whole - Slab) / 2 : -Slab / 2;
    }
    // The side mirrors the centre for each corner: with -1 on an axis, 0.35 becomes -0.35. The
    // size stays positive.
    AddBox(piece, centre * outwards, size, ColourOf(category));
  };
  add(Coordinates::Zero);
  const VoxelNeighbors filled = ReasonFor(category);
  for (const auto& [neighbor, step] : NeighborSteps) {
    // An invalid piece remains a bare middle box.
    if (category != SubvoxelCategory::Invalid && HasAll(filled, neighbor)) add(step);
  }
  return piece;
}

void SubVoxelPieces::AddBox(SceneObject& piece, Vec3 centre, Vec3 size, Colour colour) {
  SceneObject& box = world->Create("Box", &piece);
  box.SetLocalPosition(centre);
  // The size serves as scale, so it is in metres only as long as the block mesh measures one unit
  // along each axis.
  box.SetLocalScale(size);
  box.Add<MeshRenderer>([&](MeshRenderer& look) {
    look.Mesh = assets->Find<Mesh>("models/tools/block");
    look.Tint = colour;
  });
}

}  // namespace Vantor::Tools
