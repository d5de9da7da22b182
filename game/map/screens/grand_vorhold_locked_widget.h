#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::UI {

// The lock in front of the region's goal. A press tells for a moment how many landmarks are complete.
class GrandVorholdLockedWidget final : public Component {
 public:
  static void Describe(TypeBuilder<GrandVorholdLockedWidget>& type);
  void Initialize(int landmarksFound, int totalLandmarks);
  void ShowLockPopup();
  void ResetLockPopup() { LockPopup_->SetAlpha(0); }

  Event<> LockButtonClicked;

  void OnCreate() override;

 private:
  Ref<Button> LockButton_;
  Ref<CanvasGroup> LockPopup_;
  Ref<Label> LandmarkText_;
  Sequence popup_;
};

}  // namespace Vantor::UI
