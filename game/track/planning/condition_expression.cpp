/*
 * Checks, stores and evaluates conditions built from comparisons, AND, OR, NOT and parentheses.
 * Tokens come in reading order from data or from the builder, and the constructor turns them once
 * into postFix_, a list of indices into inFix_. Resolve runs through these indices with a stack of
 * booleans, so the two lists must change together. Only the token list is written to data; the
 * evaluation order is derived again on reading.
 */
#include "game/track/planning/condition_expression.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"

namespace Ostrel::Nembra::RunnerMode {

using Operator = CSharpBooleanExpression::Operator;
using Token = CSharpBooleanExpression::Token;

EnumNames<BaseCSharpRelationalExpression::ComparisonOperator> NamesOf(
    BaseCSharpRelationalExpression::ComparisonOperator) {
  using enum BaseCSharpRelationalExpression::ComparisonOperator;
  static constexpr std::pair<std::string_view, BaseCSharpRelationalExpression::ComparisonOperator> names[] = {
      {"==", Equal}, {"!=", NotEqual}, {">", Greater}, {"<", Less}, {">=", GreaterOrEqual}, {"<=", LessOrEqual}};
  return names;
}

EnumNames<Operator> NamesOf(Operator) {
  using enum Operator;
  static constexpr std::pair<std::string_view, Operator> names[] = {
      {"(", LeftParenthesis}, {")", RightParenthesis}, {"AND", AND}, {"OR", OR}, {"NOT", NOT}};
  return names;
}

namespace {

// The caller decides equality, because floats need a tolerance and ints an exact test. The throw
// at the end is reached only by a value outside the enum.
template <class T>
bool CompareAs(T live, BaseCSharpRelationalExpression::ComparisonOperator comparison, T threshold, bool equal) {
  using enum BaseCSharpRelationalExpression::ComparisonOperator;
  switch (comparison) {
    case Equal: return equal;
    case NotEqual: return !equal;
    case Greater: return live > threshold;
    case Less: return live < threshold;
    case GreaterOrEqual: return live >= threshold;
    case LessOrEqual: return live <= threshold;
  }
  throw OutOfRange("No such comparison", "comparison");
}

// Precedence of an operator: while it is read, or while it waits on the stack.
int Precedence(Operator is, bool comesIn) {
  switch (is) {
    // An arriving "(" outranks whatever waits, so it removes nothing from the stack. Once it
    // waits, it ranks lowest, so that only a closing parenthesis gets through to it.
    case Operator::LeftParenthesis: return comesIn ? 5 : 0;
    case Operator::NOT: return 4;
    case Operator::AND: return 3;
    case Operator::OR: return 2;
    default: return 0;
  }
}

// The shunting-yard algorithm; returns false if operators and operands do not balance.
bool InFixToPostFix(const std::vector<Token>& inFix, std::vector<int>& postFix) {
  // Works on places in `inFix`, not on tokens. For "a OR b AND c", at places 0 to 4, AND outranks
  // the waiting OR and goes on top of it, which gives 0 2 4 3 1.
  constexpr int Outside = -1;  // stands for parentheses around the whole expression
  const auto operatorAt = [&](int place) { return place == Outside ? Operator::LeftParenthesis : inFix[place].Is; };
  const int count = static_cast<int>(inFix.size());
  std::vector<int> waiting{Outside};
  // Counts the values that Resolve would have on its stack at this point: an operand adds one, NOT
  // keeps the count, AND and OR lower it by one.
  int values = 0;
  for (int i = 0; i <= count; ++i) {
    if (i < count && inFix[i].Operand) {
      postFix.push_back(i);
      ++values;
      continue;
    }
    // The extra round after the last token acts as the ")" that matches Outside and brings out all
    // operators still waiting.
    const Operator incoming = i < count ? inFix[i].Is : Operator::RightParenthesis;
    while (true) {
      // A ")" too many has already removed Outside, so the next operator or the closing round
      // finds the stack empty.
      if (waiting.empty()) return false;
      const Operator top = operatorAt(waiting.back());
      if (Precedence(top, false) < Precedence(incoming, true)) break;
      const int place = waiting.back();
      waiting.pop_back();
      if (top == Operator::LeftParenthesis) break;
      const int needed = top == Operator::NOT ? 1 : 2;
      if (values < needed) return false;
      values -= needed - 1;
      postFix.push_back(place);
    }
    if (incoming != Operator::RightParenthesis) waiting.push_back(i);
  }
  // A "(" too many leaves an entry waiting, and operands without an operator between them leave
  // more than one value. No value at all is accepted, so an empty list counts as balanced.
  return values <= 1 && waiting.empty();
}

}  // namespace

bool BaseCSharpRelationalExpression::Compare(float live, ComparisonOperator comparison, float threshold) {
  return CompareAs(live, comparison, threshold, Approximately(live, threshold));
}
bool BaseCSharpRelationalExpression::Compare(int live, ComparisonOperator comparison, int threshold) {
  return CompareAs(live, comparison, threshold, live == threshold);
}

CSharpBooleanExpression::CSharpBooleanExpression(std::vector<Token> inFix) : inFix_(std::move(inFix)) {
  if (!InFixToPostFix(inFix_, postFix_)) throw InvalidArgument("Invalid expression");
}

bool CSharpBooleanExpression::IsBalanced(const std::vector<Token>& inFix) {
  std::vector<int> postFix;
  return InFixToPostFix(inFix, postFix);
}

// The pointers lead into inFix_ and are valid only while this expression lives and keeps its
// tokens.
std::vector<const Token*> CSharpBooleanExpression::PostFixTokens() const {
  std::vector<const Token*> tokens;
  for (const int place : postFix_) tokens.push_back(&inFix_[place]);
  return tokens;
}

bool CSharpBooleanExpression::Resolve() const {
  if (IsEmpty()) {
    LogError("A system tried to resolve a condition that was incomplete");
    return false;
  }
  std::vector<bool> values;
  const auto take = [&] {
    const bool value = values.back();
    values.pop_back();
    return value;
  };
  // With a false and b and c true, "a OR b AND c" stacks false, true, true; AND leaves false,
  // true, and OR leaves true.
  for (const int place : postFix_) {
    const Token& token = inFix_[place];
    if (token.Operand) {
      values.push_back(token.Operand->Resolve());
    } else if (token.Is == Operator::NOT) {
      values.push_back(!take());
    } else {
      // Both values are taken before they are joined. Taken inside || or &&, the second could be
      // skipped and would stay on the stack.
      const bool right = take(), left = take();
      values.push_back(token.Is == Operator::OR ? left || right : left && right);
    }
  }
  // The check at construction leaves exactly one value here; the empty expression, which has none,
  // returned above.
  return values.back();
}

// Const although operands may change: the tokens hold shared pointers, and const doesn't reach
// what they point at. The same goes for Resolve.
void CSharpBooleanExpression::SetupExpression() const {
  for (const Token& token : inFix_) {
    if (token.Operand) token.Operand->SetupExpression();
  }
}
void CSharpBooleanExpression::TearDownExpression() const {
  for (const Token& token : inFix_) {
    if (token.Operand) token.Operand->TearDownExpression();
  }
}

std::string CSharpBooleanExpression::ToString() const {
  std::string text;
  for (const Token& token : inFix_) {
    if (!text.empty()) text += ' ';
    text += token.Operand ? token.Operand->GetDisplayName() : std::string(NameOfEnum(token.Is));
  }
  return text;
}

// ---- builder ----

std::vector<Operator> CSharpBooleanExpressionBuilder::GetValidTypes() {
  throw NotImplemented("The builder accepts any token");
}

// `expression` is emptied first, so a failure never leaves the caller with an old condition. A
// builder without tokens succeeds and gives an empty expression.
bool CSharpBooleanExpressionBuilder::TryGetExpression(CSharpBooleanExpression& expression) {
  expression = {};
  if (!CSharpBooleanExpression::IsBalanced(InFixTokens_)) {
    LogError("Invalid expression");
    return false;
  }
  expression = CSharpBooleanExpression(InFixTokens_);
  return true;
}

}  // namespace Ostrel::Nembra::RunnerMode

