#include "game/ui/widgets/localized_text_helper.h"

#include "engine/text/text.h"
#include "engine/ui/text/texts.h"

namespace Vantor::UI {

std::optional<std::string> LocalizedTextHelper::Localize(const std::optional<std::string>& key) {
  return key ? std::optional(LocalizeDefault(*key)) : std::nullopt;
}

std::string LocalizedTextHelper::LocalizeDefault(std::string_view key) { return texts->Find(key, DefaultTableId); }

bool LocalizedTextHelper::Exists(std::string_view key) { return !Contains(ToLower(LocalizeDefault(key)), "no translation"); }

}  // namespace Vantor::UI
