/*
 * Registers the gesture types and the components around them under fixed names, and arranges for
 * the hold state to be cleared at a reset.
 */
#include "engine/data/register.h"
#include "framework/gestures/debug_gesture_readout.h"
#include "framework/gestures/gesture_game_events.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/gestures/hold.h"
#include "framework/gestures/swipe.h"
#include "framework/gestures/tap.h"
#include "framework/gestures/touch_debugger.h"
#include "framework/gestures/touch_input_composite.h"

template <>
void engine::RegisterFolder<"framework/gestures">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<Tap>("Tap");
  Register<DoubleTap>("DoubleTap");
  Register<Hold>("Hold");
  Register<Swipe>("Swipe");
  Register<TouchInputComposite>("TouchInput");
  Register<GestureRecognizer>("GestureRecognizer");
  Register<TouchDebugger>("TouchDebugger");
  Register<DebugGestureReadout>("DebugGestureReadout");
  // That state is static and outlives the components; a hold left in it would suppress the next
  // begin event.
  AtReset(GestureGameEvents::Reset);
}
