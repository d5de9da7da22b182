/*
 * Reports each action that the runner's input resolved to, together with a swipe direction. The
 * real swipe is used if it points along an axis; otherwise the direction is derived from the
 * action, so that input without a swipe can be shown in the same way.
 */
#include "tools/pages/debug_runner_input_listener.h"

namespace Vantor::Tools {

using Swiped = DebugRunnerInputListener::InterpretedSwipe;

Swiped DebugRunnerInputListener::InterpretSwipeDirection(Vec2 swipeDirection) {
  // Only vectors of about length 1 along an axis match. A diagonal such as (0.7, 0.7) gives None.
  const auto is = [swipe = Vec3(swipeDirection, 0)](Vec3 direction) { return Approximately(swipe, direction); };
  if (is({-1, 0, 0})) return Swiped::Left;
  if (is({1, 0, 0})) return Swiped::Right;
  if (is({0, 1, 0})) return Swiped::Up;
  if (is({0, -1, 0})) return Swiped::Down;
  return Swiped::None;
}

Swiped DebugRunnerInputListener::ConvertActionToFakeSwipe(StandardRunnerAction action) {
  using enum StandardRunnerAction;
  switch (action) {
    case ChangeLaneLeft: return Swiped::Left;
    case ChangeLaneRight: return Swiped::Right;
    case Jump:
    case DoubleJump: return Swiped::Up;
    case Slide:
    case FastFall: return Swiped::Down;
    default: return Swiped::None;
  }
}

void DebugRunnerInputListener::ProcessInputResolved(const RunnerPawnActions& actions, Vec2 swipeDirection) {
  const Swiped swipe = InterpretSwipeDirection(swipeDirection);
  for (int i = 0; i < RunnerPawnActions::Count; ++i) {
    const auto action = static_cast<StandardRunnerAction>(i);
    // One swipe counts for all actions reported in this call. A jump without a swipe is reported
    // as Up.
    if (actions[action]) InputProcessed(action, swipe != Swiped::None ? swipe : ConvertActionToFakeSwipe(action));
  }
}

}  // namespace Vantor::Tools
