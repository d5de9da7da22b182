/*
 * Shows one slot of older gear, or a reward, from four pieces of state: the config, the gear, the
 * fusion state and the reward mark. The setup methods set these first and then call UpdateWidget,
 * which derives frame, texts and tags from them anew. A click is reported to listeners and then
 * leads either to a flying copy of the slot, in a fusion, or to the info popup.
 */
#include "samples/older/gear/legacy_gear_widget.h"

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/rect_transform.h"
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
  PartOf<Button>(Owner()).Clicked.Add(this, &LegacyGearWidgetSetup::OnClick);
}

// Listeners run before the fusion state is read, so a choice they make through
// SetIsFusionSelection already counts below. During a fusion, a widget in an equipment slot sends
// its copy back on each click, others only while chosen.
void LegacyGearWidgetSetup::OnClick() {
  if (isReward_) return;
  Clicked(*this);
  if (fusion_ != Fusion::None) {
    if (IsEquippedUI_ || IsFusionSelection()) PlayGearImagePositionAnimInverse();
  } else if (!toInfoPopup_.Running()) {
    StartRoutine(toInfoPopup_, ToInfoPopup());
  }
}

// The config is read after the wait of five frames, so the popup gets the piece that the widget
// shows by then. Without a controller in the scenes nothing happens.
Routine LegacyGearWidgetSetup::ToInfoPopup() {
  for (int frame = 0; frame < 5; ++frame) co_await EndOfFrame();
  if (auto* const controller = scenes->FindAny<ExplorationScoutController>()) controller->ToGearInfoPopup(config_);
}

// Set isReward_ before this call, as it decides whether the filled state appears without a config.
// The config is kept as a pointer and must outlive its use here; the gear is copied.
void LegacyGearWidgetSetup::ChangeGear(const LegacyGearConfig* config, const Gear& gear) {
  config_ = config;
  gear_ = gear;
  AddState_->SetActive(!config);
  ActiveState_->SetActive(config || isReward_);
  TopContainer_->SetActive(config);
}
void LegacyGearWidgetSetup::SetIcons() {
  if (!config_) return;
  GearTypeIcon_->SetSprite(Settings_->GetTypeIcon(config_->GearType));
  GearImage_->SetSprite(config_->Icon);
}
// The old icons stay set, but they are hidden together with ActiveState_.
void LegacyGearWidgetSetup::RemoveGear() {
  isReward_ = false;
  fusion_ = Fusion::None;
  ChangeGear(nullptr, {});
  UpdateWidget();
}
void LegacyGearWidgetSetup::Setup(const LegacyGearConfig& config, const Gear& gear, Fusion fusion) {
  isReward_ = false;
  fusion_ = fusion;
  ChangeGear(&config, gear);
  SetIcons();
  UpdateWidget();
}
// Taking back a choice makes the piece Possible again.
void LegacyGearWidgetSetup::SetIsFusionSelection(bool on) {
  if (fusion_ != Fusion::None && on != IsFusionSelection()) fusion_ = on ? Fusion::Chosen : Fusion::Possible;
}
// A chosen piece counts as available, so true leaves it chosen, while false makes it Impossible
// and thereby drops the choice.
void LegacyGearWidgetSetup::SetIsFusionAvailable(bool on) {
  if (fusion_ != Fusion::None && on != IsFusionAvailable()) fusion_ = on ? Fusion::Possible : Fusion::Impossible;
}
// A reward of gear shows its ResultingGear if there is one, and otherwise a piece built from its
// ID, rarity and level. Other rewards have no config and show their AlternateIcon.
void LegacyGearWidgetSetup::SetupReward(const RewardsSystem::Reward& reward) {
  isReward_ = true;
  fusion_ = Fusion::None;
  const auto* const piece = dynamic_cast<const RewardsSystem::RewardGear*>(&reward);
  const Gear gear = piece ? piece->ResultingGear.value_or(
                                Gear{{.ID = piece->GearId, .Rarity = piece->GearRarity, .Level = piece->Level}})
                          : Gear();
  ChangeGear(piece && piece->GearTable ? piece->GearTable->GetGearById(gear.ID) : nullptr, gear);
  SetIcons();
  if (!config_) GearImage_->SetSprite(reward.AlternateIcon);
  // Without a config, ChangeGear has just switched on the sign for an empty slot.
  AddState_->SetActive(false);
  TxtQuantity_->SetText(Format("x{0}", reward.Amount));
  UpdateWidget();
}

