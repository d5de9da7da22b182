/*
 * Turns a formula into postfix steps at the first evaluation, then runs these steps on a small
 * stack of floats each time. The recursive parser writes straight into the equation's steps and
 * keyword getters, and counts how deep the stack will get, so the evaluation loop needs no bounds
 * checks. Names are bound while parsing, but their values are read at each evaluation. A failed
 * parse leaves either the constant -1 or a fault that each evaluation throws.
 */
#include "framework/values/keywords_equation.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>

#include "engine/math/vector.h"

namespace Ostrel::Nembra::GameCore {

using EquationUtilities::LogsFormulas;

static bool IsInput(std::string_view name) {
  return EqualsIgnoringCase(name, "input") || EqualsIgnoringCase(name, "x");
}

// sum = term {(+|-) term}; term = factor {(*|/|%) factor}; factor = {-} (number | $name | "(" sum ")").
class EquationParser {
 public:
  EquationParser(KeywordsEquation& equation, std::string_view text) : equation_(equation), rest_(text) {}

  void Parse() {
    // Further results stay on the stack and count towards its depth: "1 2 3" gives 3 and takes
    // three places.
    Sum();
    while (Next() != '\0') Sum();  // of several results the last one counts
  }

 private:
  using Code = KeywordsEquation::Code;

  char Next() {
    rest_ = TrimStart(rest_);
    return rest_.empty() ? '\0' : rest_.front();
  }
  bool Take(char wanted) {
    if (Next() != wanted) return false;
    rest_.remove_prefix(1);
    return true;
  }
  // Empty if none of these follows.
  std::optional<Code> TakeOperator(std::initializer_list<std::pair<char, Code>> operators) {
    for (const auto& [sign, operation] : operators) {
      if (Take(sign)) return operation;
    }
    return std::nullopt;
  }
  [[noreturn]] void Fail(std::string_view what) { throw FormatError(Format("\"{0}\" {1}", rest_, what)); }

  void Push(KeywordsEquation::Step step) {
    // Evaluate's stack has DeepestStack usable places, so the 32nd pending value still fits and
    // the 33rd fails here.
    if (++depth_ > KeywordsEquation::DeepestStack) Fail("is nested too deeply");
    equation_.steps_.push_back(step);
  }
  void Apply(Code operation) {
    equation_.steps_.push_back({operation});
    // A binary operation replaces two values by one; Negate changes the top value in place.
    if (operation != Code::Negate) --depth_;
  }

  void Sum() {
    Term();
    while (const auto operation = TakeOperator({{'+', Code::Add}, {'-', Code::Subtract}})) {
      Term();
      // Applying each operator right after its right operand groups from the left: "8 - 3 - 2"
      // becomes 8 3 - 2 - and gives 3. Term has already dealt with products, so "1 + 2 * 3"
      // becomes 1 2 3 * +, which is 7.
      Apply(*operation);
    }
  }
  void Term() {
    Factor();
    while (const auto operation = TakeOperator({{'*', Code::Multiply}, {'/', Code::Divide}, {'%', Code::Remainder}})) {
      Factor();
      Apply(*operation);
    }
  }
  void Factor() {
    // Signs cancel in pairs, so "--4" needs no Negate step, and "2 * -3" negates the 3 before
    // multiplying.
    bool negative = false;
    while (Take('-')) negative = !negative;
    if (Take('(')) {
      // Brackets push no step, so depth_ would not notice a long run of them. This count limits
      // the recursion.
      if (++brackets_ > KeywordsEquation::DeepestStack) Fail("is nested too deeply");
      Sum();
      if (!Take(')')) Fail("stands where a bracket should close");
      --brackets_;
    } else if (Take('$')) {
      Name();
    } else {
      Number();
    }
    if (negative) Apply(Code::Negate);
  }

