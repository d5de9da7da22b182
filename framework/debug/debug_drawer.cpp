/*
 * Turns crosses, boxes and diagonals into single lines and passes them to the shared
 * DebugVisualizer while the switch is on. The shapes all go through DrawLine, which tests the
 * switch.
 */
#include "framework/debug/debug_drawer.h"

#include "framework/debug/debug_visualizer.h"

namespace Ostrel::Nembra::RunnerMode {

void DebugDrawer::Toggle(bool isEnabled) {
  // Only the change from on to off clears, and it clears every category. Switching off twice does
  // not call Instance(), which could create the visualizer.
  if (isOn_ && !isEnabled) DebugVisualizer::Instance().ClearLines();
  isOn_ = isEnabled;
}

void DebugDrawer::DrawLine(Vec3 start, Vec3 end, Colour color, float durationSeconds, int category) {
  if (isOn_) DebugVisualizer::Instance().DrawLine(start, end, color, durationSeconds, category);
}

void DebugDrawer::DrawCross(Vec3 point, Colour color, float durationSeconds, float size, int category) {
  for (const Vec3 axis : {Right, Up, Forward}) {
    // `size` is the full length of a stroke: 2 reaches 1 to each side of the point.
    const Vec3 arm = axis * (size / 2);
    DrawLine(point - arm, point + arm, color, durationSeconds, category);
  }
}

// Bit 0 of `corner` selects the upper end along x, bit 1 along y, bit 2 along z.
static Vec3 CornerOf(const Bounds& box, int corner) {
  const Vec3 min = box.Min(), max = box.Max();
  return {corner & 1 ? max.x : min.x, corner & 2 ? max.y : min.y, corner & 4 ? max.z : min.z};
}

void DebugDrawer::DrawBox(const Bounds& boundsWorldspace, Colour color, float durationSeconds, int category) {
  for (int corner = 0; corner < 8; ++corner) {
    for (const int axis : {1, 2, 4}) {
      // Starting only at the lower end of each axis draws the 12 edges once. Corner 5 has x and z
      // set, so it gives just 5 to 7.
      if (corner & axis) continue;
      DrawLine(CornerOf(boundsWorldspace, corner), CornerOf(boundsWorldspace, corner | axis), color, durationSeconds,
               category);
    }
  }
}

void DebugDrawer::DrawDiagonals(const Bounds& boundsWorldspace, Colour color, float durationSeconds, int category) {
  for (int corner = 0; corner < 4; ++corner) {
    // 7 - corner flips all three bits, so 1 pairs with 6. Corners 4 to 7 would repeat the same
    // four diagonals.
    DrawLine(CornerOf(boundsWorldspace, corner), CornerOf(boundsWorldspace, 7 - corner), color, durationSeconds,
             category);
  }
}

void DebugDrawer::ClearAll(int category) {
  if (isOn_) DebugVisualizer::Instance().ClearLines(category);
}

}  // namespace Ostrel::Nembra::RunnerMode
