/*
 * Takes an obstacle from ready to active and plays the animator state that the subclass names for
 * each phase. SetUp begins with ready, OnUpdate asks each frame whether to go on, and Enter
 * records and plays the new phase.
 */
#include "game/track/obstacles/animator_controller_obstacle.h"

#include "engine/loop/time.h"

namespace Ostrel::Nembra::RunnerMode {

void AnimatorControllerObstacle::Describe(TypeBuilder<AnimatorControllerObstacle>& type) {
  type.Field("AnimatorWrapper", &AnimatorControllerObstacle::AnimatorWrapper_);
}

void AnimatorControllerObstacle::SetUp(ObstacleTraits traits, Ref<const PartTemplate> source) {
  Obstacle::SetUp(std::move(traits), source);
  Enter(SubStateCategory::Ready);
}

void AnimatorControllerObstacle::OnUpdate() {
  if (subState_ == SubStateCategory::Ready && ShouldTransitionFromReady(Time::Delta())) Enter(SubStateCategory::Active);
}

void AnimatorControllerObstacle::Enter(SubStateCategory category) {
  subState_ = category;
  Play(GetAnimatorControllerStateByCategory(category));
}

void AnimatorControllerObstacle::Play(const AnimatorControllerState& state) {
  // Without an animator the phases still change.
  if (AnimatorWrapper_) AnimatorWrapper_->Play(state);
}

}  // namespace Ostrel::Nembra::RunnerMode
