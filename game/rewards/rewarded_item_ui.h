#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/rewards/rewards_catalog.h"

namespace Vantor::Rewards {

// One received reward, large in the middle or small in the list of all. Runners, pets and eggs appear as animated
// bodies if there is a BodyContainer.
class RewardedItemUI final : public Component {
 public:
  static void Describe(TypeBuilder<RewardedItemUI>& type);

  void Init(const RewardDisplayData& reward, std::int64_t amount);
  SceneObject& Icon() const { return Icon_->Owner(); }
  Event<> OnClicked;

  void OnCreate() override;

 private:
  void ShowBody(const SceneObject& body);
  Routine Celebrate();

  Ref<engine::Image> Icon_, Frame_;
  Ref<engine::Image> RunnerFace_;  // face of the runner that the reward is for
  Ref<Label> NameLabel_, RarityLabel_, Quantity_;
  Ref<SceneObject> VfxContainer_;  // turning rays behind the reward
  Ref<SceneObject> BodyContainer_;
  Ref<SceneObject> RarityParticle_;  // shown for rarities from Rare on
  Ref<engine::Button> Button_;
  bool ShowName_ = true, ShowQuantity_ = true, ShowRarity_ = true;  // false hides the label, or the frame
};

}  // namespace Vantor::Rewards
