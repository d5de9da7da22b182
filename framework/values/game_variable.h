#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/event.h"
#include "framework/values/game_value_modifiers.h"

namespace Ostrel::Nembra::GameCore {

// Base of all game variables: a name and a chain of modifiers.
class IGameVariable {
 public:
  explicit IGameVariable(std::string_view name);
  IGameVariable(const IGameVariable&) = delete;
  virtual ~IGameVariable() = default;

  const std::string& Name() const { return name_; }  // in lower case
  virtual std::string_view TypeName() const = 0;
  int GetModifierCount() const { return static_cast<int>(chain_.size()); }

  // Each of these raises OnModifierAddedOrRemoved exactly once, even if nothing was removed: some listeners take a
  // random draw each time. Modifiers must not call them while their variable is being read.
  void RemoveModifierAtIndex(int index);
  void RemoveModifierWithID(const Guid& uniqueID);
  void RemoveFirstModifierWithSource(ModifierSource source);  // removes the latest one in the chain
  void RemoveAllModifiersWithSource(ModifierSource source);
  // Removes all modifiers for which `groupMask | GroupMask()` is above 0: a positive mask keeps only those whose own
  // mask is negative.
  void RemoveAllModifiersInGroup(int groupMask);
  virtual void ResetBaseValue() = 0;  // raises no event

  Event<> OnModifierAddedOrRemoved, OnBaseValueChanged;

 protected:
  using Chain = std::vector<std::shared_ptr<IGameVariableModifier>>;
  void Insert(int index, std::shared_ptr<IGameVariableModifier> modifier);

  // Exists while the chain is read, which must not change then.
  struct Walk {
    explicit Walk(const IGameVariable& variable) : Walks(variable.walks_) { ++Walks; }
    ~Walk() { --Walks; }
    int& Walks;
  };
  Chain chain_;

 private:
  Chain& Change();
  template <class Goes>
  void RemoveFromEnd(Goes goes, bool all);

  std::string name_;
  mutable int walks_ = 0;
};

// A named value that powers can change without touching the code that reads it. T is int, float or std::string.
template <class T>
class GameVariable final : public IGameVariable {
 public:
  using Modifier = AbstractGameValueModifier<T>;

  GameVariable(std::string_view name, T baseValue)
      : IGameVariable(name), initial_(baseValue), base_(std::move(baseValue)) {}
  std::string_view TypeName() const override {
    return std::is_same_v<T, int> ? "Int32" : std::is_same_v<T, float> ? "Single" : "String";
  }

  T Value() const { return ModifyValue(base_); }
  T GetModifiedValue() const { return Value(); }
  T ModifyValue(T input) const {  // applies all modifiers in their order to any value
    const Walk walk(*this);
    for (const auto& modifier : chain_) input = static_cast<Modifier&>(*modifier).Modify(input);
    return input;
  }
  // Like ModifyValue(input), but raises GetCacheVersion if all modifiers are constant. The version given has no effect.
  T ModifyValue(T input, int /*cacheVersion*/) const {
    const auto isConstant = [](const auto& modifier) { return dynamic_cast<IConstantModifier*>(modifier.get()); };
    if (std::all_of(chain_.begin(), chain_.end(), isConstant)) ++cacheVersion_;
    return ModifyValue(std::move(input));
  }
  int GetCacheVersion() const { return cacheVersion_; }

  const T& GetBaseValue() const { return base_; }
  void SetBaseValue(T newValue) {
    base_ = std::move(newValue);
    OnBaseValueChanged();
  }
  void ResetBaseValue() override { base_ = initial_; }

  void AddModifier(std::shared_ptr<Modifier> modifier) { Insert(GetModifierCount(), std::move(modifier)); }
  void InsertModifierAtIndex(int index, std::shared_ptr<Modifier> modifier) { Insert(index, std::move(modifier)); }

 private:
  T initial_, base_;
  mutable int cacheVersion_ = 0;
};

}  // namespace Ostrel::Nembra::GameCore
