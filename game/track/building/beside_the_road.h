#pragma once
#include <vector>

#include "framework/random/random_number_generator.h"
#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

class SegmentTheme;
class TrackBlueprintTemplate;

// The gutters and the scenery beside a stretch: one of the layouts that the stretch offers for the theme's motif. A
// theme with a motif for each side takes the left half of one layout and the right half of another.
std::vector<PartInitializationData> BesideTheRoad(const TrackBlueprintTemplate& stretch, const SegmentTheme& theme,
                                                  IRandomNumberGenerator& rng);

}  // namespace Ostrel::Nembra::RunnerMode
