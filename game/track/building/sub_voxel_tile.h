#pragma once
#include <array>
#include <utility>
#include <vector>

#include "framework/grids/coordinates.h"
#include "game/track/themes/look_template.h"

namespace Ostrel::Nembra::RunnerMode {

// The eight corners of a cell of the road's ground, as flags. A cell may consist of one piece, a sub-voxel, for each.
enum class VoxelCorners {
  None = 0,
  FarUpRight = 1,
  NearUpRight = 2,
  NearUpLeft = 4,
  FarUpLeft = 8,
  FarDownRight = 16,
  NearDownRight = 32,
  NearDownLeft = 64,
  FarDownLeft = 128
};
EnumNames<VoxelCorners> NamesOf(VoxelCorners);
void AreFlags(VoxelCorners);

// Each corner with its side of the cell: -1 or 1 along each axis.
inline constexpr std::array<std::pair<VoxelCorners, Coordinates>, 8> WindingOrder{
    {{VoxelCorners::FarUpRight, {1, 1, 1}},
     {VoxelCorners::NearUpRight, {1, 1, -1}},
     {VoxelCorners::NearUpLeft, {-1, 1, -1}},
     {VoxelCorners::FarUpLeft, {-1, 1, 1}},
     {VoxelCorners::FarDownRight, {1, -1, 1}},
     {VoxelCorners::NearDownRight, {1, -1, -1}},
     {VoxelCorners::NearDownLeft, {-1, -1, -1}},
     {VoxelCorners::FarDownLeft, {-1, -1, 1}}}};

// The seven other cells that meet at the corner FarUpRight, as flags; mirrored for the other corners.
enum class VoxelNeighbors {
  None = 0,
  Right = 1,
  Far = 2,
  FarRight = 4,
  Up = 8,
  UpRight = 16,
  FarUp = 32,
  FarUpRight = 64
};
EnumNames<VoxelNeighbors> NamesOf(VoxelNeighbors);
void AreFlags(VoxelNeighbors);

inline constexpr std::array<std::pair<VoxelNeighbors, Coordinates>, 7> NeighborSteps{
    {{VoxelNeighbors::Right, {1, 0, 0}},
     {VoxelNeighbors::Far, {0, 0, 1}},
     {VoxelNeighbors::FarRight, {1, 0, 1}},
     {VoxelNeighbors::Up, {0, 1, 0}},
     {VoxelNeighbors::UpRight, {1, 1, 0}},
     {VoxelNeighbors::FarUp, {0, 1, 1}},
     {VoxelNeighbors::FarUpRight, {1, 1, 1}}}};

// The form of a corner's piece, which depends on the cells around that corner.
enum class SubvoxelCategory {
  CouplingX,
  CouplingY,
  CouplingZ,
  CurbCorner,
  CurbXY,
  CurbXZ,
  CurbYZ,
  DoubleTubeXY,
  DoubleTubeXZ,
  DoubleTubeYZ,
  Filled,
  FlatX,
  FlatY,
  FlatZ,
  Invalid,
  Terminal,
  TripleTube,
  TubeX,
  TubeY,
  TubeZ
};
EnumNames<SubvoxelCategory> NamesOf(SubvoxelCategory);
SubvoxelCategory CategoryFor(VoxelNeighbors filled);

// The pieces for one of the eight corners, one for each category.
class SubVoxelTile final : public DataAsset {
 public:
  struct Tile {
    SubvoxelCategory Category = SubvoxelCategory::Invalid;
    LookTemplate Template;  // its origin in the middle of the piece
    Vec3 RotationAngles{0};  // degrees

    static void Describe(TypeBuilder<Tile>& type);
  };
  static void Describe(TypeBuilder<SubVoxelTile>& type);
  // Returns the piece for Invalid if the category has none, and null if that is missing, too.
  const Tile* GetTileForNeighbors(VoxelNeighbors filled) const;

  std::vector<Tile> Tiles;
};

}  // namespace Ostrel::Nembra::RunnerMode
