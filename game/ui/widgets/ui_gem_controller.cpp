/*
 * Lets a number of gems fly from one place to another. PlayAnimation replaces both ends with
 * points of its own and calls Play, which clears the gems of the former play and launches new
 * ones. Launch gives each gem its own sequence: it grows while it scatters around the start,
 * travels to the target and shrinks away.
 */
#include "game/ui/widgets/ui_gem_controller.h"

#include <cmath>

#include "engine/log/log.h"
#include "engine/objects/world.h"
#include "engine/ui/rect_transform.h"
#include "framework/utilities/random/random_utilities.h"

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

// The point is a child of this object, as the gems are, so Launch reads both ends relative to the
// parent in which the gems move. It is placed at the world centre of the given rectangle.
RectTransform& UI_GemController::MakePoint(const char* name, const RectTransform& at) {
  const Vec3 place = at.WorldCentre();
  SceneObject& point = world->Create(name, &Owner());
  auto& rectangle = point.Add<RectTransform>([](RectTransform& r) { r.SetAnchors(Anchors::Centre); });
  point.SetPosition(place);
  points_.push_back(&point);
  return rectangle;
}

void UI_GemController::PlayAnimation(std::int32_t gemsAmount, RectTransform& from, RectTransform& to) {
  GemsAmount_ = gemsAmount;
  // The former points are set aside and destroyed only after the new ones are made, because
  // PlayAnimationWithDefaultValues passes them in as `from` and `to`.
  const auto former = std::exchange(points_, {});
  OriginalPosition_ = &MakePoint("TempOriginalPosition", from);
  TargetPosition_ = &MakePoint("TempTargetPosition", to);
  for (const Ref<SceneObject>& point : former) Destroy(point);
  Play();
}

void UI_GemController::PlayAnimationWithDefaultValues() {
  Log("<color=yellow>Play Fake Animation (For Testing)</color>", this);
  if (OriginalPosition_ && TargetPosition_) PlayAnimation(GemsAmount_, *OriginalPosition_, *TargetPosition_);
}

void UI_GemController::Play() {
  if (!OriginalPosition_ || !TargetPosition_ || !GemPrefab_) return;
  Owner().MoveToLast();
  // Gems that have arrived are only scaled to 0 and stay until the next play removes them here. A
  // reference that has become null is skipped.
  for (const Ref<RectTransform>& gem : Gems_) {
    if (gem) Destroy(&gem->Owner());
  }
  Gems_.clear();
  for (int i = 0; i < GemsAmount_; ++i) Launch(i);
}

void UI_GemController::Launch(int place) {
  SceneObject& object = Instantiate(*GemPrefab_, &Owner());
  // A prefab without a rectangle gets one, since the flight moves the gem by its anchored
  // position.
  auto* found = object.Find<RectTransform>();
  RectTransform& gem = found ? *found : object.Add<RectTransform>();
  Gems_.push_back(&gem);
  const Vec2 start = OriginalPosition_->AnchoredPosition();
  gem.SetAnchoredPosition(start);
  object.SetLocalRotation(NoRotation);
  object.SetLocalScale(Zero);

  IRandomNumberGenerator& random = *RandomUtilities::sharedRandomNumberGenerator;
  // The square root spreads the gems evenly over the disc: half the radius encloses a quarter of
  // the area, and a random value of 0.25 gives just that half.
  const float direction = random.ValueFrom0To(2 * Pi),
              distance = InitialRadius_ * std::sqrt(random.ValueBetween0And1());
  const Vec2 scattered = start + distance * Vec2(std::cos(direction), std::sin(direction));
  const Quat turned = Euler({0, 0, static_cast<float>(random.ValueFrom0To(360))});
  // Drawn anew at each use, so the move and the turn of one gem may differ by 0.1 s.
  const auto travel = [&] { return TravelDuration_ - (random.ValueFrom0To(2) == 0 ? 0 : 0.1f); };

  Sequence flight = StartSequence(&gem);
  // Gem 0 has no delay here and gem 10 has 0.25 s, so the gems leave one after another;
  // InitialDelay_ is added for each.
  flight.SetDelay(0.025f * static_cast<float>(place));
  flight.AppendInterval(InitialDelay_);
  flight.Append(ScaleTo(object, 1, AppearDuration_).SetEase(AppearScaleEase_))
      .Join(TurnTo(object, turned, AppearDuration_).SetEase(AppearScaleEase_))
      .Join(MoveTo(gem, scattered, AppearDuration_).SetEase(AppearPositionEase_));
  // The component may be gone when the call is due, hence the check through a Ref. The event is
  // raised once for each gem, after it has scattered.
  flight.AppendCall([self = Ref(this)] {
    if (self) self->OnStartSound_();
  });
  // The target is read at launch, so moving the point later does not redirect a gem that is under
  // way.
  flight.Append(MoveTo(gem, TargetPosition_->AnchoredPosition(), travel()).SetEase(TravelEase_))
      .Join(TurnTo(object, NoRotation, travel()).SetEase(TravelEase_));
  flight.Append(ScaleTo(object, 0, DisappearDuration_).SetEase(DisappearScaleEase_));
}

}  // namespace Vantor::UI
