#pragma once
#include "framework/actors/animator_wrapper.h"
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

// An obstacle with two phases: it is ready until ShouldTransitionFromReady returns true, then active for good.
class AnimatorControllerObstacle : public Obstacle {
 public:
  enum class SubStateCategory { None, Ready, Active };  // None: before SetUp

  static void Describe(TypeBuilder<AnimatorControllerObstacle>& type);
  void SetUp(ObstacleTraits traits, Ref<const PartTemplate> source) override;
  void OnUpdate() override;
  SubStateCategory SubState() const { return subState_; }

 protected:
  void Play(const AnimatorControllerState& state);
  virtual const AnimatorControllerState& GetAnimatorControllerStateByCategory(SubStateCategory category) const = 0;
  virtual bool ShouldTransitionFromReady(float /*deltaTime*/) { return true; }  // called each frame

  Ref<GameCore::AnimatorWrapper> AnimatorWrapper_;

 private:
  void Enter(SubStateCategory category);
  SubStateCategory subState_ = SubStateCategory::None;
};

}  // namespace Ostrel::Nembra::RunnerMode
