#pragma once
#include "engine/data/describe.h"
#include "engine/math/curve.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// How the world bends.
struct TrackCurve {
  float TransitionTime = 4;  // seconds until it bends so
  Curve HorizontalOffsetCurve = Curve::Line(0, 0, 1, 0), VerticalOffsetCurve = Curve::Line(0, 0, 1, 0);
  float CurveDuration = 60;  // seconds for one way through the curves

  static void Describe(TypeBuilder<TrackCurve>& type) {
    type.Field("TransitionTime", &TrackCurve::TransitionTime)
        .Field("HorizontalOffsetCurve", &TrackCurve::HorizontalOffsetCurve)
        .Field("VerticalOffsetCurve", &TrackCurve::VerticalOffsetCurve)
        .Field("CurveDuration", &TrackCurve::CurveDuration);
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
