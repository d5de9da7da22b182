#pragma once
#include "framework/gestures/gesture.h"

namespace Ostrel::Nembra::GameCore {

// A finger that comes down, stays where it is and lifts soon.
class Tap final : public GestureAsset<IGesture> {
 public:
  static void Describe(TypeBuilder<Tap>& type);
  bool WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) override;
  bool WasGestureMadeAtSnapshot(const TouchTimeline::SnapShot& snapShot) const;

 private:
  float MaxDuration_ = 0;  // seconds that the finger may be down
  float MaxSpeed_ = 0;  // inches a second that it may move
};

// Two taps in quick succession. Three are not two pairs.
class DoubleTap final : public GestureAsset<IGesture> {
 public:
  static void Describe(TypeBuilder<DoubleTap>& type);
  void CheckContent(const Reader& reader) const;
  bool WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) override;

 private:
  bool WasMadeWithin(const TouchTimeline& timeline) const;

  Ref<Tap> Tap_;  // what both halves must be; recognised on its own as well
  float MaxSecondsBetweenTaps_ = 0;
};

}  // namespace Ostrel::Nembra::GameCore
