/*
 * Checks how a transition planner chooses the sequences that follow the current one, and how the
 * conditions that gate its transitions are parsed and evaluated. The fixture registers one track
 * context as a service and loads three sequences of length 100. A test then builds a planner from
 * JSON fields with Plan and asks it with From, which sets the distance run and returns the names
 * of the chosen sequences. Planners remember what they chose or were forced to do, so the order of
 * the From calls within a test matters. The condition tests at the end of the first half evaluate
 * expressions without a planner.
 */
#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "framework/objects/service_locator.h"
#include "framework/random/system_random.h"
#include "game/track/experiences/linear_experience_sequence.h"
#include "game/track/planning/condition_expression.h"
#include "game/track/planning/transitions/force_transition_controller.h"
#include "game/track/planning/transitions/track_conditions.h"
#include "game/track/planning/transitions/transition_planner.h"
#include "powers/run_with_powers.h"
#include "said.h"
#include "track/planning/stretches.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using testing::ElementsAre;

struct Answer final : BaseCSharpRelationalExpression {  // reports its name when it is evaluated
  std::string Name;
  bool Is = false;

  static void Describe(TypeBuilder<Answer>& type) { type.Field("Name", &Answer::Name).Field("Is", &Answer::Is); }
  // Speaks before it answers, so Said shows which operands were asked and in what order.
  bool Resolve() override { return Say(Name), Is; }
  std::string GetDisplayName() const override { return Name; }
};

class Transitions : public testing::Test {
 protected:
  // The type name has to be known before JSON such as that in Yes can create an Answer.
  static void SetUpTestSuite() { Register<Answer>("Answer"); }
  Transitions() {
    // The locator has to be initialized before the context is registered. Conditions made in code
    // are handed no context, so this service is where they find it.
    ServiceLocator::Initialize();
    Services().Register(&context);
    Write(
        "walk", "ContractExperience",
        R"("Settings": {"IsThemeGeneric": true}, "Contracts": [{"Contracts": [{"Contract": "track/contracts/run_any"}]}])");
    // The three sequences differ only in name. Their length of 100 is what the tests below count
    // with when they ask before, at or after the end of a sequence.
    for (const char* name : {"here", "there", "elsewhere"}) {
      Write(name, "LinearExperienceSequence", R"("Entries": [{"Experience": "walk", "Length": 100}])");
      assets->Find<LinearExperienceSequence>(name)->Initialize();
    }
  }

  // Takes the planner's fields as JSON without the outer braces. The counter gives each planner an
  // address of its own, so a test can build several in a loop without getting an earlier one back.
  TransitionPlanner& Plan(const std::string& fields) {
    const std::string address = Format("planner_{0}", ++plans);
    Write(address, "TransitionPlanner", fields);
    auto& planner = *assets->Find<TransitionPlanner>(address);
    planner.Initialize(random);
    return planner;
  }
  // Where the road leads from a sequence at that distance.
  std::string From(TransitionPlanner& planner, const char* sequence, float metres = 0, bool canBranchOut = true) {
    // Both distances get the same value, as if the starting area had no length. They stay in the
    // context after the call, and later checks in a test rely on that.
    context.DistanceFromStart = context.DistanceFromStartingAreaEnd = metres;
    selected = planner.SelectTransition(context, assets->Find<BaseExperienceInstigator>(sequence), canBranchOut);
    // Each name is followed by a space. An empty string therefore means that no transition was
    // chosen, and two names mean a fork, in the order of its branches.
    std::string names;
    for (const auto& next : selected.Instigators) names += next->Name() + " ";
    return names;
  }

  TestGame game;
  // The fixed seed makes the random choices repeat from run to run.
  SystemRandomRandomNumberGenerator random{1};
  TrackContext context;
  // The whole result of the latest From call, for tests that look at more than the names. The next
  // call replaces it.
  SelectedTransition selected;
  int plans = 0;
};

constexpr const char* Yes = R"("Weight": 1, "BooleanExpression": [{"type": "Answer", "Is": true}])";

