#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/names.h"
#include "game/rewards/rewards_catalog.h"
#include "game/ui/widgets/rewards_progress_bar_element.h"
#include "game/ui/widgets/ui_tooltip.h"

// Previews of rewards before the player claims or buys them.
namespace Vantor::Rewards {

// Shows name and description of a reward in the screen's tooltip, and below them a runner's skill and a line about when
// the reward comes.
void Explain(std::string_view id, const SceneObject& shown, UI::UI_Tooltip& tooltip, const std::string& when = {});

// The icon and the amount of one reward. Template: "ui/kit/reward".
class RewardPreviewElement final : public Component {
 public:
  static void Describe(TypeBuilder<RewardPreviewElement>& type);

  // `picture` replaces the reward's own one, unless it is null.
  void Setup(std::string_view id, std::int64_t amount, const Ref<Sprite>& picture = nullptr);
  // For a reward that is drawn later, or a picture of the whole parcel.
  void Setup(const RewardDisplayData& reward, std::int64_t amount);
  void SetAmount(std::int64_t amount);  // the amount 1 is not written
  const std::string& ElementId() const { return elementId_; }  // empty for a reward that is drawn later
  Event<RewardPreviewElement&> OnClicked;

  void OnCreate() override;

 private:
  Ref<engine::Image> Icon_;
  Ref<engine::Image> RunnerFace_;  // face of the runner that the reward is for; may be null
  Ref<Label> Amount_;
  Ref<Label> Name_;  // may be null
  Ref<engine::Button> Button_;
  Ref<engine::Image> RarityImage_;  // tinted in the colour of the rarity; may be null
  Ref<engine::Image> SwappableBackground_;  // its sprite depends on the reward; may be null
  Ref<Sprite> CoinsBackgroundSprite_, GemsBackgroundSprite_, DefaultBackgroundSprite_;
  bool ShowBundleVersionForCurrencies_ = false;  // true: several coins are shown as a heap
  std::string elementId_;
};

// Preview of a whole parcel: one picture, or one element for each reward.
class RewardsPreviewWidget final : public Component {
 public:
  static void Describe(TypeBuilder<RewardsPreviewWidget>& type);

  // `picture`: address of a picture that stands for the whole parcel; empty if it has none. `featuredArtwork`: address
  // of the featured picture; if empty, that is the picture of the main item.
  void Setup(const AvailableRewards& rewards, std::string_view rewardId = "", const std::string& picture = "",
             const std::string& featuredArtwork = "");
  void SetTouchable(bool on);  // false lets touches through to a button around the preview
  Event<const std::string& /*id*/, SceneObject& /*element*/> OnElementClicked;

 private:
  void ShowElements(const AvailableRewards& rewards, std::string_view rewardId, const std::string& picture);
  void ShowFeatured(const Amounts& rewards, const std::string& artwork);
  RewardPreviewElement& NextElement();
  RewardPreviewElement& ListenTo(RewardPreviewElement& element);
  void RaiseElementClicked(RewardPreviewElement& element) {
    if (!element.ElementId().empty()) OnElementClicked(element.ElementId(), element.Owner());
  }

  // Parent of the elements; existing children are used first. Null: a single picture for the whole parcel.
  Ref<SceneObject> DetailsContainer_;
  Ref<SceneObject> ElementTemplate_;
  Ref<RewardPreviewElement> PackageArtwork_;  // shows a parcel that consists of one reward; may be null
  // Each may be null: the one for an artwork of the caller, and the one for the main item. One alone shows both.
  Ref<engine::Image> CuratedFeaturedImage_, SubtleFeaturedItemImage_;
  float FeaturedBundleImageResizePercent_ = 1;  // factor for the height of the caller's artwork
};

// One step of a reward track.
class RewardsProgressBarElement final : public Component {
 public:
  static void Describe(TypeBuilder<RewardsProgressBarElement>& type);

  // `rewardId`, `picture`: as RewardsPreviewWidget::Setup.
  void Setup(std::string id, const AvailableRewards& rewards, std::string_view rewardId = "",
             const std::string& picture = "", bool needsAd = false, bool showsLock = true);
  void SetState(RewardsProgressBarElementState state);
  void SetAsCurrent();  // call it after SetState
  RewardsProgressBarElementState State() const { return state_; }
  const std::string& Id() const { return id_; }
  Event<const std::string& /*id*/, RewardsProgressBarElement&> OnClaimClicked;
  Event<const std::string& /*reward*/, SceneObject& /*element*/> OnRewardElementClicked;

  void OnCreate() override;

 private:
  void Claim() { OnClaimClicked(id_, *this); }
  void RaiseElementClicked(const std::string& id, SceneObject& element) { OnRewardElementClicked(id, element); }
  void ShowCallToAction(bool on);
  void FadeBackgroundTo(const Ref<Sprite>& sprite);

  Ref<RewardsPreviewWidget> RewardsWidget_;
  Ref<engine::Button> ClaimButton_;
  Ref<engine::Image> BackgroundImage_;
  Ref<Sprite> CurrentSprite_, LockedSprite_, UnlockedSprite_;
  Ref<SceneObject> CallToActionIndicator_, LockIndicator_, ClaimIndicator_,
      AdWatchIndicator_;  // the last three may be null
  Tween fading_, backgroundFading_;
  std::string id_;
  bool needsAd_ = false, showsLock_ = true;
  RewardsProgressBarElementState state_{};
};

// A part of a chest's contents and its chance. Template: "ui/widgets/drop_odds_part".
class WeightedRewardPreview final : public Component {
 public:
  static void Describe(TypeBuilder<WeightedRewardPreview>& type);
  // `share` from 0 to 1. `rarityIcon` is shown in place of the reward's own picture, unless it is null.
  void Setup(std::string_view id, std::int64_t amount, double share, const Ref<Sprite>& rarityIcon);
  static std::string PercentOf(double share);

 private:
  Ref<RewardPreviewElement> RarityPreviewElement_, SpecificPreviewElement_;
  Ref<Label> WeightText_;
};

}  // namespace Vantor::Rewards
