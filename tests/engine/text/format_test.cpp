/*
 * Checks the texts that Format makes of numbers, strings, vectors, enumerations and identifiers,
 * and what it does with placeholders it cannot fill. Most number cases sit in one table of
 * pattern, value and expected text, and a failure names the pattern and value.
 */
#include "engine/text/format.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/math/vector.h"
#include "engine/text/guid.h"

using namespace engine;

namespace {

enum class Mood { Calm, Angry };
struct MoodName {
  std::string_view Name;
  Mood Value;
};
// Only Calm is listed, so Angry has no name and is printed as its number, 1.
std::vector<MoodName> NamesOf(Mood) { return {{"Calm", Mood::Calm}}; }

}  // namespace

TEST(Format, WritesNumbersByTheirPattern) {
  // Doubles are shown with at most 15 digits by default, so 0.1 + 0.2 gives 0.3 and a 16-digit
  // number turns to an exponent. Halves round away from zero on the decimal digits: 2.675 becomes
  // 2.68 although its binary value lies slightly below. A result that rounds to zero loses its
  // minus sign.
  const struct {
    std::string_view pattern;
    double value;
    const char* text;
  } cases[] = {
      {"{0}", 0, "0"},
      {"{0}", -0.0, "0"},
      {"{0}", 0.1 + 0.2, "0.3"},
      {"{0}", 0.0001, "0.0001"},
      {"{0}", 0.00001, "1E-05"},
      {"{0}", -1.25e100, "-1.25E+100"},
      {"{0}", 123456789012345, "123456789012345"},
      {"{0}", 1234567890123456, "1.23456789012346E+15"},
      {"{0}", std::nan(""), "NaN"},
      {"{0:F2}", -INFINITY, "-Infinity"},
      {"{0:0}", 0.5, "1"},
      {"{0:0}", -0.4, "0"},
      {"{0:00}", 7, "07"},
      {"{0:000}", 1234, "1234"},
      {"{0:0.##}", 2.675, "2.68"},
      {"{0:0.##}", 3, "3"},
      {"{0:#.###}", 0, ""},
      {"{0:#.##}", -0.25, "-.25"},
      {"{0:00.#}", 9.96, "10"},
      {"{0:#0.000000}", 12.5, "12.500000"},
      {"{0:0.################}", 1e-7, "0.0000001"},
      {"{0:#,##0}", 1234567, "1,234,567"},
      {"{0:F2}", 999.995, "1000.00"},
      {"{0:F0}", 1e20, "100000000000000000000"},
      {"{0:F3}", 0.0004, "0.000"},
      {"{0:n0}", 1234567.5, "1,234,568"},
      {"{0:N0}", -999, "-999"},
      {"{0:P}", 0.25, "25.00%"},
      {"{0:%} left", 0.256, "26% left"},
  };
  for (const auto& c : cases) EXPECT_EQ(Format(c.pattern, c.value), c.text) << c.pattern << " of " << c.value;
}

TEST(Format, GivesFloatsSevenDigitsAndIntegersAll) {
  // 16777216 has eight digits, one more than a float is given, so it is rounded and written with
  // an exponent.
  EXPECT_EQ(Format("{0} {1} {2}", 0.1f, 16777216.f, 1.f / 3), "0.1 1.677722E+07 0.3333333");
  EXPECT_EQ(Format("{0} {1}", INT64_MIN, UINT64_MAX), "-9223372036854775808 18446744073709551615");
  EXPECT_EQ(Format("{0:N0} {0:D9} {1:X4} {1:x}", 1234567, 255), "1,234,567 001234567 00FF ff");
}

TEST(Format, PrintsTextsVectorsAndEnumerations) {
  EXPECT_EQ(Format("{1} {0} {2}", "a", std::string("b"), true), "b a True");
  EXPECT_EQ(Format("{0:0.#}", Vec3(1, 0, -2.25f)), "(1, 0, -2.3)");
  EXPECT_EQ(Format("{0} {1}", Mood::Calm, Mood::Angry), "Calm 1");
  EXPECT_EQ(Format("{0}", Guid{}), "00000000-0000-0000-0000-000000000000");
}

TEST(Format, LeavesUnknownPlaceholders) {
  // Doubled braces give single ones, while an index without an argument, a name or an unclosed
  // brace stays as written.
  EXPECT_EQ(Format("{{0}} {0} {1} {x} {0:", 5), "{0} 5 {1} {x} {0:");
  EXPECT_EQ(Format("} {", 5), "} {");
  // The first index is too large for a 64-bit integer, so reading it must not wrap round to a
  // valid argument.
  EXPECT_EQ(Format("{99999999999999999999} {-1}", 5), "{99999999999999999999} {-1}");
}
