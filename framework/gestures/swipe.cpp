/*
 * Recognises swipes in one direction. While the finger moves, a swipe counts when the latest
 * snapshot meets the limits and the one before did not. When the touch ends without any swipe, the
 * whole way from its first sample is judged instead. The asset keeps that first sample and the
 * last accepted swipe between calls, so it must be asked about the samples in their order.
 */
#include "framework/gestures/swipe.h"

#include <algorithm>
#include <cmath>

#include "engine/errors/errors.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "framework/gestures/touch_with_gestures.h"

namespace Ostrel::Nembra::GameCore {
namespace {

constexpr float AmbiguityAngle = 45, AmbiguityScoreThreshold = 1;

constexpr std::pair<std::string_view, SwipeDirection> Directions[] = {{"Right", SwipeDirection::Right},
                                                                      {"Up", SwipeDirection::Up},
                                                                      {"Left", SwipeDirection::Left},
                                                                      {"Down", SwipeDirection::Down}};

float AngleBetween(Vec2 a, Vec2 b) {
  const float lengths = glm::length(a) * glm::length(b);
  // A vector without length gives 0 instead of a division by zero. The clamp matters because
  // rounding can push the cosine slightly past 1, where acos returns NaN.
  return lengths < 1e-15f ? 0 : std::acos(std::clamp(glm::dot(a, b) / lengths, -1.f, 1.f)) * ToDegrees;
}

}  // namespace

EnumNames<SwipeDirection> NamesOf(SwipeDirection) { return Directions; }

Vec2 SwipeDirectionExtensions::ToVector(SwipeDirection direction) {
  switch (direction) {
    case SwipeDirection::Right: return {1, 0};
    case SwipeDirection::Up: return {0, 1};
    case SwipeDirection::Left: return {-1, 0};
    case SwipeDirection::Down: return {0, -1};
    default: throw InvalidArgument(Format("Impossible direction {0}", static_cast<int>(direction)));
  }
}

SwipeDirection SwipeDirectionExtensions::ToNearestSwipeDirection(Vec2 vector) {
  // A zero vector comes out as Down, so the result means something only together with a check of
  // the distance.
  if (std::abs(vector.x) > std::abs(vector.y)) return vector.x > 0 ? SwipeDirection::Right : SwipeDirection::Left;
  return vector.y > 0 ? SwipeDirection::Up : SwipeDirection::Down;
}

void Swipe::Describe(TypeBuilder<Swipe>& type) {
  type.Field("Direction", &Swipe::Direction_)
      .Field("MinDistance", &Swipe::MinDistance_)
      .Field("MinSpeed", &Swipe::MinSpeed_)
      .Field("UniformityThreshold", &Swipe::UniformityThreshold_)
      .Field("AmbiguousAngleThreshold", &Swipe::AmbiguousAngleThreshold_)
      .Field("MinDistanceForAmbiguousSwipe", &Swipe::MinDistanceForAmbiguousSwipe_)
      .Field("MinTimeBetweenSameDirectionSwipe", &Swipe::MinTimeBetweenSameDirectionSwipe_);
}

void Swipe::CheckContent(const Reader& reader) const {
  if (Direction_ == SwipeDirection::None) reader.Inside("Direction").Complain("a swipe without one never matches");
}

bool Swipe::WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) {
  const TouchTimeline::SnapShot& latest = timeline.Latest();
  // Kept here because the history may no longer reach back to the start when the touch ends.
  if (latest.Sample.Phase == TouchPhase::Began) touchBeganSample_ = latest.Sample;
  if (latest.NumberOfSamples < 2) return false;
  if (activeTouch && timeline.HasEnded) return WasMadeInHindsight(timeline, *activeTouch);
  // No new sample, so the finger rests.
  if (!latest.Sample.InputAction || timeline.SecondsTouchHeldWithoutSample > 0) return false;

  // Only the step from no to yes counts, so a movement that stays within the limits for five
  // samples is reported at the first of them.
  if (WasGestureMadeAtSnapShot(timeline.Previous()) || !WasGestureMadeAtSnapShot(latest)) return false;
  const SwipeDirection direction = SwipeDirectionExtensions::ToNearestSwipeDirection(latest.Direction);
  if (ComesTooSoon(timeline, direction)) return false;
  // Only accepted swipes are remembered, so a rejected one does not prolong the waiting time.
  prevSwipeDirection_ = direction;
  prevSwipeAcceptedTime_ = Time::UnscaledNow();
  return true;
}

