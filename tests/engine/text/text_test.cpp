/*
 * Checks the text helpers against fixed results: reading and printing numbers, turning
 * floating-point values into integers, hashing, UTF-8 and UTF-16, letter case, splitting and
 * GUIDs. The tests call these functions directly, without a running game. Unreadable input is
 * expected to give no value or a fixed substitute, not an exception.
 */
#include "engine/text/text.h"

#include <gtest/gtest.h>

#include <unordered_map>

#include "engine/text/guid.h"
#include "engine/text/names_in.h"
#include "engine/text/numbers.h"
#include "engine/text/text_hash.h"
#include "engine/text/unicode.h"

using namespace engine;

TEST(Numbers, AreReadOnlyFromTheWholeText) {
  EXPECT_EQ(ParseNumber<int>("-12"), -12);
  EXPECT_EQ(ParseNumber<float>("+1.5E-05"), 1.5e-05f);
  // The whole string has to be a number, so a blank at either end, a second point or a second sign
  // is refused. 1e400 is well formed but too large for a double.
  for (const char* odd : {"", " 1", "1 ", "1,5", "1.5.2", "+-1", "0x10", "1e400"})
    EXPECT_FALSE(ParseNumber<double>(odd)) << odd;
  EXPECT_FALSE(ParseNumber<int>("1.0"));
  EXPECT_FALSE(ParseNumber<std::uint8_t>("256"));
}

TEST(Numbers, ReadBackAsTheyWere) {
  for (const double value : {0.1, 1 / 3.0, 5e-324, 1.7976931348623157e308, 123456789012345678.0, -0.00001234}) {
    EXPECT_EQ(ParseNumber<double>(RoundTrip(value)), value) << RoundTrip(value);
    EXPECT_EQ(ParseNumber<float>(RoundTrip(static_cast<float>(value))), static_cast<float>(value));
  }
  EXPECT_EQ(RoundTrip(16777216.f), "16777216");
}

TEST(Numbers, BecomeIntegersTheSameEverywhere) {
  // A plain C++ cast is undefined for NaN and for values out of range, so all of these must give
  // INT32_MIN instead.
  for (const double odd : {std::nan(""), HUGE_VAL, -HUGE_VAL, 2147483648.0, -3e9})
    EXPECT_EQ(ToInt32(odd), INT32_MIN) << odd;
  // The fraction is dropped before the range counts: -2147483648.9 becomes -2147483648, which
  // still fits.
  EXPECT_EQ(ToInt32(-2147483648.9), INT32_MIN);
  EXPECT_EQ(ToInt32(2147483647.9), INT32_MAX);
  EXPECT_EQ(ToInt64(9.3e18), INT64_MIN);
  EXPECT_EQ(ToInt32(-1.9), -1);
  EXPECT_EQ(FloorToInt(-1.1), -2);
  // Halves go to the even neighbour, so 2.5 becomes 2 and -3.5 becomes -4.
  EXPECT_EQ(RoundToInt(2.5), 2);
  EXPECT_EQ(RoundToInt(-3.5), -4);
}

TEST(TextHash, IsTheOneThatStoredDataHolds) {
  EXPECT_EQ(TextHash("Tap"), 696030901);
  EXPECT_EQ(TextHash("Hold"), -151837625);
  EXPECT_EQ(TextHash("GameStats"), -2005876269);
  EXPECT_EQ(TextHash(""), 371857150);
}

TEST(Unicode, GoesToUtf16AndBack) {
  const std::string text = "aé€😀";
  EXPECT_EQ(ToUtf16(text), u"aé€😀");
  EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
  EXPECT_EQ(ToUtf8(u"\xD83D!"), "\uFFFD!");
  // Each byte of a malformed sequence is replaced by itself, two for C0 80 and two for the cut-off
  // E2 82, and the z between them survives.
  EXPECT_EQ(ToUtf16("\xC0\x80z\xE2\x82"), u"\uFFFD\uFFFDz\uFFFD\uFFFD");
}

TEST(Text, IgnoresCaseInEveryAlphabetThatPlayersWrite) {
  EXPECT_EQ(ToLower("Élan ŠKODA Ÿ Γη ЖЁЛТЫЙ ẠI"), "élan škoda ÿ γη жёлтый ại");
  EXPECT_EQ(ToUpper("élan škoda ÿ γη жёлтый ại ß"), "ÉLAN ŠKODA Ÿ ΓΗ ЖЁЛТЫЙ ẠI ß");
  EXPECT_TRUE(EqualsIgnoringCase("Éa", "éA"));
  EXPECT_FALSE(EqualsIgnoringCase("ab", "a"));
  EXPECT_FALSE(EqualsIgnoringCase("a", "ab"));
  EXPECT_TRUE(EndsWithIgnoringCase("Picture.PNG", ".png"));
  std::unordered_map<std::string, int, HashIgnoringCase, SameIgnoringCase> map{{"GainScore", 1}};
  EXPECT_TRUE(map.contains(std::string_view("gainscore")));
}

TEST(Text, SplitsAndJoins) {
  EXPECT_EQ(Split("a,,b,", ","), (std::vector<std::string>{"a", "", "b", ""}));
  EXPECT_EQ(Split("", ","), std::vector<std::string>{""});
  EXPECT_EQ(NamesIn(" a b,, c,"), (std::vector<std::string>{"a b", "c"}));
  // The new text contains the old one, so the search has to go on behind what was inserted.
  EXPECT_EQ(Replace("a-b-c", "-", "->"), "a->b->c");
  EXPECT_EQ(Trim(" \ta b\r\n"), "a b");
  EXPECT_EQ(Trim(" "), "");
}

TEST(Guid, ReadsItsOwnTextAndNoOther) {
  const Guid guid = Guid::Random();
  EXPECT_EQ(Guid::Parse(guid.ToString()), guid);
  EXPECT_EQ(Guid::Parse("0C6E8A1E-6D0B-4C55-9A5E-2F1D3B7A9C42")->ToString(), "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42");
  for (const char* odd : {"", "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c4", "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c4g",
                          "0c6e8a1e06d0b-4c55-9a5e-2f1d3b7a9c42", "-c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42"}) {
    EXPECT_FALSE(Guid::Parse(odd)) << odd;
  }
  EXPECT_NE(Guid::Random(), guid);
}
