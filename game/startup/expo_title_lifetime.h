#pragma once
#include "engine/animation/animator.h"
#include "engine/rendering/theme.h"
#include "game/names.h"

namespace Vantor::Expo {

// The runner on the title screen: stands and moves a little, and runs ahead when the player starts the game.
class ExpoTitleLifetime final : public Component {
 public:
  static void Describe(TypeBuilder<ExpoTitleLifetime>& type);
  void OnCreate() override;  // puts the chosen runner in the place of the authored one
  void OnEnable() override;
  void OnLateUpdate() override;

  void StartTitle();
  void ChangeToIdleAnimation();

 private:
  Routine PassTheTime();
  Routine RunAhead();

  Ref<Theme> Theme_;  // light and colours of the scene before the first run has ended
  Ref<Animator> TitleAnimator_;
  float Pause_ = 5;  // seconds between two idle moves
  RoutineHandle waiting_;
};

}  // namespace Vantor::Expo
