#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::UI {

// The lock before the region's goal. A touch tells how many landmarks are done.
class GrandVorholdLockedWidget final : public Component {
 public:
  static void Describe(TypeBuilder<GrandVorholdLockedWidget>& type);
  void Initialize(int landmarksFound, int totalLandmarks);
  void ShowLockPopup();

  Event<> LockButtonClicked;

  void OnCreate() override;

 private:
  Ref<Button> LockButton_;
  Ref<CanvasGroup> LockPopup_;
  Ref<Label> LandmarkText_;
  Sequence lockPopupSequence_;
};

}  // namespace Vantor::UI
