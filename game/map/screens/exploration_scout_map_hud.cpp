/*
 * Spawns the board in the world, lays buttons and labels over its cells, and turns taps into
 * selections, runs and claimed rewards. The journey holds the current state; while beforeRun_ is
 * set, an older board is displayed instead, and a tap on a cell button only ends the animation.
 * ShowBoard redraws everything from that state, after which OnLateUpdate puts the new buttons in
 * place. Runs are not started here but announced by events that the hub handles. Claims go through
 * Take and Claim, one at a time under isBusy_.
 */
#include "game/map/screens/exploration_scout_map_hud.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/busy.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/records/unfinished_run.h"
#include "game/account/session/backend_manager.h"
#include "game/game_state.h"
#include "game/map/exploration_scout_controller.h"
#include "game/map/exploration_scout_mode_game_lifetime.h"
#include "game/map/screens/cell_info_popup.h"
#include "game/map/screens/end_of_run_popup.h"
#include "game/platform/runtime_build_info.h"
#include "game/rewards/rewards_processor.h"
#include "game/rewards/several_rewards.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/try.h"
#include "game/ui/widgets/fill_list.h"
#include "game/ui/widgets/things_to_press.h"
#include "services/backend/store_system.h"

namespace Vantor::UI {

using namespace ExplorationScoutMode;

static constexpr Vec3 AwayFromRoads{2000, 0, 0};  // metres; distance of the board from all roads

void ExplorationScoutMapHUD::Describe(TypeBuilder<ExplorationScoutMapHUD>& type) {
  using View = ExplorationScoutMapHUD;
  type.Base<UIView>()
      .Field("Map", &View::Map_)
      .Field("BoardTemplate", &View::BoardTemplate_)
      .Field("CellButtons", &View::CellButtons_)
      .Field("CellButtonTemplate", &View::CellButtonTemplate_)
      .Field("Labels", &View::Labels_)
      .Field("LabelTemplate", &View::LabelTemplate_)
      .Field("RegionText", &View::RegionText_)
      .Field("VersionText", &View::VersionText_)
      .Field("ExperimentalTrackConfiguration", &View::ExperimentalTrackConfiguration_)
      .Field("NotificationCanvasGroup", &View::NotificationCanvasGroup_)
      .Field("NotificationText", &View::NotificationText_)
      .Field("HUDElements", &View::HUDElements_)
      .Field("ShopButton", &View::ShopButton_)
      .Field("GearButton", &View::GearButton_)
      .Field("QuestsButton", &View::QuestsButton_)
      .Field("StatsButton", &View::StatsButton_)
      .Field("RunButton", &View::RunButton_)
      .Field("GrandVorholdLockedWidget", &View::GrandVorholdLockedWidget_)
      .Field("RewardPlace", &View::RewardPlace_)
      .Field("Tooltip", &View::Tooltip_)
      .Field("Next", &View::Next_)
      .Operation("PlayRunner", &View::PlayRunner)
      .Operation("PlayExperimentalRunner", &View::PlayExperimentalRunner)
      .Operation("HandlePlayClicked", &View::HandlePlayClicked)
      .Operation("HandleExperimentalTrackClicked", &View::HandleExperimentalTrackClicked)
      .Operation("CloseOpenPopups", &View::CloseOpenPopups);
}

void ExplorationScoutMapHUD::OnCreate() {
  UIView::OnCreate();
  using enum AccountLevel::FeatureUnlockKey;
  // The lock is checked at each tap and not when the button is bound, so a feature that is
  // unlocked later opens without any change here. An empty message means that the feature is open;
  // otherwise the message appears at the button.
  const auto leadsTo = [this](Button& button, ViewId screen, AccountLevel::FeatureUnlockKey feature = None) {
    button.Clicked.Add(this, [=, this, place = Ref(&button)] {
      const std::string closed = AccountLevel::AccountLevelService::LockedMessage(feature);
      if (closed.empty()) return void(Manager().LoadView(screen));
      Tooltip_->Show(PlaceOf(place->Owner()).Centre(), "", closed);
    });
  };
  leadsTo(*GearButton_, ViewId::GearMenu);
  leadsTo(*ShopButton_, ViewId::ShopPopup, Unlocks_Shop);
  leadsTo(*QuestsButton_, ViewId::DailyQuests, Unlocks_Quests);
  leadsTo(*StatsButton_, ViewId::PlayerStats);
  RunButton_->Clicked.Add(this, &ExplorationScoutMapHUD::HandlePlayClicked);
  auto* const hub = scenes->FindAny<ExplorationScoutModeGameLifetime>();
  PlayButtonSelected.Add(hub, &ExplorationScoutModeGameLifetime::HandlePlayButton);
  PlayExperimentalButtonSelected.Add(hub, &ExplorationScoutModeGameLifetime::HandlePlayExperimentalButtonClicked);
  EndOfRunPopupClosed.Add(this, &ExplorationScoutMapHUD::ShowNews);
  GrandVorholdLockedWidget_->LockButtonClicked.Add(this, &ExplorationScoutMapHUD::ShowGrandVorholdLockedNotification);
  Next_.Reward->OnElementClicked.Add(
      this, [this](const std::string& reward, SceneObject& shown) { Rewards::Explain(reward, shown, *Tooltip_); });
  NotificationCanvasGroup_->SetAlpha(0);
  VersionText_->SetText(
      Format("Version: {0}-{1}", RuntimeBuildInfo::ApplicationVersion(), BackendManager::BE_RUNTIME_ENV));

  // Set before the board comes, whose airship switches the labels on.
  scenes->FindAny<ExplorationScoutController>()->SetLabelsCanvas(Labels_);
  journey_ = std::make_unique<Journey>(*Map_);
  board_ = Instantiate(*BoardTemplate_, AwayFromRoads, NoRotation).FindInChildren<GameBoardView>();
  board_->CellClicked.Add(this, &ExplorationScoutMapHUD::HandleCellClicked);
  // Must precede ShowBoard, which draws this older board if there is one and the journey's own if
  // not.
  beforeRun_ = journey_->TakeBoardBeforeRun();
  ShowBoard();
}

// The view was looked up among the children of the spawned object, so showing, hiding and
// destroying go through its parent to reach the board as a whole.
static SceneObject& WholeBoard(const GameBoardView& board) { return *board.Owner().Parent(); }

// Other screens may show the runner, so the board is only active together with this screen.
void ExplorationScoutMapHUD::OnEnable() { WholeBoard(*board_).SetActive(true); }
void ExplorationScoutMapHUD::OnDisable() {
  if (board_) WholeBoard(*board_).SetActive(false);
}
void ExplorationScoutMapHUD::OnDestroy() {
  UIView::OnDestroy();
  // The board was spawned in the world and not under this screen, so it would stay behind without
  // this.
  if (board_) Destroy(&WholeBoard(*board_));
}

void ExplorationScoutMapHUD::OnLateUpdate() {
  const Camera& eye = *Camera::Main();
  const Sight sight{eye.View().ToClip(), PartOf<engine::RectTransform>(*CellButtons_).WorldCorners()};
  // Projecting all cells is only needed if the camera or the button layer has changed since the
  // last frame, or if placedFor_ is empty, because an empty optional differs from every value.
  if (std::exchange(placedFor_, sight) != sight) PlaceOverBoard(eye);
}

void ExplorationScoutMapHUD::PlaceOverBoard(const Camera& eye) {
  // The lock hangs at a fixed offset from the goal in the world, so it is moved there before the
  // projection to pixels.
  const Vec3 gate = board_->ViewAt({.IsGrandVorhold = true}).Owner().Position() + Vec3(-0.6f, 1.6f, 0);
  GrandVorholdLockedWidget_->Owner().SetPosition({Vec2(eye.ScreenPoint(gate)), 0});
  const auto& screen = PartOf<engine::RectTransform>(*CellButtons_);
  auto cell = board_->Cells().rbegin();  // AddCellButtons has made a button for each cell in this order
  CellButtons_->EachChild([&](SceneObject& button) {
    const engine::Rect place = (*cell++)->PlaceOnScreen(eye);
    // The cell's rectangle is in pixels but the size is in the layer's own units, so both corners
    // are converted and subtracted. If two pixels make one unit, a cell 100 pixels wide gets a
    // button of 50 units.
    PartOf<engine::RectTransform>(button).SetSize(screen.LocalPoint(place.Max) - screen.LocalPoint(place.Min));
    button.SetPosition({place.Centre(), 0});
  });
  // The labels were made in the same reverse order, so the walk over the cells starts again from
  // the goal.
  cell = board_->Cells().rbegin();
  Labels_->EachChild([&](SceneObject& label) { label.SetPosition({(*cell++)->PlaceOnScreen(eye).Centre(), 0}); });
}

// Fades out the buttons above the board while a popup is open.
void ExplorationScoutMapHUD::OnUpdate() {
  UIView::OnUpdate();
  constexpr float FadeSeconds = 0.15f;
  // Unscaled time keeps the fade going while game time stands still. A frame of 0.03 s gives a
  // step of 0.03 / 0.15 = 0.2, so a full fade takes five such frames; the clamp stops it at 0 and
  // 1.
  const float step = Time::UnscaledDelta() / FadeSeconds, alpha = HUDElements_->Alpha();
  HUDElements_->SetAlpha(std::clamp(HasFocus() ? alpha + step : alpha - step, 0.f, 1.f));
}

// ---- display ----

void ExplorationScoutMapHUD::ShowBoard() {
  // The animation runs on the cells that are about to be redrawn, so it has to end first.
  news_.Kill();
  const GameBoard& board = beforeRun_ ? *beforeRun_ : journey_->Board();
  board_->SetGameBoard(board);
  // Needs the cells of the board that was set above, since it makes one button and one label for
  // each.
  AddCellButtons();
  RegionText_->SetText(Format("{0} - {1}", board.RegionIndex, texts->Find(board.config.RegionCellTitle)));
  GrandVorholdLockedWidget_->Owner().SetActive(board.GrandVorholdCell.IsCellLocked);
  GrandVorholdLockedWidget_->Initialize(board.LandmarksExploredCount(), board.LandmarkCount());
  ShowNext();
}

void ExplorationScoutMapHUD::AddCellButtons() {
  // PlaceOverBoard matches buttons to cells by position alone, so both must walk the cells in
  // reverse.
  FillList<Button>(*CellButtons_, *CellButtonTemplate_, board_->Cells() | std::views::reverse,
                   [this](Button& button, const Ref<GameBoardCellView>& cell) {
                     button.Owner().SetName(Coordinates(cell->Place().Coordinates).ToString());
                     // Buttons of closed cells are switched off and not left out, which keeps the
                     // number of buttons equal to that of the cells.
                     button.Owner().SetActive(cell->IsOpen());
                     button.Clicked.Add(this, [this, cell] { PressCell(*cell); });
                   });
  // Landmarks and titles are read from the journey's board, even while the older board is on
  // display.
  const GameBoard& board = journey_->Board();
  FillList<Label>(*Labels_, *LabelTemplate_, board_->Cells() | std::views::reverse,
                  [&board](Label& label, const Ref<GameBoardCellView>& view) {
                    const GameBoardCell& cell = board.GetCellForSelection(view->Place());
                    label.Owner().SetActive(cell.HasLandmark);
                    label.SetText(texts->Find(cell.CellTitle));
                  });
  // Makes the next OnLateUpdate place the new buttons even if the camera has not moved.
  placedFor_.reset();
}

// A tap ends the animation of the last run's progress.
void ExplorationScoutMapHUD::EndNews() {
  // Has to be cleared first, or ShowBoard would draw the old board again. The end of the animation
  // leads here as well as a tap.
  beforeRun_ = nullptr;
  ShowBoard();
}

void ExplorationScoutMapHUD::ShowNext() {
  const GameBoardSelection& place = journey_->Board().Selection;
  const GameBoardCell& cell = journey_->Board().GetCellForSelection(place);
  const Ware* const reward = RewardAhead(place);
  AvailableRewards whole;  // one picture stands for the whole reward, because there is no room for more
  // A bundle of one currency is already a single picture and keeps its amount. Any other reward,
  // say a chest with three things in it, is replaced by one piece of the ware itself.
  if (reward && Rewards::IsItASingleCurrencyBundle(reward->Reward)) {
    whole = reward->Reward;
  } else if (reward) {
    whole.Always = {{reward->Id, 1}};
  }
  // The facts get a pointer to a local value, which is only good until this method ends.
  Next_.Show(journey_->Board(), place, reward ? &whole : nullptr);
  RunButton_->Owner().SetActive(cell.CanBePlayed());
}

const Ware* ExplorationScoutMapHUD::RewardAt(const GameBoardSelection& place) const {
  // Without a treasure neither the journey nor the store is asked. Callers have to test the result
  // for null.
  if (!journey_->Board().GetCellForSelection(place).HasTreasure) return nullptr;
  return Services().Resolve<StoreSystem>().Find(journey_->RewardAt(place).Ware);
}

const Ware* ExplorationScoutMapHUD::RewardAhead(const GameBoardSelection& place) const {
  const GameBoard& board = journey_->Board();
  // A treasure of the cell's own ends the search, even if the store does not find its ware; only
  // cells without one look ahead to a landmark.
  if (board.GetCellForSelection(place).HasTreasure) return RewardAt(place);
  const auto landmark = board.FindLandmarkAfter(place);
  return landmark ? RewardAt(landmark->Place) : nullptr;
}

void ExplorationScoutMapHUD::HandleShowCompleted() {
  UIView::HandleShowCompleted();
  if (!board_) return Close();  // the log has the reason why the board is missing
  const ExplorationScoutRunnerResults run = journey_->LastRun();
  // A run with progress shows its popup first, and the news wait for EndOfRunPopupClosed.
  // Otherwise they come at once.
  if (journey_->TakeMetresOfRun() > 0) return ShowEndOfRun(run, journey_->Board().config.RegionCellColor);
  ShowNews();
}

void ExplorationScoutMapHUD::ShowEndOfRun(const ExplorationScoutRunnerResults& runResults, Colour regionColor) {
  UIManager& views = Manager();
  // The popup arrives later, so the results and the colour are captured as copies. The screen is
  // held as a Ref that is tested before use, because it may be gone when the player closes the
  // popup.
  views.Load<EndOfRunPopup>(ViewId::EndOfRunPopup, [=, &views, self = Ref(this)](EndOfRunPopup& popup) {
    popup.Initialize(runResults, regionColor);
    popup.CloseButtonClicked.Add(&popup, [&views, &popup, self] {
      views.Close(popup);
      if (self) self->EndOfRunPopupClosed();
    });
  });
}

// What has changed on the map since the player has last seen it.
void ExplorationScoutMapHUD::ShowNews() {
  const GameBoard& board = journey_->Board();
  // This method can run again while the animation is playing; the test keeps a second one from
  // starting. When the animation completes, EndNews switches to the current board.
  if (beforeRun_ && !news_.Playing())
    (news_ = board_->Follow(journey_->LastRun(), board)).OnComplete([this] { EndNews(); });
  // At most one of these happens per call, in this order. If the goal has just opened, the coins
  // of a run that was cut off are not taken here, so that message does not replace the first.
  if (board.IsComplete()) {
    TakeRewardsAndGoOn();
  } else if (journey_->TakeNewsThatGoalIsOpen()) {
    ShowNotification(texts->Find("Map_GoalOpen"), 0.5f);
  } else if (const int coins = UnfinishedRun::Instance().TakeCoinsOfLastGame(); coins > 0) {
    // After a run that was cut off, the map opens before home can tell what it has brought.
    ShowNotification(Format(texts->Find("Map_CutOff"), coins), 4);
  }
}

void ExplorationScoutMapHUD::ShowNotification(const std::string& text, float seconds) {
  // Two sequences would both set the alpha of the same banner, so the former one ends before a new
  // one starts.
  notification_.Kill(true);
  NotificationText_->SetText(text);
  SceneObject& banner = NotificationCanvasGroup_->Owner();
  banner.SetActive(true);
  notification_ = StartSequence(this);
  // The parameter is only the time at rest: with 2.5 the banner takes 0.1 + 0.5 + 2.5 + 0.5 = 3.6
  // s from start to end.
  notification_.Append(FadeTo(*NotificationCanvasGroup_, 1, 0.1f))
      .Append(PunchScale(banner, Vec3(1.1f), 0.5f, 0))
      .AppendInterval(seconds)
      .Append(FadeTo(*NotificationCanvasGroup_, 0, 0.5f));
}

void ExplorationScoutMapHUD::ShowGrandVorholdLockedNotification() {
  const int landmarks = journey_->Board().LandmarkCount();
  ShowNotification(Format(texts->Find(landmarks < 2 ? "Map_GoalLockedByOne" : "Map_GoalLocked"), landmarks), 2.5f);
}

// ---- taps ----

void ExplorationScoutMapHUD::OnPointerClick(const PointerEvent&) {
  // Catches taps beside the buttons. The focus test keeps the animation from being ended while
  // another view lies on top.
  if (beforeRun_ && HasFocus()) EndNews();
}

void ExplorationScoutMapHUD::PressCell(GameBoardCellView& cell) {
  if (!HasFocus()) return;  // the screen may be closing
  // During the animation the tap selects nothing. Otherwise it goes to the cell view, the same way
  // that FTUEBoardCellViewActionTarget takes.
  beforeRun_ ? EndNews() : cell.OnPointerClick();
}

void ExplorationScoutMapHUD::HandleCellClicked(const GameBoardSelection& place) {
  // Clicks on a cell view do not all pass through PressCell, so the animation may still be running
  // here. What follows works on the journey's board, which therefore has to be the one displayed.
  if (beforeRun_) EndNews();
  const GameBoardCell& cell = journey_->Board().GetCellForSelection(place);
  // A waiting reward comes before selecting: the tap claims it and leaves the selection as it was.
  if (cell.HasRewardToTake()) {
    cell.IsGrandVorhold ? TakeRewardsAndGoOn() : TakeReward(place);
    return;
  }
  // GameState, the journey and the board view each hold the selection and have to change together.
  // The journey must have it before ShowNext, which reads the place from there.
  GameState::Instance()->SelectedCellCoordinates = place.Coordinates;
  GameState::Instance()->IsGrandVorholdSelected = place.IsGrandVorhold;
  journey_->ChangeSelection(place);
  board_->SetSelection(place);
  ShowNext();
  if (!cell.SkipCellInfoPopup) ShowCellInfo(place);
}

// The place is taken by value because the popup is filled only after it has loaded, when the
// caller's reference may no longer be valid.
void ExplorationScoutMapHUD::ShowCellInfo(GameBoardSelection place) {
  Manager().Load<CellInfoPopup>(ViewId::CellInfoPopup, [self = Ref(this), place](CellInfoPopup& popup) {
    if (!self || !self->Shown()) return popup.PressClose();  // the player has left the map while the popup was loading
    popup.Initialize(self->journey_->Board(), place, self->RewardAhead(place));
    // Screen heights count from the lower edge. On a screen 1920 pixels high, a cell at y = 600 is
    // below 960 and sends the popup to the top, while one at 1200 leaves it at the bottom.
    const Vec3 cell = Camera::Main()->ScreenPoint(self->board_->ViewAt(place).Owner().Position());
    // At the top the popup leaves a cell in the lower half of the screen visible.
    if (cell.y < static_cast<float>(renderer->Height()) / 2) popup.StandAtTop();
    popup.ExploreButtonClicked.Add(self.Get(), &ExplorationScoutMapHUD::HandlePlayClicked);
  });
}

void ExplorationScoutMapHUD::PlayRunner(const Ref<TrackSystemConfiguration>& configuration) {
  PlayButtonSelected(configuration);
}
void ExplorationScoutMapHUD::PlayExperimentalRunner(const Ref<TrackSystemConfiguration>& configuration) {
  PlayExperimentalButtonSelected(configuration);
}

void ExplorationScoutMapHUD::CloseOpenPopups() { Manager().UnstackOverlayViews(); }

// ---- rewards ----

// Each reward is marked as claimed at once, so that the map is right even if the screen closes.
Task<GrantedReward> ExplorationScoutMapHUD::Claim(std::vector<GameBoardSelection> places) {
  GrantedReward all;
  for (const GameBoardSelection& place : places) {
    const Journey::CellReward reward = journey_->RewardAt(place);
    try {
      Rewards::AddTo(all, co_await Services().Resolve<StoreSystem>().Buy(reward.Ware, reward.With));
    } catch (const Cancelled&) {
      // Cancelling ends the whole claim, even after some purchases, whereas an Error at a later
      // place keeps what has been received.
      throw;
    } catch (const Error&) {
      // At the first place nothing has been received, so the caller gets the error. With places A,
      // B and C, a failure at C still returns the rewards of A and B.
      if (place == places.front()) throw;
      // The reward can still be claimed later.
      LogException(std::current_exception(), "The reward " + reward.Ware, this);
      // The places after a failed one are not tried. The goal stands last in the list, so it is
      // not claimed ahead of a chest that failed.
      break;
    }
    journey_->HandleTreasureOpened(place);
  }
  co_return all;
}

// Several rewards are shown as one.
Task<bool> ExplorationScoutMapHUD::Take(std::vector<GameBoardSelection> places) {
  // Collected before anything is bought, so that the rewards can be announced while the purchases
  // run. Places whose ware is not found add nothing.
  AvailableRewards promised;
  for (const GameBoardSelection& place : places)
    if (const Ware* const reward = RewardAt(place)) Rewards::AddTo(promised, reward->Reward);
  // The list must not be empty. The last place is copied because the list itself is moved into
  // Claim below; it also decides which ware and which position stand for the whole.
  const GameBoardSelection last = places.back();
  RewardPlace_->Owner().SetPosition({Vec2(Camera::Main()->ScreenPoint(board_->ViewAt(last).TreasurePosition())), 0});
  // Only an ordinary chest gets a starting point for flying rewards; for the goal and for
  // landmarks it stays null.
  const bool flies = !last.IsGrandVorhold && !journey_->Board().GetCellForSelection(last).HasLandmark;
  auto& rewards = Services().Resolve<Rewards::RewardsProcessor>();
  const auto given = co_await Try(*this, rewards.Give({.Id = journey_->RewardAt(last).Ware,
                                                       .Promised = std::move(promised),
                                                       .Source = Analytics::EconomyTransactionSource::Map,
                                                       .From = flies ? &RewardPlace_->Owner() : nullptr},
                                                      Claim(std::move(places))));
  // Redraws after a reported failure too, because TakeReward has by then played the opening of a
  // chest that may still be unclaimed.
  ShowBoard();
  co_return given.has_value();
}

Task<> ExplorationScoutMapHUD::TakeReward(GameBoardSelection place) {
  // A tap during a claim is dropped and not queued. Nothing is awaited between this test and
  // setting the flag, so no second claim can slip in between.
  if (isBusy_) co_return;
  const Busy busy(isBusy_);
  const ViewWaits waits(*this);
  // The chest opens before the purchase starts, and the notification comes only if something was
  // received.
  co_await StartRoutine(board_->ViewAt(place).OpenTreasure());
  if (co_await Take({place})) ShowNotification(texts->Find("Map_ChestOpened"), 0.5f);
}

// Claims all open rewards of the region first, because the player cannot return to it.
Task<> ExplorationScoutMapHUD::TakeRewardsAndGoOn() {
  if (isBusy_) co_return;
  const Busy busy(isBusy_);
  std::vector<GameBoardSelection> waiting;
  for (const auto& [place, cell] : std::as_const(journey_->Board().Grid))
    if (cell.HasRewardToTake()) waiting.push_back({.Coordinates = place});
  // The goal has to be last, since claiming it may replace the board by that of the next region.
  // It needs no test, as callers come here only with a complete board or a goal whose reward is
  // waiting.
  waiting.push_back({.IsGrandVorhold = true});
  // The board is read anew, because it may now be the next region's. If it is still complete, no
  // region is announced.
  if (co_await Take(std::move(waiting)) && !journey_->Board().IsComplete())
    ShowNotification(Format(texts->Find("Map_NextRegion"), texts->Find(journey_->Board().config.RegionCellTitle)), 2);
}

}  // namespace Vantor::UI
