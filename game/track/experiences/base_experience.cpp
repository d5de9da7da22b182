/*
 * Registers the data fields that experience assets share and checks their theme settings; the
 * CheckContent of derived classes calls this one before adding checks of its own.
 */
#include "game/track/experiences/base_experience.h"

#include "engine/data/assets.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

void BaseExperience::Describe(TypeBuilder<BaseExperience>& type) {
  type.Field("Settings", &BaseExperience::Settings_).Field("Extensions", &BaseExperience::Extensions_);
}

void BaseExperience::CheckContent(const Reader& reader) const {
  const bool hasTheme = Settings_.Theme || !Settings_.SegmentThemeAddressable.empty();
  // Complains when both sides are equal: a theme together with IsThemeGeneric, or neither. An
  // address without a loaded theme is enough, as it makes hasTheme true.
  if (hasTheme == Settings_.IsThemeGeneric) {
    reader.Inside("Settings").Complain("it needs a theme, or IsThemeGeneric, and not both");
  }
  const std::string& theme = Settings_.SegmentThemeAddressable;
  if (!theme.empty() && !assets->Exists(theme)) {
    reader.Inside("Settings.SegmentThemeAddressable").Complain("no such asset: " + theme);
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