  void Number() {
    const char first = Next();
    if (first == '\0') Fail("stands where a value should follow");
    // This error type matters: KeywordsEquation::Parse treats it differently from the FormatError
    // of Fail. A minus never arrives here, as Factor has taken it.
    if (first == '+' || first == '*' || first == '/') throw InvalidOperation("an operator lacks a value");
    float number = 0;
    const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), number);
    // A number beyond the range of a float, such as 1e99, is an error for from_chars and fails
    // too.
    if (error != std::errc() || std::isalpha(static_cast<unsigned char>(first))) Fail("is no number");  // nor is "inf"
    rest_.remove_prefix(end - rest_.data());
    Push({.What = Code::Number, .Constant = number});
  }

  void Name() {
    // Characters not listed here, such as digits, dots and underscores, belong to the name. If
    // none of the listed ones follows, the name runs to the end of the text.
    const std::string_view name = rest_.substr(0, rest_.find_first_of("$ \t\r\n()+-*/%"));
    rest_.remove_prefix(name.size());
    const int index = GlobalGameValues::TableIndexOf(name);
    // GetFast logs an error if the keyword has no float variable, so it is called only for defined
    // names. After a null the search goes on below.
    if (const auto* variable = index < 0 ? nullptr : GlobalGameValues::GetFast<float>(index)) {
      return Push({.What = Code::Variable, .Variable = variable});
    }
    if (IsInput(name)) return Push({.What = Code::Input});
    for (const KeywordResolver& resolver : equation_.resolvers_) {
      if (FloatGetter getter = resolver(name)) {
        equation_.keywords_.push_back(std::move(getter));
        return Push({.What = Code::Keyword, .KeywordIndex = static_cast<int>(equation_.keywords_.size()) - 1});
      }
    }
    LogError(Format("[KeywordsEquation Equation failed to parse, symbol '{0}' not found in available variables", name));
    // The 0 stands in for the value, so that a following operator still finds both operands:
    // "$unknown + 2" gives 2.
    Push({.What = Code::Number});
  }

  KeywordsEquation& equation_;
  std::string_view rest_;
  int depth_ = 0, brackets_ = 0;
};

KeywordsEquation& KeywordsEquation::AddAdditionalKeywords(KeywordResolver resolver) {
  // An empty resolver is dropped, because calling an empty std::function throws.
  if (resolver) resolvers_.push_back(std::move(resolver));
  return *this;
}

void KeywordsEquation::DefineKeyword(std::string name, FloatGetter valueGetter) {
  AddAdditionalKeywords(KeywordMapping::CreateMapping(std::move(name), std::move(valueGetter)));
}

FloatGetter KeywordsEquation::IsKeyword(std::string_view name) const {
  // Searches in the same order as the parser, but TryGet logs nothing for a name without a float
  // variable.
  if (const auto* const variable = GlobalGameValues::TryGet<float>(GlobalGameValues::TableIndexOf(name)))
    return [variable] { return variable->Value(); };
  if (IsInput(name)) return [this] { return input_; };
  for (const KeywordResolver& resolver : resolvers_) {
    if (FloatGetter getter = resolver(name)) return getter;
  }
  return {};
}

float KeywordsEquation::DoOperation(OperationType operation, float left, float right) {
  switch (operation) {
    case OperationType::Addition: return left + right;
    case OperationType::Subtraction: return left - right;
    case OperationType::Multiplication: return left * right;
    case OperationType::Division: return left / right;
    // The result takes the sign of the left operand: -7 % 3 gives -1.
    case OperationType::Remainder: return std::fmod(left, right);
    case OperationType::NoOperation: throw NotSupported("Operation 'NoOperation' is not supported");
  }
  // Reached by a value cast from an integer that matches no enumerator.
  throw OutOfRange(Format("{0} is no operation", static_cast<int>(operation)));
}

int KeywordsEquation::CompareOperations(OperationType a, OperationType b) {
  const auto priority = [](OperationType operation) {
    using enum OperationType;
    return operation == Multiplication || operation == Division || operation == Remainder;
  };
  // The difference of two bools is 1, 0 or -1: multiplication against addition gives 1, against
  // division 0.
  return priority(a) - priority(b);
}

