/*
 * Picks the curve of the current land or experience, samples it by the time spent running and
 * writes the result to global shader values. Lands arrive through FollowLands and experiences
 * through the track's event; both end in TransitionToCurves, which sets up a blend that OnUpdate
 * carries out. The same update turns the far world and offsets it by the camera's climb.
 */
#include "game/sky/curve_properties_manager.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/sky/curve_properties_table.h"
#include "game/track/follow_lands.h"
#include "game/track/themes/segment_theme_extensions.h"

namespace Vantor::Sky {

static constexpr Vec2 Most{MaxHorizontal, MaxVertical};
static constexpr ValueId Bend = "_CurveSettings", Horizon = "_HorizonPanOffset", Climb = "_LerpedCameraYPos";
static constexpr float UsualSpeed = 15;  // metres a second

void CurvePropertiesManager::Describe(TypeBuilder<CurvePropertiesManager>& type) {
  type.Field("HorizonPanMultiplier", &CurvePropertiesManager::HorizonPanMultiplier_)
      .Field("LerpSpeed", &CurvePropertiesManager::LerpSpeed_);
}

void CurvePropertiesManager::OnStart() { StartRoutine(FollowTheRoad()); }

Routine CurvePropertiesManager::FollowTheRoad() {
  co_await FollowLands(this, &CurvePropertiesManager::OnThemeChanged);
  if (TrackSystem* const road = RoadOfTheRun())
    road->OnExperienceTransitioned.Add(this, &CurvePropertiesManager::OnExperienceChanged);
}

void CurvePropertiesManager::OnThemeChanged(Ref<SegmentTheme> theme) {
  if (!theme) return;
  const TrackCurve* const own = theme->TryGetExtension<SegmentThemeCurveExtension>();
  // Stored even while an experience has its own curve, because OnExperienceChanged returns to it
  // afterwards. A land without the extension gets the default curve.
  ofLand_ = own ? *own : TrackCurve();
  if (!ofExperience_) TransitionToCurves(ofLand_);
}

void CurvePropertiesManager::OnExperienceChanged(IExperience& experience) {
  const TrackCurve* const own = experience.TryGetExtension<ExperienceCurveExtension>();
  // Needs the old ofExperience_, so the flag changes afterwards. If neither the last experience
  // nor this one has a curve, the land's curve simply goes on.
  if (own || ofExperience_) TransitionToCurves(own ? *own : ofLand_);
  ofExperience_ = own != nullptr;
}

void CurvePropertiesManager::TransitionToCurves(const TrackCurve& curve) {
  // The same curve again must not restart the blend. TransitionTime is not compared, so a
  // difference in it alone changes nothing.
  if (curve.HorizontalOffsetCurve == played_.HorizontalOffsetCurve &&
      curve.VerticalOffsetCurve == played_.VerticalOffsetCurve && curve.CurveDuration == played_.CurveDuration) {
    return;
  }
  played_ = curve;
  // Starts from the bend on screen, so a blend that is interrupted halfway goes on without a jump.
  from_ = shown_;
  share_ = 0;
}

Vec2 CurvePropertiesManager::Now() const {
  // The curve repeats: after 25 seconds with a duration of 10, passes is 2.5 and phase 0.5. A
  // duration of 0 holds the curve at its start.
  const float passes = played_.CurveDuration > 0 ? time_ / played_.CurveDuration : 0,
              phase = passes - std::floor(passes);
  return {played_.HorizontalOffsetCurve.At(phase), played_.VerticalOffsetCurve.At(phase)};
}

void CurvePropertiesManager::OnUpdate() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  const auto* const runner = run ? run->ActivePawn() : nullptr;
  const bool hasFallen = runner && runner->Health().IsDead();
  // Outside a run, or once the runner is dead, the bend, the turn and the blend stand still, but
  // their values are still written below.
  if (run && run->IsRunning() && !hasFallen) {
    time_ += Time::Delta();
    // A road that lies k * d * d aside at distance d changes its heading by 2 * k for each metre.
    // With a bend of 1 that is 2 * 0.005 * 15 = 0.15 radians, about 8.6 degrees, a second.
    horizon_ -= 2 * shown_.x * Most.x * UsualSpeed * Time::Delta() * ToDegrees * HorizonPanMultiplier_;
    share_ = played_.TransitionTime > 0 ? std::min(share_ + Time::Delta() / played_.TransitionTime, 1.f) : 1;
  }
  shown_ = from_ + (Now() - from_) * share_;
  renderer->Globals.SetVector(Bend, Vec4(shown_ * Most, 0, 0));
  renderer->Globals.SetFloat(Horizon, horizon_);
  FollowCamera(run && run->IsRunning());
}

// The far world sinks a little when the camera climbs, and comes back slowly. A camera that jumps takes it along.
void CurvePropertiesManager::FollowCamera(bool isRunning) {
  constexpr float Jump = 15;  // metres
  const Camera* const eye = Camera::Main();
  if (!eye) return;
  const float height = eye->Owner().Position().y;
  // The limit of 1 keeps a long frame from overshooting the camera's height.
  eyeHeight_ += (height - eyeHeight_) * std::min(LerpSpeed_ * Time::Delta(), 1.f);
  // Catching up at once makes the offset below 0, so a respawn or another large jump does not
  // shift the far world.
  if (!isRunning || std::abs(height - eyeHeight_) > Jump) eyeHeight_ = height;
  renderer->Globals.SetFloat(Climb, height - eyeHeight_);
}

void CurvePropertiesManager::OnDisable() {
  // These values belong to the renderer and would otherwise keep the last bend after this
  // component is gone.
  renderer->Globals.SetVector(Bend, Vec4(0));
  renderer->Globals.SetFloat(Horizon, 0);
  renderer->Globals.SetFloat(Climb, 0);
}

}  // namespace Vantor::Sky
