#pragma once
#include <string>
#include <utility>
#include <vector>

#include "framework/collections/index_iterator.h"
#include "framework/gestures/touch_sample.h"

namespace Ostrel::Nembra::GameCore {

// The latest samples of a finger, each with a summary of the touch up to that sample. Gestures are recognised by these.
class TouchTimeline {
 public:
  // Lengths are in inches, times in seconds. In a long touch the summary covers only the samples that the history still
  // holds.
  struct SnapShot {
    SnapShot() = default;
    explicit SnapShot(const TouchSample& sample);
    void AssignValues(double timeTouchBegan, int numberOfSamples, float distance, Vec2 direction, Vec2 velocity,
                      float uniformity);

    double TimeSinceTouchBegan() const { return Sample.TimeReceived - TimeTouchBegan; }
    float VelocityMagnitude() const;
    std::string ToStringWithoutSampleInfo() const;
    std::string ToString() const;

    TouchSample Sample;
    float Distance = 0;  // distance from where the touch began
    Vec2 Direction{0};  // mean direction of its steps; its length is at most 1
    Vec2 Velocity{0};
    float Uniformity = 1;  // 1: perfectly straight; less when the finger curves or turns back
    int NumberOfSamples = 1;  // number of samples of the touch so far
    double TimeTouchBegan = 0;
  };

  // A ring buffer of the latest snapshots.
  class SnapShotHistory {
   public:
    explicit SnapShotHistory(int size) : elements_(static_cast<std::size_t>(size)) {}
    void Push(const SnapShot& snapShot);
    // The snapshot `count` places before the newest, or the oldest one; null when the history is empty.
    const SnapShot* PeekAt(int count) const;
    const SnapShot* Peek() const { return PeekAt(0); }
    const SnapShot* GetOldestSnapShot() const { return PeekAt(count_ - 1); }
    const SnapShot& operator[](int count) const { return *PeekAt(count); }  // 0 is the newest
    auto begin() const { return IndexIterator<SnapShotHistory, SnapShot>(*this, 0); }
    auto end() const { return IndexIterator<SnapShotHistory, SnapShot>(*this, count_); }
    int Count() const { return count_; }
    int MaxElements() const { return static_cast<int>(elements_.size()); }

   private:
    friend class TouchTimeline;
    SnapShot& Newest() {
      return elements_[static_cast<std::size_t>((nextSnapShotIndex_ - 1 + MaxElements()) % MaxElements())];
    }

    std::vector<SnapShot> elements_;
    int nextSnapShotIndex_ = 0, count_ = 0;
  };

  explicit TouchTimeline(int recentInputsSize) : recentInputs_(recentInputsSize) {}

  void SubmitTouch(const TouchSample& input);
  void UpdateTimeSinceLastTouchEvent(float deltaTime) { SecondsTouchHeldWithoutSample += deltaTime; }

  const SnapShot& Latest() const { return *recentInputs_.PeekAt(0); }  // valid after the first sample
  const SnapShot& Previous() const { return *recentInputs_.PeekAt(1); }
  const TouchSample& OldestSample() const { return recentInputs_.GetOldestSnapShot()->Sample; }
  int Samples() const { return Latest().NumberOfSamples; }
  const SnapShotHistory& GetSnapshotsByRecency() const { return recentInputs_; }
  double Duration() const { return Latest().Sample.TimeReceived - TimeTouchBegan + SecondsTouchHeldWithoutSample; }
  std::string ToString() const;

  double TimeTouchBegan = 0;
  float SecondsTouchHeldWithoutSample = 0;  // how long the finger has rested
  bool HasEnded = true;

 private:
  void Recalculate(const TouchSample& mostRecent);
  std::pair<Vec2, const SnapShot*> CalculateAverageDirection() const;

  SnapShotHistory recentInputs_;
};

}  // namespace Ostrel::Nembra::GameCore
