#pragma once
#include "engine/data/describe.h"
#include "engine/math/curve.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// Bends the drawn world to the side and up or down, though the road itself is straight.
struct TrackCurve {
  float TransitionTime = 4;  // seconds for the change from the curvature before
  Curve HorizontalOffsetCurve = Curve::Line(0, 0, 1, 0), VerticalOffsetCurve = Curve::Line(0, 0, 1, 0);
  float CurveDuration = 60;  // seconds for one pass through both curves
  bool UseCurveAnimation = true;  // not used

  static void Describe(TypeBuilder<TrackCurve>& type) {
    type.Field("TransitionTime", &TrackCurve::TransitionTime)
        .Field("HorizontalOffsetCurve", &TrackCurve::HorizontalOffsetCurve)
        .Field("VerticalOffsetCurve", &TrackCurve::VerticalOffsetCurve)
        .Field("CurveDuration", &TrackCurve::CurveDuration)
        .Field("UseCurveAnimation", &TrackCurve::UseCurveAnimation);
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
