/*
 * Flies pooled copies of a picture to a target on the screen and reports each arrival. Start takes
 * an idle flight, or has FindIdle add one, and tweens it. Arrive, called at the tween's end or by
 * ArriveAll, hides the picture, frees the flight and raises the event before the caller's own
 * callback. Flights are passed on by index, because the vector may move its elements when it
 * grows.
 */
#include "game/runner/coin_meter/flying_pictures.h"

#include <algorithm>

#include "engine/rendering/camera.h"
#include "engine/rendering/particle_system.h"
#include "engine/tweens/tween.h"

namespace Vantor {

void FlyingPictures::Describe(TypeBuilder<FlyingPictures>& type) {
  type.Field("Template", &FlyingPictures::Template_)
      .Field("Target", &FlyingPictures::Target_)
      .Field("Duration", &FlyingPictures::Duration_);
}

void FlyingPictures::Start(Vec3 from, int worth, std::function<void()> arrived) {
  const Camera* const camera = Camera::Main();
  // Without a camera there is no place on the screen to start from, so the worth is reported at
  // once instead of being lost.
  if (!camera) {
    Arrived(worth);
    if (arrived) arrived();
    return;
  }
  const std::size_t index = FindIdle();
  Flight& flight = flights_[index];
  flight.Worth = worth;
  flight.Arrived = std::move(arrived);
  flight.IsOn = true;
  ++inFlight_;
  SceneObject& picture = flight.Picture->Owner();
  picture.SetActive(true);
  const Vec3 start(Vec2(camera->ScreenPoint(from)), 0);
  const auto show = [this, &picture, start](float share) {  // the meter may still slide into view
    picture.SetPosition(Lerp(start, Target_->Position(), share));
    picture.SetLocalScale(Vec3(1 - share));
  };
  // A reused picture still lies where its last flight ended, so it is placed before the tween's
  // first step.
  show(0);
  ValueTo(
      picture, [] { return 0.f; }, show, 1.f, Duration_)
      .SetEase(Ease::Linear)
      .OnComplete([this, index] { Arrive(index); });
}

std::size_t FlyingPictures::FindIdle() {
  const auto idle = std::ranges::find(flights_, false, &Flight::IsOn);
  if (idle != flights_.end()) return idle - flights_.begin();
  flights_.push_back({Instantiate(Template_->Owner(), Template_->Owner().Parent()).Find<Image>()});
  return flights_.size() - 1;
}

void FlyingPictures::ArriveAll() {
  // The size is read anew each round, because a callback may start another flight and make the
  // vector grow.
  for (std::size_t index = 0; index < flights_.size(); ++index) {
    if (!flights_[index].IsOn) continue;
    // If the tween ran on, its end would call Arrive again and lower the count of flights twice.
    if (flights_[index].Picture) KillTweens(flights_[index].Picture->Owner());
    Arrive(index);
  }
}

void FlyingPictures::Arrive(std::size_t index) {
  if (flights_[index].Picture) flights_[index].Picture->Owner().SetActive(false);
  flights_[index].IsOn = false;
  --inFlight_;
  Arrived(flights_[index].Worth);
  // The callback is moved out before it runs, so it is called once and stays valid even if it
  // starts flights that move the vector.
  if (const auto arrived = std::exchange(flights_[index].Arrived, nullptr)) arrived();
}

void PlayAnew(const std::vector<Ref<engine::ParticleSystem>>& effects) {
  for (const auto& effect : effects) {
    effect->Stop();
    effect->Play();
  }
}

}  // namespace Vantor
