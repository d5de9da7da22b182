/*
 * Looks up texts in the default table, and lends the same lookup to the framework once Init has
 * run.
 */
#include "game/ui/widgets/localized_text_helper.h"

#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "framework/platform/localization_bridge.h"

namespace Vantor::UI {

void LocalizedTextHelper::Init() {
  LocalizationBridge::LocalizeFunc = [](const std::string& key) { return LocalizeDefault(key); };
}

std::optional<std::string> LocalizedTextHelper::Localize(const std::optional<std::string>& key) {
  return key ? std::optional(LocalizeDefault(*key)) : std::nullopt;
}

std::string LocalizedTextHelper::LocalizeDefault(std::string_view key) { return texts->Find(key, DefaultTableId); }

bool LocalizedTextHelper::Exists(std::string_view key) {
  // Recognises a missing text by the placeholder that the lookup returns, in whatever case it is
  // written.
  return !Contains(ToLower(LocalizeDefault(key)), "no translation");
}

}  // namespace Vantor::UI
