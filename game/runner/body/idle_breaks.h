#pragma once
#include <array>

#include "framework/actors/animator_wrapper.h"
#include "game/names.h"

namespace Vantor {

// Lets a runner who waits at the hub's door wave, stretch or look around now and then.
class IdleBreaks {
 public:
  void Begin(float secondsUntilFirst);
  void Update(AnimatorWrapper& animator, float secondsBetween);  // call each frame while the runner waits

 private:
  std::array<int, 4> sequence_{1, 2, 3, 4};  // numbers of the moves, shuffled
  std::size_t cursor_ = 0;
  double next_ = 0;  // game time of the next move; 0 before Begin
  int shown_ = 0;  // hash of the animator state in the last frame
};

}  // namespace Vantor
