/*
 * Records the gestures of one touch, one entry each, with the time of the latest recognition.
 * Begin empties the record for a new touch and links it to the previous one; AddGesture then fills
 * it, and the queries look entries up through Find.
 */
#include "framework/gestures/touch_with_gestures.h"

#include <algorithm>

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::GameCore {

int TouchWithGestures::Find(const IGesture& gesture) const {
  // Compares addresses, so two gesture objects with equal settings count as different gestures.
  const auto found =
      std::find_if(performed_.begin(), performed_.end(), [&](auto& e) { return e.Gesture.Get() == &gesture; });
  return found == performed_.end() ? -1 : static_cast<int>(found - performed_.begin());
}

std::vector<Ref<IGesture>> TouchWithGestures::GetAllGestures() const {
  std::vector<Ref<IGesture>> all;
  for (const Entry& entry : performed_) all.push_back(entry.Gesture);
  return all;
}

double TouchWithGestures::GetTimeGestureWasLastPerformed(const IGesture& gesture) const {
  const int found = Find(gesture);
  if (found < 0) throw NotFound("The touch has no gesture \"" + gesture.Name() + "\"");
  return performed_[static_cast<std::size_t>(found)].LastTimePerformed;
}

void TouchWithGestures::AddGesture(IGesture& gesture, double timePerformed) {
  const int found = Find(gesture);
  if (found < 0) {
    performed_.push_back({&gesture, timePerformed});
  } else {
    // Only the time changes, so entries stay in the order of first recognition.
    performed_[static_cast<std::size_t>(found)].LastTimePerformed = timePerformed;
  }
  // Once set, the flag stays until the next Begin.
  soloGesturePerformed_ |= dynamic_cast<const ISoloGesture*>(&gesture) != nullptr;
}

void TouchWithGestures::Begin(int touchID, TouchWithGestures* previousTouch) {
  performed_.clear();
  soloGesturePerformed_ = false;
  touchID_ = touchID;
  // A plain pointer that does not own the touch: it must be detached before that record goes away.
  previousTouch_ = previousTouch;
}

}  // namespace Ostrel::Nembra::GameCore
