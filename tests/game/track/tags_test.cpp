/*
 * Checks the tags by which stretches and parts are told apart. Yes-or-no expressions are built as
 * trees and evaluated against sets of bits, one bit for each tag, and are compared with each other
 * as well. A collection keeps a list of tags and a bitfield of the same tags, and the two have to
 * agree after each change. The glossary is asked last, once the services that it may need are
 * registered.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/objects/service_locator.h"
#include "game/track/themes/nembra_default_assets.h"
#include "game/track/themes/tag_boolean_expression.h"
#include "game/track/themes/tag_collection_asset.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct TrackTags : testing::Test {
  // The game is declared before the tags, because members are built in this order and the tags are
  // looked up in the assets.
  TestGame game;
  static Ref<Tag> Named(const std::string& name) { return assets->Find<Tag>("tags/" + name); }
  Ref<Tag> ice = Named("ice"), hard = Named("hard"), gap = Named("gap"), treat = Named("treat");

  // An expression from a text: "ice", "!hard", or "all …" and "any …" with such words.
  static std::unique_ptr<TagBooleanExpression> Ask(const std::string& word) {
    if (word[0] == '!') return std::make_unique<DoesNotHaveTagExpression>(Named(word.substr(1)));
    return std::make_unique<HasTagExpression>(Named(word));
  }
  using Operation = LogicalOperatorTagExpression::Operation;
  static std::unique_ptr<TagBooleanExpression> Ask(Operation operation, const std::vector<std::string>& words) {
    std::vector<std::unique_ptr<TagBooleanExpression>> operands;
    for (const std::string& word : words) operands.push_back(Ask(word));
    return std::make_unique<LogicalOperatorTagExpression>(operation, std::move(operands));
  }
};

TEST_F(TrackTags, ExpressionsChooseStretches) {
  const TagBitfield easyIce({ice, treat}), hardIce({ice, treat, hard}), onlyGap({gap}), none;
  std::vector<std::unique_ptr<TagBooleanExpression>> nested;
  nested.push_back(Ask(Operation::AND, {"ice", "!hard"}));
  nested.push_back(Ask(Operation::OR, {"gap", "treat"}));
  // The outer AND needs both inner answers. Ice with treat passes both; hard spoils the first one
  // through \"!hard\"; a gap alone satisfies the second but has no ice for the first.
  const LogicalOperatorTagExpression both(Operation::AND, std::move(nested));
  EXPECT_TRUE(both.Evaluate(easyIce));
  EXPECT_FALSE(both.Evaluate(hardIce));
  EXPECT_FALSE(both.Evaluate(onlyGap));
  EXPECT_EQ(both.ToString(), "((Has ice AND Does Not Have hard) AND (Has gap OR Has treat))");

  EXPECT_TRUE(Ask(Operation::OR, {"ice", "gap"})->Evaluate(onlyGap));
  EXPECT_FALSE(Ask(Operation::OR, {"ice", "gap"})->Evaluate(none));
  // With no operands both operators evaluate to true, even for a stretch without tags.
  for (const Operation operation : {Operation::AND, Operation::OR}) {
    EXPECT_TRUE(Ask(operation, {})->Evaluate(none));  // without questions the answer is no
  }
  EXPECT_FALSE(HasTagExpression().Evaluate(easyIce));  // an expression without a tag matches nothing
}

TEST_F(TrackTags, EqualExpressionsAreFoundInAnyOrder) {
  const auto one = Ask(Operation::AND, {"ice", "!hard"}), same = Ask(Operation::AND, {"!hard", "ice"});
  EXPECT_TRUE(one->Equals(*same));
  EXPECT_EQ(one->GetHashCode(), Ask(Operation::AND, {"ice", "!hard"})->GetHashCode());
  // Each of these differs from the first in one way: the operator, a negation that is missing, or
  // the kind of expression.
  EXPECT_FALSE(one->Equals(*Ask(Operation::OR, {"ice", "!hard"})));
  EXPECT_FALSE(one->Equals(*Ask(Operation::AND, {"ice", "hard"})));
  EXPECT_FALSE(one->Equals(*Ask("ice")));
}

TEST_F(TrackTags, ACollectionKnowsItsTagsAfterEveryChange) {
  TagCollectionAsset tags({ice, ice, gap});
  EXPECT_TRUE(tags.TagBitfield().GetBit(ice->SerialInteger()));
  tags.RemoveTag(ice);
  EXPECT_TRUE(tags.TagBitfield().GetBit(ice->SerialInteger()));  // the tag was in the list twice
  tags.RemoveTag(ice);
  EXPECT_EQ(tags.TagBitfield(), TagBitfield({gap}));
  tags.AddTags(TagCollectionAsset({hard, ice}));
  // The list is now gap, hard, ice, since removing both copies of ice left the gap and the two new
  // tags were put behind it. The results keep that order, not the order of the argument, which
  // names ice first.
  EXPECT_EQ(tags.IntersectWith(TagCollectionAsset({ice, gap})).Tags(), (std::vector{gap, ice}));
  EXPECT_EQ(tags.ExceptWith(TagCollectionAsset({ice, gap})).Tags(), std::vector{hard});
}

TEST_F(TrackTags, TheGlossaryTellsTheSidesApart) {
  // The locator has to be set up before anything is registered in it.
  ServiceLocator::Initialize();
  Services().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
  const TagGlossary& glossary = TagGlossary::GetRuntimeInstance();
  const TagBitfield gutter({Named("gutter"), Named("left")});
  EXPECT_TRUE(glossary.ContainsLeftPartTag(gutter));
  EXPECT_FALSE(glossary.ContainsRightPartTag(gutter));
  EXPECT_FALSE(glossary.ContainsLinkedPartTag(gutter));
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
