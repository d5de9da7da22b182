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
    int PaintedStrips = 0;
  };
  Panorama(const engine::Theme& theme, int width, bool farWorld = true)
      : Theme(&theme), FarWorld(farWorld ? theme.FarWorld : nullptr), Width(width) {}
  int Height() const { return Width * 17 / 32; }

  Ref<const engine::Theme> Theme;
  Ref<Mesh> FarWorld;  // null for the open sky alone
  int Width;  // width of each side's picture in pixels
  std::array<Side, 4> Sides;

  std::future<Picture> Reading;  // loads the plain sky on another thread
  int Patience = 10;  // frames until the game waits for Reading, so that equal runs show equal pictures
  Picture Read;  // the plain sky, until the graphics chip has all of it
  std::unique_ptr<Texture> Sky;  // the plain sky on the graphics chip, only while there are sides to paint
  int RowsOnChip = 0;  // rows of the plain sky that the graphics chip has
};

// Draws the panorama behind the world. Only one or two of its sides are drawn in a frame.
class Backdrop {
 public:
  explicit Backdrop(Shaders& shaders);
  ~Backdrop();

  // Paints the sides that are about to be seen at once; when they are there, a strip of the others in each frame.
  void Prepare(const Theme& theme, SceneDrawer& scene, const View& view);
  // Paints the panorama of another theme, a strip in each frame; true when it is complete.
  bool PrepareNext(const Theme& theme, SceneDrawer& scene);
  // Paints the sky in view once more without its far world, which can then fade out; true when it is complete.
  bool PrepareOpen(SceneDrawer& scene);
  void ForgetOpen() { open_ = nullptr; }
  void ForgetNext(const Theme* unless);  // frees the next panorama, which takes 23 MB, unless it has this theme
  // Draws behind everything that was drawn before. `farWorld`: opacity of the far world. `next`: share of the next
  // panorama.
  void Draw(const View& view, Colour tint, float farWorld, float next);

  Renderer::DrawCounts Drawn;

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
  bool ReadSky(Panorama& panorama, int rows);  // gives the graphics chip up to `rows` more rows; true when it has all
  void PaintStrip(Panorama& panorama, int side, SceneDrawer& scene);
  bool PaintMore(Panorama& panorama, SceneDrawer& scene);  // paints one more strip; false when nothing is left
  // `share`: opacity over what is drawn already. `next`: as in Draw.
  void DrawSide(const Panorama& panorama, int side, Colour tint, float next, float share);
  void SetValues(int side, Colour tint, float next, float share);
  // Draws the global value `texture` over the sky and the far world, with that opacity. The global value `layer` has
  // the shares of the picture by which it is moved (x, y), its own opacity (z), and how much it takes the sky's colour
  // (w), which is the horizon's unless the global value `colour` replaces it.
  void DrawLayer(const View& view, Colour tint, ValueId texture, ValueId layer, ValueId colour, float opacity);
  // From the vertex `first` on; a `count` of -1 goes to the end.
  void DrawShape(const Shape& shape, const Texture& picture, int first = 0, int count = -1);

  Shaders& shaders_;
  Shape dome_, side_;
  Vec3 ahead_{0, 0, 1};  // direction of the camera, relative to the panorama
  std::unique_ptr<Panorama> shown_, next_, open_;
  std::unique_ptr<Texture> clouds_;  // density of the clouds, all around; the same in every theme
  std::unique_ptr<FineTarget> stripTarget_;  // null when all sides are painted
};

}  // namespace engine
