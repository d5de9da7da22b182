#pragma once
#include <string_view>
#include <vector>

#include "engine/data/asset_link.h"
#include "engine/data/data_asset.h"
#include "game/names.h"
#include "game/track/experiences/experience_sequence.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor {

// Where a run begins after one that ended in that land.
struct ThemeToSequence {
  AssetLink<SegmentTheme> LastTheme, StartingTheme;
  Ref<BaseExperienceInstigator> StartingExperienceInstigator;  // null: the usual beginning

  static void Describe(TypeBuilder<ThemeToSequence>& type);
};

class ThemeToSequenceMap final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ThemeToSequenceMap>& type);

  // By the address that the last run has stored. Null, and an error in the log, for a land that nobody thought of.
  const ThemeToSequence* GetStartingThemeAndSequence(std::string_view lastTheme) const;

 private:
  std::vector<ThemeToSequence> ThemeToSequencesMap_;  // the first one that fits
};

}  // namespace Vantor
