/*
 * Holds the axis lookups, the hash and the storage of cells. Reading and writing both go through
 * an array of three numbers, in the order X, Y, Z.
 */
#include "framework/grids/coordinates.h"

#include <array>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

// Returns a reference, so a coordinate can be assigned by index. The const overload calls this
// too, so it must not change the cell.
int& Coordinates::operator[](int index) {
  switch (index) {
    case 0: return X;
    case 1: return Y;
    case 2: return Z;
  }
  throw OutOfRange(Format("Index '{0}' out of range, must be in the range of 0-2", index));
}

int Coordinates::GetCoordinateAlongAxis(Axis axis) const {
  switch (axis) {
    case Axis::X: return X;
    case Axis::Y: return Y;
    case Axis::Z: return Z;
  }
  // Reached only by a value that is none of the three axes.
  throw InvalidArgument(Format("No known coordinate for {0}", axis), "axis");
}

std::int32_t Coordinates::ComputeHashCode(int x, int y, int z) {
  // Unsigned numbers wrap on overflow, whereas signed overflow would be undefined. For (1, 0, 2)
  // the steps are 397, then 157609, then 157611.
  const auto wrapping = [](int value) { return static_cast<std::uint32_t>(value); };
  return static_cast<std::int32_t>((wrapping(x) * 397 ^ wrapping(y)) * 397 ^ wrapping(z));
}

std::string Coordinates::ToString() const { return Format("({0}, {1}, {2})", X, Y, Z); }

Coordinates GetNormal(Axis axis) {
  switch (axis) {
    case Axis::X: return Coordinates::Right;
    case Axis::Y: return Coordinates::Up;
    case Axis::Z: return Coordinates::Forward;
  }
  throw InvalidArgument(Format("No known normal for axis: {0}", axis), "axis");
}

}  // namespace Ostrel::Nembra::GameCore

namespace engine {

using Ostrel::Nembra::GameCore::Coordinates;

void Value<Coordinates>::Read(Coordinates& to, const DataNode& data, const Reader& reader) {
  std::array<int, 3> numbers{};
  Value<std::array<int, 3>>::Read(numbers, data, reader);
  // The order must match the one in Write, or stored cells would come back with swapped axes.
  to = {numbers[0], numbers[1], numbers[2]};
}

void Value<Coordinates>::Write(const Coordinates& from, DataWriter& data) {
  Value<std::array<int, 3>>::Write({from.X, from.Y, from.Z}, data);
}

}  // namespace engine
