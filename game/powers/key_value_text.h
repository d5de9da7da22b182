#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/names.h"

namespace Vantor::Powers {

// Settings of an effect, written as in "Trigger=EnemyKilled(c:6), Power=SubPower_Shield". Keys are case-sensitive;
// entries without "=" are ignored.
class KeyValueText {
 public:
  explicit KeyValueText(std::string_view text);  // throws FormatError if a key appears twice
  const std::string* Find(std::string_view key) const;  // null if missing
  const std::string& Text(std::string_view key) const;  // throws FormatError if missing
  float Number(std::string_view key, float otherwise) const;  // throws FormatError if the value is not a number
  const std::vector<std::pair<std::string, std::string>>& All() const { return values_; }  // in the order of the text

  // The value, with its spaces, of the first entry that contains `key` anywhere, in any letter case. Nothing if there
  // is no such entry, or no "=" in it.
  static std::optional<std::string> SearchForValue(std::string_view text, std::string_view key);

 private:
  std::vector<std::pair<std::string, std::string>> values_;
};

}  // namespace Vantor::Powers
