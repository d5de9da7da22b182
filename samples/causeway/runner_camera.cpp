/*
 * Moves a focus point and turns its own object after the runner, once he has moved in each frame.
 * Follow smooths the sideways offset and the height separately, takes the place from the road, and
 * then fades the obstacles he has passed. These stay in passed_ from frame to frame, so that each
 * can be shown fully again before it is forgotten.
 */
#include "samples/causeway/runner_camera.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/collider.h"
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
      .Field("SpeedView", &RunnerCamera::SpeedView_)
      .Field("PassedShown", &RunnerCamera::PassedShown_)
      .Field("Jolt", &RunnerCamera::Jolt_);
}

void RunnerCamera::OnStart() {
  camera_ = Owner().Find<VirtualCamera>();
  view_ = camera_->FieldOfView;
  startSpeed_ = Runner_->Speed();
  Runner_->Moved.Add(this, &RunnerCamera::Follow);
  Runner_->Hurt.Add(this, &RunnerCamera::Shake);
}

void RunnerCamera::Follow() {
  const float seconds = Time::Delta();
  const Vec3 runner = Runner_->Owner().Position();
  const float lane = static_cast<float>(Runner_->Lane()) * Runner_->Way().LaneWidth();  // he may still be on his way
  aside_ = SmoothDamp(aside_, LaneShare_ * lane, asideSpeed_, 0.075f, seconds);
  const float ground = Runner_->GroundHeight();
  // A jump 1.8 m above the ground raises the target by only 0.54 m. Below the ground height the
  // difference counts as 0, so the focus does not sink with him.
  height_ = SmoothDamp(height_, ground + JumpShare_ * std::max(runner.y - ground, 0.f), heightSpeed_, 0.13f, seconds);

  Vec3 place = Runner_->Way().At(Runner_->Distance(), aside_).Position;
  place.y = height_;
  Focus_->SetPosition(place);
  // The sum of both directions points between the road's direction further on and his own.
  const Vec3 ahead =
      Runner_->Way().At(Runner_->Distance() + LeadMetres_).Rotation * Forward + Runner_->Owner().Forward();
  Owner().SetRotation(LookRotation(ahead) * Euler({Pitch_, 0, 0}));
  // Added to the view kept at the start, not to the current one, so it cannot pile up: 7 metres a
  // second more give 5.6 degrees.
  camera_->FieldOfView = view_ + SpeedView_ * (Runner_->Speed() - startSpeed_);
  SeeThroughWhatIsPassed();
}

void RunnerCamera::Shake() { impulses->Create(Jolt_, Runner_->Owner().Position(), {0.4f, -1, 0}); }

void RunnerCamera::SeeThroughWhatIsPassed() {
  static constexpr float Near = 0.6f, Far = 9;  // metres behind him
  const SceneObject& runner = Runner_->Owner();
  ColliderRef behind[8];
  // The centre lies 4.8 m behind him and the box reaches 4.2 m each way, which covers 0.6 to 9 m.
  const Vec3 middle = runner.Position() + runner.Rotation() * Vec3(0, 2, -(Near + Far) / 2);
  for (const ColliderRef& obstacle :
       OverlapBox(middle, {0.5f, 1, (Far - Near) / 2}, runner.Rotation(), behind, 1u << Layer::Obstacle)) {
    auto* mesh = obstacle->Owner().Find<MeshRenderer>();
    // An obstacle stays in the box for many frames but may be listed only once.
    if (mesh && std::find(passed_.begin(), passed_.end(), mesh) == passed_.end()) passed_.push_back(mesh);
  }
  std::erase_if(passed_, [&](const Ref<MeshRenderer>& mesh) {
    // A mesh that no longer exists counts as far away and is dropped without being touched. The
    // others fade with distance: 0.75 m behind him is halfway, 0.625 with the default share.
    const float metres = mesh ? -runner.LocalPoint(mesh->Owner().Position()).z : Far;
    const bool gone = metres < 0 || metres >= Far;
    if (mesh) mesh->SetShown(gone ? 1 : Lerp(1, PassedShown_, metres / 1.5f));
    return gone;
  });
}

}  // namespace samples
