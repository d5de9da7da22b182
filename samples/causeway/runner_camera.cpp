#include "samples/causeway/runner_camera.h"

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "samples/causeway/runner.h"

namespace samples {

using namespace engine;

void RunnerCamera::Describe(TypeBuilder<RunnerCamera>& type) {
  type.Field("Runner", &RunnerCamera::Runner_)
      .Field("Focus", &RunnerCamera::Focus_)
      .Field("LaneShare", &RunnerCamera::LaneShare_)
      .Field("JumpShare", &RunnerCamera::JumpShare_)
      .Field("LeadMetres", &RunnerCamera::LeadMetres_)
      .Field("Pitch", &RunnerCamera::Pitch_)
      .Field("SpeedView", &RunnerCamera::SpeedView_);
}

void RunnerCamera::OnStart() {
  camera_ = Owner().Find<VirtualCamera>();
  view_ = camera_->FieldOfView;
  startSpeed_ = Runner_->Speed();
  Runner_->Moved.Add(this, &RunnerCamera::Follow);
}

void RunnerCamera::Follow() {
  const float seconds = Time::Delta();
  const Vec3 runner = Runner_->Owner().Position();
  aside_ = SmoothDamp(aside_, LaneShare_ * Runner_->Aside(), asideSpeed_, 0.07f, seconds);
  const float ground = Runner_->GroundHeight();
  height_ = SmoothDamp(height_, ground + JumpShare_ * std::max(runner.y - ground, 0.f), heightSpeed_, 0.13f, seconds);

  Vec3 place = Runner_->Way().At(Runner_->Distance(), aside_).Position;
  place.y = height_;
  Focus_->SetPosition(place);
  const Vec3 ahead = Runner_->Way().At(Runner_->Distance() + LeadMetres_).Rotation * Forward + Runner_->Owner().Forward();
  Owner().SetRotation(LookRotation(ahead) * Euler({Pitch_, 0, 0}));
  camera_->FieldOfView = view_ + SpeedView_ * (Runner_->Speed() - startSpeed_);
}

}  // namespace samples
