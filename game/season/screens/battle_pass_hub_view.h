#pragma once
#include "engine/animation/animator.h"
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/account/purse/price_tag.h"
#include "game/rewards/reward_previews.h"
#include "game/season/backend_battle_pass_service.h"
#include "game/season/battle_pass_data.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/progress_scroll.h"
#include "game/ui/widgets/timer_ui.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::BattlePass {

// The free and the premium reward of one level.
class BattlePassProgressBarElement final : public Component {
 public:
  static void Describe(TypeBuilder<BattlePassProgressBarElement>& type);
  void Setup(const Pass& pass, const Pass::Step& step);
  Task<> SetAsCurrent(bool animated);  // marks both sides; Setup and SetAsUnlocked remove the marks
  void SetAsUnlocked();
  Rewards::RewardsProgressBarElement& FreeRewards() const { return *FreeRewardsElement_; }
  Rewards::RewardsProgressBarElement& PremiumRewards() const { return *PremiumRewardsElement_; }

 private:
  Ref<Rewards::RewardsProgressBarElement> FreeRewardsElement_, PremiumRewardsElement_;
  Ref<engine::Animator> Animator_;  // its trigger is "LevelUp"
};

// The season's screen: the player's progress, and the rewards of each level on both sides.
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
  void ShowRows(int level);
  void MarkCurrentRow(int level);
  Task<> BeginIntro();
  Task<> LevelUpAnimation(BackendBattlePassService::Risen from);
  Task<> AnimateHeader(int level, Pass::Progress progress);
  Tween FillBar(float share);
  Task<> OnClaimClicked(std::string id, Ref<SceneObject> from);
  void Explain(const std::string& reward, SceneObject& at);
  void OnPremiumButtonClicked();

  Ref<Button> BackButton_, PremiumButton_, ArchivedPassesButton_, ClaimAllButton_;
  Ref<SceneObject> PremiumButtonEffect_;  // shown together with the button; may be null
  Ref<SceneObject> Foot_;  // the bar below the list, with both buttons
  Ref<SceneObject> ArchivedPassesCallToAction_;
  Ref<Label> NameText_, LevelText_, ProgressText_;
  Ref<PriceTag> Price_;
  Ref<UI::TimerUI> Timer_;
  Ref<engine::Image> ProgressFill_, BannerBackground_, FeaturedCharacter_;
  Ref<engine::Animator> HeaderAnimator_;  // its state is "LevelUp"
  Ref<UI::ProgressScroll> ProgressScroll_;
  Ref<SceneObject> ElementTemplate_;
  Ref<UI::UI_Tooltip> Tooltip_;
  Ref<BattlePassData> SeasonAssets_;
  std::vector<Ref<BattlePassProgressBarElement>> Elements_;  // sorted by level
  std::string shown_;  // id of the season whose rows are displayed
  bool isBusy_ = false;  // true during a video or the animation of new levels
  int claims_ = 0;  // number of claims under way; until they end, the rows know better than the season what is claimed
};

}  // namespace Vantor::BattlePass
