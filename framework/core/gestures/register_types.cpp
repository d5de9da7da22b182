/*
 * Registers the gesture classes and their debugging aids under text names, and hooks the reset of
 * GestureGameEvents to AtReset.
 */
#include "engine/data/register.h"
#include "framework/core/gestures/debug_gesture_readout.h"
#include "framework/core/gestures/gesture_game_events.h"
#include "framework/core/gestures/gesture_recognizer.h"
#include "framework/core/gestures/hold.h"
#include "framework/core/gestures/swipe.h"
#include "framework/core/gestures/tap.h"
#include "framework/core/gestures/touch_debugger.h"
#include "framework/core/gestures/touch_input_composite.h"

template <>
void engine::RegisterFolder<"framework/core/gestures">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<Tap>("Tap");
  Register<DoubleTap>("DoubleTap");
  Register<Hold>("Hold");
  Register<Swipe>("Swipe");
  // The only name here that differs from its class: a lookup must use "TouchInput", not
  // "TouchInputComposite".
  Register<TouchInputComposite>("TouchInput");
  Register<GestureRecognizer>("GestureRecognizer");
  Register<TouchDebugger>("TouchDebugger");
  Register<DebugGestureReadout>("DebugGestureReadout");
  // Passes the function itself, so nothing is reset at this point.
  AtReset(GestureGameEvents::Reset);
}
