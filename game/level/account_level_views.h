#pragma once
#include "engine/animation/animator.h"
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/level/backend_account_level_service.h"
#include "game/rewards/rewards_catalog.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/progress_scroll.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::AccountLevel {

// The rewards of one level.
class UI_AccountLevelRewardedElement final : public Component {
 public:
  // Icon and name of a feature that a level unlocks.
  struct FeatureUnlockIcon {
    FeatureUnlockKey unlockKey{};
    Ref<Sprite> sprite;
    std::string localizationKey;  // key of the feature's name

    static void Describe(TypeBuilder<FeatureUnlockIcon>& type);
  };
  static void Describe(TypeBuilder<UI_AccountLevelRewardedElement>& type);
  void Setup(int level, UI::UI_Tooltip& tooltip);  // the tooltip explains the rewards that are touched
  // Shows what several new levels unlock and give together, without rewards that are to be unwrapped: the player sees
  // those when they are opened. If nothing is left, this object is hidden. True if gifts are shown.
  bool SetupNew(int first, int last, UI::UI_Tooltip& tooltip);
  void SetState(UI::RewardsProgressBarElementState state);
  // Names of the unlocked feature and of items; names of currencies if the level has nothing else.
  std::string NamesOfRewards(int level) const;
  void WriteAbove(const std::string& text);  // a line above the rewards
  void PlayClaimAnimation();  // the rewards hop one after another

 private:
  const FeatureUnlockIcon* OpenedBy(int level) const;  // null if the level opens nothing
  void ShowFeatureUnlock(const FeatureUnlockIcon& opened, const std::string& words, std::string_view when,
                         UI::UI_Tooltip& tooltip);
  SceneObject& AddReward(const Rewards::RewardDisplayData& reward, std::int64_t amount, UI::UI_Tooltip& tooltip);

  Ref<SceneObject> RewardsContainer_, RewardTemplate_;
  std::vector<FeatureUnlockIcon> FeatureUnlockIcons_;
  Ref<Label> TextAbove_;  // hidden until it is written
  // Marks of claimed and reached levels; both are hidden for future levels.
  Ref<SceneObject> ClaimedVersionStyle_, CurrentVersionStyle_;
  Ref<SceneObject> LockIndicator_, CallToActionIndicator_;  // of a future level, and of a reached one
  Ref<Animator> Animator_;  // gets the triggers "Intro", "ClaimedIdle" and "Claim"; may be null
  Tween moving_;  // moves the icon of the battle pass until the level is claimed
};

// Announces the new level with what all levels since the former one bring, and leads to where the rewards are taken.
class UI_LevelUp_View final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_LevelUp_View>& type);
  void OnCreate() override;
  void OnStart() override;

 private:
  void ReachLevel(int level);  // animates the progress bar to full and then shows the level
  void ShowLevel();  // goes on to the next level, or shows what all of them bring
  void GoOn();

  Ref<Button> ContinueButton_;
  Ref<Label> ContinueText_;  // "Take the gifts" once they are shown
  Ref<SceneObject> Title_;  // shown together with the new number
  Ref<Label> PreviousLevelText_, NewLevelText_, XPCounterText_;
  Ref<Image> PercentageBarImage_;
  Ref<Label> ScoreMultiplierText_;  // hidden if the level does not raise the multiplier
  Ref<UI_AccountLevelRewardedElement> Rewards_;  // unlocked features and currencies; hidden if there are none
  Ref<UI::UI_Tooltip> Tooltip_;

  int level_ = 0;  // the new level that is shown, or whose progress bar is filling
  Tween filling_;  // of the progress bar
};

// All levels with their rewards. Rewards of reached levels are claimed when the view opens.
class UI_ViewAccountLevel final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewAccountLevel>& type);
  bool IsLevelUp = false;  // set by the level-up page before this view begins
  void OnCreate() override;
  void OnStart() override;

 private:
  void HandleShowStarted() override;
  void SetCanLeave(bool on);
  Task<> BeginIntro();
  void RebuildContent();
  void ShowWhetherTalentsWait();
  Task<> ClaimAll();

  Ref<Button> BackButton_;
  Ref<Button> ContinueButton_;  // shown if the view has opened for new rewards
  Ref<UI::ProgressScroll> ProgressScroll_;
  Ref<SceneObject> ElementTemplate_;
  Ref<SceneObject> NextTemplate_;  // template for the next level, which is larger and names every reward
  Ref<UI::UI_Tooltip> Tooltip_;
  Ref<Button> TalentsButton_;
  Ref<SceneObject> TalentsCallToAction_;  // shown while a talent can be learnt
  std::vector<Ref<UI_AccountLevelRewardedElement>> Elements_;  // levels from 2 on
};

}  // namespace Vantor::AccountLevel
