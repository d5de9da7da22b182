#pragma once
#include <array>
#include <span>

#include "engine/physics/queries.h"
#include "engine/ui/image.h"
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
  float GetCooldownPercentage() const;  // 0 to 1; ready at 1
  bool CanActivateGear() const { return GetCooldownPercentage() >= 1; }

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
  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual void Act(RunnerPawnExtension& runner) = 0;

 private:
  void ActivateEffect();

  Gesture Gesture_ = Gesture::OnFastFallDetected;
  GearCooldown Cooldown_;
  Ref<RunnerPawnExtension> runner_;
};
EnumNames<ActiveGearEffect::Gesture> NamesOf(ActiveGearEffect::Gesture);

// Activates a power.
class BootCoinsActiveEffect final : public ActiveGearEffect {
 public:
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
  std::span<const Hit> Reach(const RunnerPawnExtension& runner, LayerMask layers);  // sorted by distance

 private:
  Routine ShowBox(Vec3 centre, Vec3 extents, Quat rotation) const;

  float Height_ = 0, Length_ = 0,
        Width_ = 0;  // size of the box in metres, added to the runner's own size
  float XPosition_ = 0;  // offset to the right in metres
  bool ShowDebugBox_ = false;
  std::array<Hit, 32> hits_;
};

// Hits guards with the runner's tool.
class WhipGear final : public WhipEffect {
 public:
  static void Describe(TypeBuilder<WhipGear>& type);

 private:
  void Act(RunnerPawnExtension& runner) override;
  int MaxEnemiesHit_ = 1;
};

// Pulls coins to the runner.
class WhipMetalDetectorEffect final : public WhipEffect {
 public:
  static void Describe(TypeBuilder<WhipMetalDetectorEffect>& type) { type.Base<WhipEffect>(); }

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

}  // namespace Vantor::GearSystem
