/*
 * Turns the gestures of a frame into game events: one for each tap, but for holds only the changes
 * between frames.
 */
#include "framework/gestures/gesture_game_events.h"

#include <utility>

#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/gestures/hold.h"
#include "framework/gestures/tap.h"

namespace Ostrel::Nembra::GameCore {

static struct { bool TouchHold = false; } gestureStates;

void GestureGameEvents::Reset() { gestureStates = {}; }

void GestureGameEvents::ProcessGestures(std::span<const Ref<IGesture>> gestures) {
  bool holds = false;
  for (const Ref<IGesture>& gesture : gestures) {
    holds |= dynamic_cast<const Hold*>(gesture.Get()) != nullptr;
    if (dynamic_cast<const Tap*>(gesture.Get())) GameEventSystem::Report(CoreEvents::TapGesture);
  }
  // Stores the new state and compares it with the old: holds in frames 2 to 4 report a begin in 2
  // and an end in 5.
  if (std::exchange(gestureStates.TouchHold, holds) == holds) return;
  GameEventSystem::Report(holds ? CoreEvents::BeginHoldGesture : CoreEvents::EndHoldGesture);
}

}  // namespace Ostrel::Nembra::GameCore
