#pragma once
#include "engine/math/bounds.h"
#include "engine/math/rect.h"
#include "engine/math/vector.h"

namespace engine {

// Where a picture is taken from, and how wide it is.
struct View {
  Vec3 Position{0};
  Quat Rotation{1, 0, 0, 0};
  float FieldOfView = 60;  // degrees, from the lower to the upper edge
  float Aspect = 9.f / 16;  // width by height
  float Near = 0.3f, Far = 500;  // metres
  float OrthographicHeight = 0;  // metres from the lower to the upper edge; 0 gives perspective
  Vec2 Middle{0.5f};  // where in the picture the forward axis appears, from its lower left corner

  Mat4 ToClip() const;
  // From 0, 0 in the lower left corner of the picture to 1, 1; z is the distance ahead, negative behind.
  Vec3 ViewportPoint(Vec3 world) const;
  Vec3 WorldPoint(Vec3 viewport) const;
  Ray RayThrough(Vec2 viewport) const;
};

}  // namespace engine
