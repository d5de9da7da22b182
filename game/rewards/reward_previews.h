#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/names.h"
#include "game/rewards/rewards_catalog.h"
#include "game/ui/widgets/rewards_progress_bar_element.h"
#include "game/ui/widgets/ui_tooltip.h"

// What the player is going to get, before he takes or buys it.
namespace Vantor::Rewards {

// Says in the screen's tooltip what that is.
void Explain(std::string_view id, const SceneObject& shown, UI::UI_Tooltip& tooltip);

// One thing with its number: "ui/kit/gift".
class RewardPreviewElement final : public Component {
 public:
  static void Describe(TypeBuilder<RewardPreviewElement>& type);

  void Setup(std::string_view id, std::int64_t amount);
  void Setup(const RewardDisplayData& reward, std::int64_t amount);  // what is still to be drawn, or a picture of all
  void SetAmount(std::int64_t amount);  // 1 goes without a number
  const std::string& ElementId() const { return elementId_; }  // empty for what is still to be drawn
  Event<RewardPreviewElement&> OnClicked;

  void OnCreate() override;

 private:
  Ref<engine::Image> Icon_;
  Ref<engine::Image> Whose_;  // optional: the face of the runner whom it is for
  Ref<Label> Amount_;
  Ref<engine::Button> Button_;
  Ref<engine::Image> RarityImage_;  // optional: wears the colour of its rarity
  std::string elementId_;
};

// All that a gift holds: its own picture, or one element for each thing.
class RewardsPreviewWidget final : public Component {
 public:
  static void Describe(TypeBuilder<RewardsPreviewWidget>& type);

  // `picture`: of the gift as a whole, where it has one of its own.
  void Setup(const AvailableRewards& rewards, std::string_view rewardId = "", const std::string& picture = "");
  void SetTouchable(bool on);  // off, while a touch is meant for the button around it
  Event<const std::string& /*id*/, SceneObject& /*element*/> OnElementClicked;

 private:
  RewardPreviewElement& NextElement();
  RewardPreviewElement& ListenTo(RewardPreviewElement& element);
  void Tell(RewardPreviewElement& element) { OnElementClicked(element.ElementId(), element.Owner()); }

  Ref<SceneObject> DetailsContainer_;  // for elements; those that lie there are used first. Without it all is one
  Ref<SceneObject> ElementTemplate_;
  Ref<RewardPreviewElement> PackageArtwork_;  // optional: shows what is one thing
};

// One step of a reward track.
class RewardsProgressBarElement final : public Component {
 public:
  static void Describe(TypeBuilder<RewardsProgressBarElement>& type);

  void Setup(std::string id, const AvailableRewards& rewards, std::string_view rewardId = "", bool needsAd = false,
             bool showsLock = true);
  void SetState(RewardsProgressBarElementState state);
  RewardsProgressBarElementState State() const { return state_; }
  const std::string& Id() const { return id_; }
  Event<const std::string& /*id*/, RewardsProgressBarElement&> OnClaimClicked;
  Event<const std::string& /*reward*/, SceneObject& /*element*/> OnRewardElementClicked;

  void OnCreate() override;

 private:
  void Claim() { OnClaimClicked(id_, *this); }
  void TellElement(const std::string& id, SceneObject& element) { OnRewardElementClicked(id, element); }

  Ref<RewardsPreviewWidget> RewardsWidget_;
  Ref<engine::Button> ClaimButton_;
  Ref<SceneObject> CallToActionIndicator_, LockIndicator_, ClaimIndicator_, AdWatchIndicator_;  // each optional
  std::string id_;
  bool needsAd_ = false, showsLock_ = true;
  RewardsProgressBarElementState state_{};
};

// One row of what a chest may hold: "ui/widgets/drop_odds_part".
class WeightedRewardPreview final : public Component {
 public:
  static void Describe(TypeBuilder<WeightedRewardPreview>& type);
  void Setup(const std::string& name, Colour colour, double share);  // 0 to 1
  static std::string PercentOf(double share);

 private:
  Ref<Label> NameText_, WeightText_;
  Ref<engine::Image> Frame_;
};

}  // namespace Vantor::Rewards
