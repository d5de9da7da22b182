#include "game/runner/camera/see_through.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "game/track/obstacles/obstacle.h"
#include "game/track/runner/find_runner.h"

namespace Vantor {

void SeeThrough::Describe(TypeBuilder<SeeThrough>& type) {
  type.Field("Shown", &SeeThrough::Shown_).Field("FadeTime", &SeeThrough::FadeTime_);
}

void SeeThrough::FindWhatIsInTheWay() {
  constexpr float around = 0.4f, before = 1.5f;  // metres: what the runner is about to touch stays solid
  constexpr float nearTheEye = 2.2f;  // metres: a beam there is as wide as the picture
  const IRunnerPawn* const runner = FindRunner();
  if (!runner) return;
  const Vec3 eye = Owner().Position(), toEye = Normalized(eye - runner->Center());
  Fade(eye, runner->Center() + toEye * before, around);
  Fade(eye, eye, nearTheEye);
}

void SeeThrough::Fade(Vec3 from, Vec3 to, float around) {
  ColliderRef found[8];
  for (const ColliderRef& collider : OverlapCapsule(from, to, around, found, 1u << Layer::Obstacle)) {
    const auto* obstacle = collider->Owner().FindInParents<Obstacle>();
    auto* mesh = (obstacle ? obstacle->Owner() : collider->Owner()).FindInChildren<MeshRenderer>();
    if (!mesh) continue;
    const auto known = std::ranges::find(faded_, Ref<MeshRenderer>(mesh), &Faded::Mesh);
    if (known == faded_.end()) {
      faded_.push_back({mesh});
    } else {
      known->IsInTheWay = true;
    }
  }
}

bool SeeThrough::IsBehindRunner(const MeshRenderer& mesh) const {
  const IRunnerPawn* const runner = FindRunner();
  if (!runner) return false;
  const Vec3 eye = Owner().Position(), ahead = Owner().Rotation() * Forward;
  const float depth = Dot(mesh.Owner().Position() - eye, ahead);
  return depth > 0 && depth < Dot(runner->Center() - eye, ahead);
}

void SeeThrough::OnLateUpdate() {
  for (Faded& faded : faded_) faded.IsInTheWay = faded.Mesh && IsBehindRunner(*faded.Mesh);
  FindWhatIsInTheWay();
  std::erase_if(faded_, [&](Faded& faded) {
    if (!faded.Mesh) return true;
    faded.Shown = MoveTowards(faded.Shown, faded.IsInTheWay ? Shown_ : 1, Time::Delta() / FadeTime_);
    faded.Mesh->SetShown(faded.Shown);
    return faded.Shown == 1;
  });
}

}  // namespace Vantor
