#pragma once
#include <optional>

#include "engine/math/vector.h"

namespace engine {

struct Ray {
  Vec3 Origin{0}, Direction{0, 0, 1};  // the direction has length 1
  Vec3 At(float distance) const { return Origin + Direction * distance; }
};

struct Plane {
  Vec3 Normal{0, 1, 0};  // of length 1
  float Offset = 0;  // along the normal
  static Plane Through(Vec3 point, Vec3 normal) { return {normal, Dot(point, normal)}; }
  float DistanceTo(Vec3 point) const { return Dot(point, Normal) - Offset; }  // negative behind the plane
};

// A box along the axes.
struct Bounds {
  Vec3 Centre{0}, Extents{0};  // half its size

  static Bounds Between(Vec3 min, Vec3 max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }
  Vec3 Min() const { return Centre - Extents; }
  Vec3 Max() const { return Centre + Extents; }
  Vec3 Size() const { return Extents * 2.f; }
  bool Contains(Vec3 point) const;
  bool Overlaps(const Bounds& other) const;  // touching counts
  void Encapsulate(Vec3 point);
  void Encapsulate(const Bounds& other);
  std::optional<float> EntryOf(const Ray& ray) const;  // distance at which the ray enters; 0 when it starts inside
  Vec3 ClosestPoint(Vec3 point) const;
  Bounds Transformed(const Mat4& matrix) const;  // the box around the turned box
  friend bool operator==(const Bounds&, const Bounds&) = default;
};

}  // namespace engine