void KeywordsEquation::Parse() {
  // Set before parsing, so that an invalid formula is parsed and logged once, not at each
  // evaluation.
  parsed_ = true;
  if constexpr (LogsFormulas) Log(Format("[KeywordsEquation] parsing equation: '{0}'", source_));
  const std::string_view text = Trim(source_);
  // These words are handled here because the grammar has no names without a dollar.
  if (text.empty() || EqualsIgnoringCase(text, "false")) {
    steps_ = {{.What = Code::Number, .Constant = 0}};
  } else if (EqualsIgnoringCase(text, "true")) {
    steps_ = {{.What = Code::Number, .Constant = 1}};
  } else {
    try {
      EquationParser(*this, text).Parse();
    } catch (const Error& error) {
      fault_ = Format("Failed to parse expression: {0}: {1}", source_, error.what());
      // Plain arithmetic: Evaluate throws this fault at each call.
      if (dynamic_cast<const InvalidOperation*>(&error) && source_.find_first_of("()%") == std::string::npos) return;
      // "1 + * 2" has returned above with its fault kept, while "(1 + * 2)" contains a bracket and
      // comes here. The fault must be cleared, or Evaluate would throw it, and the new step
      // replaces those pushed before the error.
      LogError(fault_);
      fault_.clear();
      steps_ = {{.What = Code::Number, .Constant = -1}};
    }
  }
}

float KeywordsEquation::Evaluate(float input) {
  if (!parsed_) Parse();
  if (!fault_.empty()) throw InvalidOperation(fault_);
  // Kept for getters that IsKeyword handed out; the steps below use the argument.
  input_ = input;
  float stack[DeepestStack + 1];  // index 0 stays empty
  float* top = stack;  // the latest result
  for (const Step& step : steps_) {
    switch (step.What) {
      case Code::Number: *++top = step.Constant; break;
      case Code::Input: *++top = input; break;
      case Code::Variable: *++top = step.Variable->Value(); break;
      case Code::Keyword: *++top = keywords_[step.KeywordIndex](); break;
      case Code::Negate: *top = -*top; break;
      // After the decrement, top[0] is the left operand and top[1] the right one. For "8 - 3" the
      // stack holds 8 and 3, and 5 takes the place of the 8.
      case Code::Add: --top, top[0] += top[1]; break;
      case Code::Subtract: --top, top[0] -= top[1]; break;
      case Code::Multiply: --top, top[0] *= top[1]; break;
      case Code::Divide: --top, top[0] /= top[1]; break;
      case Code::Remainder: --top, top[0] = std::fmod(top[0], top[1]); break;
    }
  }
  if constexpr (LogsFormulas) EquationUtilities::LogVerbose(Format("{0} = {1}, input {2}", source_, *top, input));
  // Each parsed sum leaves one value, so top has moved past the empty place 0.
  return *top;
}

// A wrong result shows only in the log; nothing is thrown or returned. The fourth formula is 4/2*3
// - 1/5 + 2/4 = 6 - 0.2 + 0.5 = 6.3, and since floats cannot hold such fractions exactly, results
// are compared approximately.
void EquationTests::RunTests() {
  static constexpr struct {
    const char *Name, *Formula;
    float Input, Expected;
  } Tests[] = {{"Constant Addition", "1 + 1", 0, 2},
               {"Variable Addition", "$four + $input", 1, 5},
               {"Operation Precedence", "$four - 2 * $four - $x", 1, -5},
               {"Operation Precedence 2", "$four/2*3-$input/5+2/$four", 1, 6.3f},
               {"Parentheses", "$four+($input-2)*3", 1, 1},
               {"Non Arithmetic Operator", "$input+11%$four", 1, 4}};
  for (const auto& test : Tests) {
    KeywordsEquation equation(test.Formula);
    // Must come before Evaluate, which binds the names at its first call.
    equation.DefineKeyword("four", [] { return 4.f; });
    const float result = equation.Evaluate(test.Input);
    Log(Format("[{0}] Test:'{1}'\nEquation:'{2}' Input:'{3}'\n Result: Got:{4} Expected:{5} Same?{6}", "EquationTests",
               test.Name, test.Formula, test.Input, result, test.Expected, Approximately(result, test.Expected)));
  }
}

}  // namespace Ostrel::Nembra::GameCore
