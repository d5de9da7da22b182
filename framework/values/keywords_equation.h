#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/values/equation_utilities.h"
#include "framework/values/global_game_values.h"

namespace Ostrel::Nembra::GameCore {

// Returns a function that reads the value of a name; an empty one for an unknown name.
template <class T>
struct IKeywordResolver : std::function<std::function<T()>(std::string_view name)> {
  using std::function<std::function<T()>(std::string_view name)>::function;
  bool IsConstant = false;  // whether its values never change
};
// Formulas read floats.
using FloatGetter = std::function<float()>;
using KeywordResolver = IKeywordResolver<float>;

// Knows one name, whatever the case of its letters.
template <class T>
struct SingleKeyword : IKeywordResolver<T> {
  SingleKeyword(std::string name, std::function<T()> valueGetter, bool isConstant)
      : IKeywordResolver<T>([name, valueGetter](std::string_view asked) {
          return EqualsIgnoringCase(asked, name) ? valueGetter : nullptr;
        }),
        VariableName(std::move(name)),
        ValueGetter(std::move(valueGetter)) {
    this->IsConstant = isConstant;
  }
  T Value() const { return ValueGetter(); }
  std::string VariableName;
  std::function<T()> ValueGetter;
};

namespace KeywordMapping {
template <class T>
SingleKeyword<T> CreateMapping(std::string keyword, T constantValue) {
  return {std::move(keyword), [constantValue] { return constantValue; }, true};
}
template <class T>
SingleKeyword<T> CreateMapping(std::string keyword, std::function<T()> valueGetter) {
  return {std::move(keyword), std::move(valueGetter), false};
}
}  // namespace KeywordMapping

// The formulas in which tuning data computes numbers: "$CoinValue * 2 + ($input - 1) % 3".
// A dollar sign reads a game variable of type float, the input ("$input" or "$x"), or a keyword that the caller has
// added. The operators are + - * / % with their usual precedence, and brackets. A formula can only compute.
class KeywordsEquation {
 public:
  explicit KeywordsEquation(std::string source) : source_(std::move(source)) {}

  // Call them before the first evaluation. A name is searched among game variables first, then it may be the input,
  // then the resolvers are asked in their order.
  KeywordsEquation& AddAdditionalKeywords(KeywordResolver resolver);
  void DefineKeyword(std::string name, FloatGetter valueGetter);
  // Reads the value of this name, written without the dollar, while the formula exists; empty for an unknown name.
  FloatGetter IsKeyword(std::string_view name) const;

  // Parses the formula at the first call. An unknown name is logged and counts as 0; an invalid formula is logged and
  // gives -1. Plain arithmetic with an operator in place of a value throws InvalidOperation at each call. If a build
  // defines DEBUG_FORMULA_MATH, each result is logged.
  float Evaluate(float input = 0);
  // Throws NotSupported for NoOperation, and OutOfRange for what is no operation.
  static float DoOperation(OperationType operation, float left, float right);
  static int CompareOperations(OperationType a, OperationType b);  // above 0: `a` binds tighter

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
  std::vector<FloatGetter> keywords_;  // getters of the names that the formula uses
  std::vector<Step> steps_;  // in postfix order
  std::string fault_;  // why the formula cannot be evaluated; empty: it can
  float input_ = 0;  // of the latest evaluation
  bool parsed_ = false;
};

struct EquationTests {
  static void RunTests();  // logs what six formulas give, and should give
};

}  // namespace Ostrel::Nembra::GameCore
