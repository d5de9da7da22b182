#pragma once
#include "game/damage/hazard_types.h"
#include "game/track/lanes/track_curve.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

// The curvature of the world in this theme. It should bend as much to the left as to the right, or the painted far
// world turns further with each round.
struct SegmentThemeCurveExtension final : ISegmentThemeExtension, TrackCurve {
  static void Describe(TypeBuilder<SegmentThemeCurveExtension>& type) { type.Base<TrackCurve>(); }
};

// The kind of puddles in this theme.
struct SegmentThemeHazardExtension final : ISegmentThemeExtension {
  HazardTypes Hazard = HazardTypes::Poison;

  static void Describe(TypeBuilder<SegmentThemeHazardExtension>& type) {
    type.Field("Hazard", &SegmentThemeHazardExtension::Hazard);
  }
};

// Changes of the theme's light during a run.
struct SegmentThemeLightingExtension final : ISegmentThemeExtension {
  Ref<DataAsset> LightingPropertiesTable;
  float TransitionDuration = 3;  // seconds

  static void Describe(TypeBuilder<SegmentThemeLightingExtension>& type) {
    type.Field("LightingPropertiesTable", &SegmentThemeLightingExtension::LightingPropertiesTable)
        .Field("TransitionDuration", &SegmentThemeLightingExtension::TransitionDuration);
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
