/*
 * Turns the runner's events into clips, stretching, turning, flicker and the sound of coins.
 * OnStart finds the parts and subscribes; after that everything here runs from an event of the
 * runner. Single events start a clip and push stretchSpeed_, and Follow, on each Moved, lets that
 * push swing out as a damped spring.
 */
#include "samples/causeway/runner_body.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "samples/causeway/runner.h"

namespace samples {

using namespace engine;

void RunnerBody::Describe(TypeBuilder<RunnerBody>& type) {
  type.Field("Coins", &RunnerBody::Coins_)
      .Field("Turn", &RunnerBody::Turn_)
      .Field("Stiffness", &RunnerBody::Stiffness_);
}

void RunnerBody::OnStart() {
  runner_ = Owner().FindInParents<Runner>();
  animator_ = Owner().Find<Animator>();
  figure_ = Owner().Find<FigureRenderer>();

  // Each move starts its animation, and a push that the body springs back from: longer when it takes off, shorter when
  // it lands.
  const auto show = [this](Event<>& event, const char* state, float push) {
    // The push is added to what is left of the last one. Clearing falling_ lets Follow start the
    // fall clip again.
    event.Add(this, [this, state = Animator::StringToHash(state), push] {
      animator_->Play(state);
      stretchSpeed_ += push;
      falling_ = false;
    });
  };
  show(runner_->Jumped, "JumpStart", 2.4f);
  show(runner_->Dropped, "FastFall", 2.6f);
  show(runner_->Landed, "FallEnd", -2.6f);
  show(runner_->SlideBegan, "SlideBegin", -0.8f);
  show(runner_->SlideEnded, "SlideEnd", 0.6f);
  show(runner_->Hurt, "ForgiveRunFeet", -2);
  runner_->ChangedLane.Add(this, &RunnerBody::ChangeLane);
  runner_->CoinTaken.Add(this, &RunnerBody::TakeCoin);
  runner_->Moved.Add(this, &RunnerBody::Follow);
  animator_->Play("RunLoop");
}

void RunnerBody::ChangeLane() {
  const bool left = runner_->Lane() < runner_->FormerLane();
  if (runner_->Sliding()) {
    animator_->Play(left ? "LaneChangeSlideLeft" : "LaneChangeSlideRight");
  } else if (runner_->Grounded()) {
    animator_->Play(left ? "LaneChangeRunLeft" : "LaneChangeRunRight");
  } else {
    animator_->Play(left ? "LaneChangeAirLeft" : "LaneChangeAirRight");
  }
}

void RunnerBody::Follow() {
  static const int RunSpeed = Animator::StringToHash("RunSpeed"), Fall = Animator::StringToHash("Fall");
  const float seconds = Time::Delta();
  animator_->SetFloat(RunSpeed, runner_->Speed());
  // The exchange stands last, so falling_ is set only when the other conditions hold, and the clip
  // starts once per fall.
  if (!runner_->Grounded() && runner_->RiseSpeed() < -2 && runner_->AirTime() > 0.15f && !std::exchange(falling_, true))
    animator_->Play(Fall);

  // With a stiffness of 420 the damping is 1.1 * 20.5 = 22.5, about half of what would stop all
  // swinging, so he overshoots a little. Steps are cut to 0.02 s because a long frame would make
  // the spring burst.
  stretchSpeed_ += (-Stiffness_ * stretch_ - 1.1f * std::sqrt(Stiffness_) * stretchSpeed_) * std::min(seconds, 0.02f);
  stretch_ = std::clamp(stretch_ + stretchSpeed_ * std::min(seconds, 0.02f), -0.25f, 0.25f);
  // Keeps his volume: at a stretch of 0.25 he is 1.25 times as tall and 0.894 times as wide and
  // deep.
  const float thin = 1 / std::sqrt(1 + stretch_);
  Owner().SetLocalScale({thin, 1 + stretch_, thin});

  // Closes 22 / 60 = 37% of the gap in a frame of 1/60 s; the limit of 1 prevents overshooting in
  // long frames.
  sideways_ += (runner_->AsideSpeed() - sideways_) * std::min(seconds * 22, 1.f);
  Owner().SetLocalRotation(Euler({0, Turn_ * sideways_, 0}));

  const bool hidden = runner_->Safe() && std::fmod(Time::Now(), 0.16) < 0.06;
  figure_->SetShown(hidden ? 0.35f : 1);
}

void RunnerBody::TakeCoin() {
  static constexpr int Scale[] = {0, 2, 4, 7, 9, 12, 14, 16};  // half tones
  // Coins less than 0.6 s apart climb one step, up to the last index, 7; a longer pause starts
  // again at 0.
  coinsInARow_ = Time::Now() - std::exchange(lastCoin_, Time::Now()) < 0.6 ? std::min(coinsInARow_ + 1, 7) : 0;
  // Twelve half tones double the pitch: the sixth coin in a row has index 5, thus 12 half tones
  // and a pitch of 2.
  Coins_->Pitch = std::exp2(static_cast<float>(Scale[coinsInARow_]) / 12);
  Coins_->PlayOneShot(Coins_->Clip);
}

}  // namespace samples