TEST_F(Transitions, ConditionsReadAsOneSaysThem) {
  struct Case {
    std::string Text, Asked;
    bool Is;
  };
  // Splits at white space, so parentheses need spaces around them. A word that names an operator
  // becomes that operator, and any other word becomes an Answer with that name.
  const auto expressionOf = [](const std::string& words) {
    std::vector<CSharpBooleanExpression::Token> tokens;
    std::istringstream text(words);
    for (std::string word; text >> word;) {
      CSharpBooleanExpression::Token& token = tokens.emplace_back();
      if (const auto known = EnumFrom<CSharpBooleanExpression::Operator>(word)) {
        token.Is = *known;
      } else {  // conditions in capital letters are true
        auto answer = std::make_unique<Answer>();
        answer->Name = word;
        answer->Is = std::isupper(word[0]);
        token.Operand = std::move(answer);
      }
    }
    return CSharpBooleanExpression(std::move(tokens));
  };
  // AND binds tighter than OR: "A OR b AND c" is A OR (b AND c), which is true, while reading from
  // left to right would give false. All operands are asked even when the result is already
  // settled, as B is in "a AND B".
  for (const auto& [text, asked, is] : {Case{"A AND b OR C", "A b C ", true},
                                        {"A OR b AND c", "A b c ", true},
                                        {"( A OR b ) AND c", "A b c ", false},
                                        {"NOT a AND B", "a B ", true},
                                        {"NOT ( a OR B )", "a B ", false},
                                        {"a AND B", "a B ", false}}) {
    // Resolve has to come first, because it is what makes the operands speak.
    EXPECT_EQ(expressionOf(text).Resolve(), is) << text;
    EXPECT_EQ(Said(), asked) << text;
  }
  // The constructor itself refuses these; Resolve is not needed to find the error.
  for (const char* text : {"A B", "A AND", "AND A", "( A", "A )"})
    EXPECT_THROW(expressionOf(text), InvalidArgument) << text;
}

TEST_F(Transitions, ConditionsMeasureTheRoad) {
  const Ref<BaseExperienceInstigator> here = assets->Find<BaseExperienceInstigator>("here");
  // With 500 run, the value 200 gives a distance of 300 since "here" was used, which the first
  // case expects.
  context.UsedExperienceInstigatorData[here] = {2, 200};
  // The last transition at 100 leaves 500 - 100 = 400, so ">= 400" just holds.
  context.DistanceToLastTransition = 100;
  context.Difficulty = assets->Find<Tag>("tags/hard");
  context.DistanceFromStart = context.DistanceFromStartingAreaEnd = 500;
  struct Case {
    const char *Type, *Fields;
    bool Is;
  };
  // Several cases sit on a limit. "there" has not been used, and its distance is still not below
  // 500; the unused tag is not above 501 either. Both fit a count from the start of the road.
  for (const auto& [type, fields, is] :
       {Case{"DistanceSinceSequenceUsedCondition", R"("Sequence": "here", "Comparison": "==", "Distance": 300)", true},
        {"DistanceSinceSequenceUsedCondition", R"("Sequence": "there", "Comparison": "<", "Distance": 500)", false},
        {"SequenceNumberOfUseCondition", R"("Sequence": "there", "Comparison": "==", "NumberOfUse": 0)", true},
        {"DistanceSinceLastTransitionCondition", R"("Comparison": ">=", "Distance": 400)", true},
        {"DistanceSinceTagUsedCondition", R"("Tag": "tags/gap", "Comparison": ">", "Distance": 501)", false},
        {"DifficultyCondition", R"("DifficultyIs": ["tags/easy", "tags/hard"])", true},
        {"RandomPercentChanceCondition", R"("Chances": 1)", true},
        {"RandomPercentChanceCondition", R"("Chances": 0)", false},
        {"ScoreCondition", R"("Comparison": ">=", "Score": 0)", false}}) {  // no score keeper exists
    // The condition guards the only transition of the planner, so going to "there" shows that it
    // held and an empty answer that it did not.
    auto& planner = Plan(Format(R"("OpenTransitions": [{"Weight": 1, "BooleanExpression": [{"type": "{0}", {1}}],
                                      "TransitionBranches": [[{"PossibleExperienceInstigator": "there"}]]}])",
                                type, fields));
    EXPECT_EQ(From(planner, "here", 500) == "there ", is) << type << " " << fields;
  }
}

