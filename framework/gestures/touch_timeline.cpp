/*
 * Summarises a touch anew with each sample. SubmitTouch pushes the sample into the ring buffer as
 * a snapshot, and Recalculate then fills in its distance, direction, velocity and uniformity from
 * the snapshots still held. Samples of an earlier touch may remain in the buffer, so the walk back
 * stops at the sample that began the current touch.
 */
#include "framework/gestures/touch_timeline.h"

#include <algorithm>
#include <cmath>

#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

// Seconds. Two samples of the same moment would otherwise give an infinite speed.
static constexpr double ShortestInterval = 0.001;

// ---- one snapshot ----

TouchTimeline::SnapShot::SnapShot(const TouchSample& sample) : Sample(sample), TimeTouchBegan(sample.TimeReceived) {}

void TouchTimeline::SnapShot::AssignValues(double timeTouchBegan, int numberOfSamples, float distance, Vec2 direction,
                                           Vec2 velocity, float uniformity) {
  // A negative time stands for a touch that began with this very sample.
  TimeTouchBegan = timeTouchBegan >= 0 ? timeTouchBegan : Sample.TimeReceived;
  NumberOfSamples = numberOfSamples;
  Distance = distance;
  Direction = direction;
  Velocity = velocity;
  Uniformity = uniformity;
}

float TouchTimeline::SnapShot::VelocityMagnitude() const { return glm::length(Velocity); }

std::string TouchTimeline::SnapShot::ToStringWithoutSampleInfo() const {
  return Format(
      "SnapShot {0}: Time Since Touch Began: {1:#.###}, Distance: {2:#.##}, Direction: {3:#.##}, Speed: {4:#.##}, "
      "Uniformity: {5:#.##}",
      NumberOfSamples + 1, TimeSinceTouchBegan(), Distance, Direction, VelocityMagnitude(), Uniformity);
}

std::string TouchTimeline::SnapShot::ToString() const {
  return ToStringWithoutSampleInfo() + ", Sample: (" + Sample.ToString() + ")";
}

// ---- the history ----

void TouchTimeline::SnapShotHistory::Push(const SnapShot& snapShot) {
  // Once the buffer is full, this slot holds the oldest snapshot, which is overwritten.
  elements_[static_cast<std::size_t>(nextSnapShotIndex_)] = snapShot;
  nextSnapShotIndex_ = (nextSnapShotIndex_ + 1) % MaxElements();
  count_ = std::min(count_ + 1, MaxElements());
}

const TouchTimeline::SnapShot* TouchTimeline::SnapShotHistory::PeekAt(int count) const {
  if (count_ == 0) return nullptr;
  // A request too far back gives the oldest snapshot: with 3 held, a count of 9 becomes 2.
  const int back = std::clamp(count, 0, count_ - 1);
  // Adding the size keeps the index from going negative: in a buffer of 4 with the next index at
  // 0, the newest is at 3.
  return &elements_[static_cast<std::size_t>((nextSnapShotIndex_ - 1 - back + MaxElements()) % MaxElements())];
}

// ---- the timeline ----

void TouchTimeline::SubmitTouch(const TouchSample& input) {
  HasEnded = input.Phase == TouchPhase::Ended;
  Recalculate(input);
  // Duration adds this to the time of the latest sample, which now covers the rest, so keeping it
  // would count that time twice.
  SecondsTouchHeldWithoutSample = 0;
}

void TouchTimeline::Recalculate(const TouchSample& mostRecent) {
  const bool first = recentInputs_.Count() == 0 || mostRecent.Phase == TouchPhase::Began;
  // Pushed before the calculation, so that Latest is the new sample and Previous the one before
  // it.
  recentInputs_.Push(SnapShot(mostRecent));
  if (first) {
    TimeTouchBegan = mostRecent.TimeReceived;
    // A first sample keeps the defaults: distance 0, uniformity 1, one sample.
    return;
  }
  // Counted on from the previous snapshot, so the number can exceed the size of the buffer.
  const int samplesBefore = Previous().NumberOfSamples;
  const auto [direction, oldest] = CalculateAverageDirection();
  const Vec2 displacement = mostRecent.Position - oldest->Sample.Position;
  const float distance = glm::length(displacement);
  const Vec2 unit = distance > 1e-6f ? displacement / distance : Vec2(0);
  const double seconds = std::max(mostRecent.TimeReceived - oldest->Sample.TimeReceived, ShortestInterval);
  // Uniformity compares the mean step with the straight line. One inch right and then one inch up
  // gives a mean of (0.5, 0.5) against (0.71, 0.71), so about 0.71.
  recentInputs_.Newest().AssignValues(TimeTouchBegan, samplesBefore + 1, distance, direction,
                                      displacement / static_cast<float>(seconds), glm::dot(direction, unit));
}

// The mean of the steps between samples, from the beginning of the touch or from the oldest sample kept.
std::pair<Vec2, const TouchTimeline::SnapShot*> TouchTimeline::CalculateAverageDirection() const {
  Vec2 sum{0};
  int count = 0;
  const SnapShot* oldest = &Latest();
  for (int back = 1; back < recentInputs_.Count(); ++back) {
    const SnapShot* older = recentInputs_.PeekAt(back);
    const Vec2 step = oldest->Sample.Position - older->Sample.Position;
    const float length = glm::length(step);
    if (length > 0.00001f) sum += step / length;
    // A step without movement counts too and shortens the mean: one step right and then a pause
    // gives (0.5, 0).
    ++count;
    oldest = older;
    if (older->Sample.Phase == TouchPhase::Began) break;
  }
  // The divisor is at least 1, in case there is no older sample to step from.
  return {sum / static_cast<float>(std::max(count, 1)), oldest};
}

std::string TouchTimeline::ToString() const {
  std::string text;
  for (const SnapShot& snapShot : recentInputs_) text += snapShot.ToStringWithoutSampleInfo() + "\n";
  return text;
}

}  // namespace Ostrel::Nembra::GameCore
