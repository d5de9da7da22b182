#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// One question to the running game, with a threshold from data: how far, how often, how many hearts.
class BaseCSharpRelationalExpression : public engine::Part {
 public:
  enum class ComparisonOperator { Equal, NotEqual, Greater, Less, GreaterOrEqual, LessOrEqual };  // in data as "<="
  friend EnumNames<ComparisonOperator> NamesOf(ComparisonOperator);

  virtual void SetupExpression() {}  // before its owner starts to ask
  virtual void TearDownExpression() {}  // and after
  virtual bool Resolve() = 0;
  virtual std::string GetDisplayName() const = 0;

 protected:
  static bool Compare(float live, ComparisonOperator comparison, float threshold);  // equal within rounding
  static bool Compare(int live, ComparisonOperator comparison, int threshold);
};

// Questions joined by AND, OR, NOT and parentheses. In data a list as one would say it:
//   [{"type": "ScoreCondition", "Score": 500, "Comparison": ">"}, "AND", "NOT", {"type": …}]
class CSharpBooleanExpression {
 public:
  enum class Operator { None, LeftParenthesis, RightParenthesis, AND, OR, NOT };  // in data "(", ")", "AND" …
  friend EnumNames<Operator> NamesOf(Operator);
  struct Token {
    std::unique_ptr<BaseCSharpRelationalExpression> Operand;  // null: the operator counts
    Operator Is = Operator::None;
  };

  CSharpBooleanExpression() = default;
  explicit CSharpBooleanExpression(std::vector<Token> inFix);  // throws InvalidArgument when it makes no sense

  // Asks every question at every time, in the order they stand in: a random one always draws. Without any it is false,
  // and logs that.
  bool Resolve() const;
  bool IsEmpty() const { return postFix_.empty(); }
  void SetupExpression() const;
  void TearDownExpression() const;
  std::string ToString() const;

 private:
  friend struct engine::Value<CSharpBooleanExpression>;
  std::vector<Token> inFix_;
  std::vector<int> postFix_;  // places in it, in the order in which a stack resolves them
};

}  // namespace Ostrel::Nembra::RunnerMode

template <>
struct engine::Value<Ostrel::Nembra::RunnerMode::CSharpBooleanExpression> {
  using Expression = Ostrel::Nembra::RunnerMode::CSharpBooleanExpression;
  static void Read(Expression& to, const DataNode& data, const Reader& reader);
  static void Copy(Expression& to, const Expression& from, const Copier& copier);
  static void Write(const Expression& from, DataWriter& data);
};
