#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::ExplorationScoutMode {
struct ExplorationScoutRunnerResults;
}

namespace Vantor::UI {

// Over the map: what the last run has brought there.
class EndOfRunPopup final : public UIView {
 public:
  static void Describe(TypeBuilder<EndOfRunPopup>& type);
  void Initialize(const ExplorationScoutMode::ExplorationScoutRunnerResults& run, Colour region);  // before it is seen

  Event<> CloseButtonClicked;  // whoever opened it closes it

 private:
  void PressClose() { CloseButtonClicked(); }
  void OnBackPressed() override { PressClose(); }

  Ref<Label> ScoreText_, DistanceText_;
  Ref<Image> TitleBackground_;
};

}  // namespace Vantor::UI
