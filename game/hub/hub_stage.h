#pragma once
#include "engine/animation/animator.h"
#include "engine/rendering/theme.h"
#include "game/names.h"

namespace Vantor::Hub {

// The place where the runner waits for the player.
class HubStage final : public Component {
 public:
  static void Describe(TypeBuilder<HubStage>& type);
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override { StartRoutine(PassTheTime()); }
  void OnLateUpdate() override;

 private:
  Routine ShowHub();
  Routine PassTheTime();

  Ref<Theme> Theme_;
  Ref<Animator> Runner_;
  float Pause_ = 5;  // seconds that the runner stands before doing something
};

}  // namespace Vantor::Hub
