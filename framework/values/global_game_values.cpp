/*
 * Numbers keywords and stores game variables under those numbers, all in the table behind
 * gameValuesTable, which must be set before names or variables are used. A keyword's index is its
 * place in Keywords and also addresses ByIndex, which owns the variables. InOrder points to the
 * same objects in order of creation, and ResetAll follows it.
 */
#include "framework/values/global_game_values.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

int GlobalKeywords::Define(std::string_view keyword) {
  const int index = GetNumKeywords();
  // Checks and inserts in one step, so a duplicate throws before Keywords changes. With three
  // keywords defined, the next one gets index 3, the place that push_back fills.
  if (!gameValuesTable->Indices.try_emplace(ToLower(keyword), index).second) {
    throw InvalidArgument(Format("An item with the same key has already been added. Key: {0}", ToLower(keyword)));
  }
  gameValuesTable->Keywords.push_back(ToLower(keyword));
  return index;
}

int GlobalKeywords::GetIndex(std::string_view keyword) {
  if (keyword.empty()) return -1;
  const auto found = gameValuesTable->Indices.find(keyword);
  return found == gameValuesTable->Indices.end() ? -1 : found->second;
}

bool GlobalKeywords::ValidateIndex(int index, bool logError) {
  if (index >= 0 && index < GetNumKeywords()) return true;
  if (logError) {
    LogError(index < 0 ? Format("[{0}] invalid index: '{1}'", "GlobalKeywords", index)
                       : Format("[{0}] index '{1}' out of range 0-{2}", "GlobalKeywords", index, GetNumKeywords()));
  }
  return false;
}

const std::string& GlobalKeywords::GetKeywordAtIndex(int index) {
  if (!ValidateIndex(index)) throw OutOfRange(Format("There is no keyword {0}", index), "index");
  // This refers into a vector that Define may reallocate, so copy the text to keep it.
  return gameValuesTable->Keywords[index];
}

int GlobalKeywords::GetNumKeywords() { return static_cast<int>(gameValuesTable->Keywords.size()); }

IGameVariable* GlobalGameValues::TryGet(int absoluteIndex) {
  const auto& all = gameValuesTable->ByIndex;
  // The index may be -1 from a failed name lookup, or lie past the end, since this list grows only
  // when a variable is added.
  return absoluteIndex >= 0 && absoluteIndex < static_cast<int>(all.size()) ? all[absoluteIndex].get() : nullptr;
}

IGameVariable& GlobalGameValues::Add(int index, std::unique_ptr<IGameVariable> variable) {
  auto& all = gameValuesTable->ByIndex;
  // Skipped places become null: adding index 5 to a list of three makes six places, and 3 and 4
  // wait for their variables.
  if (all.size() <= static_cast<std::size_t>(index)) all.resize(index + 1);
  // Create gets here with a filled place when the known variable has another type. Throwing keeps
  // the references already handed out valid.
  if (const IGameVariable* known = all[index].get()) {
    throw InvalidArgument(Format("\"{0}\" is a variable of type {1} already, not {2}", known->Name(), known->TypeName(),
                                 variable->TypeName()));
  }
  // The object stays at its address when ownership moves below, so this pointer remains valid even
  // if ByIndex grows.
  gameValuesTable->InOrder.push_back(variable.get());
  return *(all[index] = std::move(variable));
}

std::vector<IGameVariable*> GlobalGameValues::GetAllVariables() { return gameValuesTable->InOrder; }

std::vector<std::string> GlobalGameValues::DebugGetAllVariableNames() {
  std::vector<std::string> names;
  for (const IGameVariable* variable : gameValuesTable->InOrder) names.push_back(variable->Name());
  return names;
}

void GlobalGameValues::ResetAll(int groupMask) {
  for (IGameVariable* variable : GetAllVariables()) {  // a copy of the list, since listeners may create more variables
    // This raises no event, so it goes first: listeners to the removal below already read the
    // first base value.
    variable->ResetBaseValue();
    variable->RemoveAllModifiersInGroup(groupMask);
  }
}

void GlobalGameValues::LogNotFound(int index, std::string_view expected) {
  std::string why;
  // ValidateIndex logs too, so a bad index gives two messages.
  if (!GlobalKeywords::ValidateIndex(index, true)) {
    why = "no keyword exists at this index";
  } else if (const IGameVariable* found = TryGet(index)) {
    why = Format("index '{0}' type mismatch: expected {1}, found {2}", index, expected, found->TypeName());
  } else {
    why = "keyword '" + GlobalKeywords::GetKeywordAtIndex(index) + "' exists, but variable missing";
  }
  LogError(
      Format("[{0}.{1}()] assertion failed, index '{2}' invalid: '{3}'", "GlobalGameValues", "GetFast", index, why));
}

}  // namespace Ostrel::Nembra::GameCore
