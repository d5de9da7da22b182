#include "game/rewards/rewarded_item_ui.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/text/texts.h"
#include "game/rewards/body_on_screen.h"

namespace Vantor::Rewards {

void RewardedItemUI::Describe(TypeBuilder<RewardedItemUI>& type) {
  type.Field("Icon", &RewardedItemUI::Icon_)
      .Field("Frame", &RewardedItemUI::Frame_)
      .Field("RunnerFace", &RewardedItemUI::RunnerFace_)
      .Field("NameLabel", &RewardedItemUI::NameLabel_)
      .Field("RarityLabel", &RewardedItemUI::RarityLabel_)
      .Field("Quantity", &RewardedItemUI::Quantity_)
      .Field("VfxContainer", &RewardedItemUI::VfxContainer_)
      .Field("BodyContainer", &RewardedItemUI::BodyContainer_)
      .Field("RarityParticle", &RewardedItemUI::RarityParticle_)
      .Field("Button", &RewardedItemUI::Button_);
}

void RewardedItemUI::OnCreate() {
  if (Button_) Button_->Clicked.Add(this, [this] { OnClicked(); });
  if (VfxContainer_) TurnBy(*VfxContainer_, {0, 0, -360}, 24).SetEase(Ease::Linear).SetLoops(-1).SetUnscaled();
}

void RewardedItemUI::Init(const RewardDisplayData& reward, std::int64_t amount) {
  Icon_->SetSprite(reward.Picture);
  if (RunnerFace_) ShowRunnerFace(*RunnerFace_, reward);
  Frame_->SetColour(RewardsCatalog::Instance().ColourOf(reward));
  if (VfxContainer_ && reward.Rarity) {
    for (engine::Image* const ray : VfxContainer_->FindAllInChildren<engine::Image>())
      ray->SetColour(Frame_->Colour().WithAlpha(ray->Colour().A));
  }
  Quantity_->Owner().SetActive(amount > 1);  // without an amount the name moves up to the picture
  Quantity_->SetText(amount > 1 ? Format("<size=70%>x</size>{0:N0}", amount) : "");
  if (NameLabel_) NameLabel_->SetText(reward.Name);
  if (RarityLabel_)
    RarityLabel_->SetText(reward.Rarity ? texts->Find("Rarity_" + std::string(NameOfEnum(*reward.Rarity))) : "");
  if (reward.Body && BodyContainer_) ShowBody(*reward.Body);
  if (RarityParticle_) RarityParticle_->SetActive(reward.Rarity > GearSystem::GearRarities::Uncommon);
}

// Eggs fit the disc behind the reward; runners are taller than it.
void RewardedItemUI::ShowBody(const SceneObject& body) {
  constexpr float InDisc = 440, Beyond = 740;  // canvas units
  constexpr float UnitsOfMetre = 450;
  Icon_->SetEnabled(false);
  BodyContainer_->SetActive(true);
  PutOnScreen(body, *BodyContainer_, std::clamp(UnitsOfMetre * HeightOf(body), InDisc, Beyond), InDisc);
}

// Pets have no celebration here and only hover: their somersault would leave the disc and end upside down.
void RewardedItemUI::Celebrate() {
  auto* const animator = BodyContainer_ ? BodyContainer_->FindInChildren<Animator>() : nullptr;
  if (!animator) return;
  for (const char* rest : {"UI_Idle", "HubIdle"}) animator->Play(rest);
  animator->SetTrigger("Celebration");
}

}  // namespace Vantor::Rewards
