#pragma once
#include "framework/gestures/touch_debugger.h"
#include "framework/menus/textbox_with_resizing_background.h"

namespace Ostrel::Nembra::GameCore {

class IDebugGestureReadout {};

// Shows on the screen how one gesture judges the latest touch.
class DebugGestureReadout final : public Component, public IDebugGestureReadout {
 public:
  static void Describe(TypeBuilder<DebugGestureReadout>& type);
  void OnStart() override;

  void SetGesture(Ref<IGesture> gesture) { SelectedGesture_ = gesture; }
  void SetLogFailedGestures(bool toWrite) { LogFailedGesturesToConsole_ = toWrite; }

 private:
  void Show(const TouchDebugger::TouchHistory& touch);

  Ref<TextboxWithResizingBackground> Text_;
  Colour SatisfiedRequirement_{0.4f, 0.9f, 0.4f, 1};  // colour of the text for a touch that was the gesture
  Colour UnsatisfiedRequirement_{1, 0.5f, 0.4f, 1};
  // True: after a recognised gesture the text stays until the next touch begins.
  bool FreezeReadoutOnGestureRecognized_ = true;
  Ref<IGesture> SelectedGesture_;
  bool LogFailedGesturesToConsole_ = false;  // true: logs touches that ended without the gesture
  int frozenTouch_ = -1;
};

}  // namespace Ostrel::Nembra::GameCore
