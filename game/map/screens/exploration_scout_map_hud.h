#pragma once
#include <array>
#include <optional>

#include "engine/ui/pointer.h"
#include "game/map/journey.h"
#include "game/map/screens/cell_facts.h"
#include "game/map/screens/game_board_view.h"
#include "game/map/screens/grand_vorhold_locked_widget.h"
#include "game/ui/framework/ui_view.h"
#include "services/backend/store_system.h"

namespace Vantor::UI {

// The map's screen. The board is an object in the world that is visible while the screen is. A tap on a cell shows its
// objective and lets the player run there.
class ExplorationScoutMapHUD final : public UIView, public IPointerClickHandler {
 public:
  static void Describe(TypeBuilder<ExplorationScoutMapHUD>& type);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnPointerClick(const PointerEvent& event) override;

  // Start a run on the selected cell. `configuration` replaces the cell's own; it may be null.
  void PlayRunner(const Ref<TrackSystemConfiguration>& configuration);
  void PlayExperimentalRunner(const Ref<TrackSystemConfiguration>& configuration);
  void HandlePlayClicked() { PlayRunner(nullptr); }
  void HandleExperimentalTrackClicked() { PlayExperimentalRunner(ExperimentalTrackConfiguration_); }
  void CloseOpenPopups();
  void ShowEndOfRun(const ExplorationScoutMode::ExplorationScoutRunnerResults& runResults, Colour regionColor);

  Event<const Ref<TrackSystemConfiguration>&> PlayButtonSelected, PlayExperimentalButtonSelected;
  Event<> EndOfRunPopupClosed;

 private:
  using GameBoardSelection = ExplorationScoutMode::GameBoardSelection;
  void HandleShowCompleted() override;

  void ShowBoard();
  void ShowNews();
  void EndNews();
  void ShowNext();
  void AddCellButtons();
  void PlaceOverBoard(const Camera& eye);
  void PressCell(ExplorationScoutMode::GameBoardCellView& cell);
  void HandleCellClicked(const GameBoardSelection& place);
  void ShowCellInfo(GameBoardSelection place);
  Task<> TakeReward(GameBoardSelection place);
  Task<> TakeRewardsAndGoOn();
  // Returns false if nothing was received; the player was told why.
  Task<bool> Take(std::vector<GameBoardSelection> places);
  Task<services::GrantedReward> Claim(std::vector<GameBoardSelection> places);
  const services::Ware* RewardAt(const GameBoardSelection& place) const;  // reward of this cell, or null
  // Reward of this cell, or else of the next landmark; may be null.
  const services::Ware* RewardAhead(const GameBoardSelection& place) const;
  void ShowNotification(const std::string& text, float seconds);
  void ShowGrandVorholdLockedNotification();

  Ref<ExplorationScoutMode::MapOfRegions> Map_;
  Ref<SceneObject> BoardTemplate_;
  Ref<SceneObject> CellButtons_, CellButtonTemplate_;  // unseen buttons over the cells, the farthest first
  Ref<SceneObject> Labels_, LabelTemplate_;  // names of the landmarks, shown while the airship is
  Ref<Label> RegionText_, NotificationText_;
  Ref<Label> VersionText_;
  Ref<TrackSystemConfiguration> ExperimentalTrackConfiguration_;  // what HandleExperimentalTrackClicked runs on
  Ref<CanvasGroup> NotificationCanvasGroup_, HUDElements_;
  Ref<Button> ShopButton_, GearButton_, QuestsButton_, StatsButton_, RunButton_;
  Ref<GrandVorholdLockedWidget> GrandVorholdLockedWidget_;
  Ref<engine::RectTransform> RewardPlace_;  // moved to the chest that is being opened, from which its coins fly
  Ref<UI_Tooltip> Tooltip_;
  ExplorationScoutMode::CellFacts Next_;

  // What the places of the buttons over the board depend on, besides the board.
  struct Sight {
    Mat4 Eye;
    std::array<Vec3, 4> Screen;  // corners in pixels
    friend bool operator==(const Sight&, const Sight&) = default;
  };
  std::optional<Sight> placedFor_;  // empty: the buttons are new

  std::unique_ptr<ExplorationScoutMode::Journey> journey_;
  Ref<ExplorationScoutMode::GameBoardView> board_;
  // The board that is displayed until the animation of the last run's progress has ended.
  std::unique_ptr<const ExplorationScoutMode::GameBoard> beforeRun_;
  Sequence news_, notification_;
  bool isBusy_ = false;  // true while a reward is being claimed
};

}  // namespace Vantor::UI
