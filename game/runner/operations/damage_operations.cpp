/*
 * Applies configured changes to damage and danger numbers. Each ApplyConfiguration reads its own
 * configuration type and passes the amount to Change, which does the arithmetic for all three
 * operations. They differ in where the number lives: a registered Damage, a float inside the
 * operation, or the tool on the runner.
 */
#include "game/runner/operations/damage_operations.h"

#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

EnumNames<AddDamageOperation> NamesOf(AddDamageOperation) {
  using enum AddDamageOperation;
  // Static storage keeps the table alive after the return, for a result that only refers to it.
  static constexpr std::pair<std::string_view, AddDamageOperation> names[] = {
      {"Additive", Additive}, {"Multiplicative", Multiplicative}, {"Fixed", Fixed}};
  return names;
}

// Changes build on each other, so their order matters: from 3, adding 2 and then doubling gives
// 10, but doubling first gives 8. Fixed discards whatever came before. Nothing is clamped, so a
// negative amount can take the number below zero.
static void Change(float& number, AddDamageOperation operation, int amount) {
  const auto by = static_cast<float>(amount);
  switch (operation) {
    case AddDamageOperation::Additive: number += by; break;
    case AddDamageOperation::Multiplicative: number *= by; break;
    case AddDamageOperation::Fixed: number = by; break;
  }
}

void DamageModifierOperationConfiguration::Describe(TypeBuilder<DamageModifierOperationConfiguration>& type) {
  type.Base<OperationConfiguration>()
      .Field("DamageOperation", &DamageModifierOperationConfiguration::DamageOperation)
      .Field("Amount", &DamageModifierOperationConfiguration::Amount);
}

int DamageModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  const auto& change = Read<DamageModifierOperationConfiguration>(configuration);
  // Without a registered Damage this changes the operation's own one.
  Change(damage_->ModifiedValue, change.DamageOperation, change.Amount);
  return 0;
}

void ReduceDangerModifierOperationConfiguration::Describe(
    TypeBuilder<ReduceDangerModifierOperationConfiguration>& type) {
  type.Base<OperationConfiguration>()
      .Field("ReduceDanger", &ReduceDangerModifierOperationConfiguration::ReduceDanger)
      .Field("Amount", &ReduceDangerModifierOperationConfiguration::Amount);
}

int ReduceDangerModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  const auto& change = Read<ReduceDangerModifierOperationConfiguration>(configuration);
  // Works on the operation's copy, so the result must be fetched with Danger(). Lowering by
  // addition takes a negative amount: 4 with -1 gives 3.
  Change(danger_, change.ReduceDanger, change.Amount);
  return 0;
}

void ToolDamageModifierOperationConfiguration::Describe(TypeBuilder<ToolDamageModifierOperationConfiguration>& type) {
  type.Base<OperationConfiguration>()
      .Field("AddToolDamage", &ToolDamageModifierOperationConfiguration::AddToolDamage)
      .Field("Amount", &ToolDamageModifierOperationConfiguration::Amount);
}

int ToolDamageModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  const auto& change = Read<ToolDamageModifierOperationConfiguration>(configuration);
  // A registered Damage takes precedence; the runner is searched only without one, and anew on
  // each call.
  auto* const tool = damage_ ? nullptr : Runner().Owner().Find<PawnToolDamage>();
  if (Damage* const damage = tool ? &tool->ToolDamage : damage_)
    Change(damage->ModifiedValue, change.AddToolDamage, change.Amount);
  return 0;
}

}  // namespace Vantor
