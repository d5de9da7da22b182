#pragma once
#include <array>
#include <span>

#include "engine/physics/queries.h"
#include "engine/ui/image.h"
#include "engine/ui/toggle.h"
#include "game/layer_masks.h"
#include "game/names.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::GearSystem {

// The cooldown between two uses of older gear: a number of seconds, collected coins or metres.
class GearCooldown {
 public:
  enum class CooldownType { None, Time, Coins, Distance };
  static void Describe(TypeBuilder<GearCooldown>& type);

  void Init();  // call at the start of a run; coins and metres are counted from here
  void StartCooldown();
  CooldownType Type() const { return Type_; }
  // The seconds that are left, or the coins or metres since the last use.
  float CurrentCooldownValue() const;
  float GetCooldownPercentage() const;  // 0 to 1: a time falls, coins and metres rise
  bool CanActivateGear() const;

 private:
  double Count() const;  // seconds, coins or metres since the start, depending on Type_

  CooldownType Type_ = CooldownType::None;
  float Value_ = 0;
  double since_ = 0;
};
EnumNames<GearCooldown::CooldownType> NamesOf(GearCooldown::CooldownType);

// Older gear whose effect starts when the runner makes a certain move. Active in a run while enabled.
class ActiveGearEffect : public Component {
 public:
  enum class Gesture { OnFastFallDetected, OnSlideDetected, OnJumpDetected };
  static void Describe(TypeBuilder<ActiveGearEffect>& type);

  const GearCooldown& Cooldown() const { return Cooldown_; }
  // Each tenth of a second with the share that is left, or each coin or metre with their number.
  Event<float> CooldownEvent;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  explicit ActiveGearEffect(Gesture gesture) : Gesture_(gesture) {}
  virtual void Act(RunnerPawnExtension& runner) = 0;

 private:
  void ActivateEffect();
  Routine TellTime();
  void TellCoins(int);
  Routine TellMetres();

  Gesture Gesture_;
  GearCooldown Cooldown_;
  Ref<RunnerPawnExtension> runner_;
  RoutineHandle telling_;
};
EnumNames<ActiveGearEffect::Gesture> NamesOf(ActiveGearEffect::Gesture);

// Activates a power.
class BootCoinsActiveEffect final : public ActiveGearEffect {
 public:
  BootCoinsActiveEffect() : ActiveGearEffect(Gesture::OnSlideDetected) {}
  static void Describe(TypeBuilder<BootCoinsActiveEffect>& type);

 private:
  void Act(RunnerPawnExtension& runner) override;
  int PowerEntryID_ = 0;
};

// Base class of effects on everything in a box ahead of the runner.
class WhipEffect : public ActiveGearEffect {
 public:
  static void Describe(TypeBuilder<WhipEffect>& type);
  void SetShowDebugBox(bool on) { ShowDebugBox_ = on; }  // shows the box for half a second at each use

 protected:
  explicit WhipEffect(LayerMask layers) : ActiveGearEffect(Gesture::OnFastFallDetected), WhipLayerMask_(layers) {}
  std::span<const Hit> Reach(const RunnerPawnExtension& runner);  // sorted by distance

 private:
  Routine ShowBox(Vec3 centre, Vec3 extents, Quat rotation) const;

  float Height_ = 0, Length_ = 0,
        Width_ = 0;  // size of the box in metres, added to the runner's own size
  float XPosition_ = 0;  // offset to the right in metres
  LayerMask WhipLayerMask_;  // what the whip reaches
  bool ShowDebugBox_ = false;
  std::array<Hit, 32> hits_;
};

// Hits guards with the runner's tool.
class WhipGear final : public WhipEffect {
 public:
  WhipGear() : WhipEffect(LayerMasks::Obstacles) {}
  static void Describe(TypeBuilder<WhipGear>& type);

 private:
  void Act(RunnerPawnExtension& runner) override;
  int MaxEnemiesHit_ = 1;
};

// Pulls coins to the runner.
class WhipMetalDetectorEffect final : public WhipEffect {
 public:
  WhipMetalDetectorEffect() : WhipEffect(LayerMasks::Pickups) {}
  static void Describe(TypeBuilder<WhipMetalDetectorEffect>& type) { type.Base<WhipEffect>(); }
  // The coin follows the target, and ends at that offset from it.
  static void MoveCoinToPlayer(SceneObject& coin, const SceneObject& target, Vec3 targetLocalEndPosition,
                               float duration);

 private:
  void Act(RunnerPawnExtension& runner) override;
};

// Shows the progress of a cooldown.
class GearCooldownUI final : public Component {
 public:
  static void Describe(TypeBuilder<GearCooldownUI>& type);
  void OnUpdate() override { CooldownImage_->SetFillAmount(Effect_->Cooldown().GetCooldownPercentage()); }

 private:
  Ref<ActiveGearEffect> Effect_;
  Ref<Image> CooldownImage_;
};

// For developers: a toggle that shows the boxes of all whips.
class GearDebugMenu final : public Component {
 public:
  static void Describe(TypeBuilder<GearDebugMenu>& type);
  void OnStart() override;

 private:
  void OnToggleChangeValue(bool isActive);

  Ref<Toggle> ShowWhipDebugToggle_;
  std::vector<Ref<WhipEffect>> AllWhips_;
};

}  // namespace Vantor::GearSystem
