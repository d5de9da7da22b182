/*
 * Reads version texts and orders them. Parse cuts off the build, splits the rest at the first
 * hyphen and fails as a whole on a malformed part. The comparison goes from the three numbers to
 * the pre-release identifiers and stops at the first difference.
 */
#include "framework/platform/semantic_version.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "engine/text/text.h"

namespace Ostrel::Nembra::Utilities {

// The digit test comes first so that "", "-1" and "1a" do not count as numbers.
static std::optional<int> WholeNumber(std::string_view text) {
  const bool digits = !text.empty() && text.find_first_not_of("0123456789") == text.npos;
  return digits ? ParseNumber<int>(text) : std::nullopt;
}

std::optional<SemanticVersion> SemanticVersion::Parse(std::string_view text) {
  // Cut before the hyphen is searched, since a build may contain one, as in "1.0.0+a-b".
  text = text.substr(0, text.find('+'));
  // Without a hyphen, dash equals the text's length: 6 for "1.20.3".
  const std::size_t dash = std::min(text.find('-'), text.size());
  const std::vector<std::string> numbers = Split(text.substr(0, dash), ".");
  if (numbers.size() != 3) return {};
  SemanticVersion version;
  for (int i = 0; i < 3; ++i) {
    const std::optional<int> number = WholeNumber(numbers[i]);
    if (!number) return {};
    version.Numbers[i] = *number;
  }
  if (dash == text.size()) return version;
  version.PreRelease = Split(text.substr(dash + 1), ".");
  // One empty identifier, as in "1.0.0-a..b", invalidates the text.
  return std::ranges::count(version.PreRelease, "") ? std::nullopt : std::optional(version);
}

std::weak_ordering SemanticVersion::operator<=>(const SemanticVersion& other) const {
  for (int i = 0; i < 3; ++i) {
    if (Numbers[i] != other.Numbers[i]) return Numbers[i] <=> other.Numbers[i];
  }
  // The sizes are swapped on purpose: "1.0.0" against "1.0.0-beta" compares 1 with 0 and ranks
  // higher.
  if (PreRelease.empty() || other.PreRelease.empty()) return other.PreRelease.size() <=> PreRelease.size();
  for (std::size_t i = 0; i < std::min(PreRelease.size(), other.PreRelease.size()); ++i) {
    const std::optional<int> number = WholeNumber(PreRelease[i]), otherNumber = WholeNumber(other.PreRelease[i]);
    // Compares by value, so "beta.2" comes before "beta.10". Equal numbers move on to the next
    // identifier.
    if (number && otherNumber && *number != *otherNumber) return *number <=> *otherNumber;
    if (number.has_value() != otherNumber.has_value())
      return otherNumber.has_value() <=> number.has_value();  // numbers come before words
    if (!number && PreRelease[i] != other.PreRelease[i]) return PreRelease[i] <=> other.PreRelease[i];
  }
  // When the shared identifiers match, the shorter list comes first: "beta" before "beta.2".
  return PreRelease.size() <=> other.PreRelease.size();
}

}  // namespace Ostrel::Nembra::Utilities
