#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/values/global_game_values.h"

namespace Ostrel::Nembra::GameCore {

using FloatGetter = std::function<float()>;
// Gives a way to read the value behind a name; an empty one for a name that it does not know.
using KeywordResolver = std::function<FloatGetter(std::string_view name)>;

namespace KeywordMapping {  // one keyword, whatever the case of its letters
KeywordResolver CreateMapping(std::string keyword, float constantValue);
KeywordResolver CreateMapping(std::string keyword, FloatGetter valueGetter);
}  // namespace KeywordMapping

// The formulas in which tuning data computes numbers: "$CoinValue * 2 + ($input - 1) % 3".
// A dollar sign reads a float game variable, "$input" or "$x" (what is being evaluated), or a keyword that the caller
// adds. It understands + - * / % with their usual order, brackets, and nothing that could do more than compute.
class KeywordsEquation {
 public:
  explicit KeywordsEquation(std::string source) : source_(std::move(source)) {}

  // Before the first evaluation. The first who knows a name has it: game variables, then the input, then these in their
  // order.
  KeywordsEquation& AddAdditionalKeywords(KeywordResolver resolver);
  void DefineKeyword(std::string name, FloatGetter valueGetter);

  // Parses on the first call. A name that nobody knows is logged and counts as 0; a formula that makes no sense is
  // logged and gives -1. Plain arithmetic with an operator where a value should be is an InvalidOperation each time.
  float Evaluate(float input = 0);

  const std::string& OriginalString() const { return source_; }

 private:
  friend class EquationParser;
  enum class Code : std::uint8_t {
    Number,
    Input,
    Variable,
    Keyword,
    Add,
    Subtract,
    Multiply,
    Divide,
    Remainder,
    Negate
  };
  struct Step {
    Code What;
    float Constant = 0;
    const GameVariable<float>* Variable = nullptr;
    int KeywordIndex = 0;
  };
  static constexpr int DeepestStack = 32;

  void Parse();

  std::string source_;
  std::vector<KeywordResolver> resolvers_;
  std::vector<FloatGetter> keywords_;  // that the formula uses
  std::vector<Step> steps_;  // operands before their operators
  std::string fault_;  // why it cannot be evaluated
  bool parsed_ = false;
};

}  // namespace Ostrel::Nembra::GameCore
