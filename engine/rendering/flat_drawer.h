#pragma once
#include <cstdint>
#include <memory>

#include "engine/rendering/renderer.h"
#include "engine/rendering/shaders.h"
#include "engine/rendering/texture.h"

namespace engine {

// Draws triangle lists: interface on the screen, particles and pictures in the world.
class FlatDrawer {
 public:
  explicit FlatDrawer(Shaders& shaders);
  ~FlatDrawer();

  void DrawOnScreen(const TriangleList& list, Vec2 area, int width, int height);
  void DrawInWorld(const TriangleList& list, const Mat4& toWorld);
  void DrawPass(const Material& material, const Texture& picture);  // over the whole screen

  Renderer::DrawCounts Drawn;

 private:
  void Draw(const TriangleList& list, const Mat4& place, bool inWorld, Vec2 pixelsPerUnit);

  Shaders& shaders_;
  std::uint32_t array_ = 0, vertices_ = 0, indices_ = 0;
  std::unique_ptr<Texture> white_;
};

}  // namespace engine
