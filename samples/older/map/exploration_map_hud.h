#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer.h"
#include "framework/menus/menu.h"
#include "samples/older/map/game_board_view.h"
#include "samples/older/map/landmark_progress_view.h"

namespace Vantor::UI {

// The screen over the older map: what the chosen cell asks for, how many landmarks are found, and where to run.
class ExplorationMapHUD final : public Menu, public IPointerClickHandler {
 public:
  using GameBoard = ExplorationScoutMode::GameBoard;
  static void Describe(TypeBuilder<ExplorationMapHUD>& type);

  void SetGameBoardToWatch(GameBoard& gameBoard);
  void ShowGrandVorholdNotification();
  void PlayRunner(std::string sceneName);  // called by buttons, with their scene
  Event<const std::string&> PlayButtonSelected;

  void OnCreate() override;
  void OnPointerClick(const PointerEvent& event) override;  // chooses the touched cell

 private:
  void ShowCell();

  Ref<ExplorationMode::GameBoardView> Board_;
  Ref<Button> PlayButton_;
  Ref<Label> CellProgressText_, LandmarkText_, RegionText_;
  Ref<Image> CellProgressSlider_;
  Ref<LandmarkProgressView> LandmarkProgressView_;
  Ref<CanvasGroup> GrandVorholdUnlockNotification_;
  // Scenes for developers, and the buttons that load them.
  std::string TestTrackSceneTargetName_, Iter3ProcGenSceneTargetName_;
  std::string ArtVerticalSliceSceneTargetName_, ArtSliceChunkSceneTargetName_;
  Ref<Button> LoadTestSceneButton_, LoadIter3ProcGenSceneButton_, LoadArtVerticalSliceButton_, LoadArtSliceChunkButton_;
  GameBoard* gameBoard_ = nullptr;  // owned by ExplorationModeGameLifetime
};

}  // namespace Vantor::UI
