/*
 * Shows the chosen cell, the landmark count and the region of the older map, and turns taps and
 * button presses into selections and runs. SetGameBoardToWatch has to come first, because it
 * stores the board that ShowCell and PlayRunner read. A tap goes from OnPointerClick to the
 * touched cell view, whose click comes back through the board view's CellClicked and ends in
 * ShowCell. A play button goes through PlayRunner to PlayButtonSelected, whose listener starts the
 * run.
 */
#include "samples/older/map/exploration_map_hud.h"

#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"
#include "engine/text/format.h"

namespace Vantor::UI {

using ExplorationMode::GameBoardCellView, ExplorationScoutMode::GameBoardCell;

void ExplorationMapHUD::Describe(TypeBuilder<ExplorationMapHUD>& type) {
  type.Base<Menu>()
      .Field("Board", &ExplorationMapHUD::Board_)
      .Field("PlayButton", &ExplorationMapHUD::PlayButton_)
      .Field("CellProgressText", &ExplorationMapHUD::CellProgressText_)
      .Field("LandmarkText", &ExplorationMapHUD::LandmarkText_)
      .Field("RegionText", &ExplorationMapHUD::RegionText_)
      .Field("CellProgressSlider", &ExplorationMapHUD::CellProgressSlider_)
      .Field("LandmarkProgressView", &ExplorationMapHUD::LandmarkProgressView_)
      .Field("TestTrackSceneTargetName", &ExplorationMapHUD::TestTrackSceneTargetName_)
      .Field("Iter3ProcGenSceneTargetName", &ExplorationMapHUD::Iter3ProcGenSceneTargetName_)
      .Field("ArtVerticalSliceSceneTargetName", &ExplorationMapHUD::ArtVerticalSliceSceneTargetName_)
      .Field("ArtSliceChunkSceneTargetName", &ExplorationMapHUD::ArtSliceChunkSceneTargetName_)
      .Field("LoadTestSceneButton", &ExplorationMapHUD::LoadTestSceneButton_)
      .Field("LoadIter3ProcGenSceneButton", &ExplorationMapHUD::LoadIter3ProcGenSceneButton_)
      .Field("LoadArtVerticalSliceButton", &ExplorationMapHUD::LoadArtVerticalSliceButton_)
      .Field("LoadArtSliceChunkButton", &ExplorationMapHUD::LoadArtSliceChunkButton_)
      .Field("GrandVorholdUnlockNotification", &ExplorationMapHUD::GrandVorholdUnlockNotification_)
      .Operation("PlayRunner", &ExplorationMapHUD::PlayRunner);
}

void ExplorationMapHUD::OnCreate() {
  const auto loads = [this](Button& button, const std::string& scene) {
    // The inner lambda refers to the member string itself, not to a copy or to the parameter, so
    // the scene name is read when the button is clicked.
    button.Clicked.Add(this, [this, &scene] { PlayRunner(scene); });
  };
  loads(*LoadTestSceneButton_, TestTrackSceneTargetName_);
  loads(*LoadIter3ProcGenSceneButton_, Iter3ProcGenSceneTargetName_);
  loads(*LoadArtVerticalSliceButton_, ArtVerticalSliceSceneTargetName_);
  loads(*LoadArtSliceChunkButton_, ArtSliceChunkSceneTargetName_);
}

void ExplorationMapHUD::PlayRunner(std::string sceneName) {
  // Until a board is being watched there is nothing to run on, and clicks are dropped.
  if (gameBoard_) PlayButtonSelected(sceneName);
}

void ExplorationMapHUD::SetGameBoardToWatch(GameBoard& gameBoard) {
  gameBoard_ = &gameBoard;
  const int found = gameBoard.LandmarksExploredCount(), count = gameBoard.LandmarkCount();
  // Initialize creates the widgets and marks them all as not found, so the number found must be
  // set after it.
  LandmarkProgressView_->Initialize(count);
  LandmarkProgressView_->SetLandmarksFound(found);
  LandmarkText_->SetText(Format("Landmarks Found ({0} / {1})", found, count));
  // RegionIndex counts from zero: the first region, index 0, is shown as "Region: 1".
  RegionText_->SetText(Format("Region: {0}", gameBoard.RegionIndex + 1));
  Board_->CellClicked.Add(this, [this](const auto&) { ShowCell(); });  // after the controller has selected the cell
  ShowCell();
}

void ExplorationMapHUD::ShowCell() {
  const GameBoardCell& cell = gameBoard_->GetCellForSelection(gameBoard_->Selection);
  // Only the first objective is shown, and the cell must have at least one.
  const auto& wanted = cell.CompletionCriteria.Objectives().front();
  // The cast cuts off the fraction, so 149.9 counted metres read as 149m and a goal never looks
  // reached too early.
  CellProgressText_->SetText(
      cell.IsCellLocked
          ? "Find all Landmarks to unlock the Grand Vorhold."
          : Format("{0}\n{1}m / {2}m", wanted.CompleteInOneRun ? "Best Attempt:" : "Cell Progress:",
                   static_cast<int>(cell.CompletionCriteria.Counted(wanted, cell.Progress)), wanted.NeededPoints));
  // The parent is switched off, so that whatever surrounds the bar disappears with it on a locked
  // cell.
  CellProgressSlider_->Owner().Parent()->SetActive(!cell.IsCellLocked);
  CellProgressSlider_->SetFillAmount(cell.CompletionCriteria.GetCompletionPercentage(cell.Progress));
  PlayButton_->SetInteractable(!cell.IsCellLocked);
}

void ExplorationMapHUD::OnPointerClick(const PointerEvent& event) {
  const Camera* const eye = Camera::Main();
  const Vec2 picture(renderer->Width(), renderer->Height());
  // Dividing by the picture's size turns the position into fractions: (960, 540) in a picture of
  // 1920 by 1080 becomes (0.5, 0.5). Without a main camera there is no ray, and the tap touches
  // nothing.
  GameBoardCellView* const cell = eye ? Board_->FindTouched(eye->View().RayThrough(event.Position / picture)) : nullptr;
  if (cell) cell->OnPointerClick();
}

void ExplorationMapHUD::ShowGrandVorholdNotification() {
  // The steps run one after another: 0.1 to appear, 0.5 for the punch, 0.5 of waiting and 0.5 to
  // fade, 1.6 seconds in all.
  StartSequence(this)
      .Append(FadeTo(*GrandVorholdUnlockNotification_, 1, 0.1f))
      .Append(PunchScale(GrandVorholdUnlockNotification_->Owner(), Vec3(1.1f), 0.5f, 0))
      .AppendInterval(0.5f)
      .Append(FadeTo(*GrandVorholdUnlockNotification_, 0, 0.5f));
}

}  // namespace Vantor::UI
