#pragma once
#include <cstdint>

#include "engine/math/rect.h"
#include "engine/objects/component.h"

namespace engine {

class Camera;

// Shows the 3-D bodies below its object between what lies under it on the canvas and what lies on top. Their units are
// canvas units: a body of 1.7 m needs a scale of some hundreds. Bodies cannot fade: they come and go while the canvas
// around them is half there.
class BodyView final : public Component {
 public:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  friend class CanvasTree;
  void Show(const Rect& place, Vec2 screen, int order, float alpha);  // pixels
  Ref<Camera> camera_;
  // Each has its own depth, or it would see the bodies of others.
  inline static constinit std::uint64_t takenDepths = 0;
  int depth_ = 0;
};

}  // namespace engine
