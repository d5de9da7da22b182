/*
 * Gives access to the runner's hazard strength through a small wrapper around its health, and lets
 * a power's configuration reach that wrapper.
 */
#include "game/runner/operations/perks_component.h"

#include "framework/objects/part_of.h"

namespace Vantor {

EnumNames<PoisonResistanceOperation> NamesOf(PoisonResistanceOperation) {
  // Static, so that the array still exists after the function returns.
  static constexpr std::pair<std::string_view, PoisonResistanceOperation> names[] = {
      {"Constant", PoisonResistanceOperation::Constant}, {"Percent", PoisonResistanceOperation::Percent}};
  return names;
}

PerksComponent::PoisonResistance PerksComponent::poisonResistance() const {
  // Built anew for each call around a reference to the runner's health, so changes go straight to
  // the runner and no copy can become stale.
  return PoisonResistance(PartOf<RunnerPawnExtension>(Owner()).PawnHealth());
}

void PoisonResistanceModifierOperationConfiguration::Describe(
    TypeBuilder<PoisonResistanceModifierOperationConfiguration>& type) {
  type.Base<OperationConfiguration>()
      .Field("PoisonOperation", &PoisonResistanceModifierOperationConfiguration::PoisonOperation)
      .Field("Amount", &PoisonResistanceModifierOperationConfiguration::Amount);
}

int PoisonResistanceModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  // Throws if the configuration is of another class, even though the multiplier itself stays at 1.
  const auto& wanted = Read<PoisonResistanceModifierOperationConfiguration>(configuration);
  PartOf<PerksComponent>(Runner().Owner())
      .poisonResistance()
      .UpdateMeterDrainMultiplier(wanted.Amount, wanted.PoisonOperation);
  return 0;
}

}  // namespace Vantor