TEST_F(Transitions, ConditionsCanBeMadeInCode) {
  // With no earlier transition in the context, the whole 500 counts as the distance since the last
  // one.
  context.DistanceFromStartingAreaEnd = 500;
  using enum BaseCSharpRelationalExpression::ComparisonOperator;
  EXPECT_TRUE(DistanceSinceLastTransitionCondition(500, Equal).Resolve());
  EXPECT_FALSE(DistanceSinceLastTransitionCondition(500, Less).Resolve());

  // Without a context the condition counts as not met and logs exactly one line; it does not
  // throw.
  Services().Unregister<TrackContext>();
  const auto log = LogWatch::Start();
  EXPECT_FALSE(TimeSinceLastTransitionCondition(3, Greater).Resolve());
  EXPECT_THAT(log->Lines, ElementsAre("TrackOrchestrator.TrackContext has not been registered as a service"));
  SetLogHandler(nullptr);
}

// Holds nothing but an expression, so that conditions can be read from JSON and resolved without a
// planner.
struct Question final : DataAsset {
  CSharpBooleanExpression Is;

  static void Describe(TypeBuilder<Question>& type) { type.Field("Is", &Question::Is); }
};

TEST(TransitionConditions, AskForPowersOfTheRunner) {
  Register<Question>("Question");
  Vantor::RunWithPowers run;
  run.Get("MakeRunnerInvincible", "");  // power 9999
  struct Case {
    const char* Fields;
    bool Is;
  };
  int count = 0;
  // Leaving out "Perks" differs from giving an empty list: the first holds here, the second does
  // not. [9999, 7] fails because all perks are required unless "HasToMatchAll" is false, and the
  // run has no 7.
  for (const auto& [fields, is] : {Case{R"("HasToMatchAll": true)", true},
                                   {R"("HasToMatchAll": false)", true},
                                   {R"("Perks": [])", false},
                                   {R"("Perks": [9999, 7])", false},
                                   {R"("Perks": [7, 9999], "HasToMatchAll": false)", true}}) {
    const std::string address = Format("question_{0}", ++count);
    Write(address, "Question", Format(R"("Is": [{"type": "HasPerksCondition", {0}}])", fields));
    EXPECT_EQ(assets->Find<Question>(address)->Is.Resolve(), is) << fields;
  }
}

TEST(Conditions, ThatDoNotBalanceCanBeCorrected) {
  struct Constant final : BaseCSharpRelationalExpression {
    explicit Constant(bool is) : Is(is) {}
    bool Resolve() override { return Is; }
    std::string GetDisplayName() const override { return Is ? "yes" : "no"; }
    bool Is;
  };
  using enum IBooleanExpression::Operator;
  const auto log = LogWatch::Start();
  CSharpBooleanExpressionBuilder builder;
  CSharpBooleanExpression expression;
  builder.AddUnaryOperator();
  builder.AddOperand(std::make_unique<Constant>(false));
  builder.AddBinaryOperator(AND);
  // The AND still lacks its right operand. The failed attempt leaves the builder's contents in
  // place, so one more operand completes the same expression.
  EXPECT_FALSE(builder.TryGetExpression(expression));
  EXPECT_EQ(log->Last(), "Invalid expression");
  builder.AddOperand(std::make_unique<Constant>(true));
  ASSERT_TRUE(builder.TryGetExpression(expression));
  EXPECT_EQ(expression.ToString(), "NOT no AND yes");
  // The four tokens are the two operands, NOT and AND. NOT applies to the first operand alone:
  // (NOT false) AND true is true.
  EXPECT_EQ(expression.PostFixTokens().size(), 4);
  EXPECT_TRUE(expression.Resolve());
}

