#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

enum class OperationType { NoOperation, Addition, Subtraction, Multiplication, Division, Remainder };

// Arithmetic on lists of tokens, each an operand or an operator with two operands. If a build defines
// DEBUG_FORMULA_MATH, its steps are logged; the tokens then need a text that Format can print.
namespace EquationUtilities {

#ifdef DEBUG_FORMULA_MATH
inline constexpr bool LogsFormulas = true;
#else
inline constexpr bool LogsFormulas = false;
#endif

inline void LogVerbose(std::string_view message) {
  if constexpr (LogsFormulas) Log(Format("[Arithmetic] {0}", message));
}

template <class T>
std::string FormatLog(const std::vector<T>& stack, const std::vector<T>& postfix) {
  std::string text = "stack:";
  for (const T& token : stack) text += Format("{0} ", token);
  text += "postfix:";
  for (const T& token : postfix) text += Format("{0} ", token);
  return text;
}

// Puts each operator behind its operands. `compareOperations(a, b)` is above 0 when a binds tighter than b, and 0 when
// both bind alike: then the first one is applied first.
template <class T, class IsOperation, class CompareOperations>
std::vector<T> InfixToPostfix(const std::vector<T>& infixList, IsOperation isOperationFunc,
                              CompareOperations compareOperations) {
  std::vector<T> postfix, stack;
  const auto pop = [&] {
    postfix.push_back(std::move(stack.back()));
    stack.pop_back();
  };
  for (const T& token : infixList) {
    if (isOperationFunc(token)) {
      while (!stack.empty() && compareOperations(stack.back(), token) >= 0) pop();
      stack.push_back(token);
    } else {
      postfix.push_back(token);
    }
    if constexpr (LogsFormulas) LogVerbose(FormatLog(stack, postfix));
  }
  while (!stack.empty()) pop();
  return postfix;
}

// `getOpFunc(token)` is NoOperation for operands. `doOpFunc(token, left, right)` gives the result of an operator, and
// the value of an operand, for which left and right are empty. `createFunc(value)` makes an operand. Throws
// InvalidOperation when an operator lacks an operand. An empty list gives 0.
template <class T, class GetOperation, class DoOperation, class Create>
float SolvePostfix(const std::vector<T>& postfixList, GetOperation getOpFunc, DoOperation doOpFunc, Create createFunc) {
  if (postfixList.empty()) return 0;
  std::vector<T> stack;
  const auto pop = [&] {
    if (stack.empty()) throw InvalidOperation("An operator lacks an operand.");
    T top = std::move(stack.back());
    stack.pop_back();
    return top;
  };
  for (const T& token : postfixList) {
    if (getOpFunc(token) == OperationType::NoOperation) {
      stack.push_back(token);
    } else {
      const T right = pop(), left = pop();
      stack.push_back(createFunc(doOpFunc(token, left, right)));
    }
  }
  return doOpFunc(pop(), T{}, T{});
}

}  // namespace EquationUtilities

}  // namespace Ostrel::Nembra::GameCore
