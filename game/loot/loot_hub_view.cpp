#include "game/loot/loot_hub_view.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/watch_video.h"
#include "game/analytics/economy_events.h"
#include "game/hub/intro_camera_controller.h"
#include "game/loot/loot_hub_scene_manager.h"
#include "game/rewards/kinds_of_rewards.h"
#include "game/rewards/rewards_processor.h"
#include "game/server_clock.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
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
  InfoButton_->Clicked.Add(this, &UIViewLootHub::OnInfoButtonClicked);
  QueueButton_->Clicked.Add(this, &UIViewLootHub::ShowQueuePopup);
  WatchAdButton_->Clicked.Add(this, [this] { WatchAd(); });
  SlotsContainer_->EachChild([this](SceneObject& place) {
    auto& slot = PartOf<LootableSlotWidget>(place);
    slot.Initialize(*nest_, *Tooltip_);
    slot.OnClaim.Add(
        this, [this](const Unlockable& egg, LootableSlotWidget::ClaimedReward claim) { Hatch(egg, std::move(claim)); });
    LootSlots_.push_back(&slot);
  });
}

void UIViewLootHub::OnEnable() {
  nest_->Observe(this, &UIViewLootHub::BuildScreen);
  if (auto* const cameras = ServiceLocator::Find<IntroCameraController>()) cameras->SwitchToLootHubCamera();
}
void UIViewLootHub::OnDisable() {
  if (nest_) nest_->StopObserving(this, &UIViewLootHub::BuildScreen);
}

void UIViewLootHub::OnBackPressed() {
  Tooltip_->Hide();
  for (TweenShowable* const popup : {InfoPopup_.Get(), static_cast<TweenShowable*>(QueuePopup_.Get())}) {
    if (popup->Shown()) return popup->Hide();
  }
  UIView::OnBackPressed();
}

// ---- contents ----

void UIViewLootHub::BuildScreen(UnlockablesSystem& nest) {
  const std::vector<Unlockable> eggs = LootService::SlotsInOrder(nest);
  for (std::size_t i = 0; i < LootSlots_.size(); ++i) {
    LootSlots_[i]->Owner().SetActive(i < eggs.size());
    if (i >= eggs.size()) continue;
    std::cmp_less(i, nest.ActiveSlots()) ? LootSlots_[i]->LoadItem(eggs[i]) : LootSlots_[i]->SetLocked();
  }
  NoItemsLabel_->SetActive(!LootService::HasEggs(nest));
  LootQueueWidget_->SetQueue(nest.Waiting());
  UpdateRvCount(nest);
}

static const Ads::RewardedConfig* ConfigOfVideo() {
  return Ads::Find() ? Ads::Find()->TryGetRewardedConfig(SpeedUpPlacement) : nullptr;
}

// By how much a video shortens the wait for each egg, as a share of the egg's whole time.
static float ShareOfVideo() {
  const auto* const config = ConfigOfVideo();
  return config ? config->GetFloatProperty("multiplier") : 0;
}

void UIViewLootHub::UpdateRvCount(const UnlockablesSystem& nest) {
  const int left = nest.VideosLeft();
  UI::LookReady(*WatchAdButton_, left > 0 && LootService::HasAny(nest, SlotStatus::Unlocking));
  WatchAdText_->SetText(Format(texts->Find("LootHub_Sooner"), UnlockablesSystem::LeastAdvance / 60));
  RemainingRvLabel_->Owner().SetActive(left > 0);
  const auto* const config = ConfigOfVideo();
  const int all = config ? std::max(left, static_cast<int>(config->GetFloatProperty("limit"))) : left;
  RemainingRvLabel_->SetText(Format(texts->Find("LootHub_VideosLeft"), left, all));
  RemainingTimeUntilAdRefresh_->Owner().SetActive(left == 0);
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
  const bool isOnline = (co_await UI::Try(*this, nest_->Refresh())).has_value();
  if (!isOnline) co_return;  // the video would save no time yet
  if (nest_->VideosLeft() == 0) {
    co_return Explain("LootHub_AdvanceLimitReachedTitle", "LootHub_AdvanceLimitReachedDesc");
  }
  if (!LootService::HasAny(*nest_, SlotStatus::Unlocking))
    co_return Explain("LootHub_NothingWarmedTitle", "LootHub_NothingWarmedDesc");
  if (!Ads::OffersVideo(SpeedUpPlacement)) co_return Explain("LootHub_AdErrorTitle", "LootHub_AdNotReadyDesc");
  const auto savedTime = [nest = nest_] { return nest->PrepareShorterWaits(ShareOfVideo()); };
  if (!co_await Ads::WatchVideo(std::string(SpeedUpPlacement), savedTime))
    co_return Log(Format("Something happened with the ad {0}", SpeedUpPlacement));
  co_await UI::Try(*this, nest_->Refresh());
}

// ---- hatching ----

static void LogHatched(const Unlockable& egg, const GrantedReward& reward) {
  Analytics::GachaEvent event;
  event.GachaType = "lootHub";
  event.ProductId = egg.Name;
  event.Rewards = Rewards::SerializeRewardsAmounts(reward);
  event.LogEvent();
}

static bool HasPetWithPage(const GrantedReward& reward) {
  using AccountLevel::FeatureUnlockKey;
  return std::ranges::any_of(reward.Items, [](const auto& item) { return Rewards::IsPet(item.first); }) &&
         AccountLevel::AccountLevelService::IsUnlocked(FeatureUnlockKey::Unlocks_Pets);
}

// Fades the page out while the egg knocks, so that the nest is visible. A new pet leads on to the pets' page.
Task<> UIViewLootHub::Hatch(Unlockable egg, LootableSlotWidget::ClaimedReward claim) {
  constexpr float Fades = 0.2f, Knocks = 1.5f;  // seconds
  const auto keptInSight = std::make_unique<LootHubSceneManager::KeptInSight>(egg.InstanceId);
  const std::optional<GrantedReward> reward = co_await claim;
  if (!reward) co_return;
  LogHatched(egg, *reward);
  auto& page = PartOf<CanvasGroup>(Owner());
  page.SetInteractable(false);
  FadeTo(page, 0, Fades).SetUnscaled();
  co_await RealSeconds(Knocks);
  co_await Services().Resolve<Rewards::RewardsProcessor>().Give(
      {.Id = egg.Id, .Promised = egg.Reward, .Source = Analytics::EconomyTransactionSource::LootHub},
      Rewards::Given(*reward));
  page.SetInteractable(true);
  FadeTo(page, 1, Fades).SetUnscaled();
  if (!HasPetWithPage(*reward)) co_return;
  // Without another egg the way back from the pets leads home, since there is nothing to do here.
  LootService::HasEggs(*nest_) ? Manager().LoadView(UI::ViewId::Pets) : Manager().SwitchToPage(UI::ViewId::Pets);
}

}  // namespace Vantor::LootHub