// A finger that goes back and forth must not swipe twice in the same direction within a short time. A new touch may.
bool Swipe::ComesTooSoon(const TouchTimeline& timeline, SwipeDirection direction) const {
  const double now = Time::UnscaledNow();
  if (!prevSwipeAcceptedTime_ || *prevSwipeAcceptedTime_ > now || prevSwipeDirection_ != direction) return false;
  const double touchBegan = now - timeline.Latest().TimeSinceTouchBegan();
  // With a limit of 0.5, a touch begun at 10.0 and a swipe accepted at 10.3, the same direction is
  // refused at 10.6 but allowed at 10.9.
  return *prevSwipeAcceptedTime_ >= touchBegan && now - *prevSwipeAcceptedTime_ <= MinTimeBetweenSameDirectionSwipe_;
}

// Recognises a swipe at the end of a touch that was long enough, but at each single moment too slow, too uneven or too
// far off the axis.
bool Swipe::WasMadeInHindsight(const TouchTimeline& timeline, IReadOnlyTouchWithGestures& activeTouch) {
  const TouchTimeline::SnapShot& latest = timeline.Latest();
  // A swipe in any direction that is already recorded for this touch rules this out, so a movement
  // is not counted again when the finger lifts.
  if (latest.NumberOfSamples <= 2 || activeTouch.ContainsAny<Swipe>()) return false;
  // The stored start belongs to another touch if this asset was not asked when the finger landed.
  // The oldest snapshot still held of this touch then takes its place.
  if (touchBeganSample_.TouchID != latest.Sample.TouchID) {
    const auto& history = timeline.GetSnapshotsByRecency();
    for (int back = 0; back < history.Count() && history.PeekAt(back)->Sample.TouchID == latest.Sample.TouchID;
         ++back) {
      touchBeganSample_ = history.PeekAt(back)->Sample;
    }
  }
  const Vec2 displacement = latest.Sample.Position - touchBeganSample_.Position;
  return glm::length(displacement) >= MinDistance_ &&
         SwipeDirectionExtensions::ToNearestSwipeDirection(displacement) == Direction_;
}

bool Swipe::WasGestureMadeAtSnapShot(const TouchTimeline::SnapShot& snapShot) const {
  const SwipeDirection direction = SwipeDirectionExtensions::ToNearestSwipeDirection(snapShot.Direction);
  if (snapShot.Distance < MinDistance_ || direction != Direction_ || snapShot.VelocityMagnitude() < MinSpeed_ ||
      snapShot.Uniformity < UniformityThreshold_) {
    return false;
  }
  const float angle = AngleBetween(snapShot.Direction, SwipeDirectionExtensions::ToVector(direction));
  // The angle is tested first, so with a threshold of 0 or more a perfectly straight swipe never
  // reaches the division by its angle.
  return angle <= AmbiguousAngleThreshold_ ||
         CalculateAmbiguity(snapShot.Distance, MinDistanceForAmbiguousSwipe_, angle) >= AmbiguityScoreThreshold;
}

// The length required grows with the angle: for a cutoff of 1.5 inches, 30 degrees need 1 inch and
// 45 degrees need 1.5. At 45 degrees, 1.2 inches score only 0.8.
float Swipe::CalculateAmbiguity(float distance, float ambiguousDistanceCutoff, float angleOffDirection) {
  return (distance / ambiguousDistanceCutoff) / (angleOffDirection / AmbiguityAngle);
}

}  // namespace Ostrel::Nembra::GameCore
