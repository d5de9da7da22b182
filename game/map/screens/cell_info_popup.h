#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/map/screens/cell_facts.h"
#include "game/ui/framework/ui_view.h"
#include "services/backend/store_system.h"

namespace Vantor::UI {

// Tells of one cell of the map: what it asks for, and what it brings.
class CellInfoPopup final : public UIView {
 public:
  static void Describe(TypeBuilder<CellInfoPopup>& type);

  // Before it is seen.
  void Initialize(const ExplorationScoutMode::GameBoard& board, const ExplorationScoutMode::GameBoardSelection& place,
                  const services::Ware* gift);
  void StandAtTop();  // else at the bottom

  Event<> CloseButtonClicked, ExploreButtonClicked;

  void OnCreate() override;
  void PressClose();

 private:
  void OnBackPressed() override { PressClose(); }

  ExplorationScoutMode::CellFacts Facts_;
  Ref<engine::Button> CloseButton_, ExploreButton_;
  Ref<Image> BackgroundImage_;
  Ref<UI_Tooltip> Tooltip_;
};

}  // namespace Vantor::UI