// An exception goes to the log and not to the caller. Whatever ShowState hadn't reached by then
// keeps its earlier look.
void LegacyGearWidgetSetup::UpdateWidget() {
  try {
    ShowState();
  } catch (const std::exception&) {
    LogException(std::current_exception(), "A piece of older gear", this);
  }
}

void LegacyGearWidgetSetup::ShowState() {
  // Rewards count as not shown here, which switches off all tags but the quantity, even if they
  // have a config.
  const bool shown = config_ && !isReward_, elsewhere = shown && !IsEquippedUI_;
  const bool owned = shown && gear_.IsAcquired;
  const auto look = Settings_->Rarities()->FindRarityDetails(gear_.Rarity);
  RarityFrame_->SetSprite(look.BackgroundSprite);
  RarityFrame_->SetColour(look.ArtColor);  // the rarities may share one sprite
  LevelText_->SetText(Format("Lvl {0}", gear_.Level));
  if (shown && !owned) {
    TxtPrice_->SetText(Format("{0}", config_->Price));
    // White if the player can pay, red if not.
    TxtPrice_->SetColour(Settings_->CanAcquireGear(config_->Price) ? Colour{1, 1, 1, 1} : Colour{1, 0, 0, 1});
  }
  PriceTag_->SetActive(shown && !owned);
  // The checks before it ensure that config_ isn't null when it is dereferenced.
  UpgradeArrow_->SetActive(owned && fusion_ == Fusion::None && Settings_->CanLevelUpGear(gear_, *config_));
  // At most one of the next four tags is visible: the first two need Fusion::None and differ in
  // IsEquipped, the other two need different fusion states. A piece with Fusion::Possible shows
  // none of them.
  EquippedTag_->SetActive(elsewhere && gear_.IsEquipped && fusion_ == Fusion::None);
  AcquiredTag_->SetActive(elsewhere && owned && !gear_.IsEquipped && fusion_ == Fusion::None);
  LockedTag_->SetActive(elsewhere && fusion_ == Fusion::Impossible);
  FusionSelectTag_->SetActive(elsewhere && fusion_ == Fusion::Chosen);
  QuantityTag_->SetActive(isReward_);
}

// ---- animation ----

void LegacyGearWidgetSetup::Fly(const Place& from, const Place& to, std::function<void()> onCompleted) {
  // A copy flies, so the slot itself stays in its place in the layout.
  SceneObject& moving = Instantiate(*ActiveState_, from.Parent.Get());
  moving.SetName("OBJECT FOR ANIMATION");
  moving.Add<engine::Canvas>().SetOrder(1);
  // Keeps a layout group in either parent from placing the copy itself, which would disturb the
  // flight.
  moving.Add<engine::LayoutElement>().SetIgnoreLayout(true);
  // The copied state may be switched off at this moment, as in an empty slot.
  moving.SetActive(true);
  auto& place = PartOf<engine::RectTransform>(moving);
  // The start is relative to the old parent and the target to the new one, so the position is set
  // before the parent changes, and the movement begins after.
  place.SetAnchoredPosition(from.Position);
  moving.SetParent(to.Parent.Get());
  MoveTo(place, to.Position, 0.35f).OnComplete([&moving, onCompleted = std::move(onCompleted)] {
    // The copy is gone before onCompleted runs, so that callback must not rely on it.
    Destroy(&moving);
    if (onCompleted) onCompleted();
  });
}
LegacyGearWidgetSetup::Place LegacyGearWidgetSetup::PlaceOfState() const {
  return {ActiveState_->Parent(), PartOf<engine::RectTransform>(*ActiveState_).AnchoredPosition()};
}
void LegacyGearWidgetSetup::PlayGearImagePositionAnim(Vec2 position, SceneObject& parent,
                                                      std::function<void()> onCompleted) {
  // Remembered after the flight too, as the starting point for the way back.
  movedTo_ = {&parent, position};
  Fly(PlaceOfState(), movedTo_, std::move(onCompleted));
}
void LegacyGearWidgetSetup::PlayGearImagePositionAnimInverse() {
  // The slot's place is read again now, so the copy returns to where the slot is at this time.
  if (movedTo_.Parent) Fly(movedTo_, PlaceOfState(), {});
}

}  // namespace Vantor::GearSystem
