#pragma once
#include "framework/gestures/gesture.h"

namespace Ostrel::Nembra::GameCore {

// A finger that comes down, hardly moves, and lifts soon.
class Tap final : public GestureAsset<IGesture> {
 public:
  static void Describe(TypeBuilder<Tap>& type);
  bool WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) override;
  bool WasGestureMadeAtSnapshot(const TouchTimeline::SnapShot& snapShot) const;

 private:
  float MaxDuration_ = 0;  // most seconds that the finger may be down
  float MaxSpeed_ = 0;  // highest speed of the finger, in inches per second
};

// Two taps shortly after each other. A third tap begins a new pair.
class DoubleTap final : public GestureAsset<IGesture> {
 public:
  static void Describe(TypeBuilder<DoubleTap>& type);
  void CheckContent(const Reader& reader) const;
  bool WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) override;

 private:
  bool WasMadeWithin(const TouchTimeline& timeline) const;

  Ref<Tap> Tap_;  // the kind of tap that both must be; it is also recognised on its own
  float MaxSecondsBetweenTaps_ = 0;
};

}  // namespace Ostrel::Nembra::GameCore
