#include "game/ui/effects/animated_clock.h"

#include "engine/loop/time.h"

namespace Vantor::UI {

void AnimatedClock::OnUpdate() {
  const float passed = clockSpeed * Time::Delta();
  if (Hand1) Hand1->Turn({0, 0, -6 * passed});
  if (Hand2) Hand2->Turn({0, 0, -0.5f * passed});
}

}  // namespace Vantor::UI
