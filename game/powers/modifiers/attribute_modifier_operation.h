#pragma once
#include <optional>

#include "game/powers/modifiable_operations.h"
#include "game/powers/modifiers/modifier_chain.h"

namespace Ostrel::Nembra::RunnerMode {

struct AttributeModifierOperationConfiguration final : OperationConfiguration {
  AttributeModifier Modifier = AttributeModifier::Constant;
  float ModifierValue = 0;

  static void Describe(TypeBuilder<AttributeModifierOperationConfiguration>& type);
};

// Changes one number of its owner: a speed, a multiplier, an amount of coins.
class AttributeModifierOperation final : public ModifierOperation {
 public:
  static void Describe(TypeBuilder<AttributeModifierOperation>& type) { type.Base<ModifierOperation>(); }

  // Once more begins anew: the former number stays as it is.
  std::shared_ptr<const ReadOnlyOperationTarget<float>> GenerateOperationTarget(
      const ModifiableAttributeConfiguration& attribute) override;
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
  void UpdateModifier(int modifierId, const OperationConfiguration& configuration) override;
  void DecrementModifier(int modifierId) override;
  void RemoveModifier(int modifierId) override;

 private:
  ModifierChain& Chain();  // InvalidOperation before there is a number
  void UpdateTarget();

  std::optional<ModifierChain> chain_;
  std::shared_ptr<OperationTarget<float>> target_;
  float minValue_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
