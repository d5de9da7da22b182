#pragma once
#include "engine/data/event.h"
#include "engine/ui/image.h"
#include "engine/ui/selectable.h"

namespace engine {

// A switch. It shows its state by a sliding knob, by another sprite, by a mark, or by several of these.
class Toggle final : public Selectable, public IPointerClickHandler {
 public:
  static void Describe(TypeBuilder<Toggle>& type);

  bool IsOn() const { return isOn_; }
  void SetOn(bool on);  // calls Changed if the state is another one
  void SetWithoutEvent(bool on);
  Event<bool> Changed;

  void OnPointerClick(const PointerEvent&) override;
  void OnEnable() override { Show(); }

 private:
  void Show();
  Routine Slide(Ref<RectTransform> knob);

  bool isOn_ = false;
  Ref<Image> face_;  // shows one of the two sprites
  Ref<Sprite> onSprite_, offSprite_;
  Ref<RectTransform> knob_;  // anchored at the left while off, at the right while on
  Ref<SceneObject> mark_;  // active while on
  RoutineHandle sliding_;
};

}  // namespace engine
