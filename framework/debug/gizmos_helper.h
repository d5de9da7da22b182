#pragma once
#include "framework/debug/debug_visualizer.h"

namespace Ostrel::Nembra::Utilities {

// Draws for developers in this frame only. Use a DebugVisualizer::Context for shapes that stay.
struct GizmosHelper {
  // `arrowheadAngle` is in degrees.
  static void DrawArrow(Vec3 position, Vec3 arrowVector, float sphereSize, float arrowheadLength,
                        float arrowheadAngle) {
    DebugVisualizer::ThisFrame().Arrow(position, arrowVector, sphereSize, arrowheadLength, arrowheadAngle);
  }

  // Sets the colour or the transform of all that is drawn until the end of the block:
  //   const GizmosHelper::DrawScope scope(Colour{1, 0, 0, 1});
  class DrawScope {
   public:
    explicit DrawScope(Colour color) { brush_.Color = color; }
    explicit DrawScope(const Mat4& toWorld) { brush_.ToWorld = toWorld; }
    ~DrawScope() {
      brush_.Color = color_;
      brush_.ToWorld = toWorld_;
    }
    DrawScope(const DrawScope&) = delete;
    DrawScope& operator=(const DrawScope&) = delete;

   private:
    DebugVisualizer::Brush& brush_ = DebugVisualizer::ThisFrame();
    const Colour color_ = brush_.Color;
    const Mat4 toWorld_ = brush_.ToWorld;
  };
};

}  // namespace Ostrel::Nembra::Utilities
