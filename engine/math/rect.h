/*
 * A rectangle kept as two corners. Min belongs to it and Max does not, so neighbours that share an
 * edge have no point in common and do not overlap.
 */
#pragma once
#include "engine/math/vector.h"

namespace engine {

struct Rect {
  Vec2 Min{0}, Max{0};

  static Rect At(Vec2 corner, Vec2 size) { return {corner, corner + size}; }
  Vec2 Size() const { return Max - Min; }
  Vec2 Centre() const { return (Min + Max) * 0.5f; }
  float Width() const { return Max.x - Min.x; }
  float Height() const { return Max.y - Min.y; }
  bool Contains(Vec2 p) const { return p.x >= Min.x && p.x < Max.x && p.y >= Min.y && p.y < Max.y; }
  bool Overlaps(const Rect& o) const {
    return Min.x < o.Max.x && o.Min.x < Max.x && Min.y < o.Max.y && o.Min.y < Max.y;
  }
  Rect Intersection(const Rect& o) const {
    // Max is held at or above Min, so rectangles that lie apart give an empty one: 0 to 1 and 3 to
    // 4 give 3 to 3.
    return {glm::max(Min, o.Min), glm::max(glm::max(Min, o.Min), glm::min(Max, o.Max))};
  }
  friend bool operator==(const Rect&, const Rect&) = default;
};

}  // namespace engine
