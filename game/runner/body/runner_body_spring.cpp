/*
 * Moves a damped spring that sets the body's scale, and turns the body by its smoothed sideways
 * speed. State changes of the runner only push stretchSpeed_; OnLateUpdate then does the rest each
 * frame.
 */
#include "game/runner/body/runner_body_spring.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/loop/time.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"

namespace Ostrel::Nembra::RunnerMode {

void RunnerBodySpring::Describe(TypeBuilder<RunnerBodySpring>& type) {
  type.Field("Turn", &RunnerBodySpring::Turn_).Field("Stiffness", &RunnerBodySpring::Stiffness_);
}

void RunnerBodySpring::OnStart() {
  runner_ = Owner().FindInParents<RunnerPawn>();
  if (!runner_) return;
  place_ = runner_->Position();
  runner_->StateMachine().OnStateChange.Add(this, [this](IState<RunnerPawn>* now) {
    const RunnerPawnStates& states = runner_->States();
    const IState<RunnerPawn>* const before = std::exchange(before_, now);
    if (now == &states.Jumping) stretchSpeed_ += 2.4f;
    if (now == &states.FastFalling) stretchSpeed_ += 2.6f;
    // A slide out of a fast fall squashes harder, by 2.6 instead of 0.8, because it is a landing
    // too.
    if (now == &states.Sliding) stretchSpeed_ -= before == &states.FastFalling ? 2.6f : 0.8f;
    if (now == &states.Running) stretchSpeed_ += before == &states.Sliding ? 0.6f : -2.6f;
  });
}

void RunnerBodySpring::OnLateUpdate() {
  // Short steps keep the stiff spring stable after a slow frame. Zero seconds must not reach
  // TurnAside, which divides by them.
  const float seconds = std::min(Time::Delta(), 0.02f);
  if (!runner_ || seconds <= 0) return;
  Stretch(seconds);
  TurnAside(seconds);
}

void RunnerBodySpring::Stretch(float seconds) {
  // At a stiffness of 420 the damping is about 22.5, roughly half of what would stop all
  // overshoot, so the body wobbles a little.
  stretchSpeed_ += (-Stiffness_ * stretch_ - 1.1f * std::sqrt(Stiffness_) * stretchSpeed_) * seconds;
  stretch_ = std::clamp(stretch_ + stretchSpeed_ * seconds, -0.25f, 0.25f);
  // Keeps the volume: a stretch of 0.25 gives a width of about 0.894, and 0.894 * 0.894 * 1.25 is
  // 1.
  const float thin = 1 / std::sqrt(1 + stretch_);
  Owner().SetLocalScale({thin, 1 + stretch_, thin});
}

void RunnerBodySpring::TurnAside(float seconds) {
  const Vec3 way = runner_->Position() - std::exchange(place_, runner_->Position());
  const float speed = std::clamp(Dot(way, runner_->Transform().Right()) / seconds, -30.f, 30.f);
  sideways_ += (speed - sideways_) * std::min(seconds * 22, 1.f);
  Owner().SetLocalRotation(Euler({0, Turn_ * sideways_, 0}));
}

}  // namespace Ostrel::Nembra::RunnerMode
