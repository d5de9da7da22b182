#include "game/hub/main_hub_view.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/save_data.h"
#include "game/account/records/unfinished_run.h"
#include "game/ads/applovin_initializer.h"
#include "game/hub/intro_camera_controller.h"
#include "game/hub/navigation_bar.h"
#include "game/quests/daily_quests_service.h"
#include "game/rewards/rewards_processor.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::Hub {

void MainHubUIView::Describe(TypeBuilder<MainHubUIView>& type) {
  type.Base<UIView>()
      .Field("RunButton", &MainHubUIView::RunButton_)
      .Field("SecondaryRunButton", &MainHubUIView::SecondaryRunButton_)
      .Operation("ToggleExploreButton", &MainHubUIView::ToggleExploreButton);
}

void MainHubUIView::OnCreate() {
  UIView::OnCreate();
  PartOf<CanvasGroup>(Owner()).SetAlpha(0);  // the screen is loaded earlier than shown, and fades in then
  RunButton_->Clicked.Add(this, &MainHubUIView::OnExploreButtonClicked);
  if (SecondaryRunButton_) {
    SecondaryRunButton_->Clicked.Add(this, [this] {
      if (RunButton_->ActiveAndEnabled()) RunButton_->Click();
    });
  }
}

void MainHubUIView::OnEnable() {
  if (!ServiceLocator::Find<MainHubUIView>()) Services().Register(this);
}

void MainHubUIView::OnDisable() {
  if (ServiceLocator::Find<MainHubUIView>() == this) Services().Unregister<MainHubUIView>();
}

void MainHubUIView::ToggleExploreButton(bool isOn) {
  RunButton_->SetInteractable(isOn);
  if (SecondaryRunButton_) SecondaryRunButton_->SetInteractable(isOn);
}

void MainHubUIView::OnExploreButtonClicked() {
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  if (player && player->CanLevelUp()) return ShowLevelUp();  // the player first takes the rewards of his new level
  Log("[LoadingScreen] ExploreButtonClicked?.Invoke();");
  ExploreButtonClicked();
}

// Also called on the way back from another screen, which may have moved the camera, the runner and the pet.
void MainHubUIView::HandleShowStarted() {
  UIView::HandleShowStarted();
  if (returnsToMap_) {  // opened with the first frame, since the hub would else be seen for a moment
    wasOnMap_ = true;
    Manager().LoadView(UI::ViewId::ExplorationScoutMenu);
  }
  if (auto* const cameras = ServiceLocator::Find<IntroCameraController>()) cameras->SwitchToIdleCamera();
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  if (!run) return;
  if (RunnerPawnExtension* const runner = run->ActivePawn()) runner->GoIntoHubIdle();
  run->MenuActorPositions()->OnViewHubScreen();
}

// Lessons do not start while a message covers the hub, so they are checked when the hub gets the focus back.
void MainHubUIView::OnUpdate() {
  const bool hadFocus = Menu::HasFocus();
  UIView::OnUpdate();
  if (!hadFocus && Menu::HasFocus() && Shown() && !IsShowing()) FTUE::FTUEManager::LookForLesson();
}

void MainHubUIView::HandleShowCompleted() {
  UIView::HandleShowCompleted();
  VNTPlayerData* const player = VNTPlayerData::Instance();
  if (!player) return;
  if (!player->OnLevelUpAvailable.Has(this, &MainHubUIView::ShowLevelUp)) {
    player->OnLevelUpAvailable.Add(this, &MainHubUIView::ShowLevelUp);
  }
  if (player->CanLevelUp()) return ShowLevelUp();
  if (returnsToMap_) return;
  FTUE::FTUEManager::LookForLesson();
  ShowRewardsPaidAtMidnight();
  if (UnfinishedRun::Instance().CoinsOfLastGame() > 0) {
    StartRoutine(TellOfRunThatWasCutOff());
  } else {
    ShowHowDailyQuestsOpen();
  }
  if (showAppLaunchAd_) StartRoutine(ShowAppLaunchAd());
}

