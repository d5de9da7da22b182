#pragma once
#include <functional>
#include <memory>
#include <type_traits>

#include "engine/text/guid.h"
#include "engine/text/numbers.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Identifies the object for which a modifier was added, by its address. The object itself is never used.
class ModifierSource {
 public:
  ModifierSource(std::nullptr_t = nullptr) {}
  template <class T>
  ModifierSource(const T* source) {
    if constexpr (std::is_polymorphic_v<T>) {
      identity_ = dynamic_cast<const void*>(source);
    } else {
      identity_ = source;
    }
  }
  friend bool operator==(ModifierSource, ModifierSource) = default;

 private:
  const void* identity_ = nullptr;
};

// A step between a game variable's base value and the value that gameplay reads. To remove a modifier later, keep its
// id or pass a source.
class IGameVariableModifier {
 public:
  IGameVariableModifier(ModifierSource source, int groupMask) : source_(source), groupMask_(groupMask) {}
  virtual ~IGameVariableModifier() = default;
  const Guid& UniqueId() const { return uniqueId_; }
  ModifierSource Source() const { return source_; }
  int GroupMask() const { return groupMask_; }  // negative: stays when a run is reset

 private:
  Guid uniqueId_ = Guid::Random();
  ModifierSource source_;
  int groupMask_;
};

template <class T>
class AbstractGameValueModifier : public IGameVariableModifier {
 public:
  explicit AbstractGameValueModifier(ModifierSource source = {}, int groupMask = 0)
      : IGameVariableModifier(source, groupMask) {}
  virtual T Modify(const T& input) = 0;
};

template <class T>
class SimpleModifier final : public AbstractGameValueModifier<T> {
 public:
  SimpleModifier(std::function<T(const T&)> operation, ModifierSource source = {}, int groupMask = 0)
      : AbstractGameValueModifier<T>(source, groupMask), operation_(std::move(operation)) {}
  T Modify(const T& input) override { return operation_(input); }

 private:
  std::function<T(const T&)> operation_;
};

template <class T>
using ConstantGameValueModifier = SimpleModifier<T>;

// Marks modifiers whose result depends on the input alone.
class IConstantModifier {
 public:
  virtual ~IConstantModifier() = default;
};

// Changes a value by a constant until the end of the run.
class FloatConstantModifier : public AbstractGameValueModifier<float>, public IConstantModifier {
 public:
  explicit FloatConstantModifier(float constant) : AbstractGameValueModifier({}, 1), constant_(constant) {}

 protected:
  float constant_;
};

class FloatAdditionModifier final : public FloatConstantModifier {
 public:
  using FloatConstantModifier::FloatConstantModifier;
  float Modify(const float& input) override { return input + constant_; }
};

// Applies a float modifier to a whole number. The result is rounded, halves to even.
class FloatModifierWithRoundToIntResult final : public AbstractGameValueModifier<int> {
 public:
  explicit FloatModifierWithRoundToIntResult(std::shared_ptr<AbstractGameValueModifier<float>> floatModifier,
                                             ModifierSource source = {})
      : AbstractGameValueModifier(source), floatModifier_(std::move(floatModifier)) {}
  int Modify(const int& input) override { return RoundToInt(floatModifier_->Modify(static_cast<float>(input))); }

 private:
  std::shared_ptr<AbstractGameValueModifier<float>> floatModifier_;
};

}  // namespace Ostrel::Nembra::GameCore
