#include "engine/rendering/particle_drawer.h"

#include <cmath>

#include "engine/objects/scene_object.h"
#include "engine/rendering/flat_drawer.h"
#include "engine/rendering/particle_system.h"

namespace engine {
namespace {

constexpr int Size = 64;

float Coverage(ParticlePicture picture, Vec2 at) {  // from -1 to 1
  const float far = glm::length(at);
  switch (picture) {
    case ParticlePicture::Dot: return glm::smoothstep(1.f, 0.3f, far);
    case ParticlePicture::Star: {  // four thin points
      const Vec2 a = glm::abs(at);
      return glm::smoothstep(0.12f, 0.02f, std::min(a.x, a.y) - 0.1f * (1 - std::max(a.x, a.y))) *
             glm::smoothstep(1.f, 0.85f, far);
    }
    case ParticlePicture::Shard: return glm::smoothstep(1.f, 0.93f, std::abs(at.x) * 1.6f + std::abs(at.y));
    case ParticlePicture::Smoke: {
      const float edge = 0.82f + 0.1f * std::sin(std::atan2(at.y, at.x) * 5);
      return glm::smoothstep(edge, edge - 0.4f, far) * 0.9f;
    }
  }
  return 0;
}

}  // namespace

ParticleDrawer::ParticleDrawer() : pictures_(Size * 4, Size, PixelFormat::Coverage) {
  std::vector<std::uint8_t> pixels(Size * Size * 4);
  for (int y = 0; y < Size; ++y) {
    for (int x = 0; x < Size * 4; ++x) {
      const Vec2 at = (Vec2(x % Size, y) + 0.5f) / (Size / 2.f) - 1.f;
      pixels[y * Size * 4 + x] =
          static_cast<std::uint8_t>(std::lround(Coverage(static_cast<ParticlePicture>(x / Size), at) * 255));
    }
  }
  pictures_.Update(0, 0, Size * 4, Size, pixels);
}

void ParticleDrawer::Draw(const std::vector<ParticleSystem*>& systems, const View& view, std::uint32_t layers,
                          FlatDrawer& flat) {
  list_.Clear();
  const Vec3 right = view.Rotation * Right, up = view.Rotation * Up;
  for (const bool glow : {false, true}) {
    const FlatBatch look{.Texture = &pictures_, .Material = glow ? &glowing_ : &soft_};
    for (const ParticleSystem* const system : systems) {
      if (!system->Destroyed() && system->Glows() == glow && layers >> system->Owner().Layer() & 1)
        system->Draw(list_, look, right, up);
    }
  }
  flat.DrawInWorld(list_, Mat4(1));
}

}  // namespace engine
