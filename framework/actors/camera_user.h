/*
 * Lets other code give an object a camera and ask for it without knowing the object's class.
 */
#pragma once
#include "engine/objects/object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

class BaseCamera;

class ICameraUser {
 public:
  virtual ~ICameraUser() = default;
  // The type is qualified because, inside this class, the plain name BaseCamera means the method.
  virtual Ref<GameCore::BaseCamera> BaseCamera() const = 0;
  virtual void SetBaseCamera(Ref<GameCore::BaseCamera> camera) = 0;
  virtual bool HasCameraAssigned() const = 0;
};

}  // namespace Ostrel::Nembra::GameCore
