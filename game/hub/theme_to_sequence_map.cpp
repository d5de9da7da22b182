/*
 * Looks up how the next run begins from the theme in which the last one ended, using a list of
 * entries filled from data.
 */
#include "game/hub/theme_to_sequence_map.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Vantor {

void ThemeToSequence::Describe(TypeBuilder<ThemeToSequence>& type) {
  type.Field("LastTheme", &ThemeToSequence::LastTheme)
      .Field("StartingTheme", &ThemeToSequence::StartingTheme)
      .Field("StartingExperienceInstigator", &ThemeToSequence::StartingExperienceInstigator);
}

void ThemeToSequenceMap::Describe(TypeBuilder<ThemeToSequenceMap>& type) {
  type.Field("ThemeToSequencesMap", &ThemeToSequenceMap::ThemeToSequencesMap_);
}

const ThemeToSequence* ThemeToSequenceMap::GetStartingThemeAndSequence(std::string_view lastTheme) const {
  // The address is wrapped in a link so that it can be compared with each entry's LastTheme.
  const AssetLink<SegmentTheme> last{std::string(lastTheme)};
  const auto entry = std::ranges::find(ThemeToSequencesMap_, last, &ThemeToSequence::LastTheme);
  // Points into the asset's own list, so the caller must not keep it longer than the asset.
  if (entry != ThemeToSequencesMap_.end()) return &*entry;
  LogError(Format("[ThemeToSequenceMap] {0} tried to get a starting theme a sequence from last player death theme but "
                  "didn't have a corresponding entry",
                  Name()),
           this);
  return nullptr;
}

}  // namespace Vantor
