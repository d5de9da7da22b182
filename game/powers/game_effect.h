#pragma once
#include <memory>

#include "engine/data/describe.h"
#include "framework/values/keywords_equation.h"

namespace Ostrel::Nembra::RunnerMode {

class Power;

// What one activation of an effect does until it ends.
class IGameEffectInstanceData {
 public:
  virtual ~IGameEffectInstanceData() = default;
  virtual void Tick() {}  // each frame in which its power is active
  virtual void Deactivate() {}  // once, at its end
  virtual bool Waits() const { return false; }  // does nothing now, but may later
};

// Something that a power does. One object serves all powers of its row, so it remembers nothing: what an activation
// needs lives in what Activate gives back.
class IGameEffect : public engine::Part {
 public:
  // Null when it acts at once and leaves nothing to end. The parameters are words for its formula; mostly there are
  // none.
  virtual std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const = 0;
};

std::string_view NameOf(const IGameEffect& effect);  // its registered class

// The formula of an effect, computed with the parameters of each activation.
class EffectFormula {
 public:
  EffectFormula() = default;
  explicit EffectFormula(std::string source) : source_(std::move(source)) {}
  const std::string& Source() const { return source_; }

  // Parsed once when there are no parameters. Whoever evaluates it later keeps it.
  std::shared_ptr<KeywordsEquation> With(const KeywordResolver& parameters) const;
  // InvalidOperation when it gives no number. What is too large is cut by whoever uses it.
  float Evaluate(const KeywordResolver& parameters, float input = 0) const;

 private:
  std::string source_;
  mutable std::shared_ptr<KeywordsEquation> plain_;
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
