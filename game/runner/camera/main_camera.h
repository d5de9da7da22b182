#pragma once
#include "engine/cameras/camera_director.h"
#include "framework/objects/scene_singleton.h"
#include "game/names.h"

namespace Vantor {

// Sits on the engine's camera, beside the director that leads it from one virtual camera to the next.
class MainCamera final : public SceneSingleton<MainCamera> {
 public:
  static void Describe(TypeBuilder<MainCamera>& type);

  CameraDirector& Director() const { return *Owner().Find<CameraDirector>(); }
  void ToggleBlends(bool on);  // false: the next virtual camera takes over without a blend

 private:
  Ref<CameraBlends> DefaultBlends_, NoBlends_;
};

}  // namespace Vantor
