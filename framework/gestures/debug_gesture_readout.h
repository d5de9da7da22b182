#pragma once
#include "engine/ui/label.h"
#include "framework/gestures/touch_debugger.h"

namespace Ostrel::Nembra::GameCore {

// Shows on the screen how the latest touch looks to one gesture.
class DebugGestureReadout final : public Component {
 public:
  static void Describe(TypeBuilder<DebugGestureReadout>& type);
  void OnStart() override;

  void SetGesture(Ref<IGesture> gesture) { SelectedGesture_ = gesture; }
  void SetLogFailedGestures(bool toWrite) { LogFailedGesturesToConsole_ = toWrite; }

 private:
  void Show(const TouchDebugger::TouchHistory& touch);

  Ref<Label> Text_;
  Colour SatisfiedRequirement_{0.4f, 0.9f, 0.4f, 1};  // when the touch was the gesture
  Colour UnsatisfiedRequirement_{1, 0.5f, 0.4f, 1};
  bool FreezeReadoutOnGestureRecognized_ = true;  // stands still from then until a new touch begins
  Ref<IGesture> SelectedGesture_;
  bool LogFailedGesturesToConsole_ = false;  // touches that ended as something else
  int frozenTouch_ = -1;
};

}  // namespace Ostrel::Nembra::GameCore