using Expression = Ostrel::Nembra::RunnerMode::CSharpBooleanExpression;
using OperandOfData = std::unique_ptr<Ostrel::Nembra::RunnerMode::BaseCSharpRelationalExpression>;

void engine::Value<Expression>::Read(Expression& to, const DataNode& data, const Reader& reader) {
  std::vector<Expression::Token> tokens(data.Size());
  for (std::size_t i = 0; i < tokens.size(); ++i) {
    const Reader inside = reader.Inside(std::to_string(i));
    if (data.At(i).IsText()) {
      Value<Expression::Operator>::Read(tokens[i].Is, data.At(i), inside);
    } else {
      OperandOfData operand;
      Value<OperandOfData>::Read(operand, data.At(i), inside);
      tokens[i].Operand = std::move(operand);
    }
    // Value::Read has reported the error already.
    if (!tokens[i].Operand && tokens[i].Is == Expression::Operator::None) return;
  }
  // Assigned only after every token was read, so a bad entry leaves `to` as it was. A list that
  // doesn't balance makes the constructor throw.
  to = Expression(std::move(tokens));
}
// Each operand is made anew in its concrete type and filled field by field. Copying the tokens
// directly would share the operands, and with them their state, between both expressions.
void engine::Value<Expression>::Copy(Expression& to, const Expression& from, const Copier& copier) {
  to.inFix_ = std::vector<Expression::Token>(from.inFix_.size());
  for (std::size_t i = 0; i < to.inFix_.size(); ++i) {
    to.inFix_[i].Is = from.inFix_[i].Is;
    const auto& operand = from.inFix_[i].Operand;
    if (!operand) continue;
    const PartType& type = PartTypeOf(*operand);
    OperandOfData copy = Value<OperandOfData>::Make(type);
    CopyFields(type.Type, type.Self(*copy), type.Self(*operand), copier);
    to.inFix_[i].Operand = std::move(copy);
  }
  // The indices fit the copy as they are, because it has the same tokens in the same order.
  to.postFix_ = from.postFix_;
}
// Writes the tokens with their parentheses in reading order, the form that Read takes.
void engine::Value<Expression>::Write(const Expression& from, DataWriter& data) {
  data.SetList();
  for (const Expression::Token& token : from.inFix_) {
    DataWriter entry = data.Append();
    if (token.Operand) {
      WritePart(token.Operand.get(), entry);
    } else {
      Value<Expression::Operator>::Write(token.Is, entry);
    }
  }
}
