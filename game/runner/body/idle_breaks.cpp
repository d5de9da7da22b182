/*
 * Plays idle moves at intervals by setting an animator parameter. Begin shuffles the moves and
 * sets the first time; Update, called each frame, requests the next move when due and clears the
 * request once the animator changes state.
 */
#include "game/runner/body/idle_breaks.h"

#include "engine/loop/time.h"
#include "framework/random/random_utilities.h"
#include "game/animator_tables.h"

namespace Vantor {

void IdleBreaks::Begin(float secondsUntilFirst) {
  RandomUtilities::Shuffle(sequence_);
  next_ = Time::Now() + secondsUntilFirst;
}

void IdleBreaks::Update(AnimatorWrapper& animator, float secondsBetween) {
  if (next_ == 0) return;
  const auto& wanted = CHAR_RunnerPawn_Base::Parameters().RandomIdle;
  if (animator.GetIntParameter(wanted) != 0) {
    // While a request is pending the time moves along, so the pause counts from its end.
    next_ = Time::Now() + secondsBetween;
  } else if (Time::Now() > next_) {
    // The cursor advances before it is read: stepping from 3 to 4 reshuffles and continues at 0.
    if (++cursor_ == sequence_.size()) {
      RandomUtilities::Shuffle(sequence_);
      cursor_ = 0;
    }
    animator.SetIntParameter(wanted, sequence_[cursor_]);
    next_ = Time::Now() + secondsBetween;
  }
  // The animator has begun the move, so the parameter is reset.
  const int now = animator.GetCurrentStateInfoInLayer(0).FullPathHash;
  if (std::exchange(shown_, now) != now) animator.SetIntParameter(wanted, 0);
}

}  // namespace Vantor
