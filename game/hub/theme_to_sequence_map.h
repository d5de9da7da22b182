#pragma once
#include <string_view>
#include <vector>

#include "engine/data/asset_link.h"
#include "engine/data/data_asset.h"
#include "game/names.h"
#include "game/track/experiences/experience_sequence.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor {

// The land and the beginning of a run, by the land in which the previous run ended.
struct ThemeToSequence {
  AssetLink<SegmentTheme> LastTheme, StartingTheme;
  Ref<BaseExperienceInstigator> StartingExperienceInstigator;  // null: the default beginning

  static void Describe(TypeBuilder<ThemeToSequence>& type);
};

class ThemeToSequenceMap final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ThemeToSequenceMap>& type);

  // `lastTheme` is the theme's address as stored by the last run. Null, with an error in the log, if the theme has no
  // entry.
  const ThemeToSequence* GetStartingThemeAndSequence(std::string_view lastTheme) const;

 private:
  std::vector<ThemeToSequence> ThemeToSequencesMap_;  // the first match counts
};

}  // namespace Vantor
