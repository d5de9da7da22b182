#pragma once
#include <algorithm>
#include <limits>

#include "engine/math/vector.h"
#include "engine/text/numbers.h"
#include "framework/grids/grid_3d.h"

namespace Ostrel::Nembra::GameCore {

// An object with a box that can be placed in a grid. The flags are for code that builds from the grid.
class IFitableToGrid {
 public:
  virtual ~IFitableToGrid() = default;
  virtual AABBExtents GetGridSpaceAABBExtents() const = 0;
  virtual bool IsOnLastRow() const = 0;
  virtual bool IsOnPenultimateRow() const = 0;
  virtual bool ShouldBeIgnored() const = 0;
  virtual bool IsCopy() const = 0;
};

// Places objects with boxes into the smallest grid that holds them all. TFitable points to an IFitableToGrid.
template <class TFitable>
class GridFitter {
 public:
  explicit GridFitter(Vec3 cellSize) : cellSize_(cellSize) {}

  template <class Objects>
  GridDimensions FindGridDimensionsNeededToContain(const Objects& objects) const {
    return ToDimensions(DetermineTightGridBounds(objects), cellSize_);
  }

  // Cell (0, 0, 0) starts at the lowest corner of all boxes. Where boxes overlap, the cells belong to the earlier
  // object.
  template <class Objects>
  static Grid3D<TFitable> BuildGridWhichTightlyFits(const Objects& objects, Vec3 cellSize);

 private:
  static GridDimensions ToDimensions(const AABBExtents& box, Vec3 cellSize) {
    return {CeilToInt(box.Width / cellSize.x), CeilToInt(box.Height / cellSize.y), CeilToInt(box.Depth / cellSize.z)};
  }

  template <class Objects>
  static AABBExtents DetermineTightGridBounds(const Objects& objects) {
    constexpr float Most = std::numeric_limits<float>::max();
    Vec3 min{Most}, max{-Most};
    for (const auto& object : objects) {
      const AABBExtents box = object->GetGridSpaceAABBExtents();
      min = glm::min(min, Vec3(box.XMinimum, box.YMinimum, box.ZMinimum));
      max = glm::max(max, Vec3(box.XMaximum, box.YMaximum, box.ZMaximum));
    }
    return AABBExtents(min.x, max.x, min.y, max.y, min.z, max.z);  // throws InvalidArgument when there are no objects
  }

  Vec3 cellSize_;
};

template <class TFitable>
template <class Objects>
Grid3D<TFitable> GridFitter<TFitable>::BuildGridWhichTightlyFits(const Objects& objects, Vec3 cellSize) {
  const AABBExtents all = DetermineTightGridBounds(objects);
  Grid3D<TFitable> grid(ToDimensions(all, cellSize));
  for (const auto& object : objects) {
    const AABBExtents box = object->GetGridSpaceAABBExtents();
    const Coordinates first{ToInt32((box.XMinimum - all.XMinimum) / cellSize.x),
                            ToInt32((box.YMinimum - all.YMinimum) / cellSize.y),
                            ToInt32((box.ZMinimum - all.ZMinimum) / cellSize.z)};
    for (const Coordinates cell : RectangularVolumeCoordinates(ToDimensions(box, cellSize), first)) {
      // By rounding, the last cell of a box may lie outside of the grid.
      if (grid.ContainsCoordinates(cell) && !grid.HasDataAt(cell)) grid.Set(cell, object);
    }
  }
  return grid;
}

}  // namespace Ostrel::Nembra::GameCore
