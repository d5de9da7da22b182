#pragma once
#include "engine/math/bounds.h"
#include "engine/math/colour.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// Draws lines in the world that show developers what an object senses and where it goes. Lines vanish after
// `durationSeconds` of game time, or with all others of their category. While it is off, calls cost nothing.
class DebugDrawer {
 public:
  static void Toggle(bool isEnabled);
  static bool IsOn() { return isOn_; }

  static void DrawLine(Vec3 start, Vec3 end, Colour color, float durationSeconds, int category = 0);
  static void DrawCross(Vec3 point, Colour color, float durationSeconds, float size, int category = 0);
  static void DrawBox(const Bounds& boundsWorldspace, Colour color, float durationSeconds, int category = 0);
  static void DrawDiagonals(const Bounds& boundsWorldspace, Colour color, float durationSeconds, int category = 0);
  static void ClearAll(int category);

 private:
  inline static constinit bool isOn_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
