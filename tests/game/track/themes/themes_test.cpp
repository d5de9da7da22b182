/*
 * Checks how a theme finds the look for a piece of road from the piece's tags. Themes are written
 * as JSON, loaded together with their chain of fallbacks, and asked for styles; a style then draws
 * one of its objects at random. The tests cover exact matches, fallbacks that are missing or run
 * in a circle, mirrored styles, variants and weights. One long test goes through the real parts
 * and lands and makes sure that no piece is left without a look. The last one checks the cache
 * that remembers styles by their tags.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "framework/objects/service_locator.h"
#include "framework/random/system_random.h"
#include "framework/values/data_tables_collection.h"
#include "game/track/parts/part_template.h"
#include "game/track/themes/segment_theme.h"
#include "game/track/themes/segment_theme_collection.h"
#include "game/track/themes/style_lookup_cache.h"
#include "game/track/themes/style_mirror_table.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct Themes : testing::Test {
  Themes() {
    ServiceLocator::Initialize();
    Services().Register(assets->Find<DataTablesCollection>("tables/data_tables"));
    // These templates are empty, because the tests compare the names of the looks and not what
    // they show.
    for (const std::string name : {"rock", "tree", "moss", "arch"}) {
      assets->AddText(name, R"({"type": "Template", "root": {}})");
    }
  }
  SegmentTheme& Theme(const std::string& name, const std::string& fields) {
    // The fields follow a comma, so they must not be empty, or the JSON would be broken.
    assets->AddText(name, R"({"type": "SegmentTheme", "DividerTag": "tags/divider", )" + fields + "}");
    return *assets->Find<SegmentTheme>(name);
  }
  // Loads the theme with its fallbacks, as the planning of a road does.
  void Load(SegmentTheme& theme) {
    // Goes down the chain one theme at a time until a theme answers with no fallback. The answer
    // may come some frames later, hence the frames before it is read, and it has to come exactly
    // once, for a missing fallback too. A circle has to be broken by such an empty answer, or this
    // loop would not end. The styles are loaded last, when the fallbacks are there. A failing
    // ASSERT leaves this helper but not the test that called it.
    for (SegmentTheme* next = &theme; next;) {
      int answers = 0;
      SegmentTheme* found = nullptr;
      next->LoadFallbackTheme([&](SegmentTheme* fallback) { ++answers, found = fallback; });
      game.Frames(3);
      ASSERT_EQ(answers, 1);
      next = found;
    }
    theme.LoadStyles();
  }
  static TagBitfield Tags(const std::string& names) {
    std::vector<Ref<Tag>> tags;
    // The words are split at spaces and become a set of bits, so their order and number make no
    // difference.
    std::istringstream words(names);
    for (std::string word; words >> word;) tags.push_back(assets->Find<Tag>("tags/" + word));
    return TagBitfield(tags);
  }
  static std::string Chosen(const SegmentTheme& theme, const std::string& tags) {
    const Ref<Style> style = theme.SelectStyleForTags(Tags(tags), true);
    return style ? style->Name() : "none";
  }
  static std::string Draw(const Style& style, IRandomNumberGenerator& random) {
    const Style::StyleSelection drawn = style.Select(random);
    return (drawn.BaseObject ? drawn.BaseObject->Name() : "none") +
           (drawn.DecoObject ? " with " + drawn.DecoObject->Name() : "");
  }

  TestGame game;
};

TEST_F(Themes, APieceWearsTheStyleOfExactlyItsTags) {
  // The first two styles have the same tags in a different order, which makes them equal, and the
  // one that is listed first wins. A piece with fewer or with more tags than a style doesn't match
  // it.
  SegmentTheme& theme = Theme("valley", R"("Styles": [
      {"name": "first", "Tags": "gutter left", "StyledObjects": [{"StyledObject": "rock"}]},
      {"name": "second", "Tags": "left gutter", "StyledObjects": [{"StyledObject": "tree"}]},
      {"Tags": "surface 1 divider", "StyledObjects": [{"StyledObject": "moss"}]}])");
  EXPECT_THROW(theme.SelectStyleForTags(Tags("gutter"), false), InvalidOperation);  // before the theme has loaded
  Load(theme);
  EXPECT_EQ(Chosen(theme, "gutter left"), "first");
  EXPECT_EQ(Chosen(theme, "gutter"), "none");
  EXPECT_EQ(Chosen(theme, "gutter left column"), "none");
  // The theme adds its divider tag to the tags of the floor, so "surface 1" finds the style for
  // "surface 1 divider". That style has no name in the JSON and is called by its tags.
  EXPECT_EQ(theme.SelectDividerStyleForTags(Tags("surface 1"), false)->Name(), "surface 1 divider");
}

TEST_F(Themes, TakeMissingStylesFromTheirFallbacks) {
  const auto style = [](const std::string& tags) {
    return R"("Styles": [{"Tags": ")" + tags + R"(", "StyledObjects": [{"StyledObject": "rock"}]}])";
  };
  // Each style is in one theme alone: post is one step down the chain and ceiling is two, so both
  // steps have to work.
  SegmentTheme& last = Theme("last", style("ceiling"));
  Theme("middle", style("post") + R"(, "FallbackTheme": "last")");
  SegmentTheme& theme = Theme("valley", R"("FallbackTheme": "middle")");
  EXPECT_FALSE(theme.StylesAndFallbacksLoaded());
  Load(theme);
  EXPECT_EQ(Chosen(theme, "post"), "post");
  EXPECT_EQ(Chosen(theme, "ceiling"), "ceiling");
  LookTemplates looks;
  theme.GetAllPossibleStyledObjects(looks);
  // Both styles show the same rock, and it is listed once.
  EXPECT_EQ(looks.size(), 1u);

  theme.Dispose();
  // Disposing of the first theme reaches down to the last fallback, and the chain can be loaded
  // again afterwards.
  EXPECT_FALSE(last.StylesAndFallbacksLoaded());
  Load(theme);
  EXPECT_EQ(Chosen(theme, "ceiling"), "ceiling");
}

TEST_F(Themes, BrokenFallbacksCostOnlyThemselves) {
  const std::string rock = R"("Styles": [{"Tags": "post", "StyledObjects": [{"StyledObject": "rock"}]}])";
  SegmentTheme& missing = Theme("missing", rock + R"(, "FallbackTheme": "nowhere")");
  Load(missing);
  EXPECT_EQ(Chosen(missing, "post"), "post");
  EXPECT_EQ(Chosen(missing, "ceiling"), "none");

  // The circle runs between two and three and doesn't include the first theme. Comparing each
  // fallback with the starting theme alone would never find it.
  SegmentTheme& circle = Theme("one", rock + R"(, "FallbackTheme": "two")");
  Theme("two", R"("FallbackTheme": "three")");
  Theme("three", R"("FallbackTheme": "two")");
  Load(circle);
  EXPECT_EQ(Chosen(circle, "post"), "post");
  // No theme in the circle has a ceiling, so the search has to end with none instead of going
  // round.
  EXPECT_EQ(Chosen(circle, "ceiling"), "none");
}

TEST_F(Themes, AMirroredStyleServesTheOtherSideOfTheRoad) {
  SegmentTheme& theme = Theme("valley", R"("Styles": [{"name": "rocks", "Tags": "beside left", "LookOffset": "Mirror",
      "StyleMirrorEntryID": 0, "StyledObjects": [{"StyledObject": "rock"}]}])");
  Load(theme);
  // One style in the JSON answers for both sides. The left side is as it was written, without an
  // offset; the right side is a second style with the same objects, turned over by an x scale of
  // -1.
  const Ref<Style> left = theme.SelectStyleForTags(Tags("beside left"), false),
                   right = theme.SelectStyleForTags(Tags("beside right"), false);
  ASSERT_TRUE(left && right);
  EXPECT_FALSE(left->HasLookOffset());
  EXPECT_EQ(right->LookScaleMultiplier, Vec3(-1, 1, 1));
  EXPECT_EQ(left->StyledObjects(), right->StyledObjects());
  theme.ForceReloadStylesAndFallbackThemes();
  EXPECT_TRUE(right);  // a part on the road may still use the look
}

TEST_F(Themes, ANewRowOfTheMirrorsHasAnIdOfItsOwn) {
  const auto table = Make<StyleMirrorTable>();
  // IDs count up from 0 in an empty table, and the label shows the ID of its row.
  for (const int id : {0, 1}) EXPECT_EQ(table->GenerateAndAddEntryWithUniqueID().ID, id);
  EXPECT_EQ(table->GetEntryByID(1)->Label, "LOOK Offset (1)");
}

TEST_F(Themes, AStyleThatCannotBeMirroredStillServesItsOwnSide) {
  // No mirrored style can be made from entry 99, so the right side gets none. The left side and
  // the style listed after it must load all the same.
  SegmentTheme& theme = Theme("valley", R"("Styles": [
      {"Tags": "beside left", "LookOffset": "Mirror", "StyleMirrorEntryID": 99, "StyledObjects": [{"StyledObject": "rock"}]},
      {"Tags": "post", "StyledObjects": [{"StyledObject": "tree"}]}])");
  Load(theme);
  EXPECT_EQ(Chosen(theme, "beside left"), "beside left");
  EXPECT_EQ(Chosen(theme, "beside right"), "none");
  EXPECT_EQ(Chosen(theme, "post"), "post");
}

TEST_F(Themes, VariantsAnswerToTheirOwnTagsAndTheGroups) {
  // A variant is matched by the group's tags together with its own, but is named after its own
  // alone. The group has no objects itself, so \"beside\" without a variant finds nothing.
  SegmentTheme& theme = Theme("valley", R"("Styles": [{"Tags": "beside", "Variants": [
      {"Tags": "garden", "StyledObjects": [{"StyledObject": "tree"}]},
      {"Tags": "ruin", "StyledObjects": [{"StyledObject": "arch"}]}]}])");
  Load(theme);
  EXPECT_EQ(Chosen(theme, "beside garden"), "garden");
  EXPECT_EQ(Chosen(theme, "beside ruin"), "ruin");
  EXPECT_EQ(Chosen(theme, "beside"), "none");
}

TEST_F(Themes, EqualSeedsDrawEqualLooks) {
  const SegmentTheme& theme = Theme("valley", R"("Styles": [{"Tags": "surface 1", "StyledObjects": [
      {"StyledObject": "rock", "DecoObjects": [{"DecoObject": "moss"}, {"DecoObject": "tree"}]},
      {"StyledObject": "arch", "Weight": 0.5}, {"StyledObject": "tree", "Weight": 0}]}])");
  const Style& style = *theme.Styles()[0];
  const auto draw = [&](int seed) {
    // A new generator for each run makes the draws depend on the seed alone.
    SystemRandomRandomNumberGenerator random;
    random.SetSeed(seed);
    std::vector<std::string> looks;
    for (int i = 0; i < 40; ++i) looks.push_back(Draw(style, random));
    return looks;
  };
  const std::vector<std::string> looks = draw(7);
  EXPECT_EQ(looks, draw(7));
  EXPECT_NE(looks, draw(8));
  for (const char* look : {"rock with moss", "rock with tree", "arch"}) EXPECT_GT(std::ranges::count(looks, look), 3);
  // The tree has a weight of 0 and may not be drawn as the main object. It can still be a
  // decoration, but that reads \"rock with tree\" and isn't counted here.
  EXPECT_EQ(std::ranges::count(looks, "tree"), 0);
}

TEST_F(Themes, DecorationsMayLieMirrored) {
  const SegmentTheme& theme = Theme("valley", R"("Styles": [{"Tags": "surface 1", "StyledObjects": [
      {"StyledObject": "rock", "DecoObjects": [{"DecoObject": "models/track/mossvale/surface_1a", "Mirrors": true}]}]}])");
  SystemRandomRandomNumberGenerator random;
  random.SetSeed(1);
  int mirrored = 0;
  for (int i = 0; i < 40; ++i) {
    const SceneObject* model = theme.Styles()[0]->Select(random).DecoObject->Child("Model");
    // A decoration without a child called Model counts as not mirrored.
    mirrored += model && model->LocalScale().x == -1;
  }
  // About 20 of the 40 draws are expected to be mirrored; the wide limits allow for chance, and
  // the fixed seed keeps the result the same from run to run.
  EXPECT_GT(mirrored, 10);
  EXPECT_LT(mirrored, 30);
}

// A part whose tags match no style would have no look.
TEST_F(Themes, EachLandDressesAllThatTheRoadIsMadeOf) {
  std::vector<std::string> pieces = {"jump_pad"};
  for (const std::string& address : assets->Addresses()) {
    const auto* const part = address.starts_with("track/parts/") ? assets->Find<PartTemplate>(address) : nullptr;
    if (!part || address == "track/parts/way_ahead") continue;  // signs are checked below, with the land that they show
    if (address.starts_with("track/parts/long_curtain")) continue;  // its pieces have their own styles
    if (address.starts_with("track/parts/place_")) continue;  // changes the light in lands that have such a place
    std::string tags;
    // Joins the part's tags into a text with spaces, the form that Tags takes apart again below.
    // Parts without tags are left out, as there is nothing to match.
    for (const Ref<Tag>& tag : part->TagCollection().Tags()) tags += tag->Name() + " ";
    if (!tags.empty()) pieces.push_back(tags);
  }
  // If the search by address found few or no parts, the checks below would pass without having
  // tested much.
  EXPECT_GT(pieces.size(), 40u);
  // Signs over forks and gates between lands show the land ahead.
  for (const std::string land : {"mossvale", "cindergorge", "sands", "treat", "fork"}) {
    // Five names with three ways each make 15 signs. Treat and fork have signs but no gates, so
    // three gates are added.
    for (const std::string way : {"left", "ahead", "right"}) pieces.push_back("sign " + way + " " + land);
    if (land != "treat" && land != "fork") pieces.push_back("land_out " + land);
  }
  SystemRandomRandomNumberGenerator random(1);
  const auto& lands = *assets->Find<SegmentThemeCollection>("track/themes/choice");
  EXPECT_EQ(lands.GetSegmentThemeNames().size(), 3u);
  for (const std::string& land : lands.GetSegmentThemeNames()) {
    SegmentTheme& theme = *assets->Find<SegmentTheme>(lands.GetSegmentThemeByName(land));
    Load(theme);
    // Each land has to dress the whole list, including the signs and gates that show other lands.
    for (const std::string& piece : pieces) {
      const Ref<Style> style = theme.SelectStyleForTags(Tags(piece), false);
      // ASSERT is needed here, since the style is used on the next line.
      ASSERT_TRUE(style) << land << " has no style for " << piece;
      EXPECT_TRUE(style->Select(random).BaseObject) << land << ", " << piece;
    }
    for (const std::string floor : {"surface 1", "surface 2", "surface 3"}) {
      EXPECT_TRUE(theme.SelectDividerStyleForTags(Tags(floor), false)) << land << ", " << floor;
    }
  }
}

TEST_F(Themes, ACacheOfStylesKeepsTheNewest) {
  const auto tag = [](const std::string& name) -> Ref<Tag> { return assets->Find<Tag>("tags/" + name); };
  const engine::Owned<Style> first = Make<Style>("first"), second = Make<Style>("second"), third = Make<Style>("third");
  StyleLookupCache cache(2);
  cache.Cache({tag("left")}, first.get());
  cache.Cache({tag("right")}, second.get());
  // The cache holds two entries, so this third one pushes out the oldest, the style for left. A
  // miss gives a null pointer.
  cache.Cache({tag("right"), tag("left")}, third.get());
  EXPECT_EQ(cache.TryGet({tag("left")}), nullptr);
  EXPECT_EQ(*cache.TryGet({tag("right"), tag("left")}), third.get());
  // Storing under tags that are already there replaces the style, and the newer one is found from
  // then on.
  cache.Cache({tag("right")}, first.get());
  EXPECT_EQ(*cache.TryGet({tag("right")}), first.get());
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
