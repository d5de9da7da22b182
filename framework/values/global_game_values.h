#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/text/text.h"
#include "framework/values/game_variable.h"

namespace Ostrel::Nembra::GameCore {

// Numbers names consecutively. Letter case does not matter.
class GlobalKeywords {
 public:
  static int Define(std::string_view keyword);  // throws InvalidArgument when it is defined already
  static int GetIndex(std::string_view keyword);  // -1 for an empty or unknown name
  static bool HasBeenDefined(std::string_view keyword) { return GetIndex(keyword) >= 0; }
  static bool ValidateIndex(int index, bool logError = false);
  static const std::string& GetKeywordAtIndex(int index);
  static int GetNumKeywords();
};

// The registry of game variables: the tuning values that powers, perks, gear and pets change. A variable exists as long
// as the game runs, so callers look it up once and keep the reference. The call that creates a variable sets its type
// and the value with which each run starts.
class GlobalGameValues {
 public:
  static constexpr int RunnerGameLifetimeGroup = 1;  // modifiers of this group are removed at the end of a run

  // Creates the variable. If it exists already, its base value changes, unless `baseValue` is 0.
  template <class T>
  static GameVariable<T>& Create(std::string_view name, T baseValue);
  // Returns the variable, and creates it with `fallbackDefault` if there is none.
  template <class T>
  static GameVariable<T>& Get(std::string_view variableName, T fallbackDefault = T{});
  template <class T>
  static GameVariable<T>& AsVariable(std::string_view variableName) {
    return Get<T>(variableName);
  }

  // The variable whose name has this index. Null when there is no variable of this type, which is logged as an error.
  template <class T>
  static GameVariable<T>* GetFast(int tableIndex);
  template <class T>
  static GameVariable<T>* TryGet(int absoluteIndex) {  // the variable of this index, or null without a log message
    return dynamic_cast<GameVariable<T>*>(TryGet(absoluteIndex));
  }
  static IGameVariable* TryGet(int absoluteIndex);

  static bool HasBeenDefined(std::string_view name) { return GlobalKeywords::HasBeenDefined(name); }
  static int TableIndexOf(std::string_view name) { return GlobalKeywords::GetIndex(name); }
  static std::vector<IGameVariable*> GetAllVariables();  // in the order in which they were created
  static std::vector<std::string> DebugGetAllVariableNames();  // in the same order

  // Gives each keyword that has no variable yet one with T's default value.
  template <class T>
  static void CreateVariablesForNewKeywords();

  // Sets all variables back to their first base values, and removes the group's modifiers.
  static void ResetAll(int groupMask);

 private:
  static IGameVariable& Add(int index, std::unique_ptr<IGameVariable> variable);
  static void LogNotFound(int index, std::string_view expected);
};

// Shared by GlobalKeywords and GlobalGameValues, as long as the game runs.
struct GameValuesTable {
  std::vector<std::string> Keywords;
  std::unordered_map<std::string, int, HashIgnoringCase, SameIgnoringCase> Indices;
  std::vector<std::unique_ptr<IGameVariable>> ByIndex;  // null for a keyword without a variable
  std::vector<IGameVariable*> InOrder;
};
inline constinit GameValuesTable* gameValuesTable = nullptr;

template <class T>
GameVariable<T>& GlobalGameValues::Create(std::string_view name, T baseValue) {
  int index = TableIndexOf(name);
  if (index < 0) {
    index = GlobalKeywords::Define(name);
  } else if (auto* known = TryGet<T>(index)) {
    if (std::is_same_v<T, std::string> || baseValue != T{}) known->SetBaseValue(std::move(baseValue));
    return *known;
  }
  return static_cast<GameVariable<T>&>(Add(index, std::make_unique<GameVariable<T>>(name, std::move(baseValue))));
}

template <class T>
GameVariable<T>& GlobalGameValues::Get(std::string_view variableName, T fallbackDefault) {
  if (auto* known = TryGet<T>(TableIndexOf(variableName))) return *known;
  return Create<T>(variableName, std::move(fallbackDefault));
}

template <class T>
void GlobalGameValues::CreateVariablesForNewKeywords() {
  for (int i = 0; i < GlobalKeywords::GetNumKeywords(); ++i) {
    if (!TryGet(i)) Create<T>(GlobalKeywords::GetKeywordAtIndex(i), T{});
  }
}

template <class T>
GameVariable<T>* GlobalGameValues::GetFast(int tableIndex) {
  auto* found = TryGet<T>(tableIndex);
  if (!found) LogNotFound(tableIndex, GameVariable<T>("", T{}).TypeName());
  return found;
}

}  // namespace Ostrel::Nembra::GameCore
