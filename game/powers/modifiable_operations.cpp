/*
 * Directs each change to the operation with the matching ID. A caller first gets a target from
 * GenerateOperationTarget, then applies configurations and keeps the returned modifier ids for
 * later updates and removals. A missing operation is an error when a target is requested, while
 * the calls that change modifiers pass over it.
 */
#include "game/powers/modifiable_operations.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

// The default for operations that offer no number; those that do must override it.
std::shared_ptr<const ReadOnlyOperationTarget<float>> ModifierOperation::GenerateOperationTarget(
    const ModifiableAttributeConfiguration&) {
  throw NotImplemented(
      Format("Operation of type {0} does not have an operation target. If it should, make sure to "
             "override this method.",
             PartTypeOf(*this).Type.Name));
}

// Keeps plain pointers, so the operations must outlive this object. IDs must be unique because
// Find returns the first match. When a duplicate throws, the operations before it have already
// been reset.
ModifiableOperations::ModifiableOperations(const std::vector<ModifierOperation*>& operations) {
  for (ModifierOperation* const operation : operations) {
    if (ContainsOperation(operation->ID)) {
      throw InvalidArgument(Format("There are two operations with ID {0}", operation->ID));
    }
    operation->Reset();
    operations_.push_back(operation);
  }
}

static std::vector<ModifierOperation*> OperationsOf(const ModifiableOperationsProvider& settings) {
  std::vector<ModifierOperation*> operations;
  for (const auto& operation : settings.ModifierOperations()) operations.push_back(operation.get());
  return operations;
}
// Delegates, so operations from a provider go through the same check and reset.
ModifiableOperations::ModifiableOperations(const ModifiableOperationsProvider& settings)
    : ModifiableOperations(OperationsOf(settings)) {}

ModifierOperation* ModifiableOperations::Find(int operationId) const {
  const auto found = std::ranges::find(operations_, operationId, &ModifierOperation::ID);
  return found == operations_.end() ? nullptr : *found;
}

std::shared_ptr<const ReadOnlyOperationTarget<float>> ModifiableOperations::GenerateOperationTarget(
    const ModifiableAttributeConfiguration& attribute) {
  if (auto* const operation = Find(attribute.OperationID)) return operation->GenerateOperationTarget(attribute);
  // Must throw in every case, as no return follows it.
  ThrowMissing("Could not generate an operation target for missing", attribute.OperationID);
}

void ModifiableOperations::ThrowMissing(std::string_view what, int operationId) {
  throw InvalidArgument(
      Format("{0} operation with ID: {1}. If it should, ensure it is properly configured with the initialized {2}",
             what, operationId, "ModifiableOperationsProvider"));
}

int ModifiableOperations::ApplyConfiguration(const OperationConfiguration& configuration) {
  ModifierOperation* const operation = Find(configuration.OperationID);
  // The -1 stands for "nothing applied". It cannot be mistaken for a link of a ModifierChain,
  // whose ids start at 0.
  return operation ? operation->ApplyConfiguration(configuration) : -1;
}
void ModifiableOperations::UpdateModifier(int modifierId, const OperationConfiguration& configuration) {
  if (auto* const operation = Find(configuration.OperationID)) operation->UpdateModifier(modifierId, configuration);
}
void ModifiableOperations::DecrementModifier(int operationId, int modifierId) {
  if (auto* const operation = Find(operationId)) operation->DecrementModifier(modifierId);
}
// A caller may pass back the -1 that ApplyConfiguration gave for a missing operation: the same ID
// finds nothing here either, so the call has no effect.
void ModifiableOperations::RemoveModifier(int operationId, int modifierId) {
  if (auto* const operation = Find(operationId)) operation->RemoveModifier(modifierId);
}

}  // namespace Ostrel::Nembra::RunnerMode
