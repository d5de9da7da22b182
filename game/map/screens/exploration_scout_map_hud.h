#pragma once
#include "engine/ui/pointer.h"
#include "game/map/journey.h"
#include "game/map/screens/cell_facts.h"
#include "game/map/screens/game_board_view.h"
#include "game/map/screens/grand_vorhold_locked_widget.h"
#include "game/ui/framework/ui_view.h"
#include "services/backend/store_system.h"

namespace Vantor::UI {

// The map: the board lies below it in the world, and goes with it. Whoever touches a cell reads what it asks for, and
// may run there.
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

 private:
  using GameBoardSelection = ExplorationScoutMode::GameBoardSelection;
  void OnBackPressed() override { Close(); }
  void HandleShowCompleted() override;

  void ShowBoard();
  void EndNews();
  void ShowNext();
  void HandleCellClicked(const GameBoardSelection& place);
  void ShowCellInfo(GameBoardSelection place);
  void HandlePlayClicked();
  Task<> TakeGift(GameBoardSelection place);
  Task<> TakeGiftsAndGoOn();
  Task<bool> Take(std::vector<GameBoardSelection> places);  // false when nothing came: the player knows why
  Task<services::GrantedReward> Claim(std::vector<GameBoardSelection> places);
  const services::Ware* GiftAt(const GameBoardSelection& place) const;  // null without one
  const services::Ware* GiftAhead(const GameBoardSelection& place) const;  // there, or where the way leads
  void ShowNotification(const std::string& text, float seconds);
  void ShowGrandVorholdLockedNotification();

  Ref<ExplorationScoutMode::MapOfRegions> Map_;
  Ref<SceneObject> BoardTemplate_;
  Ref<Label> RegionText_, NotificationText_;
  Ref<Label> VersionText_;
  Ref<SceneObject> EstimatedFPSDisplay_;  // for developers
  Ref<CanvasGroup> NotificationCanvasGroup_, HUDElements_;
  Ref<Button> ShopButton_, GearButton_, QuestsButton_, StatsButton_, RunButton_;
  Ref<GrandVorholdLockedWidget> GrandVorholdLockedWidget_;
  Ref<engine::RectTransform> GiftPlace_;  // over the chest that is opened: its coins fly from there
  Ref<UI_Tooltip> Tooltip_;
  ExplorationScoutMode::CellFacts Next_;

  std::unique_ptr<ExplorationScoutMode::Journey> journey_;
  Ref<ExplorationScoutMode::GameBoardView> board_;
  std::unique_ptr<const ExplorationScoutMode::GameBoard> beforeRun_;  // shown until the player has seen what is new
  Sequence news_, notification_;
  bool isBusy_ = false;  // a gift is being opened
};

}  // namespace Vantor::UI
