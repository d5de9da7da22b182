/*
 * Fills the tile of one received reward from its display data: texts, amount, and a frame and rays
 * in the colour of the rarity. Init does this in one pass and goes on to ShowBody if the reward
 * has a body and the tile a place for it. ShowBody then hides the flat picture and starts
 * Celebrate, a routine that runs on after Init has returned.
 */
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
      .Field("Button", &RewardedItemUI::Button_)
      .Field("ShowName", &RewardedItemUI::ShowName_)
      .Field("ShowQuantity", &RewardedItemUI::ShowQuantity_)
      .Field("ShowRarity", &RewardedItemUI::ShowRarity_);
}

void RewardedItemUI::OnCreate() {
  Button_->Clicked.Add(this, [this] { OnClicked(); });
  // One full turn in 24 seconds at an even speed, repeated without end and independent of the
  // game's time scale.
  if (VfxContainer_) TurnBy(*VfxContainer_, {0, 0, -360}, 24).SetEase(Ease::Linear).SetLoops(-1).SetUnscaled();
}

void RewardedItemUI::Init(const RewardDisplayData& reward, std::int64_t amount) {
  Icon_->SetSprite(reward.Picture);
  ShowRunnerFace(*RunnerFace_, reward);
  Frame_->SetColour(RewardsCatalog::Instance().ColourOf(reward));
  Frame_->SetEnabled(ShowRarity_);
  // The rays take the colour that the frame got above, even if the frame is hidden, but each keeps
  // its own alpha. A currency leaves them as they are.
  if (VfxContainer_ && !reward.IsCurrency) {
    for (engine::Image* const ray : VfxContainer_->FindAllInChildren<engine::Image>())
      ray->SetColour(Frame_->Colour().WithAlpha(ray->Colour().A));
  }
  // One coin shows no number, two coins show x2, and a single item shows x1.
  const bool isCounted = ShowQuantity_ && (amount > 1 || !reward.IsCurrency);
  Quantity_->Owner().SetActive(isCounted);  // without an amount the name moves up to the picture
  Quantity_->SetText(Format("<size=70%>x</size>{0}", amount));
  NameLabel_->Owner().SetActive(ShowName_);
  NameLabel_->SetText(reward.Name);
  RarityLabel_->SetText(reward.Rarity ? texts->Find("Rarity_" + std::string(NameOfEnum(*reward.Rarity))) : "");
  if (reward.Body && BodyContainer_) ShowBody(*reward.Body);
  // An empty optional compares less than any value, so a reward without a rarity gets no
  // particles.
  if (RarityParticle_) RarityParticle_->SetActive(reward.Rarity > GearSystem::GearRarities::Uncommon);
}

// Eggs fit the disc behind the reward; runners are taller than it.
void RewardedItemUI::ShowBody(const SceneObject& body) {
  constexpr float InDisc = 440, Beyond = 740;  // canvas units
  constexpr float UnitsOfMetre = 450;
  Icon_->SetEnabled(false);
  BodyContainer_->SetActive(true);
  // A height of 0.5 gives 225 and is raised to 440, 1.2 gives 540, and 1.8 gives 810 and is held
  // at 740.
  PutOnScreen(body, *BodyContainer_, std::clamp(UnitsOfMetre * HeightOf(body), InDisc, Beyond), InDisc);
  StartRoutine(Celebrate());
}

// Runners and pets have names of their own for the same moves, and eggs have none of them.
Routine RewardedItemUI::Celebrate() {
  for (int frame = 0; frame < 2; ++frame) co_await NextFrame();
  auto* const animator = BodyContainer_->FindInChildren<Animator>();
  if (!animator) co_return;
  for (const char* rest : {"UI_Idle", "HubIdle"}) animator->Play(rest);
  for (const char* joy : {"Celebration", "UICelebration"}) animator->SetTrigger(joy);
}

}  // namespace Vantor::Rewards
