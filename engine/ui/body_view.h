#pragma once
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

 private:
  friend class CanvasTree;
  void Show(const Rect& place, Vec2 screen, int order, float alpha);  // pixels
  Ref<Camera> camera_;
};

}  // namespace engine
