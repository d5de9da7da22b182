#pragma once
#include <string>
#include <vector>

#include "engine/math/vector.h"
#include "engine/rendering/picture.h"
#include "engine/rendering/shader_values.h"
#include "engine/rendering/triangle_list.h"

namespace engine {

// Draws the frame: every enabled Camera and every list handed over for the screen, in rising order. World cameras have the
// order -1000, canvases take theirs from 0 on; a camera with an order between two canvases puts a 3-D body between them.
// Without a screen all of it can be called and nothing is drawn.
class Renderer {
 public:
  Renderer();
  ~Renderer();

  // Pixels of the picture: the window's, or what was set for running without one (1080 × 1920 at first).
  int Width() const { return width_; }
  int Height() const { return height_; }
  void SetSize(int width, int height);

  // Lists live until the frame is drawn; hand them over anew in each frame, from OnLateUpdate or the interface's layout.
  // Positions measure from the lower left corner, y up; `area` is the upper right corner in the same units.
  void DrawOnScreen(const TriangleList& list, Vec2 area, int order);
  void DrawInWorld(const TriangleList& list, const Mat4& toWorld = Mat4(1), int layer = 0);

  ShaderValues Globals;  // read by all shaders

  void DrawFrame();             // the frame's moment
  Picture TakePicture() const;  // what the last frame drew; empty without a screen

  struct Figures {
    int Calls = 0, Triangles = 0;
  };
  const Figures& LastFrame() const { return figures_; }

 private:
  struct ScreenList {
    const TriangleList* List;
    Vec2 Area;
    int Order;
  };
  struct WorldList {
    const TriangleList* List;
    Mat4 ToWorld;
    int Layer;
  };
  int width_ = 1080, height_ = 1920;
  std::vector<ScreenList> onScreen_;
  std::vector<WorldList> inWorld_;
  Figures figures_;
};
inline constinit Renderer* renderer = nullptr;

}  // namespace engine
