#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "game/names.h"

namespace Vantor::UI {

// Texts in the player's language.
struct LocalizedTextHelper {
  static constexpr std::string_view DefaultTableId = "StringTableCollectionDefault";
  static constexpr std::string_view PerksTableID = "PerksTable";

  static void Init();  // makes the framework translate texts by this class
  static std::optional<std::string> Localize(const std::optional<std::string>& key);  // nothing if `key` is nothing
  static std::string LocalizeDefault(std::string_view key);  // "no translation" if the text is missing
  static bool Exists(std::string_view key);
};

}  // namespace Vantor::UI
