#pragma once
#include "framework/objects/scene_singleton.h"
#include "game/names.h"

namespace Vantor::Hub {

// The sunstone that the runner holds in his left hand at the gate. He puts it away when he sets off.
class HubRelicBehaviour final : public SceneSingleton<HubRelicBehaviour> {
 public:
  static void Describe(TypeBuilder<HubRelicBehaviour>& type);
  void OnLateUpdate() override;  // the hand has moved
  void OnPickupEvent();

 private:
  bool FindHand();  // that of a new body, too

  std::string TriggerName_;  // of the animator above it, for when it is put away
  Vec3 Offset_{0};  // metres from the wrist, along the forearm
  Ref<SceneObject> hand_;
};

}  // namespace Vantor::Hub
