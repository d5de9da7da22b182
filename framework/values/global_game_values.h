#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/text/text.h"
#include "framework/values/game_variable.h"

namespace Ostrel::Nembra::GameCore {

// Names with consecutive numbers, whatever the case of their letters.
class GlobalKeywords {
 public:
  static int Define(std::string_view keyword);  // refuses one that is defined
  static int GetIndex(std::string_view keyword);  // -1 when it is empty or unknown
  static bool HasBeenDefined(std::string_view keyword) { return GetIndex(keyword) >= 0; }
  static bool ValidateIndex(int index, bool logError = false);
  static const std::string& GetKeywordAtIndex(int index);
  static int GetNumKeywords();
};

// The registry of game variables: the tuning that powers, perks, gear and pets change. A variable lives as long as the
// game, so callers look it up once and keep the reference. What first creates a variable gives it the type and the
// value that each run starts with.
class GlobalGameValues {
 public:
  static constexpr int RunnerGameLifetimeGroup = 1;  // the modifiers that end with a run

  // The variable of that name. It is made when there is none; else its base value changes, unless the given one is 0 or
  // empty.
  template <class T>
  static GameVariable<T>& Create(std::string_view name, T baseValue);
  // The variable of that name, made with the given value when there is none.
  template <class T>
  static GameVariable<T>& Get(std::string_view variableName, T fallbackDefault = T{});

  // By the number of its name; null, with an error in the log, when there is none of that type.
  template <class T>
  static GameVariable<T>* GetFast(int tableIndex);
  template <class T>
  static GameVariable<T>* TryGet(int absoluteIndex) {  // silently
    return dynamic_cast<GameVariable<T>*>(TryGet(absoluteIndex));
  }
  static IGameVariable* TryGet(int absoluteIndex);

  static bool HasBeenDefined(std::string_view name) { return GlobalKeywords::HasBeenDefined(name); }
  static int TableIndexOf(std::string_view name) { return GlobalKeywords::GetIndex(name); }
  static std::vector<IGameVariable*> GetAllVariables();  // in the order of their creation

  // Every base value as it was at first, and the modifiers of the group gone.
  static void ResetAll(int groupMask);

 private:
  static IGameVariable& Add(int index, std::unique_ptr<IGameVariable> variable);
  static void LogNotFound(int index, std::string_view expected);
};

// What the two share for as long as the game runs.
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
    if (baseValue != T{}) known->SetBaseValue(std::move(baseValue));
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
GameVariable<T>* GlobalGameValues::GetFast(int tableIndex) {
  auto* found = TryGet<T>(tableIndex);
  if (!found) LogNotFound(tableIndex, GameVariable<T>("", T{}).TypeName());
  return found;
}

}  // namespace Ostrel::Nembra::GameCore
