#include "samples/older/map/exploration_map_hud.h"

#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"
#include "engine/text/format.h"

namespace Vantor::UI {

using ExplorationScoutMode::GameBoardCell, ExplorationScoutMode::GameBoardCellView;

void ExplorationMapHUD::Describe(TypeBuilder<ExplorationMapHUD>& type) {
  type.Base<Menu>()
      .Field("Board", &ExplorationMapHUD::Board_)
      .Field("PlayButton", &ExplorationMapHUD::PlayButton_)
      .Field("CellProgressText", &ExplorationMapHUD::CellProgressText_)
      .Field("LandmarkText", &ExplorationMapHUD::LandmarkText_)
      .Field("RegionText", &ExplorationMapHUD::RegionText_)
      .Field("CellProgressSlider", &ExplorationMapHUD::CellProgressSlider_)
      .Field("LandmarkProgressArea", &ExplorationMapHUD::LandmarkProgressArea_)
      .Field("LandmarkWidgetTemplate", &ExplorationMapHUD::LandmarkWidgetTemplate_)
      .Field("GrandVorholdUnlockNotification", &ExplorationMapHUD::GrandVorholdUnlockNotification_)
      .Operation("PlayRunner", &ExplorationMapHUD::PlayRunner);
}

void ExplorationMapHUD::SetGameBoardToWatch(GameBoard& gameBoard) {
  gameBoard_ = &gameBoard;
  Board_->SetGameBoard(gameBoard);
  const int found = gameBoard.LandmarksExploredCount(), count = gameBoard.LandmarkCount();
  LandmarkProgressArea_->DestroyChildren();
  for (int i = 0; i < count; ++i)
    Instantiate(*LandmarkWidgetTemplate_, LandmarkProgressArea_.Get())
        .Find<Image>()
        ->SetColour(i < found ? Colour{1, 1, 1, 1} : Colour{1, 1, 1, 0.3f});
  LandmarkText_->SetText(Format("Landmarks Found ({0} / {1})", found, count));
  RegionText_->SetText(Format("Region: {0}", gameBoard.RegionIndex + 1));
  ShowCell();
}

void ExplorationMapHUD::ShowCell() {
  const GameBoardCell& cell = gameBoard_->GetCellForSelection(gameBoard_->Selection);
  const auto& wanted = cell.CompletionCriteria.Objectives().front();
  CellProgressText_->SetText(
      cell.IsCellLocked
          ? "Find all Landmarks to unlock the Grand Vorhold."
          : Format("{0}\n{1}m / {2}m", wanted.CompleteInOneRun ? "Best Attempt:" : "Cell Progress:",
                   static_cast<int>(cell.CompletionCriteria.Counted(wanted, cell.Progress)), wanted.NeededPoints));
  CellProgressSlider_->Owner().Parent()->SetActive(!cell.IsCellLocked);
  CellProgressSlider_->SetFillAmount(cell.CompletionCriteria.GetCompletionPercentage(cell.Progress));
  PlayButton_->SetInteractable(!cell.IsCellLocked);
}

void ExplorationMapHUD::OnPointerClick(const PointerEvent& event) {
  const Camera* const eye = Camera::Main();
  const Vec2 picture(renderer->Width(), renderer->Height());
  GameBoardCellView* const cell = eye ? Board_->FindTouched(eye->View().RayThrough(event.Position / picture)) : nullptr;
  if (!cell || Board_->IsBusy) return;
  cell->OnPointerClick();
  gameBoard_->Selection = cell->Place();
  Board_->SetSelection(cell->Place());
  ShowCell();
}

void ExplorationMapHUD::ShowGrandVorholdNotification() {
  StartSequence(this)
      .Append(FadeTo(*GrandVorholdUnlockNotification_, 1, 0.1f))
      .Append(PunchScale(GrandVorholdUnlockNotification_->Owner(), Vec3(0.1f), 0.5f, 0))
      .AppendInterval(0.5f)
      .Append(FadeTo(*GrandVorholdUnlockNotification_, 0, 0.5f));
}

}  // namespace Vantor::UI
