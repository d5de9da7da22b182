#pragma once
#include "engine/data/describe.h"

namespace engine {

// Distances from the four edges of a rectangle, inwards. In data: 24 for all, [24, 12] for the sides and above and
// below, or [left, top, right, bottom].
struct Edges {
  float Left = 0, Top = 0, Right = 0, Bottom = 0;

  float Low(int axis) const { return axis == 0 ? Left : Bottom; }
  float High(int axis) const { return axis == 0 ? Right : Top; }
  float Both(int axis) const { return Low(axis) + High(axis); }
  friend bool operator==(const Edges&, const Edges&) = default;
};

template <>
struct Value<Edges> : PlainValue<Edges> {
  static void Read(Edges& to, const DataNode& data, const Reader& reader);
  static void Write(const Edges& from, DataWriter& data);
};

}  // namespace engine
