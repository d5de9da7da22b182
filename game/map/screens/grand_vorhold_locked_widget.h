#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::UI {

// The lock in front of the region's goal, with the number of completed landmarks.
class GrandVorholdLockedWidget final : public Component {
 public:
  static void Describe(TypeBuilder<GrandVorholdLockedWidget>& type);
  void Initialize(int landmarksFound, int totalLandmarks);

  Event<> LockButtonClicked;

  void OnCreate() override;

 private:
  Ref<Button> LockButton_;
  Ref<Label> LandmarkText_;
};

}  // namespace Vantor::UI
