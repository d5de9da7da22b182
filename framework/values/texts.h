/*
 * Helpers for searching, comparing, splitting, joining and indenting text. The named search
 * variants and the StringComparison overload all end in ContainsCaseSensitive or
 * ContainsCaseInsensitive, so a change to how case is handled belongs in those two. The builder
 * functions change the caller's string in place.
 */
#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/vector.h"
#include "engine/text/text.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Comparisons never depend on the player's language, so the options differ only in letter case.
enum class StringComparison {
  CurrentCulture,
  CurrentCultureIgnoreCase,
  InvariantCulture,
  InvariantCultureIgnoreCase,
  Ordinal,
  OrdinalIgnoreCase
};

struct StringExtensions {
  static bool Contains(std::string_view text, std::string_view part,
                       StringComparison comparison = StringComparison::Ordinal);
  static bool ContainsCaseSensitive(std::string_view text, std::string_view part) {
    return engine::Contains(text, part);
  }
  static bool ContainsCaseInsensitive(std::string_view text, std::string_view part) {
    // Lowers both sides, so the case of neither matters.
    return engine::Contains(ToLower(text), ToLower(part));
  }
  static bool ContainsCurrentCulture(std::string_view text, std::string_view part) {
    return ContainsCaseSensitive(text, part);
  }
  static bool ContainsInvariantCulture(std::string_view text, std::string_view part) {
    return ContainsCaseSensitive(text, part);
  }
  static bool ContainsCurrentCultureIgnoreCase(std::string_view text, std::string_view part) {
    return ContainsCaseInsensitive(text, part);
  }
  static bool ContainsInvariantCultureIgnoreCase(std::string_view text, std::string_view part) {
    return ContainsCaseInsensitive(text, part);
  }
  static bool EqualsCaseInsensitive(std::optional<std::string_view> text, std::optional<std::string_view> other) {
    // Two missing texts are equal, but a missing text differs from an empty one.
    return text && other ? EqualsIgnoringCase(*text, *other) : text.has_value() == other.has_value();
  }

  // The type of the second argument selects the overload: a text cuts at each separator, an int
  // cuts into pieces of fixed length.
  static std::vector<std::string> Split(std::string_view text, std::string_view separator) {
    return engine::Split(text, separator);
  }
  // Into pieces of `length` UTF-16 code units.
  static std::vector<std::string> Split(std::string_view text, int length);
  static int NumberOfCharInString(std::string_view text, char counted) {
    // Compares single bytes, so in UTF-8 text only ASCII characters can be counted this way.
    return static_cast<int>(std::ranges::count(text, counted));
  }
  static Vec3 ToVector3(std::string_view text);  // reads "(1, 2.5, -3)"; throws FormatError for anything else
};

struct StringArrayExtensions {
  // Empty texts at the start add no separator.
  static std::string Combine(const std::vector<std::string>& texts, std::string_view separator);
};

struct StringBuilderExtensions {
  static void Clear(std::string* builder) {
    // A null builder is ignored.
    if (builder) builder->clear();
  }
  static void AppendIndent(std::string& builder, int indent, bool useTabs = false, int indentSize = 2) {
    // The lower limit of 0 matters because append takes an unsigned count, and a negative one
    // would turn into a huge number. An indent of 3 gives 6 spaces by default, or 3 tabs;
    // indentSize has no effect on tabs.
    builder.append(std::max(useTabs ? indent : indent * indentSize, 0), useTabs ? '\t' : ' ');
  }
  static void AppendNewLineAndIndent(std::string& builder, int indent, bool useTabs = false, int indentSize = 2) {
    // The += runs first and returns the same builder, so the indent follows the line break.
    AppendIndent(builder += '\n', indent, useTabs, indentSize);
  }
  static void AddStringBuilderKeyValue(std::string& builder, std::optional<std::string_view> key,
                                       std::optional<std::string_view> value);
};

}  // namespace Ostrel::Nembra::Utilities
