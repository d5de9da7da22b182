#pragma once
#include "framework/objects/scene_singleton.h"
#include "game/names.h"

namespace Vantor::Hub {

// The sunstone in the runner's left hand while he waits at the gate. He puts it away when he starts to run.
class HubRelicBehaviour final : public SceneSingleton<HubRelicBehaviour> {
 public:
  static void Describe(TypeBuilder<HubRelicBehaviour>& type);
  void OnLateUpdate() override;  // runs after the animation has moved the hand
  void OnPickupEvent();

 private:
  bool FindHand();  // also finds the hand of another body

  std::string TriggerName_;  // trigger of the parent's animator, set when the stone is put away
  Vec3 Offset_{0};  // metres from the wrist, along the forearm
  Ref<SceneObject> hand_;
};

}  // namespace Vantor::Hub
