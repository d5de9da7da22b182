#include "game/runner/camera/see_through.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "game/track/obstacles/pieced_obstacles.h"
#include "game/track/runner/find_runner.h"

namespace Vantor {
namespace {

std::vector<Ref<MeshRenderer>> MeshesOfWhole(Obstacle& obstacle) {
  std::vector<Ref<MeshRenderer>> meshes;
  for (const Obstacle* const piece : PiecesOfWhole(obstacle)) {
    for (MeshRenderer* const mesh : piece->Owner().FindAllInChildren<MeshRenderer>(Which::All)) {
      // The beams of a post are obstacles of their own, which fade by themselves.
      if (mesh->Owner().FindInParents<Obstacle>() == piece) meshes.emplace_back(mesh);
    }
  }
  return meshes;
}

}  // namespace

void SeeThrough::Describe(TypeBuilder<SeeThrough>& type) {
  type.Field("Shown", &SeeThrough::Shown_).Field("FadeTime", &SeeThrough::FadeTime_);
}

bool SeeThrough::Turns() {
  constexpr float Speed = 0.5f;  // radians per second; more than in a change of lanes
  const Vec3 ahead = Owner().Forward();
  return Distance(std::exchange(ahead_, ahead), ahead) > Speed * Time::Delta();
}

void SeeThrough::FadeObstructions(bool turns) {
  constexpr float Around = 0.4f, Before = 1.5f;  // metres: what the runner is about to touch stays solid
  constexpr float BeforeTheEye = 4, AsideOfIt = 1.6f;  // metres: so near to the camera, a beam fills the picture
  constexpr float AroundTheEye = 2;  // metres: so near to the camera, a single coin hides the road
  const IRunnerPawn* const runner = FindRunner();
  if (!runner) return;
  const Vec3 eye = Owner().Position(), toEye = Normalized(eye - runner->Center()), ahead = Owner().Forward();
  Fade(eye, runner->Center() + toEye * Before, Around, turns ? 0 : Shown_, Layer::Obstacle);
  Fade(eye, eye + ahead * BeforeTheEye, AsideOfIt, 0, Layer::Obstacle);
  // Coins over a jump pad hang as high as the eye of those who run past it.
  const float toRunner = Dot(runner->Center() - eye, ahead);
  Fade(eye, eye + ahead * std::max(toRunner - Before, 0.0f), AroundTheEye, 0, Layer::Pickup);
}

void SeeThrough::Fade(Vec3 from, Vec3 to, float around, float shown, int layer) {
  ColliderRef found[8];
  for (const ColliderRef& collider : OverlapCapsule(from, to, around, found, 1u << layer)) {
    auto* const obstacle = collider->Owner().FindInParents<Obstacle>();
    auto* const mesh = (obstacle ? obstacle->Owner() : collider->Owner()).FindInChildren<MeshRenderer>();
    if (!mesh) continue;
    auto faded = std::ranges::find_if(
        faded_, [&](const Faded& known) { return std::ranges::count(known.Meshes, Ref<MeshRenderer>(mesh)) > 0; });
    if (faded == faded_.end()) {
      faded_.emplace_back(obstacle ? MeshesOfWhole(*obstacle) : std::vector{Ref<MeshRenderer>(mesh)});
      faded = std::prev(faded_.end());
    }
    faded->Goal = std::min(faded->Goal, shown);
  }
}

bool SeeThrough::IsBehindRunner(const Ref<MeshRenderer>& mesh) const {
  const IRunnerPawn* const runner = FindRunner();
  if (!runner || !mesh) return false;
  const Vec3 eye = Owner().Position(), ahead = Owner().Rotation() * Forward;
  const float depth = Dot(mesh->Owner().Position() - eye, ahead);
  return depth > 0 && depth < Dot(runner->Center() - eye, ahead);
}

void SeeThrough::OnLateUpdate() {
  for (Faded& faded : faded_) {
    if (std::ranges::none_of(faded.Meshes, [&](const auto& mesh) { return IsBehindRunner(mesh); })) faded.Goal = 1;
  }
  const bool turns = Turns();
  FadeObstructions(turns);
  const float step = Time::Delta() / (turns ? FadeTime_ / 4 : FadeTime_);
  std::erase_if(faded_, [&](Faded& faded) {
    faded.Shown = MoveTowards(faded.Shown, faded.Goal, step);
    for (const Ref<MeshRenderer>& mesh : faded.Meshes) {
      if (mesh) mesh->SetVisibleShare(faded.Shown);
    }
    return faded.Shown == 1;
  });
}

}  // namespace Vantor
