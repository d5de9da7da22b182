#pragma once
#include <array>
#include <cstdint>
#include <future>
#include <initializer_list>
#include <memory>
#include <vector>

#include "engine/rendering/fine_target.h"
#include "engine/rendering/scene_drawer.h"
#include "engine/rendering/theme.h"

namespace engine {

// The sky of one theme with the far world painted into it: one picture for each side. Its alpha is 1 where the far
// world stands, and 0 in the open sky.
struct Panorama {
  struct Side {
    std::unique_ptr<Texture> Picture;
    int Strips = 0;  // that are painted
  };
  Panorama(const engine::Theme& theme, int width, bool farWorld = true)
      : Theme(&theme), FarWorld(farWorld ? theme.FarWorld : nullptr), Width(width) {}
  int Height() const { return Width * 17 / 32; }

  Ref<const engine::Theme> Theme;
  Ref<Mesh> FarWorld;  // null for the open sky alone
  int Width;  // of each side's picture, in pixels
  std::array<Side, 4> Sides;

  std::future<Picture> Reading;  // of the plain sky, beside the game
  int Patience = 10;  // frames until the game waits for it: equal runs show equal pictures
  Picture Read;  // until the chip has all of it
  std::unique_ptr<Texture> Sky;  // the plain one, only while there are sides to paint
  int Rows = 0;  // of it that the chip has
};

// Draws the panorama behind the world. A frame pays for one or two of its sides.
class Backdrop {
 public:
  explicit Backdrop(Shaders& shaders);
  ~Backdrop();

  // Paints the sides that are about to be seen at once; when they are there, a strip of the others in each frame.
  void Prepare(const Theme& theme, SceneDrawer& scene, const View& view);
  // Paints another theme's, a strip in each frame; true when all of it is there.
  bool PrepareNext(const Theme& theme, SceneDrawer& scene);
  // Paints the sky that is seen without its far world, for which others can fade out; true when all of it is there.
  bool PrepareOpen(SceneDrawer& scene);
  void ForgetOpen() { open_ = nullptr; }
  void ForgetNext(const Theme* unless);  // what was painted ahead takes 23 MB
  // Behind all that was drawn before: so much of the far world, and so much of the next one.
  void Draw(const View& view, Colour tint, float farWorld, float next);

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
  static Shape MakeWall(std::initializer_list<float> heights);
  static bool Sees(const View& view, int side);
  bool ReadSky(Panorama& panorama, int rows);  // so many more; true when all are there
  void PaintStrip(Panorama& panorama, int side, SceneDrawer& scene);
  bool PaintMore(Panorama& panorama, SceneDrawer& scene);  // false when nothing is left
  // Covers so much of what is there. `next`: as in Draw.
  void DrawSide(const Panorama& panorama, int side, Colour tint, float next, float share);
  void SetValues(int side, Colour tint, float next, float share);
  // From that corner on; -1: to its end.
  void DrawShape(const Shape& shape, const Texture& picture, int first = 0, int count = -1);

  Shaders& shaders_;
  Shape dome_, side_;
  Vec3 ahead_{0, 0, 1};  // where the camera looks, in the pictures
  std::unique_ptr<Panorama> shown_, next_, open_;
  std::unique_ptr<Texture> clouds_;  // how much there is of them, all around; the same in every land
  std::unique_ptr<FineTarget> strip_;  // only while there are sides to paint
};

}  // namespace engine
