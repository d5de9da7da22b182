#pragma once
#include "engine/math/curve.h"
#include "engine/tweens/tween.h"
#include "framework/events/game_event_system.h"
#include "game/names.h"

namespace Vantor::UI {

// Keeps the runner out of the picture of the pets' screen, because the camera is so close that he would fill it.
class HidePlayerDuringPetScene final : public Component {
 public:
  static void Describe(TypeBuilder<HidePlayerDuringPetScene>& type);
  void MovePlayerAway();
  void MovePlayerBack();

  void OnEnable() override;

 private:
  void HandleHubLeaveStart(const IGameEventData*) { move_.Complete(); }  // the run needs the runner on his place
  void Move(Vec3 target, float seconds);

  Ref<SceneObject> MoveTarget_;
  float MoveDuration_ = 1, MoveBackDuration_ = 1;  // seconds
  Curve ExitEasing_;  // of both ways; times and values from 0 to 1

  Vec3 RunnerOrigin_{0};
  bool RunnerHidden_ = false;
  Tween move_;
};

}  // namespace Vantor::UI
