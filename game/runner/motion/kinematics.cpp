/*
 * Jump formulas for constant gravity, without state. The first two use only the size of gravity,
 * while CalculateJumpHeight needs its sign.
 */
#include "game/runner/motion/kinematics.h"

#include <cmath>

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::RunnerMode::Kinematics {

static void RequireHeight(float maxJumpHeight) {
  if (maxJumpHeight < 0) throw InvalidArgument("Max jump height cannot be negative!", "maxJumpHeight");
}

float CalculateJumpVerticalVelocity(float gravity, float maxJumpHeight) {
  RequireHeight(maxJumpHeight);
  // Gravity -10 and height 5 give the root of 100, a take-off at 10 metres a second.
  return std::sqrt(std::abs(gravity) * 2 * maxJumpHeight);
}

float CalculateTotalJumpTime(float gravity, float maxJumpHeight) {
  RequireHeight(maxJumpHeight);
  // Height 0 returns early, which avoids 0 / 0 without gravity. Height 5 at gravity -10 takes 1
  // second.
  return maxJumpHeight == 0 ? 0 : std::sqrt(2 * maxJumpHeight / std::abs(gravity));
}

float CalculateJumpHeight(float verticalVelocity, float gravity, float time) {
  // After that second: 10 - 5 = 5 metres, the top.
  return verticalVelocity * time + gravity / 2 * time * time;
}

}  // namespace Ostrel::Nembra::RunnerMode::Kinematics
