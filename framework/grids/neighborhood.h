/*
 * Takes snapshots of the surroundings of a grid cell, either as a full cube or as only those face
 * or edge neighbours that have data. Both kinds copy values out of the grid when they are filled,
 * so later changes to the grid do not show in them. The cube is addressed by relative coordinates,
 * the neighbours by a location flag whose place is worked out from a bit mask.
 */
#pragma once
#include <array>

#include "framework/grids/grid_3d.h"
#include "framework/grids/neighbor_locations.h"

namespace Ostrel::Nembra::GameCore {

// A copy of the 3 × 3 × 3 cells around a cell. Filling it again allocates nothing.
template <class T>
class Neighborhood {
 public:
  static constexpr int NeighborhoodSize = 3;
  struct Entry {
    // Tells a cell beyond the border from an empty one, since Data is an empty value in both
    // cases.
    bool IsOnGrid = false;
    Coordinates GridCoordinates;  // also set for cells outside of the grid
    T Data{};
  };

  Neighborhood() = default;
  // Unlike Of, this accepts a center outside of the grid; cells that are not on the grid are then
  // marked as such.
  template <class Cells>
  Neighborhood(const Grid3D<T, Cells>& grid, Coordinates center) {
    InitFromGrid(grid, center);
  }
  template <class Cells>
  static Neighborhood Of(const Grid3D<T, Cells>& grid, Coordinates center) {
    Neighborhood neighborhood;
    Of(neighborhood, grid, center);
    return neighborhood;
  }
  template <class Cells>
  static void Of(Neighborhood& neighborhood, const Grid3D<T, Cells>& grid, Coordinates center) {
    // Tested before anything is written, so a refused center leaves the earlier contents of
    // neighborhood intact.
    if (!grid.ContainsCoordinates(center)) {
      throw InvalidArgument("Coordinates must specify a location on the provided grid", "coordinates");
    }
    neighborhood.InitFromGrid(grid, center);
  }

  template <class Cells>
  void InitFromGrid(const Grid3D<T, Cells>& grid, Coordinates center) {
    for (int x = -1; x <= 1; ++x) {
      for (int y = -1; y <= 1; ++y) {
        for (int z = -1; z <= 1; ++z) {
          const Coordinates cell = center + Coordinates{x, y, z};
          const bool isOnGrid = grid.ContainsCoordinates(cell);
          // The grid throws when read outside of its box, hence the condition. All 27 entries are
          // overwritten, so nothing remains from an earlier fill.
          entries_[IndexOf({x, y, z})] = {isOnGrid, cell, isOnGrid ? grid[cell] : T{}};
        }
      }
    }
  }

  const Entry& operator[](Coordinates relative) const {  // each coordinate is -1, 0 or 1; throws OutOfRange otherwise
    if (!Array3DCoordinatesUtilities::IsInBounds(relative + Coordinates::One, Size)) {
      throw OutOfRange(Format("{0} lies outside the neighbourhood", relative));
    }
    return entries_[IndexOf(relative)];
  }
  auto begin() const { return entries_.begin(); }  // Z changes fastest, then Y, then X
  auto end() const { return entries_.end(); }

 private:
  static constexpr Coordinates Size{NeighborhoodSize, NeighborhoodSize, NeighborhoodSize};
  // Adding One moves the range -1 to 1 to 0 to 2: the center {0, 0, 0} becomes {1, 1, 1}, index
  // 13.
  static int IndexOf(Coordinates relative) {
    return Array3DCoordinatesUtilities::IndexOf(relative + Coordinates::One, Size);
  }
  // The 27 and the loops in InitFromGrid do not follow NeighborhoodSize and must be changed
  // together with it.
  std::array<Entry, 27> entries_;
};

// A copy of those neighbours of a cell that have data: for (const auto& [cell, data] : neighbors)
template <class T, class Locations>
class AdjacentNeighbors {
 public:
  template <class Cells>
  static AdjacentNeighbors Of(Coordinates center, const Grid3D<T, Cells>& grid) {
    if (!grid.ContainsCoordinates(center)) throw InvalidArgument("coordinates must be a location on the grid");
    AdjacentNeighbors neighbors;
    for (const auto& location : AllLocations(Locations())) {
      const Coordinates cell = center + location.Offset;
      // The bounds test must come first because HasDataAt throws outside of the grid.
      if (!grid.ContainsCoordinates(cell) || !grid.HasDataAt(cell)) continue;
      // A flag is set exactly when a pair is added; operator[] needs both to stay in step.
      neighbors.present_ = neighbors.present_ | location.Flag;
      neighbors.pairs_.push_back({cell, grid[cell]});
    }
    return neighbors;
  }

  bool HasNeighbors() const { return !pairs_.empty(); }
  // With several flags, all of them must be present.
  bool HasNeighborsAt(Locations locations) const { return HasAll(present_, locations); }

  const CoordinatesDataPair<T>& operator[](Locations location) const {
    if (HasMoreThanOneFlagSet(location)) {
      throw InvalidArgument(Format("This indexer only supports flags with exactly one flag set. Received: {0}",
                                   NamesOfLocations(location)));
    }
    // None must stop here: below, subtracting 1 from 0 would wrap to all ones and give an index
    // just past the last pair.
    if (location == Locations::None || !HasAll(present_, location)) {
      throw NeighborDoesNotExistException(Format("No neighbor exists at {0}", NamesOfLocations(location)));
    }
    // Keeps the present flags lower than location; their number is the index. With Front = 2, Left
    // = 8 and Top = 32 present, the mask is 42, and Top gives 42 & 31 = 10, two bits, so
    // pairs_[2].
    const auto below = static_cast<unsigned>(present_) & (static_cast<unsigned>(location) - 1);
    return pairs_[std::popcount(below)];  // the pairs are in the order of their flags
  }

  auto begin() const { return pairs_.begin(); }
  auto end() const { return pairs_.end(); }

 private:
  Locations present_ = Locations::None;
  std::vector<CoordinatesDataPair<T>> pairs_;
};

template <class T>
using FaceAdjacentNeighbors = AdjacentNeighbors<T, FaceAdjacentNeighborLocations>;
template <class T>
using EdgeAdjacentNeighbors = AdjacentNeighbors<T, EdgeAdjacentNeighborLocations>;

}  // namespace Ostrel::Nembra::GameCore
