/*
 * Runs the nest's screen, where UnlockablesSystem holds the state and the view redraws from it.
 * OnCreate resolves the nest and collects the slot widgets, so it has to come before OnEnable,
 * which starts observing. BuildScreen then deals the sorted slots to the widgets and updates the
 * queue and the video controls. WatchAd changes the waiting times through the nest, and claims
 * made in a slot travel through OnLootClaimed to the rewards processor.
 */
#include "game/loot/loot_hub_view.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/watch_video.h"
#include "game/hub/intro_camera_controller.h"
#include "game/rewards/rewards_processor.h"
#include "game/server_clock.h"
#include "game/ui/popups/try.h"
#include "game/ui/widgets/look_ready.h"

namespace Vantor::LootHub {

static constexpr std::string_view SpeedUpPlacement = "RV_LootSpeedUp";

void UIViewLootHub::Describe(TypeBuilder<UIViewLootHub>& type) {
  using View = UIViewLootHub;
  type.Base<UIView>()
      .Field("InfoButton", &View::InfoButton_)
      .Field("InfoPopup", &View::InfoPopup_)
      .Field("QueueButton", &View::QueueButton_)
      .Field("QueuePopup", &View::QueuePopup_)
      .Field("SlotsContainer", &View::SlotsContainer_)
      .Field("BackButton", &View::BackButton_)
      .Field("WatchAdButton", &View::WatchAdButton_)
      .Field("WatchAdText", &View::WatchAdText_)
      .Field("RemainingRvLabel", &View::RemainingRvLabel_)
      .Field("RemainingTimeUntilAdRefresh", &View::RemainingTimeUntilAdRefresh_)
      .Field("NoItemsLabel", &View::NoItemsLabel_)
      .Field("LootQueueWidget", &View::LootQueueWidget_)
      .Field("Tooltip", &View::Tooltip_);
}

void UIViewLootHub::OnCreate() {
  UIView::OnCreate();
  nest_ = &Services().Resolve<UnlockablesSystem>();
  nest_->BeginVideos().Error();  // without an answer, the first video begins their day
  InfoButton_->Clicked.Add(this, &UIViewLootHub::OnInfoButtonClicked);
  QueueButton_->Clicked.Add(this, &UIViewLootHub::ShowQueuePopup);
  WatchAdButton_->Clicked.Add(this, [this] { WatchAd(); });
  // Widgets are collected in the order of the container's children, which is the order in which
  // BuildScreen fills them.
  SlotsContainer_->EachChild([this](SceneObject& place) {
    auto& slot = PartOf<LootableSlotWidget>(place);
    slot.Initialize(*nest_, *Tooltip_);
    slot.OnClaim.Add(this, &UIViewLootHub::OnLootClaimed);
    LootSlots_.push_back(&slot);
  });
}

void UIViewLootHub::OnEnable() {
  nest_->Observe(this, &UIViewLootHub::BuildScreen);
  if (auto* const cameras = ServiceLocator::Find<IntroCameraController>()) cameras->SwitchToLootHubCamera();
}
void UIViewLootHub::OnDisable() {
  // The nest is unset until OnCreate has resolved it.
  if (nest_) nest_->StopObserving(this, &UIViewLootHub::BuildScreen);
}

void UIViewLootHub::OnBackPressed() {
  Tooltip_->Hide();
  for (TweenShowable* const popup : {InfoPopup_.Get(), static_cast<TweenShowable*>(QueuePopup_.Get())}) {
    // One press closes one popup; the screen itself handles the press when neither popup is shown.
    if (popup->Shown()) return popup->Hide();
  }
  UIView::OnBackPressed();
}

// ---- contents ----

void UIViewLootHub::BuildScreen(UnlockablesSystem& nest) {
  const std::vector<Unlockable> eggs = LootService::SlotsInOrder(nest);
  for (std::size_t i = 0; i < LootSlots_.size(); ++i) {
    // Widgets without a slot in the nest are switched off.
    LootSlots_[i]->Owner().SetActive(i < eggs.size());
    if (i >= eggs.size()) continue;
    // With three active slots out of five, the first three widgets load their slot, empty or not,
    // and the last two are locked. The comparison works by value, whatever the signedness of the
    // two numbers.
    std::cmp_less(i, nest.ActiveSlots()) ? LootSlots_[i]->LoadItem(eggs[i]) : LootSlots_[i]->SetLocked();
  }
  NoItemsLabel_->SetActive(!LootService::HasEggs(nest));
  LootQueueWidget_->SetQueue(nest.Waiting());
  UpdateRvCount(nest);
}

static const Ads::RewardedConfig* ConfigOfVideo() {
  return Ads::Find()->TryGetRewardedConfig(SpeedUpPlacement);
}

// By how much a video shortens the wait for each egg, as a share of the egg's whole time.
static float ShareOfVideo() {
  const auto* const config = ConfigOfVideo();
  // Without a configuration a video saves no time.
  return config ? config->GetFloatProperty("multiplier") : 0;
}

void UIViewLootHub::UpdateRvCount(const UnlockablesSystem& nest) {
  const int left = nest.VideosLeft();
  // The button looks ready when a video is left and some egg is being warmed; WatchAd checks both
  // again and explains what is lacking.
  UI::LookReady(*WatchAdButton_, left > 0 && LootService::HasAny(nest, SlotStatus::Unlocking));
  WatchAdText_->SetText(Format(texts->Find("LootHub_Sooner"), UnlockablesSystem::LeastAdvance / 60));
  RemainingRvLabel_->Owner().SetActive(left > 0);
  const auto* const config = ConfigOfVideo();
  // The total is never below what is left: 3 left with a limit of 5 gives 3 and 5, while 3 left
  // with a limit of 2 gives 3 and 3.
  const int all = config ? std::max(left, static_cast<int>(config->GetFloatProperty("limit"))) : left;
  RemainingRvLabel_->SetText(Format(texts->Find("LootHub_VideosLeft"), left, all));
  RemainingTimeUntilAdRefresh_->Owner().SetActive(left == 0);
  // The countdown matters just when no video is left; it is given RefreshNest to ask the nest for
  // new ones.
  if (left > 0) return;
  RemainingTimeUntilAdRefresh_->CountDown(nest.VideosBackAt() - Progression::ServerClock::CurrentTime(), this,
                                          &UIViewLootHub::RefreshNest);
}

void UIViewLootHub::ShowQueuePopup() { QueuePopup_->Initialize(nest_->Waiting(), *Tooltip_); }

void UIViewLootHub::Explain(std::string_view title, std::string_view description) {
  Tooltip_->Show(Vec2(WatchAdButton_->Owner().Position()), texts->Find(title), texts->Find(description));
}

// ---- videos ----

Task<> UIViewLootHub::WatchAd() {
  // Refreshes first, so that the checks below judge the nest's current state and not what was last
  // drawn.
  const bool isOnline = (co_await UI::Try(*this, nest_->Refresh())).has_value();
  if (!isOnline) co_return;  // the video would save no time yet
  if (nest_->VideosLeft() == 0) {
    co_return Explain("LootHub_AdvanceLimitReachedTitle", "LootHub_AdvanceLimitReachedDesc");
  }
  if (!LootService::HasAny(*nest_, SlotStatus::Unlocking))
    co_return Explain("LootHub_NothingWarmedTitle", "LootHub_NothingWarmedDesc");
  // Comes after the player's own limits, so that a missing video is not blamed when none could be
  // used anyway.
  if (!Ads::OffersVideo(SpeedUpPlacement)) co_return Explain("LootHub_AdErrorTitle", "LootHub_AdNotReadyDesc");
  // Captures the nest and not the view, so the callback needs nothing of this screen. The share is
  // read when the callback runs.
  const auto savedTime = [nest = nest_] { return nest->PrepareShorterWaits(ShareOfVideo()); };
  if (!co_await Ads::WatchVideo(std::string(SpeedUpPlacement), savedTime))
    co_return Log(Format("Something happened with the ad {0}", SpeedUpPlacement));
  // The refresh above was made before the video, so the nest is fetched once more to pick up the
  // shorter waits.
  co_await UI::Try(*this, nest_->Refresh());
}

// ---- hatching ----

void UIViewLootHub::OnLootClaimed(const Unlockable& egg, Task<GrantedReward> claim) {
  // The claim is a task of its own and is moved on, so the processor gets both the promised reward
  // and the pending answer.
  Services()
      .Resolve<Rewards::RewardsProcessor>()
      .Give({.Id = egg.Id, .Promised = egg.Reward, .Source = Analytics::EconomyTransactionSource::LootHub},
            std::move(claim))
      .Error();  // the slot tells the player of it
}

}  // namespace Vantor::LootHub
