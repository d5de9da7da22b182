#pragma once
#include "engine/data/event.h"
#include "game/names.h"
#include "game/track/runner/runner_pawn_actions.h"

namespace Vantor::Tools {

// Tells for each action of the runner which swipe it came with.
class DebugRunnerInputListener {
 public:
  enum class InterpretedSwipe { None, Left, Right, Up, Down };

  Event<StandardRunnerAction, InterpretedSwipe> InputProcessed;
  // Once a frame, with the runner's actions and the direction of the swipe, which is 0 if there was none.
  void ProcessInputResolved(const RunnerPawnActions& actions, Vec2 swipeDirection);

  static InterpretedSwipe InterpretSwipeDirection(Vec2 swipeDirection);
  // The swipe that asks for the action, for one that came by a key.
  static InterpretedSwipe ConvertActionToFakeSwipe(StandardRunnerAction action);
};

}  // namespace Vantor::Tools
