#pragma once
#include <cstdint>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::Tools {

enum class OverflowBehavior { GrowRecordingIndefinitely, DiscardOldestFrames, DiscardNewFrames };
EnumNames<OverflowBehavior> NamesOf(OverflowBehavior);

// Length of each frame, and the events between them. Frames count from 0; dropping the oldest does not renumber them.
class SessionFrameRateRecording {
 public:
  struct GameEvent {
    std::string EventName;
    int Frame = 0;  // number of the first frame after the event
  };
  struct FrameRange {
    int Min = 0, Max = 0;  // Max is not part of the range
  };

  SessionFrameRateRecording(int capacity, OverflowBehavior overflowBehavior)
      : capacity_(capacity), overflowBehavior_(overflowBehavior) {}

  void RecordFrame(float seconds);
  void RecordEvent(std::string_view name);

  int FirstFrame() const { return dropped_; }
  int EndFrame() const { return dropped_ + static_cast<int>(history_.size()); }
  float SecondsOf(int frame) const { return history_[frame - dropped_]; }
  const std::deque<GameEvent>& Events() const { return events_; }
  // A line for each event, with the number of the last frame before it. -1: all events.
  std::string GetRecordedEventsString(int maxEventsToList = -1) const;

  // Ranges that begin with an event startKey and end with the next event stopKey, or with the recording.
  std::vector<FrameRange> RangesBetween(std::string_view startKey, std::string_view stopKey) const;
  // Seconds of each frame in these ranges; without ranges, of all frames.
  std::vector<float> FilteredFrames(const std::vector<FrameRange>& ranges) const;

 private:
  int capacity_;  // frames
  OverflowBehavior overflowBehavior_;
  std::deque<float> history_;
  std::deque<GameEvent> events_;
  int dropped_ = 0;
};

// Frames that took at most UpperBoundsSeconds, but longer than the next shorter category allows.
struct FrameCategory {
  std::string CategoryName;
  float UpperBoundsSeconds = 0;

  static void Describe(TypeBuilder<FrameCategory>& type);
};

// Average, deviation and distribution of a recording's frames.
struct FrameRateComputedStatistics {
  FrameRateComputedStatistics(std::vector<FrameCategory> categories, const std::vector<float>& frames);

  float AverageMeanFPS = 0, FPSStandardDeviation = 0;
  std::vector<FrameCategory> FrameCategories;  // the longest frames first
  std::vector<int> FrameCategoryCounts;
  int TotalRecordedFrames = 0, UncategorizedFrameCount = 0;

  std::string GetReportString(std::string_view filterName = {}) const;
};

}  // namespace Vantor::Tools
