#pragma once
#include <compare>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// A version such as "1.20.3" or "2.0.0-beta.2+build7", ordered by its numbers. A pre-release comes before its release;
// the build is ignored.
struct SemanticVersion {
  int Numbers[3] = {};  // major, minor, patch
  std::vector<std::string> PreRelease;

  static std::optional<SemanticVersion> Parse(std::string_view text);
  std::weak_ordering operator<=>(const SemanticVersion& other) const;
  bool operator==(const SemanticVersion& other) const = default;
};

}  // namespace Ostrel::Nembra::Utilities
