#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/rewards/reward_previews.h"
#include "game/season/backend_battle_pass_service.h"
#include "game/season/battle_pass_data.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/progress_scroll.h"
#include "game/ui/widgets/timer_ui.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::BattlePass {

// Both gifts of one level.
class BattlePassProgressBarElement final : public Component {
 public:
  static void Describe(TypeBuilder<BattlePassProgressBarElement>& type);
  void Setup(const Pass& pass, const Pass::Step& step);
  Rewards::RewardsProgressBarElement& FreeRewards() const { return *FreeRewardsElement_; }
  Rewards::RewardsProgressBarElement& PremiumRewards() const { return *PremiumRewardsElement_; }

 private:
  Ref<Rewards::RewardsProgressBarElement> FreeRewardsElement_, PremiumRewardsElement_;
};

// The season: how far the player is, and what each level brings on either side.
class UI_View_BattlePassHUB final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_View_BattlePassHUB>& type);
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void HandleShowStarted() override;
  void RebuildContent();
  void ShowHeader(int level, Pass::Progress progress);
  void ShowTimer();
  void ShowRows();
  Task<> BeginIntro();
  Task<> LevelUpAnimation(BackendBattlePassService::Risen from);
  Task<> OnClaimClicked(std::string id, Ref<SceneObject> from);
  void Explain(const std::string& gift, SceneObject& at);
  void OnPremiumButtonClicked();

  Ref<Button> PremiumButton_, ArchivedPassesButton_, ClaimAllButton_;
  Ref<SceneObject> Foot_;  // of both buttons
  Ref<SceneObject> ArchivedPassesCallToAction_;
  Ref<Label> NameText_, ProgressText_, PriceText_;
  Ref<UI::TimerUI> Timer_;
  Ref<engine::Image> ProgressFill_, BannerBackground_, FeaturedCharacter_;
  Ref<UI::ProgressScroll> ProgressScroll_;
  Ref<SceneObject> ElementTemplate_;
  Ref<UI::UI_Tooltip> Tooltip_;
  Ref<BattlePassData> SeasonAssets_;
  std::vector<Ref<BattlePassProgressBarElement>> Elements_;  // the lowest level first
  std::string shown_;  // the season whose rows stand there
  bool isBusy_ = false;  // all stays as it is until a gift has flown, or a level has risen
};

}  // namespace Vantor::BattlePass
