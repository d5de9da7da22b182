#pragma once
#include <memory>

#include "engine/rendering/material.h"
#include "engine/rendering/texture.h"
#include "engine/rendering/triangle_list.h"
#include "engine/rendering/view.h"

namespace engine {

class FlatDrawer;
class ParticleSystem;

// Gathers the particles of all systems in one list for each camera.
class ParticleDrawer {
 public:
  ParticleDrawer();
  void Draw(const std::vector<ParticleSystem*>& systems, const View& view, std::uint32_t layers, FlatDrawer& flat);

 private:
  Texture pictures_;  // side by side in the order of ParticlePicture
  Material soft_{Shader::Plain, Blend::Alpha}, glowing_{Shader::Plain, Blend::Add};
  TriangleList list_;
};

}  // namespace engine
