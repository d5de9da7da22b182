#pragma once
#include "engine/objects/component.h"
#include "game/names.h"
#include "game/track/lanes/track_curve.h"

namespace Ostrel::Nembra::RunnerMode {
class IExperience;
class SegmentTheme;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor::Sky {

// Bends the world while somebody runs, so that the road ahead swings and sinks away. Lands and stretches of the road
// may bring curves of their own; a value of 1 is 50 m aside, or 10 m down, 100 m ahead. The far world turns against it,
// as it does for who runs around a bend.
class CurvePropertiesManager final : public Component {
 public:
  static void Describe(TypeBuilder<CurvePropertiesManager>& type);

  void OnStart() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  Routine FollowTheRoad();
  void OnThemeChanged(Ref<SegmentTheme> theme);
  void OnExperienceChanged(IExperience& experience);
  void Play(const TrackCurve& curve);
  Vec2 Now() const;  // aside and down

  // Where a land has none of its own. As much to the left as to the right, or the far world turns away for good.
  TrackCurve Usual_;
  float HorizonPanMultiplier_ = 1;  // of how far the far world turns; 0: it stands still
  TrackCurve ofLand_, played_;
  bool ofExperience_ = false;  // the stretch has curves of its own
  float time_ = 0;  // seconds that it has been bending
  float horizon_ = 0;  // degrees to the right that the far world has turned
  Vec2 from_{0}, shown_{0};
  float share_ = 1;  // of the way from there to the curves that are played
};

}  // namespace Vantor::Sky
