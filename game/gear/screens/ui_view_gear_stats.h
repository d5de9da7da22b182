#pragma once
#include "engine/objects/scene_object.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Tells what each piece of gear on the current runner does.
class UIViewGearStats final : public UIView {
 public:
  static void Describe(TypeBuilder<UIViewGearStats>& type);

 private:
  void HandleShowStarted() override;

  Ref<SceneObject> Gear_, GearTemplate_;  // the template has a LargeGearInfoPanel
};

}  // namespace Vantor::UI
