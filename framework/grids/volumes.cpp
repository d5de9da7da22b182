/*
 * Checks and walks boxes of grid cells, ranges of whole numbers and float extents. The
 * constructors throw InvalidArgument on reversed bounds or a size without volume, so later calls
 * need not check these again. A volume stores only its origin and size, and builds its cell lists
 * anew on each call.
 */
#include "framework/grids/volumes.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

void GridDimensions::Describe(TypeBuilder<GridDimensions>& type) {
  type.Field("Width", &GridDimensions::Width)
      .Field("Height", &GridDimensions::Height)
      .Field("Depth", &GridDimensions::Depth);
}

std::string GridDimensions::ToString() const { return Format("({0}, {1}, {2})", Width, Height, Depth); }

// Equal bounds pass and give a range of one number.
Range::Range(int min, int max) : min_(min), max_(max) {
  if (max < min) throw InvalidArgument("min must be less than max", "min");
}

// The larger minimum is the first number both ranges can hold, and the overlap check ensures that
// it exceeds neither maximum: 2 to 5 and 4 to 9 share 4 first.
int Range::GetSmallestValueSharedWith(Range other) const {
  if (!Overlaps(other)) throw InvalidArgument("This range shares no values with the provided range", "other");
  return std::max(min_, other.min_);
}

AABBExtents::AABBExtents(float xMin, float xMax, float yMin, float yMax, float zMin, float zMax)
    : XMinimum(xMin),
      XMaximum(xMax),
      YMinimum(yMin),
      YMaximum(yMax),
      ZMinimum(zMin),
      ZMaximum(zMax),
      Width(xMax - xMin),
      Height(yMax - yMin),
      Depth(zMax - zMin) {
  if (xMin > xMax) throw InvalidArgument("Minimum X value was greater than maximum X value");
  if (yMin > yMax) throw InvalidArgument("Minimum Y value was greater than maximum Y value");
  if (zMin > zMax) throw InvalidArgument("Minimum Z value was greater than maximum Z value");
}

RectangularVolume::RectangularVolume(GameCore::Coordinates origin, GridDimensions dimensions)
    : origin_(origin), dimensions_(dimensions) {
  if (dimensions.Volume() == 0) throw InvalidArgument("Dimensions must create a volume > 0", "dimensions");
}

const Coordinates* IReadOnlyCoordinatesCollection::begin() const { throw NotImplemented("There are no cells yet"); }

std::vector<Coordinates> RectangularVolume::Coordinates() const {
  std::vector<GameCore::Coordinates> cells;
  // Inside the class, Coordinates names this method, so the type needs its namespace in front.
  for (const GameCore::Coordinates cell : RectangularVolumeCoordinates(dimensions_, origin_)) cells.push_back(cell);
  return cells;
}

// A box of 3 by 3 by 3 gives 20 cells: 8 around the lowest layer, 8 around the highest and 4
// corners between them.
std::vector<Coordinates> RectangularVolume::CoordinatesAlongEdges() const {
  const GameCore::Coordinates low = origin_, high = origin_ + dimensions_.MaxCoordinates();
  std::vector<GameCore::Coordinates> edges;
  const auto add = [&](int x, int y, int z) {  // in a box one cell wide, opposite edges are the same cells
    const GameCore::Coordinates cell{x, y, z};
    if (std::find(edges.begin(), edges.end(), cell) == edges.end()) edges.push_back(cell);
  };
  const auto addRim = [&](int y) {
    for (int z = low.Z; z <= high.Z; ++z) {
      add(low.X, y, z);
      add(high.X, y, z);
    }
    // The loop over Z has added the corners already, so this one leaves out both ends.
    for (int x = low.X + 1; x < high.X; ++x) {
      add(x, y, low.Z);
      add(x, y, high.Z);
    }
  };
  addRim(low.Y);
  if (high.Y > low.Y) addRim(high.Y);
  for (int y = low.Y + 1; y < high.Y; ++y) {
    for (const int x : {low.X, high.X}) {
      for (const int z : {low.Z, high.Z}) add(x, y, z);
    }
  }
  return edges;
}

}  // namespace Ostrel::Nembra::GameCore
