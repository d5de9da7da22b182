#pragma once
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Previews the perks that the next stretch of road offers, for two seconds. The road may be gone before. Hidden in a
// pause, as it would lie over the menu.
class UIPreviewPerkChoice final : public UIView {
 public:
  static void Describe(TypeBuilder<UIPreviewPerkChoice>& type) { type.Base<UIView>(); }
  void OnUpdate() override;

 protected:
  void HandleShowCompleted() override;
  bool GetsKeysFirst() const override { return false; }  // keys are for the run and for what opens over it

 private:
  Routine CloseSoon();
};

// A trigger volume on the road that shows the preview when the runner enters.
class EnableUICollider final : public Component {
 public:
  void OnTriggerEnter(Collider& other) override;
};

}  // namespace Vantor::UI
