/*
 * Checks how changes to a numbered operation combine into one value. GenerateOperationTarget hands
 * out the number, ApplyConfiguration puts a modifier on it and returns an id, and that id serves
 * to stack, unstack and remove the modifier. A target has to be generated before a change is
 * applied, otherwise the change throws.
 */
#include "game/powers/modifiable_operations.h"

#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "game/powers/modifiers/attribute_modifier_operation.h"
#include "said.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using enum AttributeModifier;

AttributeModifierOperationConfiguration Changing(AttributeModifier modifier, float value, int operation = 5) {
  AttributeModifierOperationConfiguration change;
  change.OperationID = operation;
  change.Modifier = modifier;
  change.ModifierValue = value;
  return change;
}

struct ModifiableNumber : testing::Test {
  ModifiableNumber() { operation.ID = 5; }
  AttributeModifierOperation operation;
  ModifiableOperations operations{{&operation}};
};

TEST_F(ModifiableNumber, IsTheSameWhicheverPowerCameFirst) {
  // By hand: 10 plus half of 10 plus 5 is 20, and doubled that is 40, in whatever order the three
  // arrive.
  const AttributeModifierOperationConfiguration changes[] = {Changing(PercentTotalModified, 2),
                                                             Changing(PercentBase, 0.5f), Changing(Constant, 5)};
  for (const auto& order : {std::array{0, 1, 2}, {2, 1, 0}, {1, 2, 0}}) {
    const auto number = operations.GenerateOperationTarget({.OperationID = 5, .BaseValue = 10});
    for (const int i : order) operations.ApplyConfiguration(changes[i]);
    EXPECT_EQ(number->Value(), 40);
  }
}

TEST_F(ModifiableNumber, StacksAndUnstacksOntoOneModifier) {
  const auto number = operations.GenerateOperationTarget({.OperationID = 5, .BaseValue = 10, .MinValue = 2});
  int updates = 0;
  number->ValueUpdated.Add([&] { ++updates; });
  const int id = operations.ApplyConfiguration(Changing(PercentTotalModified, 1.5f));
  EXPECT_EQ(number->Value(), 15);
  // The new value is added to the modifier's 1.5, and its own kind, Constant, has no effect: 1.5 -
  // 1.4 leaves 0.1, and 10 * 0.1 = 1 lies below the minimum of 2.
  operations.UpdateModifier(id, Changing(Constant, -1.4f));
  EXPECT_EQ(number->Value(), 2);  // clamped to the least value
  operations.DecrementModifier(5, id);
  // The first value of 1.5 outlasts both decrements; it takes RemoveModifier to get back to 10.
  operations.DecrementModifier(5, id);
  EXPECT_EQ(number->Value(), 15);
  operations.RemoveModifier(5, id);
  EXPECT_EQ(number->Value(), 10);
  EXPECT_EQ(updates, 5);
  EXPECT_THROW(operations.RemoveModifier(5, id), InvalidArgument);
}

TEST_F(ModifiableNumber, OperationsThatTheOwnerLacksChangeNothing) {
  EXPECT_EQ(operations.ApplyConfiguration(Changing(Constant, 1, 4)), -1);
  // An unknown operation is passed over here, whereas a spent id under a known one throws.
  operations.RemoveModifier(4, 0);
  EXPECT_THROW(operations.GenerateOperationTarget({.OperationID = 4}), InvalidArgument);
  EXPECT_THROW(operations.ApplyConfiguration(Changing(Constant, 1)), InvalidOperation);
  EXPECT_THROW(ModifiableOperations({&operation, &operation}), InvalidArgument);
}

TEST_F(ModifiableNumber, AnErrorNamesTheChangeThatCausedIt) {
  const auto log = LogWatch::Start();
  AttributeModifierOperationConfiguration change = Changing(Constant, 1);
  change.HashLink = 77;
  EXPECT_THROW(operations.ApplyConfiguration(change), InvalidOperation);  // nothing has asked for the number yet
  EXPECT_EQ(log->Last(), "An AttributeModifier error occured - id:5 hash:77");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
