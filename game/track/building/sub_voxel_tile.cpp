/*
 * Chooses the piece that fills one corner of a ground cell from the cells around that corner.
 * CategoryFor turns the flags of the filled neighbours into a shape category, and
 * GetTileForNeighbors looks that category up in the asset's list of pieces. The NamesOf tables and
 * the Describe functions supply the names of enum values and fields as text.
 */
#include "game/track/building/sub_voxel_tile.h"

#include <algorithm>

namespace Ostrel::Nembra::RunnerMode {

// The argument selects the overload by its type; its value is not read. The table holds None and
// the single flags, so a combination such as FarUpRight with NearUpRight (3) has no entry of its
// own.
EnumNames<VoxelCorners> NamesOf(VoxelCorners) {
  using enum VoxelCorners;
  static constexpr std::pair<std::string_view, VoxelCorners> names[] = {{"None", None},
                                                                        {"FarUpRight", FarUpRight},
                                                                        {"NearUpRight", NearUpRight},
                                                                        {"NearUpLeft", NearUpLeft},
                                                                        {"FarUpLeft", FarUpLeft},
                                                                        {"FarDownRight", FarDownRight},
                                                                        {"NearDownRight", NearDownRight},
                                                                        {"NearDownLeft", NearDownLeft},
                                                                        {"FarDownLeft", FarDownLeft}};
  return names;
}

EnumNames<VoxelNeighbors> NamesOf(VoxelNeighbors) {
  using enum VoxelNeighbors;
  static constexpr std::pair<std::string_view, VoxelNeighbors> names[] = {
      {"None", None}, {"Right", Right},     {"Far", Far},     {"FarRight", FarRight},
      {"Up", Up},     {"UpRight", UpRight}, {"FarUp", FarUp}, {"FarUpRight", FarUpRight}};
  return names;
}

EnumNames<SubvoxelCategory> NamesOf(SubvoxelCategory) {
  using enum SubvoxelCategory;
  static constexpr std::pair<std::string_view, SubvoxelCategory> names[] = {{"CouplingX", CouplingX},
                                                                            {"CouplingY", CouplingY},
                                                                            {"CouplingZ", CouplingZ},
                                                                            {"CurbCorner", CurbCorner},
                                                                            {"CurbXY", CurbXY},
                                                                            {"CurbXZ", CurbXZ},
                                                                            {"CurbYZ", CurbYZ},
                                                                            {"DoubleTubeXY", DoubleTubeXY},
                                                                            {"DoubleTubeXZ", DoubleTubeXZ},
                                                                            {"DoubleTubeYZ", DoubleTubeYZ},
                                                                            {"Filled", Filled},
                                                                            {"FlatX", FlatX},
                                                                            {"FlatY", FlatY},
                                                                            {"FlatZ", FlatZ},
                                                                            {"Invalid", Invalid},
                                                                            {"Terminal", Terminal},
                                                                            {"TripleTube", TripleTube},
                                                                            {"TubeX", TubeX},
                                                                            {"TubeY", TubeY},
                                                                            {"TubeZ", TubeZ}};
  return names;
}

// The neighbours that share a face decide first. Those on an edge matter only if both faces beside the edge are filled.
SubvoxelCategory CategoryFor(VoxelNeighbors filled) {
  using enum SubvoxelCategory;
  using N = VoxelNeighbors;
  // All seven flags together make 127, so a larger value carries a bit that stands for no
  // neighbour.
  if (static_cast<int>(filled) > 127) return Invalid;
  const auto has = [filled](N neighbor) { return HasAll(filled, neighbor); };
  // Packs the three face neighbours into an index from 0 to 7. Right and Up without Far give 1 + 4
  // = 5, and the edge cell UpRight then decides between FlatZ and DoubleTubeXY. Only 7, with all
  // three faces filled, goes on past the switch.
  switch (has(N::Right) + 2 * has(N::Far) + 4 * has(N::Up)) {
    case 0: return Terminal;
    case 1: return TubeX;
    case 2: return TubeZ;
    case 3: return has(N::FarRight) ? FlatY : DoubleTubeXZ;
    case 4: return TubeY;
    case 5: return has(N::UpRight) ? FlatZ : DoubleTubeXY;
    case 6: return has(N::FarUp) ? FlatX : DoubleTubeYZ;
    default: break;
  }
  // The order must match the bits of `between`. One filled edge cell gives the coupling named
  // after the axis it does not step along: FarRight alone is 1, CouplingY. Two give the curb named
  // after the plane of the empty one: FarRight and FarUp are 1 + 4 = 5, CurbXY, because UpRight is
  // empty.
  static constexpr SubvoxelCategory All[] = {TripleTube, CouplingY, CouplingZ, CurbYZ, CouplingX, CurbXY, CurbXZ};
  const int between = has(N::FarRight) + 2 * has(N::UpRight) + 4 * has(N::FarUp);
  // Index 7 would lie behind the last entry, so it is handled apart: the diagonal cell counts only
  // once the six others are filled.
  return between < 7 ? All[between] : has(N::FarUpRight) ? Filled : CurbCorner;
}

void SubVoxelTile::Tile::Describe(TypeBuilder<Tile>& type) {
  type.Field("Category", &Tile::Category)
      .Field("Template", &Tile::Template)
      .Field("RotationAngles", &Tile::RotationAngles);
}
void SubVoxelTile::Describe(TypeBuilder<SubVoxelTile>& type) { type.Field("Tiles", &SubVoxelTile::Tiles); }

// The result points into Tiles and holds only until that vector changes. If a category occurs
// twice, the first entry wins.
const SubVoxelTile::Tile* SubVoxelTile::GetTileForNeighbors(VoxelNeighbors filled) const {
  for (const SubvoxelCategory category : {CategoryFor(filled), SubvoxelCategory::Invalid}) {
    const auto tile = std::ranges::find(Tiles, category, &Tile::Category);
    if (tile != Tiles.end()) return &*tile;
  }
  return nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
