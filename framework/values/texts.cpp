/*
 * Searches, cuts, joins and parses text for the helpers declared in the header. Malformed input is
 * treated differently: ToVector3 and an unknown comparison throw, while Split returns an empty
 * list for a length that is not positive.
 */
#include "framework/values/texts.h"

#include "engine/errors/errors.h"
#include "engine/text/numbers.h"
#include "engine/text/unicode.h"

namespace Ostrel::Nembra::Utilities {

bool StringExtensions::Contains(std::string_view text, std::string_view part, StringComparison comparison) {
  switch (comparison) {
    case StringComparison::CurrentCulture:
    case StringComparison::InvariantCulture:
    case StringComparison::Ordinal: return ContainsCaseSensitive(text, part);
    case StringComparison::CurrentCultureIgnoreCase:
    case StringComparison::InvariantCultureIgnoreCase:
    case StringComparison::OrdinalIgnoreCase: return ContainsCaseInsensitive(text, part);
  }
  // Reached only by a value outside the enum, since each enumerator returns above.
  throw InvalidArgument("The passed in string comparison enum is invalid.");
}

std::vector<std::string> StringExtensions::Split(std::string_view text, int length) {
  std::vector<std::string> pieces;
  // Without units the loop below does not run; with a length of 0 it would never advance. Five
  // units with a length of 2 give pieces of 2, 2 and 1.
  const std::u16string units = length > 0 ? ToUtf16(text) : std::u16string();
  for (std::size_t at = 0; at < units.size(); at += length) {
    pieces.push_back(ToUtf8(std::u16string_view(units).substr(at, length)));
  }
  return pieces;
}

Vec3 StringExtensions::ToVector3(std::string_view text) {
  std::vector<std::string> parts = engine::Split(text, ",");
  Vec3 vector{0};
  bool reads = parts.size() == 3;
  if (reads) {
    // The parentheses are optional, as they are merely removed where present: "1,2,3" reads like
    // "(1, 2, 3)".
    parts[0] = Replace(parts[0], "(", "");
    parts[2] = Replace(parts[2], ")", "");
  }
  for (int i = 0; i < 3 && reads; ++i) {
    const std::optional<float> number = ParseNumber<float>(Trim(parts[i]));
    reads = number.has_value();
    vector[i] = number.value_or(0);
  }
  if (!reads) throw FormatError("Invalid Vector3 string: " + std::string(text));
  return vector;
}

std::string StringArrayExtensions::Combine(const std::vector<std::string>& texts, std::string_view separator) {
  std::string combined;
  for (const std::string& text : texts) {
    // Tests the result so far, not the position: "a", "" and "b" joined by a comma give "a,,b".
    if (!combined.empty()) combined += separator;
    combined += text;
  }
  return combined;
}

void StringBuilderExtensions::AddStringBuilderKeyValue(std::string& builder, std::optional<std::string_view> key,
                                                       std::optional<std::string_view> value) {
  // Content that was already in the builder also gets a comma, so pairs can be added one call at a
  // time. A missing key with value "x" adds "nullKey:x".
  if (!builder.empty()) builder += ',';
  builder.append(key.value_or("nullKey")).append(":").append(value.value_or("nullVal"));
}

}  // namespace Ostrel::Nembra::Utilities
