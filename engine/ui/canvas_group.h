#pragma once
#include "engine/objects/component.h"

namespace engine {

// Fades, disables or makes untouchable everything below its object at once.
class CanvasGroup final : public Component {
 public:
  static void Describe(TypeBuilder<CanvasGroup>& type);

  float Alpha() const { return alpha_; }
  void SetAlpha(float alpha) { alpha_ = alpha; }  // 0 to 1; multiplied by that of the groups above
  bool Interactable() const { return interactable_; }
  // False: nothing below can be pressed, though it looks the same.
  void SetInteractable(bool on) { interactable_ = on; }
  bool BlocksTouches() const { return blocksTouches_; }
  void SetBlocksTouches(bool on) { blocksTouches_ = on; }  // false: touches reach the elements behind it

 private:
  float alpha_ = 1;
  bool interactable_ = true, blocksTouches_ = true;
};

}  // namespace engine
