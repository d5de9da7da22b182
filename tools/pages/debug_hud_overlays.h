/*
 * Declares the data of two overlay components, one for recent touches and one for swipes, and a
 * frame rate logger that does nothing. The components have no behaviour of their own here:
 * Describe registers their private fields by name, so that they can be set from outside.
 */
#pragma once
#include <set>
#include <string>
#include <string_view>

#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "framework/debug/smooth_fps_calculator.h"
#include "framework/gestures/gesture.h"
#include "game/names.h"

namespace Vantor::Tools {

// Fields of overlays for a debug HUD of one's own. Nothing fills them.

class DebugHudRecentTouchDisplay final : public Component {
 public:
  static constexpr int TouchesDisplayed = 5;
  static constexpr std::string_view Indent = "    ";
  struct TouchIDToGesturesPerformed {
    int ID = 0;
    // Plain pointers, which do not own the gestures. As this is a set, a gesture that is recorded
    // twice is kept once.
    std::set<const IGesture*> RecordedGestures;
    // Must stay below ID, since members are initialized in the order of declaration: an ID of 3
    // gives "Touch 3". A later change of ID leaves the text as it was.
    std::string NameString = Format("Touch {0}", ID);
  };

  static void Describe(TypeBuilder<DebugHudRecentTouchDisplay>& type) {
    type.Field("TouchHistoryText", &DebugHudRecentTouchDisplay::TouchHistoryText_);
  }

 private:
  Ref<Label> TouchHistoryText_;
};

class DebugHudSwipeInfo final : public Component {
 public:
  static void Describe(TypeBuilder<DebugHudSwipeInfo>& type) {
    type.Field("ColorValid", &DebugHudSwipeInfo::ColorValid_)
        .Field("ColorInvalid", &DebugHudSwipeInfo::ColorInvalid_)
        .Field("ColorIgnored", &DebugHudSwipeInfo::ColorIgnored_)
        .Field("DirectionalityText", &DebugHudSwipeInfo::DirectionalityText_)
        .Field("DirectionalityArrow", &DebugHudSwipeInfo::DirectionalityArrow_)
        .Field("DirectionalityLeftGuide", &DebugHudSwipeInfo::DirectionalityLeftGuide_)
        .Field("DirectionalityRightGuide", &DebugHudSwipeInfo::DirectionalityRightGuide_)
        .Field("DirectionalityUpGuide", &DebugHudSwipeInfo::DirectionalityUpGuide_)
        .Field("DirectionalityDownGuide", &DebugHudSwipeInfo::DirectionalityDownGuide_);
  }

 private:
  // Red, green, blue and opacity: full green, full red, and a grey that is half transparent.
  Colour ColorValid_{0, 1, 0, 1}, ColorInvalid_{1, 0, 0, 1}, ColorIgnored_{0.5f, 0.5f, 0.5f, 0.5f};
  Ref<Label> DirectionalityText_;
  Ref<Image> DirectionalityArrow_;
  Ref<Image> DirectionalityLeftGuide_, DirectionalityRightGuide_, DirectionalityUpGuide_, DirectionalityDownGuide_;
};

// Takes the calculator only to fit its callers; it keeps no reference to it.
struct DebugFPSLogger {
  explicit DebugFPSLogger(const SmoothFpsCalculator& /*rates*/) {}
  void Tick() {}
};

}  // namespace Vantor::Tools
