#include "samples/older/gear/legacy_gear_widget.h"

#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "framework/objects/part_of.h"
#include "game/map/exploration_scout_controller.h"

namespace Vantor::GearSystem {

void LegacyGearWidgetSetup::Describe(TypeBuilder<LegacyGearWidgetSetup>& type) {
  type.Field("Settings", &LegacyGearWidgetSetup::Settings_)
      .Field("GearTypeIcon", &LegacyGearWidgetSetup::GearTypeIcon_)
      .Field("RarityFrame", &LegacyGearWidgetSetup::RarityFrame_)
      .Field("GearImage", &LegacyGearWidgetSetup::GearImage_)
      .Field("LevelText", &LegacyGearWidgetSetup::LevelText_)
      .Field("TxtPrice", &LegacyGearWidgetSetup::TxtPrice_)
      .Field("TxtQuantity", &LegacyGearWidgetSetup::TxtQuantity_)
      .Field("AddState", &LegacyGearWidgetSetup::AddState_)
      .Field("ActiveState", &LegacyGearWidgetSetup::ActiveState_)
      .Field("TopContainer", &LegacyGearWidgetSetup::TopContainer_)
      .Field("QuantityTag", &LegacyGearWidgetSetup::QuantityTag_)
      .Field("PriceTag", &LegacyGearWidgetSetup::PriceTag_)
      .Field("LockedTag", &LegacyGearWidgetSetup::LockedTag_)
      .Field("FusionSelectTag", &LegacyGearWidgetSetup::FusionSelectTag_)
      .Field("EquippedTag", &LegacyGearWidgetSetup::EquippedTag_)
      .Field("UpgradeArrow", &LegacyGearWidgetSetup::UpgradeArrow_)
      .Field("AcquiredTag", &LegacyGearWidgetSetup::AcquiredTag_)
      .Field("IsEquippedUI", &LegacyGearWidgetSetup::IsEquippedUI_);
}

void LegacyGearWidgetSetup::OnCreate() {
  Animation_ = &PartOf<AnimationPlayer>(Owner());
  PartOf<Button>(Owner()).Clicked.Add(this, [this] {
    if (isReward_) return;
    Clicked(*this);
    if (!toInfoPopup_.Running()) StartRoutine(toInfoPopup_, ToInfoPopup());
  });
}

Routine LegacyGearWidgetSetup::ToInfoPopup() {
  for (int frame = 0; frame < 5; ++frame) co_await EndOfFrame();
  if (auto* const controller = scenes->FindAny<ExplorationScoutController>()) controller->ToGearInfoPopup(config_);
}

void LegacyGearWidgetSetup::ChangeGear(const LegacyGearConfig* config, const Gear& gear) {
  config_ = config;
  gear_ = gear;
  AddState_->SetActive(!config);
  ActiveState_->SetActive(config || isReward_);
  TopContainer_->SetActive(config);
  if (!config) return;
  GearTypeIcon_->SetSprite(Settings_->GetTypeIcon(config->GearType));
  GearImage_->SetSprite(config->Icon);
}
void LegacyGearWidgetSetup::RemoveGear() {
  isReward_ = false;
  ChangeGear(nullptr, {});
  UpdateWidget(Fusion::None);
}
void LegacyGearWidgetSetup::Setup(const LegacyGearConfig& config, const Gear& gear, Fusion fusion) {
  isReward_ = false;
  ChangeGear(&config, gear);
  UpdateWidget(fusion);
}
void LegacyGearWidgetSetup::SetupReward(const RewardsSystem::Reward& reward) {
  isReward_ = true;
  const auto* const piece = dynamic_cast<const RewardsSystem::RewardGear*>(&reward);
  const Gear gear = piece ? piece->ResultingGear.value_or(
                                Gear{{.ID = piece->GearId, .Rarity = piece->GearRarity, .Level = piece->Level}})
                          : Gear();
  ChangeGear(piece && piece->GearTable ? piece->GearTable->GetGearById(gear.ID) : nullptr, gear);
  if (!config_) GearImage_->SetSprite(reward.AlternateIcon);
  AddState_->SetActive(false);
  TxtQuantity_->SetText(Format("x{0}", reward.Amount));
  UpdateWidget(Fusion::None);
}

void LegacyGearWidgetSetup::UpdateWidget(Fusion fusion) {
  const bool shown = config_ && !isReward_, elsewhere = shown && !IsEquippedUI_;
  const bool owned = shown && gear_.IsAcquired;
  const auto look = Settings_->Rarities()->FindRarityDetails(gear_.Rarity);
  RarityFrame_->SetSprite(look.BackgroundSprite);
  RarityFrame_->SetColour(look.ArtColor);  // the rarities may share one sprite
  LevelText_->SetText(Format("Lvl {0}", gear_.Level));
  if (shown && !owned) {
    TxtPrice_->SetText(Format("{0}", config_->Price));
    TxtPrice_->SetColour(Settings_->CanAcquireGear(config_->Price) ? Colour{1, 1, 1, 1} : Colour{1, 0, 0, 1});
  }
  PriceTag_->SetActive(shown && !owned);
  UpgradeArrow_->SetActive(owned && fusion == Fusion::None && Settings_->CanLevelUpGear(gear_, *config_));
  EquippedTag_->SetActive(elsewhere && gear_.IsEquipped && fusion == Fusion::None);
  AcquiredTag_->SetActive(elsewhere && owned && !gear_.IsEquipped && fusion == Fusion::None);
  LockedTag_->SetActive(elsewhere && fusion == Fusion::Impossible);
  FusionSelectTag_->SetActive(elsewhere && fusion == Fusion::Chosen);
  QuantityTag_->SetActive(isReward_);
}

// ---- animation ----

Tween LegacyGearWidgetSetup::Fly(Vec3 from, Vec3 to) {
  SceneObject& picture = Instantiate(GearImage_->Owner(), &Owner());
  picture.SetPosition(from);
  return MoveTo(picture, to, 0.35f).OnComplete([&picture] { Destroy(&picture); });
}
void LegacyGearWidgetSetup::PlayGearImagePositionAnim(const SceneObject& place, std::function<void()> onCompleted) {
  StartSequence(this)
      .Append(Fly(GearImage_->Owner().Position(), place.Position()))
      .AppendCall(onCompleted ? std::move(onCompleted) : [] {});
}
void LegacyGearWidgetSetup::PlayGearImagePositionAnimInverse(const SceneObject& place) {
  Fly(place.Position(), GearImage_->Owner().Position());
}

}  // namespace Vantor::GearSystem
