#pragma once
#include <cstdint>

#include "engine/math/rect.h"
#include "engine/objects/component.h"

namespace engine {

class Camera;

// Shows the 3-D bodies below its object between the canvas parts under and over it. Their units are canvas units: a
// body of 1.7 m needs a scale of some hundreds. Bodies cannot fade: they appear and vanish when the canvas around them
// is half faded.
class BodyView final : public Component {
 public:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  friend class CanvasTree;
  void HideFromWorld();  // else the cameras of the world see giants, also while the canvas is faded out
  void Show(const Rect& place, Vec2 screen, int order, float alpha);  // `place` and `screen` in pixels
  Ref<Camera> camera_;
  // Each view has a depth of its own, or it would show the bodies of the others. One bit for each depth in use.
  inline static constinit std::uint64_t takenDepths = 0;
  int depth_ = 0;
};

}  // namespace engine
