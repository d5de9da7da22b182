#include "game/track/experiences/experience.h"

#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

void ExperienceSettings::Describe(TypeBuilder<ExperienceSettings>& type) {
  using S = ExperienceSettings;
  type.Field("SegmentTheme", &S::Theme)
      .Field("SegmentThemeAddressable", &S::SegmentThemeAddressable)
      .Field("IsThemeGeneric", &S::IsThemeGeneric)
      .Field("AllowPowers", &S::AllowPowers)
      .Field("Powers", &S::Powers)
      .Field("Junctions", &S::Junctions);
}

}  // namespace Ostrel::Nembra::RunnerMode
