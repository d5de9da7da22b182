/*
 * Computes the particle pictures once, as coverage from formulas, and puts them side by side in
 * one texture. For each camera the visible systems then add their quads to one list, which the
 * flat drawer draws in world space. Sharing the texture leaves only two looks, soft and glowing.
 */
#include "engine/rendering/particle_drawer.h"

#include <cmath>

#include "engine/objects/scene_object.h"
#include "engine/rendering/flat_drawer.h"
#include "engine/rendering/particle_system.h"

namespace engine {
namespace {

constexpr int Size = 96, Pictures = static_cast<int>(ParticlePicture::Count);

float Inside(float depth) { return glm::smoothstep(0.f, 0.05f, depth); }  // makes a crisp edge

float Coverage(ParticlePicture picture, Vec2 at) {  // `at`: -1 to 1 from the left and lower edge
  const float far = glm::length(at);
  switch (picture) {
    // The limits are in falling order, so the result falls outwards: 1 up to 0.3 from the middle,
    // 0.5 at 0.65 and 0 from 1 on.
    case ParticlePicture::Dot: return glm::smoothstep(1.f, 0.3f, far);
    case ParticlePicture::Star:  // four thin points
      // The sum of the roots is 1 both at (1, 0) and at (0.25, 0.25), which draws the sides in
      // towards the middle.
      return glm::smoothstep(1.04f, 0.9f, std::sqrt(std::abs(at.x)) + std::sqrt(std::abs(at.y)));
    case ParticlePicture::Shard: return glm::smoothstep(1.f, 0.93f, std::abs(at.x) * 1.6f + std::abs(at.y));
    case ParticlePicture::Smoke: {
      // Five waves around the edge, whose radius swings between 0.72 and 0.92.
      const float edge = 0.82f + 0.1f * std::sin(std::atan2(at.y, at.x) * 5);
      return glm::smoothstep(edge, edge - 0.4f, far) * 0.9f;
    }
    case ParticlePicture::Ball: return Inside(0.95f - far);
    case ParticlePicture::Ring: return Inside(0.97f - far) * glm::smoothstep(0.72f, 0.94f, far);
    case ParticlePicture::Heart: {  // a square on its corner, and two discs on its upper sides
      // The absolute value mirrors one half. The discs have their centres in the middle of the
      // square's upper sides, and their radius 0.537 is half a side: 0.76 / sqrt(2).
      const Vec2 a(std::abs(at.x), 0.14f - at.y);
      return Inside(std::max((0.76f - a.x - std::abs(a.y)) * 0.7f, 0.537f - glm::distance(a, Vec2(0.38f))));
    }
    case ParticlePicture::Chip: {
      // For each side its outward direction and its distance from the middle; the smallest depth
      // behind a side decides.
      constexpr Vec3 Sides[] = {
          {0.1f, -1, 0.6f}, {0.94f, -0.34f, 0.8f}, {0.7f, 0.72f, 0.7f}, {-0.5f, 0.87f, 0.75f}, {-0.97f, -0.2f, 0.65f}};
      float depth = 1;
      for (const Vec3& side : Sides) depth = std::min(depth, side.z - side.x * at.x - side.y * at.y);
      return Inside(depth);
    }
    case ParticlePicture::FatStar: {  // one half of one of its five points, turned upwards
      constexpr float Fifth = 72 * ToRadians, Notch = 0.52f;
      // Folds the angle onto the nearest point: 100 degrees are 28 from the point at 72.
      const float turn = std::atan2(at.x, -at.y), aside = std::abs(turn - Fifth * std::round(turn / Fifth));
      const Vec2 tip(0.97f, 0), notch(Notch * std::cos(Fifth / 2), Notch * std::sin(Fifth / 2)), side = notch - tip;
      const Vec2 from = Vec2(std::cos(aside), std::sin(aside)) * far - tip;
      // A cross product divided by the side's length is the distance from that side, positive
      // towards the middle.
      return Inside((side.x * -from.y + side.y * from.x) / -glm::length(side));
    }
    case ParticlePicture::Arrow: {  // one thick angle
      const float down = at.y + 0.75f - std::abs(at.x) * 0.8f;
      return Inside(std::min({down, 0.75f - down, 0.92f - std::abs(at.x)}));
    }
    case ParticlePicture::Coin: {  // seen aslant: a rim and a square, with thinner gold between them
      const Vec2 a(std::abs(at.x) / 0.78f, std::abs(at.y));
      return Inside(0.95f - glm::length(a)) * (glm::length(a) < 0.7f && a.x + a.y > 0.42f ? 0.7f : 1);
    }
    case ParticlePicture::Count: break;
  }
  return 0;
}

}  // namespace

ParticleDrawer::ParticleDrawer() : pictures_(Size * Pictures, Size, PixelFormat::Coverage) {
  std::vector<std::uint8_t> pixels(Size * Size * Pictures);
  for (int y = 0; y < Size; ++y) {
    for (int x = 0; x < Size * Pictures; ++x) {
      // Half a pixel is added to sample at pixel centres: columns 0 and 95 give about -0.99 and
      // 0.99. Row 0 has y near -1 and is drawn on the upper side of a particle, so negative y
      // points up in the shapes.
      const Vec2 at = (Vec2(x % Size, y) + 0.5f) / (Size / 2.f) - 1.f;
      pixels[y * Size * Pictures + x] =
          static_cast<std::uint8_t>(std::lround(Coverage(static_cast<ParticlePicture>(x / Size), at) * 255));
    }
  }
  pictures_.Update(0, 0, Size * Pictures, Size, pixels);
}

void ParticleDrawer::Draw(const std::vector<ParticleSystem*>& systems, const View& view, std::uint32_t layers,
                          FlatDrawer& flat) {
  list_.Clear();
  const Vec3 right = view.Rotation * Right, up = view.Rotation * Up;
  // Soft systems are listed before glowing ones, which also keeps quads of the same look together.
  for (const bool glow : {false, true}) {
    const FlatBatch look{.Texture = &pictures_, .Material = glow ? &glowing_ : &soft_};
    for (const ParticleSystem* const system : systems) {
      if (system->Destroyed() || system->Glows() != glow || !(layers >> system->Owner().Layer() & 1)) continue;
      // Measures to the system's object, not to its particles.
      if (Distance(view.Position, system->Owner().Position()) < view.Far) system->Draw(list_, look, right, up);
    }
  }
  flat.DrawInWorld(list_, Mat4(1));
}

}  // namespace engine
