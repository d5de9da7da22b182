#pragma once
#include <array>
#include <cstdint>

#include "engine/rendering/scene_drawer.h"
#include "engine/rendering/theme.h"

namespace engine {

// The sky with the far world painted into it: one picture for each side, made when the theme changes. A frame pays for one or
// two quads.
class Backdrop {
 public:
  explicit Backdrop(Shaders& shaders);
  ~Backdrop();

  void Paint(const Theme& theme, SceneDrawer& scene);
  void Draw(Vec3 forward);  // behind all that was drawn before
  bool Painted() const { return pictures_[0] != 0; }

  Renderer::Figures Figures;

 private:
  struct Shape {
    std::uint32_t Array = 0, Vertices = 0;
    int Count = 0;
  };
  struct Vertex {
    Vec3 Position;
    Vec2 Uv;
  };
  static Shape Upload(const std::vector<Vertex>& vertices);
  static Shape MakeDome();
  static Shape MakeSide();
  void PaintSide(int side, const Theme& theme, const Texture* sky, SceneDrawer& scene);
  void DrawShape(const Shape& shape, std::uint32_t picture, Vec3 right, Vec3 forward);

  Shaders& shaders_;
  Shape dome_, side_;
  std::array<std::uint32_t, 4> pictures_{};
};

}  // namespace engine
