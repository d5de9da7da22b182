/*
 * Turns both hands by scaled time; at speed 1 the slow one needs 720 seconds a round.
 */
#include "game/ui/effects/animated_clock.h"

#include "engine/loop/time.h"

namespace Vantor::UI {

void AnimatedClock::OnUpdate() {
  const float passed = clockSpeed * Time::Delta();
  Hand1->Turn({0, 0, -6 * passed});
  Hand2->Turn({0, 0, -0.5f * passed});
}

}  // namespace Vantor::UI
