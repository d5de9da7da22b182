#include "game/powers/modifiers/attribute_modifier_operation.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

void AttributeModifierOperationConfiguration::Describe(TypeBuilder<AttributeModifierOperationConfiguration>& type) {
  type.Base<OperationConfiguration>()
      .Field("Modifier", &AttributeModifierOperationConfiguration::Modifier)
      .Field("ModifierValue", &AttributeModifierOperationConfiguration::ModifierValue);
}

std::shared_ptr<const ReadOnlyOperationTarget<float>> AttributeModifierOperation::GenerateOperationTarget(
    const ModifiableAttributeConfiguration& attribute) {
  chain_.emplace(attribute.BaseValue);
  minValue_ = attribute.MinValue;
  target_ = std::make_shared<OperationTarget<float>>();
  target_->SetValue(attribute.BaseValue);
  return target_;
}

ModifierChain& AttributeModifierOperation::Chain() {
  if (chain_) return *chain_;
  throw InvalidOperation(Format("An AttributeModifier error occured - id:{0}: nobody has asked for its number", ID));
}
void AttributeModifierOperation::UpdateTarget() { target_->SetValue(std::max(chain_->Evaluate(), minValue_)); }

int AttributeModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  const auto& change = dynamic_cast<const AttributeModifierOperationConfiguration&>(configuration);
  const int link = Chain().Link(change.Modifier, change.ModifierValue);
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
  Chain().Unlink(modifierId);
  UpdateTarget();
}

}  // namespace Ostrel::Nembra::RunnerMode
