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

  static void Init();  // lets the framework speak through this
  static std::optional<std::string> Localize(const std::optional<std::string>& key);  // none for none
  static std::string LocalizeDefault(std::string_view key);  // a missing one says "no translation"
  static bool Exists(std::string_view key);
};

}  // namespace Vantor::UI
