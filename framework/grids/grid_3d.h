#pragma once
#include <utility>
#include <vector>

#include "engine/data/register.h"
#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "framework/grids/array_3d.h"
#include "framework/grids/volumes.h"

namespace Ostrel::Nembra::GameCore {

template <class TData>
struct CoordinatesDataPair {
  GameCore::Coordinates Coordinates;
  TData Data;
};

template <class T, class Locations>
class AdjacentNeighbors;
enum class FaceAdjacentNeighborLocations;
enum class EdgeAdjacentNeighborLocations;

inline void RequireInGrid(GridDimensions box, Coordinates cell) {
  if (box.Contains(cell)) return;
  throw OutOfRange(Format("{0} refers to a location that is not in this grid.", cell), "coordinates");
}

// Stores all cells of the box.
template <class T>
class DenseCells {
 public:
  explicit DenseCells(GridDimensions box = {}) : box_(box), cells_(box.Volume()) {}
  bool IsEmpty() const { return occupied_ == 0; }
  bool Has(Coordinates cell) const { return cells_[IndexOf(cell)].Occupied; }
  const T& At(Coordinates cell) const { return cells_[IndexOf(cell)].Value; }
  void Put(Coordinates cell, T value) {
    Cell& target = cells_[IndexOf(cell)];
    occupied_ += !target.Occupied;
    target = {std::move(value), true};
  }
  void Remove(Coordinates cell) {
    Cell& target = cells_[IndexOf(cell)];
    occupied_ -= target.Occupied;
    target = {};
  }

 private:
  struct Cell {
    T Value{};
    bool Occupied = false;
  };
  int IndexOf(Coordinates cell) const {
    RequireInGrid(box_, cell);
    return Array3DCoordinatesUtilities::IndexOf(cell, {box_.Width, box_.Height, box_.Depth});
  }

  GridDimensions box_;
  std::vector<Cell> cells_;
  int occupied_ = 0;
};

// Holds at most one value in each cell of a box. Iterating gives the cells with data, X changing fastest, then Y, then
// Z:
//   for (const auto& [cell, voxel] : grid)
// Reading or writing outside of the box throws OutOfRange: call ContainsCoordinates first, or use Find. Pass it as
// const to code that must not change it.
template <class T, class Cells = DenseCells<T>>
class Grid3D {
 public:
  Grid3D() = default;
  explicit Grid3D(GridDimensions dimensions) : dimensions_(dimensions), cells_(dimensions) {}

  GridDimensions Dimensions() const { return dimensions_; }
  int Width() const { return dimensions_.Width; }
  int Height() const { return dimensions_.Height; }
  int Depth() const { return dimensions_.Depth; }
  bool ContainsCoordinates(GameCore::Coordinates cell) const { return dimensions_.Contains(cell); }
  // All cells, with or without data.
  RectangularVolumeCoordinates Coordinates() const { return RectangularVolumeCoordinates(dimensions_); }
  bool IsEmpty() const { return cells_.IsEmpty(); }
  const Grid3D& AsReadOnly() const { return *this; }

  // An empty cell gives an empty value.
  const T& operator[](GameCore::Coordinates cell) const { return cells_.At(cell); }
  // Throws InvalidArgument for null and for destroyed objects.
  void Set(GameCore::Coordinates cell, T value);
  // Also false when the cell's object was destroyed.
  bool HasDataAt(GameCore::Coordinates cell) const { return cells_.Has(cell) && IsValid(cells_.At(cell)); }
  // The value itself, which may be changed; null for an empty cell and outside of the box.
  const T* Find(GameCore::Coordinates cell) const {
    return ContainsCoordinates(cell) && cells_.Has(cell) ? &cells_.At(cell) : nullptr;
  }
  T* Find(GameCore::Coordinates cell) { return const_cast<T*>(std::as_const(*this).Find(cell)); }

  void RemoveAt(GameCore::Coordinates cell) {
    RequireInGrid(dimensions_, cell);
    cells_.Remove(cell);
  }
  void Clear() { *this = Grid3D(dimensions_); }
  void Shift(GameCore::Coordinates changeInPosition);  // values that leave the box are lost
  void FillToBottom();  // copies the lowest value of each column into the cells below it

  // Only neighbours with data. Callers must include grids/neighborhood.h.
  auto GetFaceAdjacentNeighborsOf(GameCore::Coordinates cell) const {
    return AdjacentNeighbors<T, FaceAdjacentNeighborLocations>::Of(cell, *this);
  }
  auto GetEdgeAdjacentNeighborsOf(GameCore::Coordinates cell) const {
    return AdjacentNeighbors<T, EdgeAdjacentNeighborLocations>::Of(cell, *this);
  }

  template <class Grid, class Data>
  class Iterator {
   public:
    Iterator(Grid& grid, RectangularVolumeCoordinates::Iterator at) : grid_(&grid), at_(at) { SkipEmpty(); }
    CoordinatesDataPair<Data&> operator*() const { return {*at_, *grid_->Find(*at_)}; }
    Iterator& operator++() {
      ++at_;
      SkipEmpty();
      return *this;
    }
    friend bool operator==(const Iterator& a, const Iterator& b) { return a.at_ == b.at_; }

   private:
    void SkipEmpty() {
      while (at_ != grid_->Coordinates().end() && !grid_->HasDataAt(*at_)) ++at_;
    }
    Grid* grid_;
    RectangularVolumeCoordinates::Iterator at_;
  };
  auto begin() { return Iterator<Grid3D, T>(*this, Coordinates().begin()); }
  auto end() { return Iterator<Grid3D, T>(*this, Coordinates().end()); }
  auto begin() const { return Iterator<const Grid3D, const T>(*this, Coordinates().begin()); }
  auto end() const { return Iterator<const Grid3D, const T>(*this, Coordinates().end()); }

 private:
  static constexpr bool CanBeNull = requires(const T& value) { value == nullptr; };
  static bool IsValid(const T& value) {
    if constexpr (CanBeNull) return !(value == nullptr);
    return true;
  }

  GridDimensions dimensions_;
  Cells cells_;
};

// The usual grid; dictionary_backed_grid_3d.h has one for few values in a large box.
template <class T>
using ArrayBackedGrid3D = Grid3D<T>;
template <class T>
using ReadOnlyGrid3D = const Grid3D<T>;

template <class T, class Cells>
void Grid3D<T, Cells>::Set(GameCore::Coordinates cell, T value) {
  if constexpr (CanBeNull) {
    if (value == nullptr) {
      throw InvalidArgument(
          Format("Invalid data object for grid storing {0}: object must not be null and cannot be a destroyed Object",
                 NameOf<std::remove_cvref_t<decltype(*value)>>()));
    }
  }
  cells_.Put(cell, std::move(value));
}

template <class T, class Cells>
void Grid3D<T, Cells>::Shift(GameCore::Coordinates changeInPosition) {
  Grid3D shifted(dimensions_);
  for (auto [cell, value] : *this) {
    if (ContainsCoordinates(cell + changeInPosition)) shifted.Set(cell + changeInPosition, std::move(value));
  }
  *this = std::move(shifted);
}

template <class T, class Cells>
void Grid3D<T, Cells>::FillToBottom() {
  for (int x = 0; x < Width(); ++x) {
    for (int z = 0; z < Depth(); ++z) {
      int lowest = 0;
      while (lowest < Height() && !HasDataAt({x, lowest, z})) ++lowest;
      if (lowest == Height()) continue;
      for (int y = lowest - 1; y >= 0; --y) Set({x, y, z}, (*this)[{x, lowest, z}]);
    }
  }
}

}  // namespace Ostrel::Nembra::GameCore