// No transition in the data starts at "there"; the way back comes from "TransitionBackToCurrent"
// alone. It opens once the sequence of length 100 has been run: not at 10 or 50, but at 110. After
// the return the same transition can lead away again.
TEST_F(Transitions, LeadAwayAndBack) {
  auto& planner = Plan(Format(R"("Transitions": [{{{0}, "TransitionInstigators": [{"ExperienceInstigator": "here"}],
      "TransitionBranches": [[{"PossibleExperienceInstigator": "there", "TransitionBackToCurrent": true}]]}])",
                              Yes));
  EXPECT_EQ(planner.GetAllBooleanExpression().size(), 1);
  EXPECT_EQ(From(planner, "elsewhere"), "");
  EXPECT_EQ(From(planner, "here"), "there ");
  EXPECT_EQ(From(planner, "there", 10), "");
  EXPECT_EQ(From(planner, "there", 50), "");
  EXPECT_EQ(From(planner, "there", 110), "here ");
  EXPECT_EQ(From(planner, "here", 120), "there ");
}

TEST_F(Transitions, MayWaitForTheEndOfASequence) {
  auto& planner = Plan(R"("Transitions": [{"Weight": 1,
      "TransitionInstigators": [{"ExperienceInstigator": "here", "TriggerTransitionAtEnd": true}],
      "TransitionBranches": [[{"PossibleExperienceInstigator": "there"}]]}])");
  EXPECT_EQ(planner.GetAllBooleanExpression().size(), 1);  // the sequence itself can be interrupted
  EXPECT_EQ(From(planner, "here"), "");
  const Ref<BaseExperienceInstigator> here = assets->Find<BaseExperienceInstigator>("here");
  // The context still holds the distance of the From call just before: 0 here, and 100 at the
  // second check, where the end of the sequence is reached and nothing more may be placed.
  EXPECT_TRUE(planner.CanPlaceNonChoiceBeforeNextTransition(context, here));
  EXPECT_EQ(From(planner, "here", 100), "there ");
  EXPECT_FALSE(planner.CanPlaceNonChoiceBeforeNextTransition(context, here));
}

TEST_F(Transitions, SomeGoBeforeAllOthersAndNoneBranchesBehindABend) {
  // The ordinary transition weighs 1000 against 1, so the fork can only win through
  // "IsOverridingNormalWeights". Two inner lists in "TransitionBranches" make two ways of one
  // fork.
  auto& planner = Plan(Format(R"(
      "Transitions": [{{"Weight": 1000, "BooleanExpression": [{{"type": "Answer", "Is": true}],
        "TransitionInstigators": [{"ExperienceInstigator": "here"}],
        "TransitionBranches": [[{"PossibleExperienceInstigator": "elsewhere"}]]}],
      "OpenTransitions": [{{{0}, "IsOverridingNormalWeights": true, "ShouldPauseOrchestratorMetrics": true,
        "TransitionFeatures": ["tags/begin_chase"], "TransitionBranches": [
          [{"PossibleExperienceInstigator": "here"}], [{"PossibleExperienceInstigator": "there"}]]}])",
                              Yes));
  EXPECT_EQ(From(planner, "here"), "here there ");
  EXPECT_TRUE(selected.PauseOrchestratorMetrics);
  EXPECT_EQ(selected.TransitionFeatures.size(), 1);
  // When branching is not allowed, the fork drops out despite its precedence and the ordinary
  // transition gets its turn. Its result must not keep the pause asked for by the fork.
  EXPECT_EQ(From(planner, "here", 0, false), "elsewhere ");
  EXPECT_FALSE(selected.PauseOrchestratorMetrics);
}

TEST_F(Transitions, WithoutAWayToGoThereIsNone) {
  const auto log = LogWatch::Start();
  auto& planner = Plan(Format(R"("OpenTransitions": [{{{0}, "TransitionBranches": [
      [{"PossibleExperienceInstigator": "there"}], [{"PossibleExperienceInstigator": "here", "Weight": 0}]]}])",
                              Yes));
  // The path in the message counts from 0, so this is the second branch. The warning is there
  // before a transition is asked for.
  EXPECT_THAT(log->Last(), testing::HasSubstr("OpenTransitions.0.TransitionBranches.1: no weight above 0"));
  // One branch without a possible sequence rules out the whole transition, although the other
  // could lead to "there".
  EXPECT_EQ(From(planner, "here"), "");
  EXPECT_EQ(log->Last(), "A branch of a transition leads nowhere: it is passed over");
  SetLogHandler(nullptr);
}

