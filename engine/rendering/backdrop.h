#pragma once
#include <array>
#include <cstdint>
#include <memory>

#include "engine/rendering/fine_target.h"
#include "engine/rendering/scene_drawer.h"
#include "engine/rendering/theme.h"

namespace engine {

// The sky with the far world painted into it: one picture for each side, made when the theme changes. A frame pays for
// one or two quads.
class Backdrop {
 public:
  explicit Backdrop(Shaders& shaders);
  ~Backdrop();

  // Paints the sides that are about to be seen; when they are there, a strip of the others in each frame.
  void Prepare(const Theme& theme, SceneDrawer& scene, const View& view);
  void Forget();  // the world looks different now
  void Draw(const View& view, Colour tint);  // behind all that was drawn before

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
  static bool Sees(const View& view, int side);
  void PaintStrip(int side, int strip, const Theme& theme, SceneDrawer& scene);
  void DrawShape(const Shape& shape, const Texture& picture, Vec3 right, Vec3 forward, Colour tint = {});

  Shaders& shaders_;
  Shape dome_, side_;
  std::array<std::unique_ptr<Texture>, 4> pictures_;
  std::array<int, 4> painted_{};  // strips of each
  std::unique_ptr<Texture> sky_;  // both only while there are sides to paint
  std::unique_ptr<FineTarget> strip_;
};

}  // namespace engine
