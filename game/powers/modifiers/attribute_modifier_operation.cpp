/*
 * Keeps one number current while modifiers come and go. GenerateOperationTarget creates the chain
 * that calculates and the target that the owner reads, so it has to be called first. The other
 * methods change the chain and then publish its new result through UpdateTarget. The id from
 * ApplyConfiguration names the modifier in later calls.
 */
#include "game/powers/modifiers/attribute_modifier_operation.h"

#include <algorithm>
#include <exception>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

void AttributeModifierOperationConfiguration::Describe(TypeBuilder<AttributeModifierOperationConfiguration>& type) {
  type.Base<OperationConfiguration>()
      .Field("Modifier", &AttributeModifierOperationConfiguration::Modifier)
      .Field("ModifierValue", &AttributeModifierOperationConfiguration::ModifierValue);
}

std::shared_ptr<const ReadOnlyOperationTarget<float>> AttributeModifierOperation::GenerateOperationTarget(
    const ModifiableAttributeConfiguration& attribute) {
  // Replaces any earlier chain, so modifier ids from before no longer belong to this number.
  chain_.emplace(attribute.BaseValue);
  minValue_ = attribute.MinValue;
  target_ = std::make_shared<OperationTarget<float>>();
  target_->SetValue(attribute.BaseValue);
  return target_;
}

ModifierChain& AttributeModifierOperation::Chain() {
  if (chain_) return *chain_;
  throw InvalidOperation(Format("No number was generated for operation {0}", ID));
}
// The minimum limits only what is published. With base 5, minimum 0 and a Constant of -8, the
// chain holds -3 and the target 0; another Constant of 4 then gives 1, not 4.
void AttributeModifierOperation::UpdateTarget() { target_->SetValue(std::max(chain_->Evaluate(), minValue_)); }

int AttributeModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  int link = -1;
  try {
    // A configuration of another type throws here and is logged like a failing chain.
    const auto& change = dynamic_cast<const AttributeModifierOperationConfiguration&>(configuration);
    link = Chain().Link(change.Modifier, change.ModifierValue);
  } catch (const std::exception&) {
    LogError(Format("An AttributeModifier error occured - id:{0} hash:{1}", configuration.OperationID,
                    configuration.HashLink));
    // The caller must learn of the failure, since no link exists that could be removed later.
    throw;
  }
  UpdateTarget();
  return link;
}
void AttributeModifierOperation::UpdateModifier(int modifierId, const OperationConfiguration& configuration) {
  const auto& change = dynamic_cast<const AttributeModifierOperationConfiguration&>(configuration);
  Chain().UpdateLink(modifierId, change.Modifier, change.ModifierValue);
  UpdateTarget();
}
void AttributeModifierOperation::DecrementModifier(int modifierId) {
  Chain().DecrementLink(modifierId);
  UpdateTarget();
}
void AttributeModifierOperation::RemoveModifier(int modifierId) {
  // The result is calculated anew from the remaining links instead of undoing the change, so no
  // rounding error stays behind.
  Chain().Unlink(modifierId);
  UpdateTarget();
}

}  // namespace Ostrel::Nembra::RunnerMode
