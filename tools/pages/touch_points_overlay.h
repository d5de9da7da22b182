#pragma once
#include <vector>

#include "engine/ui/image.h"
#include "framework/gestures/touch_debugger.h"
#include "game/names.h"

namespace Vantor::Tools {

// Marks the fingers on the screen, in another colour once a touch has become a gesture.
class TouchPointsOverlay final : public Component {
 public:
  static void Describe(TypeBuilder<TouchPointsOverlay>& type);
  void OnCreate() override;
  void OnUpdate() override;

 private:
  Ref<SceneObject> TouchPoint_;  // copied for each finger
  Colour TouchIsNotGesture_{1, 0, 1, 1}, TouchIsGesture_{0, 1, 0, 1};
  std::vector<Ref<Image>> fingers_;
  Ref<TouchDebugger> touchDebugger_;
};

}  // namespace Vantor::Tools
