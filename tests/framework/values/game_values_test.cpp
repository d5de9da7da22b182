/*
 * Checks variables whose base value runs through a list of modifiers, the global table that keeps
 * such variables by name and index, and the equations that read them. An equation looks its
 * keywords up when it is evaluated, so it sees modifiers added after it was built. The tests that
 * use the global tables construct a TestGame first and count on starting with empty ones, since
 * they compare exact indexes and names.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "framework/values/keywords_equation.h"
#include "framework/values/variable_definitions.h"

using namespace Ostrel::Nembra::GameCore;

namespace {

// The source lets a test remove the modifier by where it came from, and the group decides whether
// ResetAll drops it.
auto Times(float factor, ModifierSource source = {}, int group = 1) {
  return std::make_shared<SimpleModifier<float>>([=](float value) { return value * factor; }, source, group);
}
auto Plus(float value) { return std::make_shared<FloatAdditionModifier>(value); }

TEST(GameVariable, PassesItsValueThroughTheModifiersInOrder) {
  GameVariable<float> jump("JumpHeight", 10);
  EXPECT_EQ(jump.Name(), "jumpheight");
  jump.AddModifier(Plus(5));
  jump.AddModifier(Times(2));
  // (10 + 5) * 2 = 30. ModifyValue sends its argument through the same modifiers in place of the
  // base value: (1 + 5) * 2 = 12.
  EXPECT_EQ(jump.Value(), 30);
  EXPECT_EQ(jump.ModifyValue(1), 12);
  jump.RemoveModifierAtIndex(0);
  // The addition now comes after the doubling, so the result is 10 * 2 + 5 = 25.
  jump.AddModifier(Plus(5));
  EXPECT_EQ(jump.Value(), 25);
}

TEST(GameVariable, TellsEachChangeOnceEvenWhenNothingWasRemoved) {
  GameVariable<float> speed("Speed", 3);
  int changes = 0;
  speed.OnModifierAddedOrRemoved.Add([&] { ++changes; });
  // Both hold 0, since sources are told apart by address and not by value.
  const int boots = 0, wings = 0;
  speed.AddModifier(Times(2, &boots));
  speed.AddModifier(Times(3, &boots));
  speed.AddModifier(Times(5, &wings));
  // 30 is 3 * 2 * 5, so the factor 3 is the one that went: of two modifiers with the same source,
  // the one added last is removed first.
  speed.RemoveFirstModifierWithSource(&boots);
  EXPECT_EQ(speed.Value(), 30);
  speed.RemoveAllModifiersWithSource(&boots);
  EXPECT_EQ(speed.Value(), 15);
  speed.RemoveModifierWithID(engine::Guid::Random());
  // Three additions and three calls that remove. The last call finds no modifier with its ID and
  // is still told.
  EXPECT_EQ(changes, 6);
}

TEST(GameVariable, RefusesToChangeWhileItIsRead) {
  GameVariable<float> speed("Speed", 3);
  // This modifier changes the very list that is being walked through to compute the value. The
  // addition must throw before it alters the list, so the count stays at 1.
  speed.AddModifier(std::make_shared<SimpleModifier<float>>([&](float value) {
    speed.AddModifier(Plus(1));
    return value;
  }));
  EXPECT_THROW(speed.Value(), engine::InvalidOperation);
  EXPECT_EQ(speed.GetModifierCount(), 1);
  // The exception must also end the reading state, or this removal would be refused too.
  speed.RemoveModifierAtIndex(0);
  EXPECT_EQ(speed.Value(), 3);
}

TEST(GameVariable, AModifierMayTakeOthersAlongWhenItGoes) {
  GameVariable<int> lives("Lives", 1);
  const int source = 0, others = 0;
  const auto add = [&](std::function<int(const int&)> change, ModifierSource from) {
    lives.AddModifier(std::make_shared<SimpleModifier<int>>(std::move(change), from));
  };
  const auto addOne = [](const int& value) { return value + 1; };
  add(addOne, &others);
  // The deleter runs when the last copy of this function is destroyed, even though the pointer is
  // null. So removing this modifier calls back into the variable and removes its neighbours on
  // both sides while the outer removal is still at work.
  add([farewell = std::shared_ptr<void>(nullptr, [&](void*) { lives.RemoveAllModifiersWithSource(&others); })](
          const int& value) { return value; },
      &source);
  add(addOne, &others);
  lives.RemoveAllModifiersWithSource(&source);
  // All three modifiers are gone, which leaves the base value.
  EXPECT_EQ(lives.Value(), 1);
}

TEST(GameVariable, RoundsHalvesToEvenForWholeNumbers) {
  GameVariable<int> hearts("Hearts", 2);
  hearts.AddModifier(std::make_shared<FloatModifierWithRoundToIntResult>(Plus(0.5f)));
  // 2 + 0.5 rounds down to 2, and below 3 + 0.5 rounds up to 4, as the even number is taken each
  // time.
  EXPECT_EQ(hearts.Value(), 2);
  hearts.SetBaseValue(3);
  EXPECT_EQ(hearts.Value(), 4);
}

TEST(GlobalGameValues, AreAsTheyWereAtTheStartOfEachRun) {
  engine::TestGame game;
  auto& radius = GlobalGameValues::Create<float>("CoinPickupRadius", 2);
  // Names match whatever their case, and a second Create returns the same variable. An initial
  // value of 0 leaves the base at 2, but the 3 given below replaces it.
  EXPECT_EQ(&GlobalGameValues::Create<float>("coinpickupradius", 0), &radius);
  EXPECT_EQ(radius.Value(), 2);
  GlobalGameValues::Create<float>("COINPICKUPRADIUS", 3);
  for (const int group : {0, 1, 2, -1}) radius.AddModifier(Times(2, nullptr, group));
  // 3 * 2 * 2 * 2 * 2 = 48, with the base from the latest Create.
  EXPECT_EQ(radius.Value(), 48);
  // Besides dropping the modifiers of groups 0, 1 and 2, this puts the base back to the 2 of the
  // first Create, so 2 * 2 = 4 remains.
  GlobalGameValues::ResetAll(GlobalGameValues::RunnerGameLifetimeGroup);
  EXPECT_EQ(radius.Value(), 4);  // only the group of negative modifiers is left
  EXPECT_EQ(GlobalGameValues::Get<float>("CoinPickupRadius", 9).GetBaseValue(), 2);
}

TEST(GlobalGameValues, KeepTheTypeOfANameForEver) {
  engine::TestGame game;
  GlobalGameValues::Create<float>("Gravity", 1);
  EXPECT_THROW(GlobalGameValues::Create<int>("Gravity", 1), engine::InvalidArgument);
  // The two lookups below report on stderr and return null instead of throwing, so capturing has
  // to begin before them.
  testing::internal::CaptureStderr();
  EXPECT_EQ(GlobalGameValues::GetFast<int>(GlobalGameValues::TableIndexOf("gravity")), nullptr);
  EXPECT_EQ(GlobalGameValues::GetFast<int>(77), nullptr);
  const std::string log = testing::internal::GetCapturedStderr();
  EXPECT_NE(log.find("index '0' type mismatch: expected Int32, found Single"), std::string::npos) << log;
  EXPECT_NE(log.find("[GlobalKeywords] index '77' out of range 0-1"), std::string::npos) << log;
  // The refused Create must not leave a second variable behind.
  EXPECT_EQ(GlobalGameValues::GetAllVariables().size(), 1u);
}

TEST(GlobalGameValues, FillUpTheKeywordsWithoutAVariable) {
  engine::TestGame game;
  GlobalKeywords::Define("Coins");
  GlobalGameValues::Create<int>("Lives", 3);
  GlobalKeywords::Define("Magnet");
  GlobalGameValues::CreateVariablesForNewKeywords<float>();
  // The list follows the order in which the variables were made, not the keywords: "Coins" was
  // defined first, but "Lives" had its variable earlier.
  EXPECT_EQ(GlobalGameValues::DebugGetAllVariableNames(), (std::vector<std::string>{"lives", "coins", "magnet"}));
  EXPECT_EQ(GlobalGameValues::Get<int>("Lives").Value(), 3);
  EXPECT_EQ(GlobalGameValues::GetFast<float>(GlobalKeywords::GetIndex("Magnet"))->Value(), 0);
}

TEST(VariableDefinitions, CreateTheVariablesOfAFile) {
  engine::TestGame game;
  engine::assets->AddText("values",
                          R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "NamedVariableCollectionAsset",
      "Vars": [{"Name": "Lives", "DataType": "Integer", "InitialValueInt": 3}, {"Name": "Odd"}]})");
  engine::assets->Find<NamedVariableCollectionAsset>("values")->CreateGlobalVariables();
  EXPECT_EQ(GlobalGameValues::Get<int>("lives").Value(), 3);
  // The entry without a DataType is passed over and does not stop the others.
  EXPECT_FALSE(GlobalGameValues::HasBeenDefined("Odd"));
  EXPECT_EQ(ValidateVariableNameRules("$five"), "Name cannot have special characters: $");
  // An empty answer means that the name is accepted.
  EXPECT_EQ(ValidateVariableNameRules("five*"), "");
}

class Equation : public testing::Test {
 protected:
  // Builds a new equation for each formula. The input can be read in it as $input or as $x.
  float Result(std::string formula, float input = 0) {
    KeywordsEquation equation(std::move(formula));
    equation.DefineKeyword("four", [] { return 4.f; });
    return equation.Evaluate(input);
  }
  engine::TestGame game;
};

TEST_F(Equation, GivesTheReferenceResults) {
  // One case by steps: 4 / 2 * 3 - 1 / 5 + 2 / 4 = 6 - 0.2 + 0.5 = 6.3. An unknown keyword counts
  // as 0, and so does an empty formula. A malformed one gives -1, which a caller cannot tell from
  // a true result of -1.
  const struct {
    const char* Formula;
    float Input, Expected;
  } cases[] = {
      {"1 + 1", 0, 2},
      {"$four + $input", 1, 5},
      {"$four - 2 * $four - $x", 1, -5},
      {"$four/2*3-$input/5+2/$four", 1, 6.3f},
      {"$four+($input-2)*3", 1, 1},
      {"$input+11%$four", 1, 4},
      {" TRUE ", 0, 1},
      {"false", 0, 0},
      {"", 0, 0},
      {"-3 + 1", 0, -2},
      {"8 / 2 / 2", 0, 2},
      {"2*($FOUR+$x)", 1, 10},
      {"2 * --1.5E-01", 0, 0.3f},
      {"2-(3-(4-5))*-2", 0, 10},
      {"-(1+2)*3-(4*(1-$x))/2", 3, -5},
      {"$nobody + 1", 0, 1},
      {"(3+)", 0, -1},
      {"3+", 0, -1},
      {"true + 1", 0, -1},
      {"inf", 0, -1},
  };
  for (const auto& c : cases) EXPECT_FLOAT_EQ(Result(c.Formula, c.Input), c.Expected) << c.Formula;
  // A leading plus is the exception among the malformed formulas: it throws.
  EXPECT_THROW(Result("+3"), engine::InvalidOperation);
  // Deep nesting must end in the same -1 and must not use up the call stack.
  EXPECT_EQ(Result(std::string(100000, '(') + "1"), -1);
}

TEST_F(Equation, ReadsVariablesAsTheyAreNow) {
  auto& coins = GlobalGameValues::Create<float>("Coins", 2);
  KeywordsEquation equation("$coins * $gearLevel");
  equation.AddAdditionalKeywords(KeywordMapping::CreateMapping("gearlevel", 3.f));
  EXPECT_EQ(equation.Evaluate(), 6);
  coins.AddModifier(Plus(1));
  // (2 + 1) * 3 = 9: the equation keeps no value from the evaluation before.
  EXPECT_EQ(equation.Evaluate(), 9);
  for (const char* known : {"coins", "GearLevel", "x"}) EXPECT_TRUE(equation.IsKeyword(known)) << known;
  // An int variable is no keyword to an equation, so "lives" stays unknown although it is defined.
  GlobalGameValues::Create<int>("Lives", 3);
  for (const char* unknown : {"nobody", "lives", ""}) EXPECT_FALSE(equation.IsKeyword(unknown)) << unknown;
}

TEST(EquationUtilities, ReckonWithTokensOfAnyKind) {
  using Words = std::vector<std::string>;
  // A word that is no operator gives the default OperationType, which isOperation takes as the
  // sign of a plain number.
  const auto operationOf = [](const std::string& word) {
    return word == "less" ? OperationType::Subtraction : word == "by" ? OperationType::Division : OperationType();
  };
  const auto isOperation = [&](const std::string& word) { return operationOf(word) != OperationType(); };
  const auto compare = [&](const std::string& a, const std::string& b) {
    return KeywordsEquation::CompareOperations(operationOf(a), operationOf(b));
  };
  // Operators of equal rank must be taken from the left: 8 by 4 by 2 is (8 / 4) / 2 = 1, and 9
  // less 1 is 8. Taken from the right, the result would be 5.
  const Words postfix =
      EquationUtilities::InfixToPostfix(Words{"9", "less", "8", "by", "4", "by", "2"}, isOperation, compare);
  EXPECT_EQ(EquationUtilities::FormatLog(Words{"by"}, postfix), "stack:by postfix:9 8 4 by 2 by less ");

  const auto solve = [&](const Words& words) {
    // The second function serves numbers and operators alike, and ignores left and right for a
    // number. Each result is turned back into a word for the next step, so it passes through
    // std::to_string and keeps six decimals.
    return EquationUtilities::SolvePostfix(
        words, operationOf,
        [&](const std::string& word, const std::string& left, const std::string& right) {
          return isOperation(word) ? KeywordsEquation::DoOperation(operationOf(word), std::stof(left), std::stof(right))
                                   : std::stof(word);
        },
        [](float value) { return std::to_string(value); });
  };
  EXPECT_EQ(solve(postfix), 8);
  EXPECT_EQ(solve({}), 0);
  EXPECT_THROW(solve({"3", "less"}), engine::InvalidOperation);
}

}  // namespace
