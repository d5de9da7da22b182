#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor {

// The pet that waits in the hub, as seen by the hub's cameras. They find this component in the scene.
class IHubPet {
 public:
  virtual ~IHubPet() = default;
  virtual void SetPauseIdleBreaksInHub(bool paused) = 0;  // true: the pet holds still for a portrait
  virtual bool StandsOnRoad() const = 0;  // false: the pet flies beside the runner
  virtual SceneObject* HubCameraFollowTarget() const = 0;  // null: the cameras follow the middle of the pet's body
};

}  // namespace Vantor
