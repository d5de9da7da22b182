#pragma once
#include <string>
#include <vector>

#include "framework/grids/coordinates.h"

namespace Ostrel::Nembra::GameCore {

// The size of a grid in cells. Its first cell is (0, 0, 0).
struct GridDimensions {
  int Width = 0, Height = 0, Depth = 0;  // along X, Y and Z

  int Volume() const { return Width * Height * Depth; }
  bool Contains(int x, int y, int z) const {
    return x >= 0 && x < Width && y >= 0 && y < Height && z >= 0 && z < Depth;
  }
  bool Contains(Coordinates cell) const { return Contains(cell.X, cell.Y, cell.Z); }
  Coordinates MaxCoordinates() const { return {Width - 1, Height - 1, Depth - 1}; }
  void GetMinMaxCoordinates(Coordinates& min, Coordinates& max) const {
    min = {};
    max = MaxCoordinates();
  }
  Coordinates ToVector3Int() const { return {Width, Height, Depth}; }
  std::string ToString() const;  // "(2, 3, 4)"

  static void Describe(TypeBuilder<GridDimensions>& type);
  friend bool operator==(GridDimensions, GridDimensions) = default;
};

// Whole numbers from Min to Max, both included: for (const int row : Range(2, 5))
class Range {
 public:
  Range(int min, int max);
  int Min() const { return min_; }
  int Max() const { return max_; }
  int Size() const { return max_ - min_ + 1; }
  bool CompletelyContains(Range other) const { return other.min_ >= min_ && other.max_ <= max_; }
  bool Overlaps(Range other) const { return max_ >= other.min_ && other.max_ >= min_; }
  int GetSmallestValueSharedWith(Range other) const;
  int GetHashCode() const { return min_ ^ max_; }
  friend bool operator==(Range, Range) = default;

  struct Iterator {
    int Value;
    int operator*() const { return Value; }
    Iterator& operator++() { return ++Value, *this; }
    friend bool operator==(Iterator, Iterator) = default;
  };
  Iterator begin() const { return {min_}; }
  Iterator end() const { return {max_ + 1}; }

 private:
  int min_, max_;
};

// A box in a grid's space, before it is divided into cells.
struct AABBExtents {
  AABBExtents(float xMin, float xMax, float yMin, float yMax, float zMin, float zMax);
  float XMinimum, XMaximum, YMinimum, YMaximum, ZMinimum, ZMaximum, Width, Height, Depth;
};

// All cells of a box, X changing fastest, then Y, then Z:
//   for (const Coordinates cell : RectangularVolumeCoordinates(dimensions))
class RectangularVolumeCoordinates {
 public:
  explicit RectangularVolumeCoordinates(GridDimensions dimensions, Coordinates offset = {})
      : dimensions_(dimensions), offset_(offset) {}

  class Iterator {
   public:
    Iterator(GridDimensions dimensions, Coordinates offset, Coordinates cell)
        : dimensions_(dimensions), offset_(offset), cell_(cell) {}
    Coordinates operator*() const { return offset_ + cell_; }
    Iterator& operator++() {
      if (++cell_.X < dimensions_.Width) return *this;
      cell_.X = 0;
      if (++cell_.Y < dimensions_.Height) return *this;
      cell_.Y = 0;
      ++cell_.Z;
      return *this;
    }
    friend bool operator==(const Iterator& a, const Iterator& b) { return a.cell_ == b.cell_; }

   private:
    GridDimensions dimensions_;
    Coordinates offset_, cell_;
  };
  Iterator begin() const { return Iterator(dimensions_, offset_, {}); }
  Iterator end() const {
    return Iterator(dimensions_, offset_, {0, 0, dimensions_.Volume() == 0 ? 0 : dimensions_.Depth});
  }

 private:
  GridDimensions dimensions_;
  Coordinates offset_;
};

// Stands for collections of cells that are still to come: it has none, and cannot be walked.
struct IReadOnlyCoordinatesCollection {
  int Count() const { return 0; }
  const Coordinates* begin() const;  // throws NotImplemented
  const Coordinates* end() const { return begin(); }
};

// Some cells of a grid.
class Volume {
 public:
  virtual ~Volume() = default;
  virtual GameCore::Coordinates Origin() const = 0;  // its cell with the lowest coordinates
  virtual std::vector<GameCore::Coordinates> Coordinates() const = 0;
  virtual std::vector<GameCore::Coordinates> CoordinatesAlongEdges() const = 0;
};

// A box with at least one cell; the constructor throws InvalidArgument for an empty one.
class RectangularVolume final : public Volume {
 public:
  RectangularVolume(GameCore::Coordinates origin, GridDimensions dimensions);
  GameCore::Coordinates Origin() const override { return origin_; }
  std::vector<GameCore::Coordinates> Coordinates() const override;
  // All cells along the edges of the lowest and highest layer, then the corner cells of the layers between.
  std::vector<GameCore::Coordinates> CoordinatesAlongEdges() const override;

 private:
  GameCore::Coordinates origin_;
  GridDimensions dimensions_;
};

}  // namespace Ostrel::Nembra::GameCore
