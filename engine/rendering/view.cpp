/*
 * Converts between the world and the picture of a view, with z ahead and depth from -1 to 1 in
 * clip space.
 */
#include "engine/rendering/view.h"

#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

namespace engine {

Mat4 View::ToClip() const {
  // Applied after the projection, so the shift is the same at all distances: a Middle.x of 0.75
  // moves the picture by 0.5, a quarter of its width.
  const Mat4 aside = glm::translate(Mat4(1), Vec3(Middle * 2.f - 1.f, 0));
  const Mat4 toView = glm::lookAtLH(Position, Position + Rotation * Forward, Rotation * Up);
  if (OrthographicHeight > 0) {
    const float y = OrthographicHeight / 2, x = y * Aspect;
    return aside * glm::orthoLH_NO(-x, x, -y, y, Near, Far) * toView;
  }
  return aside * glm::perspectiveLH_NO(FieldOfView * ToRadians, Aspect, Near, Far) * toView;
}

Vec3 View::ViewportPoint(Vec3 world) const {
  const float ahead = Dot(world - Position, Rotation * Forward);
  const Vec4 clip = ToClip() * Vec4(world, 1);
  // Avoids dividing by zero for points level with the viewer.
  const float w = std::abs(clip.w) < 1e-6f ? 1e-6f : clip.w;
  return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, ahead};
}

Vec3 View::WorldPoint(Vec3 viewport) const {
  // Half the picture's height in metres at that distance: 60 degrees at 10 m give 5.77.
  const float half =
      OrthographicHeight > 0 ? OrthographicHeight / 2 : std::tan(FieldOfView * ToRadians / 2) * viewport.z;
  const Vec2 off = (Vec2(viewport) - Middle) * 2.f * half;
  return Position + Rotation * Vec3(off.x * Aspect, off.y, viewport.z);
}

Ray View::RayThrough(Vec2 viewport) const {
  const Vec3 from = WorldPoint({viewport, Near});
  return {from, Normalized(WorldPoint({viewport, Near + 1}) - from)};
}

}  // namespace engine
