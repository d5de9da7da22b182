#pragma once
#include "game/damage/damage.h"
#include "game/runner/operations/runner_operations.h"

namespace Vantor {

// ---- operations on one number ----

enum class AddDamageOperation { Additive, Multiplicative, Fixed };  // added to the damage, times it, or in its place
EnumNames<AddDamageOperation> NamesOf(AddDamageOperation);
using ReduceDangerType = AddDamageOperation;
using AddToolDamageType = AddDamageOperation;

struct DamageModifierOperationConfiguration final : OperationConfiguration {
  AddDamageOperation DamageOperation = AddDamageOperation::Additive;
  int Amount = 0;  // hearts

  static void Describe(TypeBuilder<DamageModifierOperationConfiguration>& type);
};

// Changes the Damage given to RegisterModifierOperationBase. A change is final: removing the modifier does not undo it.
class DamageModifierOperation final : public ModifierOperation {
 public:
  static void Describe(TypeBuilder<DamageModifierOperation>& type) { type.Base<ModifierOperation>(); }
  void RegisterModifierOperationBase(Damage& damage) { damage_ = &damage; }  // must outlive the operation
  int ApplyConfiguration(const OperationConfiguration& configuration) override;

 private:
  Damage own_{1};
  Damage* damage_ = &own_;
};

struct ReduceDangerModifierOperationConfiguration final : OperationConfiguration {
  ReduceDangerType ReduceDanger = ReduceDangerType::Additive;
  int Amount = 0;

  static void Describe(TypeBuilder<ReduceDangerModifierOperationConfiguration>& type);
};

class ReduceDangerModifierOperation final : public ModifierOperation {
 public:
  static void Describe(TypeBuilder<ReduceDangerModifierOperation>& type) { type.Base<ModifierOperation>(); }
  void RegisterModifierOperationBase(float danger) { danger_ = danger; }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
  float Danger() const { return danger_; }

 private:
  float danger_ = 0;
};

struct ToolDamageModifierOperationConfiguration final : OperationConfiguration {
  AddToolDamageType AddToolDamage = AddToolDamageType::Additive;
  int Amount = 0;  // hearts

  static void Describe(TypeBuilder<ToolDamageModifierOperationConfiguration>& type);
};

// Changes the damage of the runner's tool, or the Damage given to RegisterModifierOperationBase. Does nothing for a
// runner without a PawnToolDamage.
class ToolDamageModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<ToolDamageModifierOperation>& type) { type.Base<RunnerOperation>(); }
  void RegisterModifierOperationBase(Damage& damage) { damage_ = &damage; }  // must outlive the operation
  int ApplyConfiguration(const OperationConfiguration& configuration) override;

 private:
  Damage* damage_ = nullptr;
};

// The damage of the tool in the runner's hand. On the runner.
class PawnToolDamage final : public Component {
 public:
  static void Describe(TypeBuilder<PawnToolDamage>& type) {
    type.Field("DefaultDamage", &PawnToolDamage::DefaultDamage_)
        .Operation("UpdateDamageValue", &PawnToolDamage::UpdateDamageValue);
  }
  void OnCreate() override { ToolDamage = Damage(static_cast<float>(DefaultDamage_)); }
  void UpdateDamageValue(int newDamageValue) { ToolDamage.ModifiedValue = static_cast<float>(newDamageValue); }

  Damage ToolDamage{0};

 private:
  int DefaultDamage_ = 0;  // hearts
};

// A list of operations on damage as an asset of its own.
class DamageSettingsAsset final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<DamageSettingsAsset>& type) {
    type.Base<ModifiableOperationsProvider>().Field("baseDamage", &DamageSettingsAsset::BaseDamage);
  }
  float BaseDamage = 1;  // hearts
};

}  // namespace Vantor
