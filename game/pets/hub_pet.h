#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor {

// The pet that waits in the hub, as the cameras there see it: a component found in the scene.
class IHubPet {
 public:
  virtual ~IHubPet() = default;
  virtual void SetPauseIdleBreaksInHub(bool paused) = 0;  // it stands still for a portrait
  virtual bool StandsOnRoad() const = 0;  // else it flies beside the runner
  virtual SceneObject* HubCameraFollowTarget() const = 0;  // null: the middle of its body
};

}  // namespace Vantor
