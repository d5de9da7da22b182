// Stand-in until the runner's own camera stands.
#include "samples/causeway/causeway_camera.h"

#include <algorithm>

#include "engine/loop/time.h"

namespace Vantor {

void CausewayCamera::Describe(TypeBuilder<CausewayCamera>& type) {
  type.Field("Run", &CausewayCamera::Run_)
      .Field("Focus", &CausewayCamera::Focus_)
      .Field("Pitch", &CausewayCamera::Pitch_)
      .Field("JumpShare", &CausewayCamera::JumpShare_);
}

// A routine comes after all updates: the runner has moved by then.
Routine CausewayCamera::Follow() {
  while (true) {
    if (const RunnerPawn* runner = Run_->Runner()) FollowRunner(*runner, Time::Delta());
    co_await NextFrame();
  }
}

void CausewayCamera::FollowRunner(const RunnerPawn& runner, float seconds) {
  const ITrackLaneFollower& lane = *runner.TrackLaneFollower();
  const Vec3 ahead = lane.Tangent();
  const float ground = lane.Position().y;
  if (followed_ != &runner) {
    followed_ = &runner;
    heading_ = ahead;
    height_ = ground;
  }
  heading_ = SmoothDamp(heading_, ahead, headingSpeed_, 0.2f, seconds);
  const float above = std::max(runner.Position().y - ground, -1.f);  // it follows nobody into a hole
  height_ = SmoothDamp(height_, ground + JumpShare_ * above, heightSpeed_, 0.13f, seconds);
  Vec3 place = runner.Position();
  place.y = height_;
  Focus_->SetPosition(place);
  Owner().SetRotation(LookRotation({heading_.x, 0, heading_.z}) * Euler({Pitch_, 0, 0}));
}

}  // namespace Vantor
