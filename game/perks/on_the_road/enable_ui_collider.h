#pragma once
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// What perks the next stretch of road offers.
class UIPreviewPerkChoice final : public UIView {
 public:
  static void Describe(TypeBuilder<UIPreviewPerkChoice>& type) { type.Base<UIView>(); }
};

// A volume on the road that shows it for a moment to whoever runs through.
class EnableUICollider final : public Component {
 public:
  void OnTriggerEnter(Collider& other) override;

 private:
  Routine ShowForAMoment();
  RoutineHandle showing_;
};

}  // namespace Vantor::UI