// After a run for a cell of the map, the map opens to show the change, even if the game was closed in between.
bool MainHubUIView::ReturnsToMap() const {
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  if (wasOnMap_ || !HasFocus() || !player || player->CanLevelUp()) return false;
  auto& saves = Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
  return !saves.Data()->LastScoutRunResults.ProgressAtSelections.empty();
}

// Hides the screen at once if the map opens: its buttons would flash up before.
Tween MainHubUIView::PlayShowTween() {
  returnsToMap_ = ReturnsToMap();
  return returnsToMap_ ? FadeTo(PartOf<CanvasGroup>(Owner()), 0, 0) : UIView::PlayShowTween();
}

static bool IsLessonRunning() { return FTUE::FTUEManager::Find()->IsRunning(); }

// Shows rewards of finished quests that were paid at the end of the day because the player had not claimed them. A
// lesson would cover the words about them, so they wait until the player comes home the next time.
void MainHubUIView::ShowRewardsPaidAtMidnight() {
  if (!HasFocus()) return;
  auto& quests = Services().Resolve<Quests::DailyQuestsService>();
  if (!quests.OnMidnightPaid.Has(this, &MainHubUIView::ShowRewardsPaidAtMidnight))
    quests.OnMidnightPaid.Add(this, &MainHubUIView::ShowRewardsPaidAtMidnight);
  if (IsLessonRunning()) return;
  const services::GrantedReward paid = quests.TakeMidnightRewards();
  if (paid.Currencies.empty() && paid.Items.empty()) return;
  auto& tabs = *Owner().FindInChildren<UI::UI_NavigationBarView>();
  tabs.ShowNews(texts->Find("Quests_MidnightPaid"));
  Services().Resolve<Rewards::RewardsProcessor>().Give({.Source = Analytics::EconomyTransactionSource::Quests,
                                                        .From = &tabs.TabFromEnum(UI::ENavigationTab::Quests).Owner()},
                                                       Rewards::Given(paid));
}

// The player has seen no result of a run that was cut off when an earlier game ended. Lessons and other news come
// first.
Routine MainHubUIView::TellOfRunThatWasCutOff() {
  auto& tabs = *Owner().FindInChildren<UI::UI_NavigationBarView>();
  co_await Until([this, &tabs] { return HasFocus() && !tabs.IsShowingNews() && !IsLessonRunning(); });
  const int coins = UnfinishedRun::Instance().TakeCoinsOfLastGame();
  if (coins > 0) tabs.ShowNews(Format(texts->Find("Run_CutOff"), coins));  // the map may have told of them, too
}

// Once after each run, unless a lesson or other news is shown: the lesson may speak of the quests, too.
void MainHubUIView::ShowHowDailyQuestsOpen() {
  const auto& quests = Services().Resolve<Quests::DailyQuestsService>();
  if (!quests.ShouldShowCallToAction(Quests::QuestCategory::FTUE)) return;
  auto& tabs = *Owner().FindInChildren<UI::UI_NavigationBarView>();
  if (!HasFocus() || IsLessonRunning() || tabs.IsShowingNews() || std::exchange(hasShownHowQuestsOpen_, true)) return;
  tabs.ShowNews(texts->Find("Quests_FirstGifts"));
}

void MainHubUIView::HandleHideStarted() {
  UIView::HandleHideStarted();
  showAppLaunchAd_ = false;
}

// Called by several events, some while the level-up screen is already opening.
void MainHubUIView::ShowLevelUp() {
  if (!IsHiding() && !Manager().GetView(UI::ViewId::LevelUp)) CheckForLevelUp();
}

// The level rises even if the level-up screen cannot be loaded; otherwise no run could start.
Task<> MainHubUIView::CheckForLevelUp() {
  showAppLaunchAd_ = false;
  co_await Manager().LoadView(UI::ViewId::LevelUp);
  VNTPlayerData* const player = VNTPlayerData::Instance();
  if (player && player->CanLevelUp()) player->PerformLevelUp();
}

Routine MainHubUIView::ShowAppLaunchAd() {
  co_await Seconds(2);
  if (!std::exchange(showAppLaunchAd_, false)) co_return;
  Services().Resolve<Ads::ApplovinInitializer>().ShowInterstitial("AdPlacement_AppLaunch");
}

}  // namespace Vantor::Hub
