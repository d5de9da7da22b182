#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::ExplorationScoutMode {
struct ExplorationScoutRunnerResults;
}

namespace Vantor::UI {

// Shows on the map what the last run has achieved.
class EndOfRunPopup final : public UIView {
 public:
  static void Describe(TypeBuilder<EndOfRunPopup>& type);
  // Called before the popup is visible.
  void Initialize(const ExplorationScoutMode::ExplorationScoutRunnerResults& run, Colour region);

  Event<> CloseButtonClicked;  // the popup does not close itself: the listener does

 private:
  void PressClose() { CloseButtonClicked(); }
  void OnBackPressed() override { PressClose(); }

  Ref<Label> ScoreText_, DistanceText_;
  Ref<Image> TitleBackground_;
};

}  // namespace Vantor::UI
