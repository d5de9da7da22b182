#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/rewards/rewards_catalog.h"

namespace Vantor::Rewards {

// One thing that the player has got, large in the middle or small among the others. Runners, pets and eggs stand there
// themselves where there is room for them.
class RewardedItemUI final : public Component {
 public:
  static void Describe(TypeBuilder<RewardedItemUI>& type);

  void Init(const RewardDisplayData& reward, std::int64_t amount);
  void Celebrate();  // who stands there is glad
  SceneObject& Icon() const { return Icon_->Owner(); }
  Event<> OnClicked;

  void OnCreate() override;

 private:
  void ShowBody(const SceneObject& body);

  Ref<engine::Image> Icon_, Frame_;
  Ref<engine::Image> Whose_;  // the face of the runner whom it is for
  Ref<Label> NameLabel_, RarityLabel_, Quantity_;
  Ref<SceneObject> VfxContainer_;  // rays that turn behind it
  Ref<SceneObject> BodyContainer_;
  Ref<SceneObject> RarityParticle_;  // from Rare on
  Ref<engine::Button> Button_;
};

}  // namespace Vantor::Rewards
