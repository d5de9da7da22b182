#pragma once
#include <memory>

#include "engine/data/describe.h"
#include "framework/values/keywords_equation.h"

namespace Ostrel::Nembra::RunnerMode {

class Power;

// The running state of one activation of an effect.
class IGameEffectInstanceData {
 public:
  virtual ~IGameEffectInstanceData() = default;
  virtual void Tick() {}  // called each frame while the power is active
  virtual void Deactivate() {}  // called once, when the activation ends
  virtual bool IsWaiting() const { return false; }  // true while the effect is idle but may still act later
};

// One effect of a power. All powers of the same row share one object, so it has no state: the state of an activation
// belongs into the instance data that Activate returns.
class IGameEffect : public engine::Part {
 public:
  // Returns null if the effect acts at once and needs no end. The formula can use the parameters as keywords; usually
  // there are none.
  virtual std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const = 0;
};

std::string_view NameOf(const IGameEffect& effect);  // the registered class name

// The formula of an effect, evaluated with the parameters of each activation.
class EffectFormula {
 public:
  EffectFormula() = default;
  explicit EffectFormula(std::string source) : source_(std::move(source)) {}
  const std::string& Source() const { return source_; }

  // Without parameters all callers share one parsed equation.
  std::shared_ptr<KeywordsEquation> With(const KeywordResolver& parameters) const;
  // Throws InvalidOperation if the result is not a number. Callers must limit large values themselves.
  float Evaluate(const KeywordResolver& parameters, float input = 0) const;

 private:
  std::string source_;
  mutable std::shared_ptr<KeywordsEquation> plain_;
};

// Base of effects with one formula: that of their line in a row, or the field "Formula" in other files.
class TakesFormula {
 public:
  static void Describe(TypeBuilder<TakesFormula>& type);
  void AssignFormula(const std::string& source) { Formula_ = EffectFormula(source); }

 protected:
  EffectFormula Formula_;
};

}  // namespace Ostrel::Nembra::RunnerMode

template <>
struct engine::Value<Ostrel::Nembra::RunnerMode::EffectFormula>
    : PlainValue<Ostrel::Nembra::RunnerMode::EffectFormula> {
  using Formula = Ostrel::Nembra::RunnerMode::EffectFormula;
  static void Read(Formula& to, const DataNode& data, const Reader&) { to = Formula(data.Text()); }
  static void Write(const Formula& from, DataWriter& data) { data.SetText(from.Source()); }
};
template <>
struct engine::DataKind<Ostrel::Nembra::RunnerMode::EffectFormula> {
  static std::string Text() { return "formula"; }
};
