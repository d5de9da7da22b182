#pragma once
#include "engine/objects/component.h"
#include "engine/ui/pointer.h"
#include "game/names.h"

namespace Vantor::UI {

// Shrinks a button a little while it is pressed.
class ButtonScaleBehaviour final : public Component, public IPointerDownHandler, public IPointerUpHandler {
 public:
  static void Describe(TypeBuilder<ButtonScaleBehaviour>& type);
  void OnCreate() override;
  void OnEnable() override { OnPointerUp({}); }
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;

 private:
  static constexpr float PressedScale = 0.95f;
  bool ScaleOnPress_ = true;
  Ref<SceneObject> TargetTransform_;  // the object that shrinks; null: this component's own
  Vec3 defaultScale_{1};
};

}  // namespace Vantor::UI
