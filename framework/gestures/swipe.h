#pragma once
#include <optional>

#include "framework/gestures/gesture.h"

namespace Ostrel::Nembra::GameCore {

enum class SwipeDirection { None, Right, Up, Left, Down };
EnumNames<SwipeDirection> NamesOf(SwipeDirection);

struct SwipeDirectionExtensions {
  static Vec2 ToVector(SwipeDirection direction);  // throws InvalidArgument for None
  static SwipeDirection ToNearestSwipeDirection(Vec2 vector);  // exact diagonals count as vertical
};

// A quick and straight movement of a finger in one direction. Each direction has an asset of its own.
class Swipe final : public GestureAsset<ISoloGesture> {
 public:
  static void Describe(TypeBuilder<Swipe>& type);
  void CheckContent(const Reader& reader) const;

  SwipeDirection Direction() const { return Direction_; }
  bool WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) override;
  bool WasGestureMadeAtSnapShot(const TouchTimeline::SnapShot& snapShot) const;

  // At least 1 when a swipe that is off its axis is long enough to count.
  static float CalculateAmbiguity(float distance, float ambiguousDistanceCutoff, float angleOffDirection);

 private:
  bool WasMadeInHindsight(const TouchTimeline& timeline, IReadOnlyTouchWithGestures& activeTouch);
  bool ComesTooSoon(const TouchTimeline& timeline, SwipeDirection direction) const;

  SwipeDirection Direction_ = SwipeDirection::None;  // None is never recognised
  float MinDistance_ = 1;  // inches
  float MinSpeed_ = 1;  // inches a second
  float UniformityThreshold_ = 0.6f;  // 1 accepts only straight lines
  float AmbiguousAngleThreshold_ = 25;  // degrees off the axis above which a swipe must be longer
  float MinDistanceForAmbiguousSwipe_ = 1.5f;  // inches that a swipe must have at 45 degrees
  float MinTimeBetweenSameDirectionSwipe_ = 0.5f;  // seconds, within one touch

  std::optional<double> prevSwipeAcceptedTime_;  // unscaled
  SwipeDirection prevSwipeDirection_ = SwipeDirection::None;
  TouchSample touchBeganSample_;
};

}  // namespace Ostrel::Nembra::GameCore
