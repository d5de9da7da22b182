#pragma once
#include "engine/data/event.h"
#include "engine/tweens/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "samples/older/gear/gear_table.h"

namespace Vantor::GearSystem {

// Shows one piece of the older generation, or something that was given for one: its level, what it costs, whether it is
// worn, can be raised, or takes part in a fusion.
class LegacyGearWidgetSetup final : public Component {
 public:
  static void Describe(TypeBuilder<LegacyGearWidgetSetup>& type);

  // How the piece can be chosen for a fusion; None anywhere else.
  enum class Fusion { None, Possible, Impossible, Chosen };
  void Setup(const LegacyGearConfig& config, const Gear& gear, Fusion fusion = Fusion::None);
  void SetupReward(const RewardsSystem::Reward& reward);
  void RemoveGear();  // an empty place

  const LegacyGearConfig* AttachedGear() const { return config_; }  // null for none
  const Gear& GearData() const { return gear_; }
  Event<LegacyGearWidgetSetup&> Clicked;  // not for what was given

  // A copy of its picture flies to the middle of another place, or back from there.
  void PlayGearImagePositionAnim(const SceneObject& place, std::function<void()> onCompleted = {});
  void PlayGearImagePositionAnimInverse(const SceneObject& place);
  void StartLevelUpAnim();

  void OnCreate() override;

 private:
  void ChangeGear(const LegacyGearConfig* config, const Gear& gear);
  void UpdateWidget(Fusion fusion);
  Tween Fly(Vec3 from, Vec3 to);

  Ref<LegacyGearSettings> Settings_;
  Ref<Image> GearTypeIcon_, RarityFrame_, GearImage_;
  Ref<Label> LevelText_, TxtPrice_, TxtQuantity_;
  Ref<SceneObject> AddState_, ActiveState_;  // seen while the place is empty, or not
  Ref<SceneObject> TopContainer_, QuantityTag_, PriceTag_, LockedTag_, FusionSelectTag_, EquippedTag_, UpgradeArrow_,
      AcquiredTag_;
  bool IsEquippedUI_ = false;  // the place where it is worn: there nobody has to be told

  const LegacyGearConfig* config_ = nullptr;  // of the table that its settings' asset keeps
  Gear gear_;
  bool isReward_ = false;
};

}  // namespace Vantor::GearSystem
