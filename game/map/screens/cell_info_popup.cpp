/*
 * Fills the popup with the facts about one place and turns its buttons into two events, so that
 * the screen which loads it decides what exploring leads to.
 */
#include "game/map/screens/cell_info_popup.h"

#include "framework/objects/part_of.h"

namespace Vantor::UI {

void CellInfoPopup::Describe(TypeBuilder<CellInfoPopup>& type) {
  type.Base<UIView>()
      .Field("Facts", &CellInfoPopup::Facts_)
      .Field("CloseButton", &CellInfoPopup::CloseButton_)
      .Field("ExploreButton", &CellInfoPopup::ExploreButton_)
      .Field("Tooltip", &CellInfoPopup::Tooltip_)
      .Field("BackgroundImage", &CellInfoPopup::BackgroundImage_)
      .Field("OnlyFromHere", &CellInfoPopup::OnlyFromHere_)
      .Operation("PressClose", &CellInfoPopup::PressClose);
}

void CellInfoPopup::OnCreate() {
  UIView::OnCreate();
  CloseButton_->Clicked.Add(this, &CellInfoPopup::PressClose);
  ExploreButton_->Clicked.Add(this, [this] { ExploreButtonClicked(); });
  Facts_.Reward->OnElementClicked.Add(
      this, [this](const std::string& reward, SceneObject& shown) { Rewards::Explain(reward, shown, *Tooltip_); });
}

void CellInfoPopup::PressClose() {
  // The listeners are told first, while the popup is still open; the close button and the back
  // press both come through here.
  CloseButtonClicked();
  Close();
}

void CellInfoPopup::StandAtTop() {
  auto& card = PartOf<engine::RectTransform>(*BackgroundImage_->Owner().Parent());
  card.SetAnchors(engine::Anchors::Top);
  constexpr float Keystone = 64;  // canvas units that the keystone protrudes above the card
  // The offset now runs down from the upper edge, so its sign flips: 40 becomes -40 - 64 = -104.
  // Another call would turn that back into 40, hence one call per popup.
  card.SetAnchoredPosition({0, -card.AnchoredPosition().y - Keystone});
}

void CellInfoPopup::Initialize(const ExplorationScoutMode::GameBoard& board,
                               const ExplorationScoutMode::GameBoardSelection& place, const services::Ware* reward) {
  const ExplorationScoutMode::GameBoardCell& cell = board.GetCellForSelection(place);
  BackgroundImage_->SetColour(cell.CellColor);
  Facts_.Show(board, place, reward ? &reward->Reward : nullptr);
  // A cell that cannot be played still shows its facts, only without this button.
  ExploreButton_->Owner().SetActive(cell.CanBePlayed());
  OnlyFromHere_->SetActive(!cell.IsCompleted());
}

}  // namespace Vantor::UI
