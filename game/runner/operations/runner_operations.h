#pragma once
#include <vector>

#include "engine/errors/errors.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "game/damage/damageable.h"
#include "game/names.h"
#include "game/powers/modifiable_operations.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"

// Operations that RunnerPawnSettings may list and powers activate: hearts, coins, invincibility, solid bridges. They
// act on the runner that was initialised last.
namespace Ostrel::Nembra::RunnerMode {
EnumNames<InvincibilityType> NamesOf(InvincibilityType);
}

namespace Vantor {

// Casts the configuration to the class that the operation needs.
template <class C>
const C& Read(const OperationConfiguration& configuration) {
  const auto* const own = dynamic_cast<const C*>(&configuration);
  if (own) return *own;
  throw InvalidArgument(Format("Operation {0} was given the configuration of another kind", configuration.OperationID),
                        "configuration");
}

class RunnerOperation : public ModifierOperation {
 public:
  static void Describe(TypeBuilder<RunnerOperation>& type) { type.Base<ModifierOperation>(); }
  virtual void Serve(RunnerPawnExtension& runner) { runner_ = &runner; }

 protected:
  bool HasRunner() const { return bool(runner_); }
  RunnerPawnExtension& Runner() const { return *runner_; }  // throws without a runner

 private:
  Ref<RunnerPawnExtension> runner_;
};

// ---- hearts ----

enum class HealthOperation { Partial, Full, MaxHealth };  // heals some, heals all, or raises the maximum
EnumNames<HealthOperation> NamesOf(HealthOperation);

struct AddHealthModifierOperationConfiguration : OperationConfiguration {
  HealthOperation Operation = HealthOperation::Partial;
  int Amount = 0;  // hearts

  static void Describe(TypeBuilder<AddHealthModifierOperationConfiguration>& type);
};

class AddHealthModifierOperation : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<AddHealthModifierOperation>& type) { type.Base<RunnerOperation>(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
};

// The same operation under a second name, to tell the hearts of two perks apart.
struct HealthReplenisherModifierOperationConfiguration final : AddHealthModifierOperationConfiguration {};
class HealthReplenisherModifierOperation final : public AddHealthModifierOperation {};

struct SpecialHealthModifierOperationConfiguration final : AddHealthModifierOperationConfiguration {
  int HitPointsIfMaxHealth = 0;  // number of filled hearts by which the maximum rises if no heart is missing

  static void Describe(TypeBuilder<SpecialHealthModifierOperationConfiguration>& type);
};

// New hearts are full at once.
class SpecialHealthModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<SpecialHealthModifierOperation>& type) { type.Base<RunnerOperation>(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
};

// ---- invincibility, while the power's modifier is there; modifierId is the power's id ----

struct AddDamageInvincibilityModifierConfiguration final : OperationConfiguration {
  int PowerID = 0;
  InvincibilityType Invincibility = InvincibilityType::NoDamage;

  static void Describe(TypeBuilder<AddDamageInvincibilityModifierConfiguration>& type);
};

class AddDamageInvincibilityModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<AddDamageInvincibilityModifierOperation>& type) { type.Base<RunnerOperation>(); }
  void Reset() override { added_.clear(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
  void RemoveModifier(int modifierId) override;  // removes the oldest modifier of this power

 private:
  std::vector<std::pair<int, InvincibilityType>> added_;  // the first value is the power's id
};

// Sets the kinds of damage that gear protects from. Removing any modifier clears them all.
struct AddInvincibilityDamageModifierOperationConfiguration final : OperationConfiguration {
  RunnerPawnExtension::InvincibilityDamageType InvincibilityDamageType =
      RunnerPawnExtension::InvincibilityDamageType::None;

  static void Describe(TypeBuilder<AddInvincibilityDamageModifierOperationConfiguration>& type);
};

class AddInvincibilityDamageModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<AddInvincibilityDamageModifierOperation>& type) { type.Base<RunnerOperation>(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
  void RemoveModifier(int) override { Runner().RemoveDamageInvincibility(); }
};

struct AddTrackInvulnerabilityOperationConfiguration final : OperationConfiguration {
  using TrackInvulnerabilityTypes = EtherealPartsType;
  TrackInvulnerabilityTypes TrackInvulnerabilityType = TrackInvulnerabilityTypes::All;
  int PowerID = 0;  // id of an active power; bridges stay solid while it lasts

  static void Describe(TypeBuilder<AddTrackInvulnerabilityOperationConfiguration>& type);
};

// Makes ethereal bridges and ramps solid.
class AddTrackInvulnerabilityOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<AddTrackInvulnerabilityOperation>& type) { type.Base<RunnerOperation>(); }
  void Reset() override { added_.clear(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
  void RemoveModifier(int modifierId) override;

 private:
  std::vector<std::pair<int, EtherealPartsType>> added_;  // the first value is the power's id
};

// ---- coins and controls ----

struct AddCoinsModifierOperationConfiguration final : OperationConfiguration {
  int Amount = 0;
  bool AddWithEffect = false;  // shows the coins around the runner

  static void Describe(TypeBuilder<AddCoinsModifierOperationConfiguration>& type);
};

class AddCoinsModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<AddCoinsModifierOperation>& type) { type.Base<RunnerOperation>(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
};

struct ChallengeModeModifierOperationConfiguration final : OperationConfiguration {
  static void Describe(TypeBuilder<ChallengeModeModifierOperationConfiguration>& type) {
    type.Base<OperationConfiguration>();
  }
};

// Swaps the player's left and right for the rest of the run.
class ChallengeModeModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<ChallengeModeModifierOperation>& type) { type.Base<RunnerOperation>(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
};

// ---- kept for old data, without an effect ----

// Settings and powers may still name these operations. Other powers have taken over their effects.
template <class Name>
class OperationWithoutEffect final : public ModifierOperation {
 public:
  static void Describe(TypeBuilder<OperationWithoutEffect>& type) { type.template Base<ModifierOperation>(); }
  int ApplyConfiguration(const OperationConfiguration&) override { return 0; }
};

struct AddIntermittencyModifierOperationConfiguration final : OperationConfiguration {
  int CurrentPerkID = 0;
  int ActiveTime = 0, CooldownToActivateAgain = 0;  // seconds
  float PercentageFeedbackActivation = 0;

  static void Describe(TypeBuilder<AddIntermittencyModifierOperationConfiguration>& type);
};
using AddIntermittencyModifierOperation = OperationWithoutEffect<AddIntermittencyModifierOperationConfiguration>;

struct DestroyObstaclesModifierOperationConfiguration final : OperationConfiguration {
  int DurationTime = 0, TimeToActivateAgain = 0;  // seconds
  float PercentageToActivateFeedback = 0;
  int CoinsToGivePerObstacle = 0;
  Ref<SceneObject> ObstacleDestructionFX;

  static void Describe(TypeBuilder<DestroyObstaclesModifierOperationConfiguration>& type);
};
using DestroyObstaclesModifierOperation = OperationWithoutEffect<DestroyObstaclesModifierOperationConfiguration>;

struct ToxicLoveModifierOperationConfiguration final : OperationConfiguration {};
using ToxicLoveModifierOperation = OperationWithoutEffect<ToxicLoveModifierOperationConfiguration>;

}  // namespace Vantor
