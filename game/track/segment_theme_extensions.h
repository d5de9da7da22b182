#pragma once
#include "engine/math/curve.h"
#include "game/track/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

// How the world bends while one runs through the theme.
struct SegmentThemeCurveExtension final : ISegmentThemeExtension {
  float TransitionTime = 4;  // seconds until it bends so
  Curve HorizontalOffsetCurve = Curve::Line(0, 0, 1, 0), VerticalOffsetCurve = Curve::Line(0, 0, 1, 0);
  float CurveDuration = 60;  // seconds for one way through the curves
  bool UseCurveAnimation = true;

  static void Describe(TypeBuilder<SegmentThemeCurveExtension>& type) {
    type.Field("TransitionTime", &SegmentThemeCurveExtension::TransitionTime)
        .Field("HorizontalOffsetCurve", &SegmentThemeCurveExtension::HorizontalOffsetCurve)
        .Field("VerticalOffsetCurve", &SegmentThemeCurveExtension::VerticalOffsetCurve)
        .Field("CurveDuration", &SegmentThemeCurveExtension::CurveDuration)
        .Field("UseCurveAnimation", &SegmentThemeCurveExtension::UseCurveAnimation);
  }
};

// How the light of the theme changes with the hours of a run.
struct SegmentThemeLightingExtension final : ISegmentThemeExtension {
  Ref<DataAsset> LightingPropertiesTable;
  float TransitionDuration = 3;  // seconds

  static void Describe(TypeBuilder<SegmentThemeLightingExtension>& type) {
    type.Field("LightingPropertiesTable", &SegmentThemeLightingExtension::LightingPropertiesTable)
        .Field("TransitionDuration", &SegmentThemeLightingExtension::TransitionDuration);
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
