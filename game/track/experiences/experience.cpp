/*
 * Registers the settings of an experience for data files and hands out its loaded theme.
 */
#include "game/track/experiences/experience.h"

#include "engine/errors/errors.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

void ExperienceSettings::Describe(TypeBuilder<ExperienceSettings>& type) {
  using S = ExperienceSettings;
  // Theme is registered under another name than its member, "SegmentTheme".
  type.Field("SegmentTheme", &S::Theme)
      .Field("SegmentThemeAddressable", &S::SegmentThemeAddressable)
      .Field("IsThemeGeneric", &S::IsThemeGeneric)
      .Field("AllowPowers", &S::AllowPowers)
      .Field("MinimumLength", &S::MinimumLength)
      .Field("SpecifyMaximumLength", &S::SpecifyMaximumLength)
      .Field("MaximumLength", &S::MaximumLength)
      .Field("Powers", &S::Powers, "PowersTables")
      .Field("Junctions", &S::Junctions);
}

Ref<SegmentTheme> IExperience::SelectSegmentTheme() const {
  // A theme known only by its address counts as none here; CreateCopyWithTheme must put the loaded
  // one into a copy first.
  if (!Settings().Theme) throw InvalidOperation(Name() + " has no theme");
  return Settings().Theme;
}

}  // namespace Ostrel::Nembra::RunnerMode
