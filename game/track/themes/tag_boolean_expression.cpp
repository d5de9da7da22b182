/*
 * Gives expressions over tags their comparison and hash, and lets an AND or OR node be evaluated
 * and printed. Such a node works by passing each request on to its operands, which may be nodes
 * themselves, so expressions nest to any depth.
 */
#include "game/track/themes/tag_boolean_expression.h"

#include <algorithm>

#include "engine/text/guid.h"

namespace Ostrel::Nembra::RunnerMode {

bool SingleTagExpression::Equals(const TagBooleanExpression& other) const {
  if (&other == this) return true;
  // The types are compared first, which makes the cast to this class valid.
  return typeid(other) == typeid(*this) && Tag::TagEquals(static_cast<const SingleTagExpression&>(other).Tag_, Tag_);
}

std::int32_t SingleTagExpression::GetHashCode() const {
  // A missing tag and an id that can't be parsed both hash to 0.
  const auto guid = Tag_ ? Guid::Parse(Tag_->Guid()) : std::nullopt;
  return guid ? guid->Hash() : 0;
}

EnumNames<LogicalOperatorTagExpression::Operation> NamesOf(LogicalOperatorTagExpression::Operation) {
  using enum LogicalOperatorTagExpression::Operation;
  static constexpr std::pair<std::string_view, LogicalOperatorTagExpression::Operation> names[] = {{"AND", AND},
                                                                                                   {"OR", OR}};
  return names;
}

void LogicalOperatorTagExpression::Describe(TypeBuilder<LogicalOperatorTagExpression>& type) {
  type.Field("Operation", &LogicalOperatorTagExpression::Operation_)
      .Field("Operands", &LogicalOperatorTagExpression::Operands_);
}

bool LogicalOperatorTagExpression::Evaluate(const TagBitfield& tags) const {
  const auto holds = [&](const auto& operand) { return operand->Evaluate(tags); };
  // Without operands, OR is sent to all_of as well, which holds for an empty list. An empty
  // expression is therefore true for both operations, whereas any_of would make an empty OR false.
  const bool any = Operation_ == Operation::OR && !Operands_.empty();
  return any ? std::ranges::any_of(Operands_, holds) : std::ranges::all_of(Operands_, holds);
}

bool LogicalOperatorTagExpression::Equals(const TagBooleanExpression& other) const {
  const auto* same = dynamic_cast<const LogicalOperatorTagExpression*>(&other);
  if (!same || same->Operation_ != Operation_ || same->Operands_.size() != Operands_.size()) return false;
  return std::ranges::all_of(Operands_, [&](const auto& operand) {
    return std::ranges::any_of(same->Operands_, [&](const auto& theirs) { return operand->Equals(*theirs); });
  });
}

std::int32_t LogicalOperatorTagExpression::GetHashCode() const {
  auto hash = static_cast<std::uint32_t>(Operation_);
  // Multiplication binds before ^, so each step is (hash * 397) ^ the operand's hash. The sum is
  // kept unsigned because it may overflow, which wraps here but would be undefined for signed
  // numbers.
  for (const auto& operand : Operands_) hash = hash * 397 ^ static_cast<std::uint32_t>(operand->GetHashCode());
  return static_cast<std::int32_t>(hash);
}

std::string LogicalOperatorTagExpression::ToString() const {
  std::string text = "(";
  for (const auto& operand : Operands_) {
    // The operator goes in front of each operand but the first: a, b and c under OR give "(a OR b
    // OR c)", and no operands give "()".
    if (text != "(") text += " " + std::string(NameOfEnum(Operation_)) + " ";
    text += operand->ToString();
  }
  return text + ")";
}

}  // namespace Ostrel::Nembra::RunnerMode
