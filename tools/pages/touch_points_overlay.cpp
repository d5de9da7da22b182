/*
 * Shows a marker at each finger on the touchscreen and colours it by whether its touch has
 * performed a gesture. The markers are made once in OnCreate; OnUpdate then shows, moves and
 * colours them in each frame.
 */
#include "tools/pages/touch_points_overlay.h"

#include <algorithm>

#include "engine/input/touchscreen.h"
#include "engine/scenes/scenes.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/objects/part_of.h"

namespace Vantor::Tools {

void TouchPointsOverlay::Describe(TypeBuilder<TouchPointsOverlay>& type) {
  type.Field("TouchPoint", &TouchPointsOverlay::TouchPoint_)
      .Field("TouchIsNotGesture", &TouchPointsOverlay::TouchIsNotGesture_)
      .Field("TouchIsGesture", &TouchPointsOverlay::TouchIsGesture_);
}

void TouchPointsOverlay::OnCreate() {
  constexpr int MostFingers = 5;
  // Further fingers get no marker, as OnUpdate goes through the markers and not through the
  // fingers.
  for (int i = 0; i < MostFingers; ++i) fingers_.push_back(&PartOf<Image>(Instantiate(*TouchPoint_, &Owner())));
}

void TouchPointsOverlay::OnUpdate() {
  // Searches again in each frame until there is a recogniser. Until then the list of touches is
  // empty and the markers keep the colour for no gesture.
  if (!touchDebugger_) {
    if (auto* const gestures = scenes->FindAny<GestureRecognizer>()) touchDebugger_ = &gestures->DebuggerAndroidIOS();
  }
  const auto down = touchscreen->Fingers();
  for (std::size_t i = 0; i < fingers_.size(); ++i) {
    // Comes before the bounds check, so that the markers of lifted fingers are hidden.
    fingers_[i]->Owner().SetActive(i < down.size());
    if (i >= down.size()) continue;
    fingers_[i]->Owner().SetPosition(Vec3(down[i].Position, 0));
    const auto touches =
        touchDebugger_ ? touchDebugger_->MostRecentTouches() : std::vector<const TouchDebugger::TouchHistory*>{};
    // Touches are matched by id, since a finger's place in the list does not identify its touch.
    const bool isGesture = std::ranges::any_of(touches, [&](const auto* touch) {
      return touch->TouchID == down[i].Id && !touch->AllGesturesPerformedInTouch.empty();
    });
    fingers_[i]->SetColour(isGesture ? TouchIsGesture_ : TouchIsNotGesture_);
  }
}

}  // namespace Vantor::Tools
