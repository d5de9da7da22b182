#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/names.h"

namespace Vantor::Powers {

// Settings of an effect, as its row has them: "Trigger=EnemyKilled(c:6), Power=SubPower_Shield". Keys count with their
// letter case; what has no "=" counts for nothing.
class KeyValueText {
 public:
  explicit KeyValueText(std::string_view text);  // FormatError when a key stands there twice
  const std::string* Find(std::string_view key) const;  // null when it is not there
  float Number(std::string_view key, float otherwise) const;  // FormatError for what is no number

 private:
  std::vector<std::pair<std::string, std::string>> values_;
};

}  // namespace Vantor::Powers
