#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// A comparison between a value of the running game and a threshold from data, such as a distance or a number of hearts.
class BaseCSharpRelationalExpression : public engine::Part {
 public:
  // "<=" and so on in data.
  enum class ComparisonOperator { Equal, NotEqual, Greater, Less, GreaterOrEqual, LessOrEqual };
  friend EnumNames<ComparisonOperator> NamesOf(ComparisonOperator);

  virtual void SetupExpression() {}  // call before the first Resolve
  virtual void TearDownExpression() {}  // call after the last Resolve
  virtual bool Resolve() = 0;
  virtual std::string GetDisplayName() const = 0;

 protected:
  // Treats values within rounding as equal.
  static bool Compare(float live, ComparisonOperator comparison, float threshold);
  static bool Compare(int live, ComparisonOperator comparison, int threshold);
};

enum class BooleanExpressionType { CSharp, Lua };

// A stored condition.
class IBooleanExpression {
 public:
  enum class Operator { None, LeftParenthesis, RightParenthesis, AND, OR, NOT };  // "(", ")", "AND" … in data
  friend EnumNames<Operator> NamesOf(Operator);
  struct Token {
    std::shared_ptr<BaseCSharpRelationalExpression> Operand;  // null: the token is an operator
    Operator Is = Operator::None;
  };

  virtual ~IBooleanExpression() = default;
  virtual std::vector<const Token*> PostFixTokens() const = 0;  // in the order in which a stack evaluates them
  virtual bool Resolve() const = 0;
  virtual BooleanExpressionType GetExpressionType() const = 0;
};

// An owner of conditions.
class IConditionUser {
 public:
  virtual ~IConditionUser() = default;
  virtual std::vector<const IBooleanExpression*> GetAllBooleanExpression() const = 0;
};

// Comparisons joined by AND, OR, NOT and parentheses. In data it is a list in reading order:
//   [{"type": "ScoreCondition", "Score": 500, "Comparison": ">"}, "AND", "NOT", {"type": …}]
class CSharpBooleanExpression final : public IBooleanExpression {
 public:
  CSharpBooleanExpression() = default;
  // Throws InvalidArgument if operators and operands do not balance.
  explicit CSharpBooleanExpression(std::vector<Token> inFix);

  // Evaluates all operands in reading order each time, so that random ones always draw the same count of numbers. An
  // empty expression is false and logs an error.
  bool Resolve() const override;
  std::vector<const Token*> PostFixTokens() const override;
  BooleanExpressionType GetExpressionType() const override { return BooleanExpressionType::CSharp; }
  static bool IsBalanced(const std::vector<Token>& inFix);
  bool IsEmpty() const { return postFix_.empty(); }
  void SetupExpression() const;
  void TearDownExpression() const;
  std::string ToString() const;

 private:
  friend struct engine::Value<CSharpBooleanExpression>;
  std::vector<Token> inFix_;
  std::vector<int> postFix_;  // indices into inFix_, in the order in which a stack evaluates them
};

// Puts an expression together in reading order.
class CSharpBooleanExpressionBuilder {
 public:
  using Operator = IBooleanExpression::Operator;

  void AddOperand(std::unique_ptr<BaseCSharpRelationalExpression> operand) {
    InFixTokens_.push_back({std::move(operand), Operator::None});
  }
  void AddBinaryOperator(Operator andOrOr) { InFixTokens_.push_back({nullptr, andOrOr}); }
  void AddUnaryOperator() { InFixTokens_.push_back({nullptr, Operator::NOT}); }
  void AddParenthesis(bool left) {
    InFixTokens_.push_back({nullptr, left ? Operator::LeftParenthesis : Operator::RightParenthesis});
  }
  [[noreturn]] static std::vector<Operator> GetValidTypes();  // throws NotImplemented
  // The builder keeps its tokens, so that they can be corrected or continued; `expression` shares their operands.
  bool TryGetExpression(CSharpBooleanExpression& expression);
  void Reset() { InFixTokens_.clear(); }

 private:
  std::vector<IBooleanExpression::Token> InFixTokens_;
};

}  // namespace Ostrel::Nembra::RunnerMode

template <>
struct engine::Value<Ostrel::Nembra::RunnerMode::CSharpBooleanExpression> {
  using Expression = Ostrel::Nembra::RunnerMode::CSharpBooleanExpression;
  static void Read(Expression& to, const DataNode& data, const Reader& reader);
  static void Copy(Expression& to, const Expression& from, const Copier& copier);
  static void Write(const Expression& from, DataWriter& data);
};
