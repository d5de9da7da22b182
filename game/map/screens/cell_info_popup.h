#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/map/screens/cell_facts.h"
#include "game/ui/framework/ui_view.h"
#include "services/backend/store_system.h"

namespace Vantor::UI {

// The popup about one cell of the map, with its objective and reward.
class CellInfoPopup final : public UIView {
 public:
  static void Describe(TypeBuilder<CellInfoPopup>& type);

  // Called before the popup is shown.
  void Initialize(const ExplorationScoutMode::GameBoard& board, const ExplorationScoutMode::GameBoardSelection& place,
                  const services::Ware* reward);
  void StandAtTop();  // moves the popup from the lower end of the screen to the upper one

  Event<> CloseButtonClicked, ExploreButtonClicked;

  void OnCreate() override;
  void PressClose();

 private:
  void OnBackPressed() override { PressClose(); }

  ExplorationScoutMode::CellFacts Facts_;
  Ref<engine::Button> CloseButton_, ExploreButton_;
  Ref<Image> BackgroundImage_;
  Ref<SceneObject> OnlyFromHere_;  // hint that runs from the hub do not count for cells
  Ref<UI_Tooltip> Tooltip_;
};

}  // namespace Vantor::UI