TEST_F(Transitions, SignsStandBeforeTheirWaysHoweverTheyAreMixed) {
  auto& planner =
      Plan(Format(R"("OpenTransitions": [{{{0}, "BranchOrder": "MixLeftRightBranchOrder", "TransitionBranches": [
      [{"PossibleExperienceInstigator": "here", "SignPostLookTag": "tags/left"}],
      [{"PossibleExperienceInstigator": "there", "SignPostLookTag": "tags/right"}]]}])",
                  Yes));
  std::set<std::string> orders;
  std::set<SubJunctionType> shapes;
  // One draw could show only one order and one shape; forty are enough for both orders and all
  // three shapes to turn up with this seed.
  for (int i = 0; i < 40; ++i) {
    orders.insert(From(planner, "here"));
    shapes.insert(selected.TwoWayJunctionType);
    // A sign has to move together with its branch: "left" belongs to "here" whichever of them
    // comes first.
    EXPECT_EQ(selected.SignPostTags[0]->Name() == "left", selected.Instigators[0]->Name() == "here");
  }
  // The set is sorted, so the expected orders stand alphabetically and not as they were drawn.
  EXPECT_THAT(orders, ElementsAre("here there ", "there here "));
  EXPECT_EQ(shapes.size(), 3);
}

TEST_F(Transitions, DevelopersMayForceThem) {
  auto& planner = Plan(R"("EnableForceTransition": true)");
  // The planner has no transitions of its own. The forced one is used up by the next From call,
  // and then leads back to "here" when the 100 of "there" are run.
  planner.ForcePlanNextTransition({.Instigators = {assets->Find<BaseExperienceInstigator>("there")}});
  EXPECT_EQ(From(planner, "here"), "there ");
  EXPECT_EQ(From(planner, "there"), "");
  EXPECT_EQ(From(planner, "there", 100), "here ");
}

TEST_F(Transitions, AButtonForcesAWayOnAndAForkASecondLater) {
  auto& planner = Plan(R"("EnableForceTransition": true)");
  // The button is handed no planner, so it depends on this service.
  Services().Register<BaseTransitionPlanner>(&planner);
  assets->AddText("button", R"({"type": "Template", "root": {"components": [
      {"type": "ForceTransitionController", "GenericStraightTransitionSequence": "there", "UseGenericTransition": true,
       "BranchingTransitionSequences": ["here", "elsewhere"]}]}})");
  auto& button = *Instantiate(*assets->Find<SceneObject>("button")).Find<Vantor::ForceTransitionController>();
  button.ForceStraightAndBranchingTransition();
  EXPECT_EQ(From(planner, "here"), "there ");
  // The straight way is planned at once and the fork after a second: at 0.9 seconds there is
  // nothing yet, at 1.1 seconds the fork is ready.
  game.Run(0.9);
  EXPECT_EQ(From(planner, "there"), "");
  game.Run(0.2);
  EXPECT_EQ(From(planner, "there"), "here elsewhere ");

  // The switch also works on a planner already in use: pressing the button then changes nothing.
  planner.EnableForceTransition = false;
  button.ForceStraightTransition();
  EXPECT_EQ(From(planner, "here"), "");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
