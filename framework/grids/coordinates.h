/*
 * Defines integer grid cells with arithmetic on each axis, named steps to neighbouring cells, and
 * the specialisations that let cells serve as hash keys and stored values. The diagonal steps are
 * sums of the six unit steps, so they follow from those. Equality and the hash use the same three
 * numbers, which keeps equal cells under one key.
 */
#pragma once
#include <cstdint>
#include <string>

#include "engine/data/describe.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// The order matches the indexes of Coordinates: X is 0, Y is 1, Z is 2.
enum class Axis { X, Y, Z };

// A cell of a grid, or a step between two: X to the right, Y up, Z forward.
struct Coordinates {
  // Braced lists such as {1, 0, 0} fill the fields in this order, so it must not change. A default
  // cell equals Zero.
  int X = 0, Y = 0, Z = 0;

  int& operator[](int index);  // 0 to 2
  // The cast is harmless because the other overload only picks a field, and the result is returned
  // as a copy. A wrong index throws here too.
  int operator[](int index) const { return const_cast<Coordinates&>(*this)[index]; }
  int GetCoordinateAlongAxis(Axis axis) const;

  // Stored data refers to it: it must never change.
  std::int32_t GetHashCode() const { return ComputeHashCode(X, Y, Z); }
  static std::int32_t ComputeHashCode(int x, int y, int z);
  std::string ToString() const;  // "(1, 0, -2)"

  friend constexpr bool operator==(Coordinates, Coordinates) = default;
  // Overflow is not checked, so results must stay within the range of int.
  friend constexpr Coordinates operator+(Coordinates a, Coordinates b) { return {a.X + b.X, a.Y + b.Y, a.Z + b.Z}; }
  friend constexpr Coordinates operator-(Coordinates a, Coordinates b) { return {a.X - b.X, a.Y - b.Y, a.Z - b.Z}; }
  // Multiplies axis by axis, which can mask or scale single axes: (2, 3, 4) * (1, 0, 1) gives (2,
  // 0, 4).
  friend constexpr Coordinates operator*(Coordinates a, Coordinates b) { return {a.X * b.X, a.Y * b.Y, a.Z * b.Z}; }
  // Lengthens a step: Up * 3 gives (0, 3, 0).
  friend constexpr Coordinates operator*(Coordinates a, int factor) {
    return {a.X * factor, a.Y * factor, a.Z * factor};
  }
  friend constexpr Coordinates operator*(int factor, Coordinates a) { return a * factor; }

  // Only declared here, since the type is still incomplete inside its own body. The values follow
  // below it.
  static const Coordinates Zero, One;
  static const Coordinates Up, Down, Left, Right, Forward, Back;
  static const Coordinates UpLeft, UpRight, DownLeft, DownRight;
  static const Coordinates ForwardUp, ForwardDown, ForwardLeft, ForwardRight, BackUp, BackDown, BackLeft, BackRight;
  static const Coordinates ForwardUpLeft, ForwardUpRight, ForwardDownLeft, ForwardDownRight;
  static const Coordinates BackUpLeft, BackUpRight, BackDownLeft, BackDownRight;
};

// Being inline, these definitions can appear in every source file that includes the header.
inline constexpr Coordinates Coordinates::Zero{0, 0, 0}, Coordinates::One{1, 1, 1};
inline constexpr Coordinates Coordinates::Up{0, 1, 0}, Coordinates::Down{0, -1, 0}, Coordinates::Left{-1, 0, 0},
    Coordinates::Right{1, 0, 0}, Coordinates::Forward{0, 0, 1}, Coordinates::Back{0, 0, -1};
// Constant expressions can use only constants already defined, so the unit steps must come first.
// UpLeft becomes (-1, 1, 0).
inline constexpr Coordinates Coordinates::UpLeft = Up + Left, Coordinates::UpRight = Up + Right,
                             Coordinates::DownLeft = Down + Left, Coordinates::DownRight = Down + Right;
inline constexpr Coordinates Coordinates::ForwardUp = Forward + Up, Coordinates::ForwardDown = Forward + Down,
                             Coordinates::ForwardLeft = Forward + Left, Coordinates::ForwardRight = Forward + Right,
                             Coordinates::BackUp = Back + Up, Coordinates::BackDown = Back + Down,
                             Coordinates::BackLeft = Back + Left, Coordinates::BackRight = Back + Right;
// Builds on the flat diagonals above: ForwardUpLeft is (0, 0, 1) + (-1, 1, 0), so (-1, 1, 1).
inline constexpr Coordinates Coordinates::ForwardUpLeft = Forward + UpLeft,
                             Coordinates::ForwardUpRight = Forward + UpRight,
                             Coordinates::ForwardDownLeft = Forward + DownLeft,
                             Coordinates::ForwardDownRight = Forward + DownRight;
inline constexpr Coordinates Coordinates::BackUpLeft = Back + UpLeft, Coordinates::BackUpRight = Back + UpRight,
                             Coordinates::BackDownLeft = Back + DownLeft, Coordinates::BackDownRight = Back + DownRight;

// The step goes in the positive direction, so Axis::Y gives Up; multiply by -1 for the opposite
// one.
Coordinates GetNormal(Axis axis);  // one step along the axis

}  // namespace Ostrel::Nembra::GameCore

// Lets unordered containers use cells as keys. It must be visible before the first such use.
template <>
struct std::hash<Ostrel::Nembra::GameCore::Coordinates> {
  std::size_t operator()(const Ostrel::Nembra::GameCore::Coordinates& c) const {
    // Going through 32 unsigned bits avoids sign extension where size_t is wider: a hash of -1
    // becomes 4294967295.
    return static_cast<std::uint32_t>(c.GetHashCode());
  }
};

// Code that stores cells must see this specialisation first, or the general template would be
// chosen.
template <>
struct engine::Value<Ostrel::Nembra::GameCore::Coordinates>
    : engine::PlainValue<Ostrel::Nembra::GameCore::Coordinates> {  // [x, y, z]
  static void Read(Ostrel::Nembra::GameCore::Coordinates& to, const DataNode& data, const Reader& reader);
  static void Write(const Ostrel::Nembra::GameCore::Coordinates& from, DataWriter& data);
};
