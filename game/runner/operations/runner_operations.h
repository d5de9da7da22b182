#pragma once
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/damage/damageable.h"
#include "game/names.h"
#include "game/powers/modifiable_operations.h"

// What the runner's settings may list beside the numbers that powers change: hearts, coins, safety, solid bridges. An
// operation serves the runner that was set up last.
namespace Ostrel::Nembra::RunnerMode {
EnumNames<InvincibilityType> NamesOf(InvincibilityType);
}

namespace Vantor {

class RunnerPawnExtension;

class RunnerOperation : public ModifierOperation {
 public:
  static void Describe(TypeBuilder<RunnerOperation>& type) { type.Base<ModifierOperation>(); }
  virtual void Serve(RunnerPawnExtension& runner) { runner_ = &runner; }

 protected:
  RunnerPawnExtension& Runner() const { return *runner_; }  // throws before there is one

 private:
  Ref<RunnerPawnExtension> runner_;
};

// ---- hearts ----

enum class HealthOperation { Partial, Full, MaxHealth };  // so many, all that are missing, or room for more
EnumNames<HealthOperation> NamesOf(HealthOperation);

struct AddHealthModifierOperationConfiguration : OperationConfiguration {
  HealthOperation Operation = HealthOperation::Partial;
  int Amount = 0;  // hearts

  static void Describe(TypeBuilder<AddHealthModifierOperationConfiguration>& type);
};

class AddHealthModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<AddHealthModifierOperation>& type) { type.Base<RunnerOperation>(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
};

struct SpecialHealthModifierOperationConfiguration final : AddHealthModifierOperationConfiguration {
  int HitPointsIfMaxHealth = 0;  // room for so many more hearts, filled, when none is missing

  static void Describe(TypeBuilder<SpecialHealthModifierOperationConfiguration>& type);
};

// New room is filled at once.
class SpecialHealthModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<SpecialHealthModifierOperation>& type) { type.Base<RunnerOperation>(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
};

// ---- safety, for as long as the modifier stays: it is known by the power's id ----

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
  void RemoveModifier(int modifierId) override;  // the oldest of that power

 private:
  std::vector<std::pair<int, InvincibilityType>> added_;  // by power
};

struct AddTrackInvulnerabilityOperationConfiguration final : OperationConfiguration {
  enum class TrackInvulnerabilityTypes { All, OnlyBridges, OnlyRamps };
  friend EnumNames<TrackInvulnerabilityTypes> NamesOf(TrackInvulnerabilityTypes);
  TrackInvulnerabilityTypes TrackInvulnerabilityType = TrackInvulnerabilityTypes::All;
  int PowerID = 0;  // an active one: they stay solid as long as it lasts

  static void Describe(TypeBuilder<AddTrackInvulnerabilityOperationConfiguration>& type);
};

// Sleeping bridges and ramps wake.
class AddTrackInvulnerabilityOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<AddTrackInvulnerabilityOperation>& type) { type.Base<RunnerOperation>(); }
  void Reset() override { added_.clear(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
  void RemoveModifier(int modifierId) override;

 private:
  using Types = AddTrackInvulnerabilityOperationConfiguration::TrackInvulnerabilityTypes;
  std::vector<std::pair<int, Types>> added_;  // by power
};

// ---- coins and controls ----

struct AddCoinsModifierOperationConfiguration final : OperationConfiguration {
  int Amount = 0;
  bool AddWithEffect = false;  // they burst from the runner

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

// From now on right is left.
class ChallengeModeModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<ChallengeModeModifierOperation>& type) { type.Base<RunnerOperation>(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
};

}  // namespace Vantor
