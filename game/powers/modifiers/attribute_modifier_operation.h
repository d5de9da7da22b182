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

// Changes one number of its owner, such as a speed, a multiplier or an amount of coins.
class AttributeModifierOperation final : public ModifierOperation {
 public:
  static void Describe(TypeBuilder<AttributeModifierOperation>& type) { type.Base<ModifierOperation>(); }

  // Starts a new number without modifiers. Targets returned earlier keep their last value.
  std::shared_ptr<const ReadOnlyOperationTarget<float>> GenerateOperationTarget(
      const ModifiableAttributeConfiguration& attribute) override;
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
  void UpdateModifier(int modifierId, const OperationConfiguration& configuration) override;
  void DecrementModifier(int modifierId) override;
  void RemoveModifier(int modifierId) override;

 private:
  ModifierChain& Chain();  // throws InvalidOperation before GenerateOperationTarget was called
  void UpdateTarget();

  std::optional<ModifierChain> chain_;
  std::shared_ptr<OperationTarget<float>> target_;
  float minValue_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
