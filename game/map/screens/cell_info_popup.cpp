#include "game/map/screens/cell_info_popup.h"

namespace Vantor::UI {

void CellInfoPopup::Describe(TypeBuilder<CellInfoPopup>& type) {
  type.Base<UIView>()
      .Field("Facts", &CellInfoPopup::Facts_)
      .Field("CloseButton", &CellInfoPopup::CloseButton_)
      .Field("ExploreButton", &CellInfoPopup::ExploreButton_)
      .Field("BackgroundImage", &CellInfoPopup::BackgroundImage_);
}

void CellInfoPopup::OnCreate() {
  UIView::OnCreate();
  CloseButton_->Clicked.Add(this, &CellInfoPopup::PressClose);
  ExploreButton_->Clicked.Add(this, [this] { ExploreButtonClicked(); });
}

void CellInfoPopup::PressClose() {
  CloseButtonClicked();
  Close();
}

void CellInfoPopup::Initialize(const ExplorationScoutMode::GameBoardCell& cell,
                               const services::AvailableRewards* gift) {
  BackgroundImage_->SetColour(cell.CellColor);
  Facts_.Show(cell, gift);
  ExploreButton_->Owner().SetActive(cell.CanBePlayed());
}

}  // namespace Vantor::UI
