#pragma once
#include "engine/animation/animation_player.h"
#include "engine/data/event.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "samples/older/gear/gear_table.h"

namespace Vantor::GearSystem {

// Shows a piece of older gear with its level, price and state (equipped, upgradable, part of a fusion), or a reward.
class LegacyGearWidgetSetup final : public Component {
 public:
  static void Describe(TypeBuilder<LegacyGearWidgetSetup>& type);

  // Whether the gear can be selected for a fusion; None outside of the fusion screen.
  enum class Fusion { None, Possible, Impossible, Chosen };
  void Setup(const LegacyGearConfig& config, const Gear& gear, Fusion fusion = Fusion::None);
  void SetupReward(const RewardsSystem::Reward& reward);
  void RemoveGear();  // shows an empty slot

  // The same step by step. Call UpdateWidget after all other changes.
  void ChangeGear(const LegacyGearConfig* config, const Gear& gear);
  void SetIcons();
  void UpdateWidget();
  // These two change nothing outside of the fusion screen.
  bool IsFusionSelection() const { return fusion_ == Fusion::Chosen; }
  void SetIsFusionSelection(bool on);
  bool IsFusionAvailable() const { return fusion_ == Fusion::Possible || fusion_ == Fusion::Chosen; }
  void SetIsFusionAvailable(bool on);

  const LegacyGearConfig* AttachedGear() const { return config_; }  // null if there is none
  const Gear& GearData() const { return gear_; }
  Event<LegacyGearWidgetSetup&> Clicked;  // not raised for rewards

  // Moves a copy of the filled slot to an anchored position below that parent.
  void PlayGearImagePositionAnim(Vec2 position, SceneObject& parent, std::function<void()> onCompleted = {});
  void PlayGearImagePositionAnimInverse();  // back from there; does nothing if the copy has moved nowhere yet
  void StartEquipAnim() { Animation_->Play("UI_Gear_Widget_Equipped"); }
  void StartLevelUpAnim() { Animation_->Play("UI_Gear_Widget_LevelUP"); }

  void OnCreate() override;

 private:
  void OnClick();
  void ShowState();
  Routine ToInfoPopup();
  struct Place {
    Ref<SceneObject> Parent;
    Vec2 Position{0};
  };
  void Fly(const Place& from, const Place& to, std::function<void()> onCompleted);
  Place PlaceOfState() const;

  Ref<LegacyGearSettings> Settings_;
  Ref<Image> GearTypeIcon_, RarityFrame_, GearImage_;
  Ref<Label> LevelText_, TxtPrice_, TxtQuantity_;
  Ref<SceneObject> AddState_, ActiveState_;  // visible while the slot is empty, or filled
  Ref<SceneObject> TopContainer_, QuantityTag_, PriceTag_, LockedTag_, FusionSelectTag_, EquippedTag_, UpgradeArrow_,
      AcquiredTag_;
  bool IsEquippedUI_ = false;  // true for widgets in the equipment slots, which need no tag "equipped"

  const LegacyGearConfig* config_ = nullptr;  // owned by the GearTable asset
  Gear gear_;
  Fusion fusion_ = Fusion::None;
  bool isReward_ = false;
  Place movedTo_;
  Ref<AnimationPlayer> Animation_;
  RoutineHandle toInfoPopup_;
};

}  // namespace Vantor::GearSystem
