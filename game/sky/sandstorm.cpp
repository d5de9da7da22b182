/*
 * Blends fog, sun and sky tint towards those of a storm and gives them back afterwards.
 * SandstormController runs a coroutine that moves Percent through calm, rise, storm and fall.
 * Sandstorm reads Percent in each late update and writes the mixture to the renderer. It remembers
 * what it wrote in shown_, to tell its own values from those that others have set since.
 */
#include "game/sky/sandstorm.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/rendering/light.h"
#include "engine/rendering/picture_effects.h"
#include "engine/rendering/renderer.h"
#include "framework/objects/part_of.h"
#include "game/runner/camera/main_camera.h"
#include "game/track/follow_lands.h"

namespace Vantor::Sky {

void Sandstorm::Describe(TypeBuilder<Sandstorm>& type) {
  type.Field("FadeTime", &Sandstorm::FadeTime_)
      .Field("FogColor", &Sandstorm::FogColor_)
      .Field("LightColor", &Sandstorm::LightColor_)
      .Field("SkyColor", &Sandstorm::SkyColor_)
      .Field("StartDistance", &Sandstorm::StartDistance_)
      .Field("EndDistance", &Sandstorm::EndDistance_)
      .Field("Feature", &Sandstorm::Feature_);
}

Sandstorm::Air Sandstorm::Now() {
  const Surroundings& air = renderer->Surroundings;
  const Light* const sun = renderer->Sun();
  // Show writes the sun's colour to the same place that is read here, so values it has set compare
  // equal to shown_ on the next read.
  return {air.Fog, sun ? sun->Colour : air.Sun, air.SkyTint, air.FogStart, air.FogEnd};
}
void Sandstorm::Show(const Air& air) {
  Surroundings& now = renderer->Surroundings;
  now.Fog = air.Fog;
  Light* const sun = renderer->Sun();
  (sun ? sun->Colour : now.Sun) = air.Sun;
  now.SkyTint = air.SkyTint;
  now.FogStart = air.FogStart;
  now.FogEnd = air.FogEnd;
}

void Sandstorm::OnLateUpdate() {
  // Other surroundings, such as the map's, have no storm.
  const float p = renderer->SurroundingsOverride ? 0 : std::min(Percent, 1.f);
  auto* const effects = Owner().Find<PictureEffects>();
  // Set before the return below, so that the grain also goes to 0 when the storm ends.
  if (effects && effects->Grain) effects->Grain->Intensity = p;
  if (p <= 0) return Cleanup();
  if (!std::exchange(storms_, true)) Feature_->SetActive(true);
  if (MainCamera::InstanceExists()) {
    const SceneObject& eye = MainCamera::Instance()->Owner();
    Owner().SetPosition(eye.Position());
    // Dropping the height of the view direction keeps this object level when the camera looks up
    // or down.
    Owner().SetRotation(LookRotation(eye.Forward() * Vec3(1, 0, 1)));
  }
  // Without this test the storm would be blended onto its own result. With a fog start of 50, a
  // storm value of 0 and p at 0.5, it shows 25, and would show 12.5 a frame later.
  if (const Air now = Now(); now != shown_) before_ = now;  // the land or the hour has changed the light
  shown_ = {Lerp(before_.Fog, FogColor_, p), Lerp(before_.Sun, LightColor_, p), Lerp(before_.SkyTint, SkyColor_, p),
            std::lerp(before_.FogStart, StartDistance_, p), std::lerp(before_.FogEnd, EndDistance_, p)};
  Show(shown_);
}

void Sandstorm::Cleanup() {
  if (!std::exchange(storms_, false)) return;
  // If others have changed the light since the last Show, theirs is kept.
  if (Now() == shown_) Show(before_);
  if (Feature_) Feature_->SetActive(false);  // null while the scene is removed
}

void SandstormController::Describe(TypeBuilder<SandstormController>& type) {
  type.Field("IdleTime", &SandstormController::IdleTime_)
      .Field("StartTime", &SandstormController::StartTime_)
      .Field("RunTime", &SandstormController::RunTime_)
      .Field("EndTime", &SandstormController::EndTime_)
      .Field("Land", &SandstormController::Land_);
}

void SandstormController::OnStart() {
  Sandstorm_ = &PartOf<Sandstorm>(Owner());
  if (Land_) {
    // With a land given, no storm may come until FollowLands has reported that land.
    isThere_ = false;
    StartRoutine(FollowLands(this, &SandstormController::OnLandChanged));
  }
  StartRoutine(Cycle());
}

Routine SandstormController::Cycle() {
  for (;;) {
    while (!isThere_) co_await NextFrame();
    co_await Phase(IdleTime_, 0, 0);
    // If the land was left during the calm, waiting starts over, and the next visit begins with a
    // full calm.
    if (!isThere_) continue;
    co_await Phase(StartTime_, 0, 1);
    co_await Phase(RunTime_, 1, 1);
    co_await Phase(EndTime_, 1, 0);
    // The last step of the fall stays just above 0, since t never reaches seconds within the loop.
    // Exactly 0 makes Sandstorm clean up.
    Sandstorm_->Percent = 0;
    co_await NextFrame();  // waits at least one frame, even if all phases are empty
  }
}

// Calm and storm end when the runner leaves their land.
Routine SandstormController::Phase(float seconds, float from, float to) {
  // Rise and fall have different ends and run to completion even outside the land, so the strength
  // does not jump. With 0 seconds the body is skipped, and nothing is divided by 0.
  for (float t = 0; t < seconds && (isThere_ || from != to); t += Time::Delta()) {
    Sandstorm_->Percent = std::lerp(from, to, t / seconds);
    co_await NextFrame();
  }
}

}  // namespace Vantor::Sky
