#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Marks a button that may appear under the player's finger. While this is enabled, taps and presses that were meant for
// what was there before do not count. See HastyPresses.
class IgnoresHaste : public Component {
 public:
  static constexpr float UsuallyCountsInHasteAfter = 0.8f;  // seconds

  static void Describe(TypeBuilder<IgnoresHaste>& type) {
    type.Field("CountsInHasteAfter", &IgnoresHaste::CountsInHasteAfter_);
  }
  double AppearedAt() const { return appearedAt_; }  // real time
  float CountsInHasteAfter() const { return CountsInHasteAfter_; }
  bool TapsElsewhereCount() const { return tapsElsewhereCount_; }
  // For a button whose place the player knows before it appears: a tap away from the last one then counts at once.
  void LetTapsElsewhereCount() { tapsElsewhereCount_ = true; }
  // For a price that takes the place of a button that the player has just pressed: it takes no press for three seconds.
  void Rest();
  double RestsFor() const;  // seconds from now; 0 or less: it takes presses
  void AppearNow();  // call it when a button that covered this one disappears
  void OnEnable() override { AppearNow(); }

 private:
  // Seconds until presses without a pause count on a golden button.
  float CountsInHasteAfter_ = UsuallyCountsInHasteAfter;
  double appearedAt_ = 0, restsUntil_ = 0;
  bool tapsElsewhereCount_ = false;
};

}  // namespace Vantor::UI
