/*
 * Follows text from its source to its glyphs: markup becomes plain text with spans, a style and
 * options turn that into lines, and labels look up their keys in the tables of the current
 * language. Most checks measure a text first and derive the allowed width from it, so they do not
 * depend on the exact widths of the font.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/ui/label.h"
#include "engine/ui/text/markup.h"
#include "engine/ui/text/text_layout.h"
#include "engine/ui/text/text_style.h"
#include "engine/ui/text/texts.h"
#include "ui/screen.h"

namespace engine {
namespace {

TEST(Markup, NestsAndLeavesOtherBracketsAlone) {
  // The size is closed while the colour is still open, and each closing tag ends only its own
  // kind. So b is half size, c half size and red, d full size and red.
  const MarkedText marked = ParseMarkup("a <size=50%>b<color=#FF0000>c</size>d</color> < 3<br><x>", 32);
  EXPECT_EQ(marked.Text, "a bcd < 3\n<x>");
  ASSERT_EQ(marked.Spans.size(), 5u);
  EXPECT_EQ(marked.Spans[2].Scale, 0.5f);
  EXPECT_EQ(marked.Spans[3].Scale, 1);
  EXPECT_EQ(marked.Spans[3].Colour, Colour(1, 0, 0, 1));
  EXPECT_EQ(marked.Spans[4].Colour, std::nullopt);
  // A size that is not finite is no tag, and its text stays visible.
  EXPECT_EQ(ParseMarkup("<size=inf>x", 32).Text, "<size=inf>x");
}

struct ScreenText : testing::Test {
  TextLayout LayOut(std::string_view text, TextOptions options = {}, const char* style = "ui/text/reading") {
    return LayOutText(text, *assets->Find<TextStyle>(style), options);
  }
  TestScreen Screen;
};

TEST_F(ScreenText, BreaksBetweenWordsAndInsideOnesThatNeverFit) {
  const float word = LayOut("lantern").Size.x;
  // Two words and a blank fit into 2.2 words, so the third begins a new line. The second line is
  // measured without any blank.
  const TextLayout lines = LayOut("lantern lantern lantern", {.Width = word * 2.2f});
  ASSERT_EQ(lines.Lines.size(), 2u);
  EXPECT_NEAR(lines.Lines[1].Width, word, 0.01f);
  EXPECT_EQ(lines.Size.y, 88);
  EXPECT_GT(LayOut("lanternlantern", {.Width = word}).Lines.size(), 1u);
  EXPECT_EQ(LayOut("one\n\ntwo").Lines.size(), 3u);
}

TEST_F(ScreenText, NeverBreaksAtANoBreakSpace) {
  const TextOptions narrow{.Width = LayOut("Rests 20").Size.x};
  // The blank at the break belongs to the first line but does not count against its width. With a
  // no-break space, 20 and s. stay together and the break moves forward to the blank after Rests.
  EXPECT_EQ(LayOut("Rests 20 s.", narrow).Lines[0].End, std::string("Rests 20 ").size());
  EXPECT_EQ(LayOut("Rests 20\u00a0s.", narrow).Lines[0].End, std::string("Rests ").size());
  EXPECT_EQ(LayOut("Rests 20\u00a0s.").Size, LayOut("Rests 20 s.").Size);
}

TEST_F(ScreenText, CutsALineShortWithDots) {
  const float width = LayOut("A long tale").Size.x;
  const TextLayout cut = LayOut("A long tale of old stones", {.Width = width, .Ellipsis = true});
  EXPECT_LE(cut.Size.x, width);
  EXPECT_GT(cut.Size.x, width * 0.7f);
  // A text that just fits keeps its 11 glyphs, blanks included, and gets no dots.
  EXPECT_EQ(LayOut("A long tale", {.Width = width, .Ellipsis = true}).Glyphs.size(), 11u);
}

TEST_F(ScreenText, RunningNumbersStandStill) {
  EXPECT_EQ(LayOut("1,111", {}, "ui/text/score_outlined").Size.x, LayOut("8,888", {}, "ui/text/score_outlined").Size.x);
  EXPECT_NE(LayOut("1,111", {}, "ui/text/score").Size.x, LayOut("8,888", {}, "ui/text/score").Size.x);
  // Each of the three letters takes 0.45 of the font size of 32.
  EXPECT_FLOAT_EQ(LayOut("<mspace=0.45em>abc</mspace>").Size.x, 3 * 0.45f * 32);
}

TEST_F(ScreenText, ShowsTypedMarkupAsItIs) {
  EXPECT_EQ(LayOut("<b>x", {.Markup = false}).Glyphs.size(), 4u);
  EXPECT_EQ(LayOut("\xFF\xC3").Lines.size(), 1u);  // invalid UTF-8
}

TEST_F(ScreenText, FollowsThePlayersLanguageAndFallsBackToEnglish) {
  assets->AddText(
      "texts/test_en",
      R"({"guid": "1", "type": "StringTable", "labels": ["texts"], "Texts": {"Go": "Go", "Stay": "Stay"}})");
  // This table lacks Stay, so that key falls back to the table that names no language. A label
  // that already shows a key must change as soon as the language does.
  assets->AddText(
      "texts/test_de",
      R"({"guid": "2", "type": "StringTable", "labels": ["texts"], "Language": "de", "Texts": {"Go": "Los"}})");
  auto& label = Screen.Create("Label", &Screen.Sheet).Add<Label>();
  label.SetKey("Go");
  EXPECT_EQ(label.Text(), "Go");
  texts->SetLanguage("de");
  EXPECT_EQ(label.Text(), "Los");
  EXPECT_EQ(texts->Find("Stay"), "Stay");
  EXPECT_NE(texts->Find("Fly").find("no translation"), std::string::npos);
}

}  // namespace
}  // namespace engine
