#pragma once
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Previews the perks that the next stretch of road offers. Hidden in a pause, as it would lie over the menu.
class UIPreviewPerkChoice final : public UIView {
 public:
  static void Describe(TypeBuilder<UIPreviewPerkChoice>& type) { type.Base<UIView>(); }
  void OnUpdate() override;

 private:
  bool GetsKeysFirst() const override { return false; }  // it has no buttons, but the pause menu does
};

// A trigger volume on the road that shows the preview for two seconds when the runner enters.
class EnableUICollider final : public Component {
 public:
  void OnTriggerEnter(Collider& other) override;

 private:
  Routine ShowForAMoment();
  RoutineHandle showing_;
};

}  // namespace Vantor::UI
