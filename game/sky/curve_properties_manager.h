#pragma once
#include "engine/objects/component.h"
#include "game/names.h"
#include "game/track/lanes/track_curve.h"

namespace Ostrel::Nembra::RunnerMode {
class IExperience;
class SegmentTheme;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor::Sky {

// Bends the world during a run, so that the road ahead swings and sinks away by the curves of the theme or the
// experience. Without them, and before the first step, it is flat. A value of 1 moves the road 100 m ahead by 50 m
// aside, or 10 m down. The far world turns the other way, as it would in a real bend.
class CurvePropertiesManager final : public Component {
 public:
  static void Describe(TypeBuilder<CurvePropertiesManager>& type);

  // Blends to a curve, which stays until the road has another one: with the next land or experience.
  void TransitionToCurves(const TrackCurve& curve);
  void CompleteTransition() { share_ = 1; }  // jumps to the end of the blend

  void OnStart() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  Routine FollowTheRoad();
  void OnThemeChanged(Ref<SegmentTheme> theme);
  void OnExperienceChanged(IExperience& experience);
  Vec2 Now() const;  // current curvature: sideways and down
  void FollowCamera(bool isRunning);

  float HorizonPanMultiplier_ = 1;  // factor for the turn of the far world; 0 keeps it still
  float LerpSpeed_ = 0.4f;  // share of the camera's climb that the far world makes up for in a second
  TrackCurve ofLand_, played_;
  bool ofExperience_ = false;  // true if played_ is the curve of an experience, not of a theme
  float time_ = 0;  // seconds that the runner has run
  float horizon_ = 0;  // degrees that the far world has turned to the right
  Vec2 from_{0}, shown_{0};
  float eyeHeight_ = 0;  // height of the camera in metres, smoothed
  float share_ = 1;  // progress of the blend from from_ to the played curve, from 0 to 1
};

}  // namespace Vantor::Sky
