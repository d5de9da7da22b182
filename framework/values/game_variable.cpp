/*
 * Edits a variable's chain of modifiers. Insertions and removals reach the chain through Change,
 * which refuses while a Walk counts a read in progress, and they raise the event once the chain is
 * complete again. Removal by id, source or group hands its own test to RemoveFromEnd. Removed
 * modifiers stay in a local until the function returns, so the chain's references to them are
 * released after the event.
 */
#include "framework/values/game_variable.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/objects/take_out.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Ostrel::Nembra::GameCore {

IGameVariable::IGameVariable(std::string_view name) : name_(ToLower(name)) {}

IGameVariable::Chain& IGameVariable::Change() {
  // Reads can nest, so this is a count: the chain stays locked until the outermost read ends.
  if (walks_ > 0)
    throw InvalidOperation(Format("The modifiers of \"{0}\" cannot change while they are applied", name_));
  return chain_;
}

void IGameVariable::Insert(int index, std::shared_ptr<IGameVariableModifier> modifier) {
  if (!modifier) throw NullArgument(Format("No modifier given for \"{0}\"", name_), "modifier");
  // An index equal to the count is valid and appends, which AddModifier relies on.
  if (index < 0 || index > GetModifierCount()) {
    throw OutOfRange(Format("\"{0}\" has no place {1} for a modifier", name_, index), "index");
  }
  Change().insert(chain_.begin() + index, std::move(modifier));
  OnModifierAddedOrRemoved();
}

void IGameVariable::RemoveModifierAtIndex(int index) {
  if (index < 0 || index >= GetModifierCount())
    throw OutOfRange(Format("\"{0}\" has no modifier {1}", name_, index), "index");
  const auto gone = std::move(Change()[index]);  // its destructor may remove further modifiers
  chain_.erase(chain_.begin() + index);
  OnModifierAddedOrRemoved();
}

template <class Goes>
void IGameVariable::RemoveFromEnd(Goes goes, bool all) {
  Chain& chain = Change();
  const auto fits = [&](const auto& modifier) { return goes(*modifier); };
  const IGameVariableModifier* latest = nullptr;
  if (const auto found = std::find_if(chain.rbegin(), chain.rend(), fits); found != chain.rend()) latest = found->get();
  // Without a match `latest` is null, which equals no entry because Insert refuses null modifiers.
  const auto gone = TakeOut(chain, [&](const auto& m) { return all ? fits(m) : m.get() == latest; });
  OnModifierAddedOrRemoved();
}

void IGameVariable::RemoveModifierWithID(const Guid& uniqueID) {
  RemoveFromEnd([&](const IGameVariableModifier& modifier) { return modifier.UniqueId() == uniqueID; }, false);
}
void IGameVariable::RemoveFirstModifierWithSource(ModifierSource source) {
  RemoveFromEnd([=](const IGameVariableModifier& modifier) { return modifier.Source() == source; }, false);
}
void IGameVariable::RemoveAllModifiersWithSource(ModifierSource source) {
  RemoveFromEnd([=](const IGameVariableModifier& modifier) { return modifier.Source() == source; }, true);
}
void IGameVariable::RemoveAllModifiersInGroup(int groupMask) {
  // With groupMask 1, a modifier of mask 0 gives 1 and goes, while one of mask -1 gives -1 and
  // stays. 0 with 0 gives 0 and stays.
  RemoveFromEnd([=](const IGameVariableModifier& modifier) { return (groupMask | modifier.GroupMask()) > 0; }, true);
}

}  // namespace Ostrel::Nembra::GameCore
