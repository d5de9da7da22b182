/*
 * Creates a burst of gems that pop up around one point, fly to another and shrink away. Both
 * public entry points lead to Play, which clears the gems of the previous run and calls Launch
 * once for each new one. Launch places a gem and hands the rest to a tween sequence of its own, so
 * the gems move independently. A gem that has finished stays in Gems_ at scale 0 until the next
 * Play destroys it.
 */
#include "game/ui/effects/ui_gem_controller.h"

#include <cmath>

#include "engine/log/log.h"
#include "engine/ui/rect_transform.h"
#include "framework/random/random_utilities.h"

namespace Vantor::UI {

void UI_GemController::Describe(TypeBuilder<UI_GemController>& type) {
  type.Field("OriginalPosition", &UI_GemController::OriginalPosition_)
      .Field("TargetPosition", &UI_GemController::TargetPosition_)
      .Field("GemsAmount", &UI_GemController::GemsAmount_)
      .Field("GemPrefab", &UI_GemController::GemPrefab_)
      .Field("InitialRadius", &UI_GemController::InitialRadius_)
      .Field("InitialDelay", &UI_GemController::InitialDelay_)
      .Field("AppearDuration", &UI_GemController::AppearDuration_)
      .Field("AppearScaleEase", &UI_GemController::AppearScaleEase_)
      .Field("AppearPositionEase", &UI_GemController::AppearPositionEase_)
      .Field("TravelDuration", &UI_GemController::TravelDuration_)
      .Field("TravelEase", &UI_GemController::TravelEase_)
      .Field("DisappearDuration", &UI_GemController::DisappearDuration_)
      .Field("DisappearScaleEase", &UI_GemController::DisappearScaleEase_)
      .Field("OnStartSound", &UI_GemController::OnStartSound_)
      .Operation("PlayAnimationWithDefaultValues", &UI_GemController::PlayAnimationWithDefaultValues);
}

// The arguments overwrite the described fields, so a later PlayAnimationWithDefaultValues reuses
// this amount and these two places.
void UI_GemController::PlayAnimation(std::int32_t gemsAmount, RectTransform& from, RectTransform& to) {
  GemsAmount_ = gemsAmount;
  OriginalPosition_ = &from;
  TargetPosition_ = &to;
  Play();
}

void UI_GemController::PlayAnimationWithDefaultValues() {
  Log("<color=yellow>Play Fake Animation (For Testing)</color>", this);
  Play();
}

void UI_GemController::Play() {
  // Leaves before anything is destroyed, so gems of an earlier run stay when a reference is
  // missing.
  if (!OriginalPosition_ || !TargetPosition_ || !GemPrefab_) return;
  Owner().MoveToLast();
  for (const Ref<SceneObject>& gem : Gems_) Destroy(gem);
  Gems_.clear();
  for (int i = 0; i < GemsAmount_; ++i) Launch(i);
}

void UI_GemController::Launch(int place) {
  SceneObject& gem = Instantiate(*GemPrefab_, &Owner());
  Gems_.push_back(&gem);
  // Both centres are read once here; a gem does not follow a target that moves later.
  const Vec3 start = OriginalPosition_->WorldCentre(), target = TargetPosition_->WorldCentre();
  gem.SetPosition(start);
  gem.SetLocalRotation(NoRotation);
  gem.SetLocalScale(Zero);

  IRandomNumberGenerator& random = *RandomUtilities::sharedRandomNumberGenerator;
  // The square root spreads the gems evenly over the disc: a draw of 0.25 gives half the radius,
  // and half the radius encloses a quarter of the area. Without it they would crowd at the centre.
  const float direction = random.ValueFrom0To(2 * Pi),
              distance = InitialRadius_ * std::sqrt(random.ValueBetween0And1());
  // Converts the radius to world size: at a scale of 2, a radius of 50 reaches 100.
  const float unit = Owner().Scale().x;  // pixels
  const Vec3 scattered = start + distance * unit * Vec3(std::cos(direction), std::sin(direction), 0);
  const Quat turned = Euler({0, 0, static_cast<float>(random.ValueFrom0To(360))});
  // Each call draws anew, so the move and the turn of one gem may last 1.5 and 1.4 seconds.
  const auto travel = [&] { return TravelDuration_ - (random.ValueFrom0To(2) == 0 ? 0 : 0.1f); };

  Sequence flight = StartSequence(&gem);
  // Staggers the gems: the tenth, at place 9, waits 0.225 seconds, plus InitialDelay_.
  flight.SetDelay(0.025f * static_cast<float>(place));
  flight.AppendInterval(InitialDelay_);
  flight.Append(ScaleTo(gem, 1, AppearDuration_).SetEase(AppearScaleEase_))
      .Join(TurnTo(gem, turned, AppearDuration_).SetEase(AppearScaleEase_))
      .Join(MoveTo(gem, scattered, AppearDuration_).SetEase(AppearPositionEase_));
  // Runs once the gem has appeared, just before it travels. The sequence belongs to the gem, hence
  // the check that the controller still exists.
  flight.AppendCall([self = Ref(this)] {
    if (self) self->OnStartSound_();
  });
  flight.Append(MoveTo(gem, target, travel()).SetEase(TravelEase_))
      .Join(TurnTo(gem, NoRotation, travel()).SetEase(TravelEase_));
  flight.Append(ScaleTo(gem, 0, DisappearDuration_).SetEase(DisappearScaleEase_));
}

}  // namespace Vantor::UI
