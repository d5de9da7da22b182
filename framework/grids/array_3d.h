#pragma once
#include <vector>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/grids/coordinates.h"

// Helpers for arrays that hold a block of cells. Z changes fastest, then Y, then X. `dimensions` are the block's width,
// height and depth.
namespace Ostrel::Nembra::GameCore::Array3DCoordinatesUtilities {

inline bool IsInBounds(Coordinates indexes, Coordinates dimensions) {
  return indexes.X >= 0 && indexes.X < dimensions.X && indexes.Y >= 0 && indexes.Y < dimensions.Y && indexes.Z >= 0 &&
         indexes.Z < dimensions.Z;
}
inline int GetArrayCount(Coordinates dimensions) { return dimensions.X * dimensions.Y * dimensions.Z; }
constexpr int IndexOf(Coordinates indexes, Coordinates dimensions) {
  return (indexes.X * dimensions.Y + indexes.Y) * dimensions.Z + indexes.Z;
}

template <class T>
std::vector<T> Create1DArray(Coordinates dimensions) {
  return std::vector<T>(GetArrayCount(dimensions));
}

// Checks only the ends of the array, not each axis: a wrong index may give another cell.
template <class Array>
auto& Get3D(Array& array, Coordinates indexes, Coordinates dimensions) {
  const auto index = static_cast<std::size_t>(IndexOf(indexes, dimensions));
  if (index >= array.size()) throw OutOfRange(Format("{0} lies beyond the end of the array", indexes), "indexes");
  return array[index];
}
template <class T>
void Set3D(std::vector<T>& array, T value, Coordinates indexes, Coordinates dimensions) {
  Get3D(array, indexes, dimensions) = std::move(value);
}

// Outside of the block, reading gives an empty value and writing does nothing.
inline bool IsInBoundsOrWarn(Coordinates indexes, Coordinates dimensions, bool logWarning) {
  if (IsInBounds(indexes, dimensions)) return true;
  if (logWarning) LogWarning(Format("[Array3DHelper] index {0} is out of range of {1}", indexes, dimensions));
  return false;
}
template <class T>
T Get3DSafe(const std::vector<T>& array, Coordinates indexes, Coordinates dimensions, bool logWarning = false) {
  return IsInBoundsOrWarn(indexes, dimensions, logWarning) ? Get3D(array, indexes, dimensions) : T{};
}
template <class T>
void Set3DSafe(std::vector<T>& array, T value, Coordinates indexes, Coordinates dimensions, bool logWarning = false) {
  if (IsInBoundsOrWarn(indexes, dimensions, logWarning)) Set3D(array, std::move(value), indexes, dimensions);
}

}  // namespace Ostrel::Nembra::GameCore::Array3DCoordinatesUtilities
