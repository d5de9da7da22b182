#pragma once
#include <vector>

#include "engine/ui/image.h"
#include "framework/gestures/touch_debugger.h"
#include "game/names.h"

namespace Vantor::Tools {

// Marks the fingers on the screen: green once a touch has become a gesture.
class TouchPointsOverlay final : public Component {
 public:
  static void Describe(TypeBuilder<TouchPointsOverlay>& type);
  void OnCreate() override;
  void OnUpdate() override;

 private:
  Ref<SceneObject> TouchPoint_;  // copied for each finger
  std::vector<Ref<Image>> fingers_;
  Ref<TouchDebugger> touchDebugger_;
};

}  // namespace Vantor::Tools
