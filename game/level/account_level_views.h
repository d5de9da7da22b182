#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/level/backend_account_level_service.h"
#include "game/rewards/rewards_catalog.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/progress_scroll.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::AccountLevel {

// Tells that a new level is reached, and leads to its gifts.
class UI_LevelUp_View final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_LevelUp_View>& type);
  void OnCreate() override;
  void OnStart() override;

 private:
  Routine ReachLevel(int level, float needed);  // the bar fills up, and the number jumps
  void GoToAccountLevelView();

  Ref<Button> ContinueButton_;
  Ref<Label> PreviousLevelText_, NewLevelText_, XPCounterText_;
  Ref<Image> PercentageBarImage_;
  Ref<Label> ScoreMultiplierText_;  // only when the level raises it
};

// The gifts of one level.
class UI_AccountLevelRewardedElement final : public Component {
 public:
  static void Describe(TypeBuilder<UI_AccountLevelRewardedElement>& type);
  void SetState(UI::RewardsProgressBarElementState state);
  Button& AddGift(const Rewards::RewardDisplayData& gift, std::int64_t amount);
  void PlayClaimAnimation();  // its gifts hop, one after the other
  void Clear() { RewardsContainer_->DestroyChildren(); }

 private:
  Ref<SceneObject> RewardsContainer_, GiftTemplate_;
  Ref<SceneObject> ClaimedVersionStyle_, CurrentVersionStyle_;  // marks; without them it is still to come
};

// All levels with their gifts. Whatever is reached is claimed as the view opens.
class UI_ViewAccountLevel final : public UI::UIView {
 public:
  // What opens with a level.
  struct FeatureUnlockIcon {
    FeatureUnlockKey unlockKey{};
    Ref<Sprite> sprite;
    std::string localizationKey;  // of its name

    static void Describe(TypeBuilder<FeatureUnlockIcon>& type);
  };
  static void Describe(TypeBuilder<UI_ViewAccountLevel>& type);
  void OnCreate() override;
  void OnStart() override;

 private:
  void HandleShowStarted() override;
  void SetCanLeave(bool on);
  void ShowFeatureUnlock(UI_AccountLevelRewardedElement& element, FeatureUnlockKey key);
  void Explain(Button& gift, std::string title, std::string description);
  Task<> BeginIntro();
  void RebuildContent();
  void ShowStates();
  void ShowWhetherTalentsWait();
  Task<> ClaimAll();

  Ref<Button> BackButton_;
  Ref<UI::ProgressScroll> ProgressScroll_;
  Ref<SceneObject> ElementTemplate_;
  std::vector<FeatureUnlockIcon> FeatureUnlockIcons_;
  Ref<UI::UI_Tooltip> Tooltip_;
  Ref<Button> TalentsButton_;
  Ref<SceneObject> TalentsCallToAction_;  // one can be learnt
  std::vector<Ref<UI_AccountLevelRewardedElement>> Elements_;  // from level 2 on
};

}  // namespace Vantor::AccountLevel
