/*
 * Keeps frame lengths and named events in two queues that share one numbering of frames, and
 * computes statistics from them. An event stores the number of the next frame, so RangesBetween
 * can turn pairs of events into frame ranges, and FilteredFrames turns these into plain lengths.
 * FrameRateComputedStatistics sorts such lengths into categories and formats the result; it does
 * not refer to the recording afterwards.
 */
#include "tools/measuring/frame_rate_recording.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/text/format.h"

namespace Vantor::Tools {

static constexpr std::pair<std::string_view, OverflowBehavior> OverflowNames[] = {
    {"GrowRecordingIndefinitely", OverflowBehavior::GrowRecordingIndefinitely},
    {"DiscardOldestFrames", OverflowBehavior::DiscardOldestFrames},
    {"DiscardNewFrames", OverflowBehavior::DiscardNewFrames}};
EnumNames<OverflowBehavior> NamesOf(OverflowBehavior) { return OverflowNames; }

void FrameCategory::Describe(TypeBuilder<FrameCategory>& type) {
  type.Field("CategoryName", &FrameCategory::CategoryName)
      .Field("UpperBoundsSeconds", &FrameCategory::UpperBoundsSeconds);
}

// ---- recording ----

void SessionFrameRateRecording::RecordFrame(float seconds) {
  if (overflowBehavior_ != OverflowBehavior::GrowRecordingIndefinitely && std::ssize(history_) >= capacity_) {
    // Events are still accepted when the recording is full; they all get the same EndFrame.
    if (overflowBehavior_ == OverflowBehavior::DiscardNewFrames) return;
    history_.pop_front();
    // Raises FirstFrame and keeps the numbers of the other frames. With a capacity of 3, frame 3
    // pushes out frame 0: FirstFrame is 1 and EndFrame 4. Events are in order of their frames, so
    // looking at the front is enough; one with Frame 1 stays, for frame 1 is still there.
    ++dropped_;
    while (!events_.empty() && events_.front().Frame < dropped_) events_.pop_front();
  }
  history_.push_back(seconds);
}

void SessionFrameRateRecording::RecordEvent(std::string_view name) {
  // EndFrame is the number that the next recorded frame will get.
  events_.push_back({std::string(name), EndFrame()});
}

// ---- reading it ----

std::string SessionFrameRateRecording::GetRecordedEventsString(int maxEventsToList) const {
  std::string text = "----- Events -----\n";
  for (const GameEvent& event : events_) {
    // Tested before each event, so the dots appear only if more follow: a limit of 2 adds them for
    // three events, but not for two. A limit of -1 moves away from 0 and never stops the list.
    if (maxEventsToList-- == 0) return text + "...\n";
    // An event before the very first frame shows -1.
    text += Format("{0:00000}: {1}\n", event.Frame - 1, event.EventName);
  }
  return text;
}

std::vector<SessionFrameRateRecording::FrameRange> SessionFrameRateRecording::RangesBetween(
    std::string_view startKey, std::string_view stopKey) const {
  std::vector<FrameRange> ranges;
  bool isInside = false;
  for (const GameEvent& event : events_) {
    if (!isInside && event.EventName == startKey) {
      // The end is provisional and stays if no stop event follows. Starts at 10 and 80, a stop at
      // 50 and EndFrame 100 give 10 to 50 and 80 to 100. A second start inside a range and a stop
      // outside one are passed over.
      ranges.push_back({event.Frame, EndFrame()});
      isInside = true;
    } else if (isInside && event.EventName == stopKey) {
      ranges.back().Max = event.Frame;
      isInside = false;
    }
  }
  return ranges;
}

std::vector<float> SessionFrameRateRecording::FilteredFrames(const std::vector<FrameRange>& ranges) const {
  std::vector<float> frames;
  const auto take = [&](int from, int to) {
    // Frames before FirstFrame are gone, and SecondsOf would index in front of the queue for them.
    for (int frame = std::max(from, FirstFrame()); frame < to; ++frame) {
      // The statistics divide by these lengths, so zero and infinite ones stay out.
      if (SecondsOf(frame) > 0 && std::isfinite(SecondsOf(frame))) frames.push_back(SecondsOf(frame));
    }
  };
  for (const FrameRange& range : ranges) take(range.Min, range.Max);
  if (ranges.empty()) take(FirstFrame(), EndFrame());
  return frames;
}

// ---- statistics ----

FrameRateComputedStatistics::FrameRateComputedStatistics(std::vector<FrameCategory> categories,
                                                         const std::vector<float>& frames)
    : FrameCategories(std::move(categories)), TotalRecordedFrames(static_cast<int>(frames.size())) {
  // The search below and GetReportString rely on this order; FrameCategoryCounts uses the same
  // indices.
  std::ranges::stable_sort(FrameCategories, std::greater<>(), &FrameCategory::UpperBoundsSeconds);
  FrameCategoryCounts.resize(FrameCategories.size());
  for (const float seconds : frames) {
    const auto fits = [seconds](const FrameCategory& category) { return category.UpperBoundsSeconds >= seconds; };
    // Goes from the shortest bound upwards and takes the first that fits. With the default
    // categories, 20 ms is too long for A+ and A and lands in B (25 ms). That is reverse position
    // 2 of 6, so the index is 6 - 2 - 1 = 3.
    const auto best = std::find_if(FrameCategories.rbegin(), FrameCategories.rend(), fits);
    ++(best == FrameCategories.rend() ? UncategorizedFrameCount
                                      : FrameCategoryCounts[FrameCategories.rend() - best - 1]);
  }

  // Without frames the rates stay 0; the divisions below need at least one.
  if (frames.empty()) return;
  const auto count = static_cast<double>(frames.size());
  // Frames divided by total time, so long frames weigh more: 10 ms and 30 ms give 2 / 0.04 = 50.
  // The deviation below is taken around the mean of the single rates instead, here about 66.7.
  AverageMeanFPS = static_cast<float>(count / std::accumulate(frames.begin(), frames.end(), 0.0));
  double rates = 0, squares = 0;
  for (const float seconds : frames) rates += 1 / seconds;
  for (const float seconds : frames) squares += std::pow(1 / seconds - rates / count, 2);
  FPSStandardDeviation = static_cast<float>(std::sqrt(squares / count));
}

std::string FrameRateComputedStatistics::GetReportString(std::string_view filterName) const {
  std::string text = "----- Frame Times -----\n";
  const auto share = [this](int count) {
    // At least 1, so that a report without frames shows 0 % instead of dividing by zero.
    const double percent = count * 100.0 / std::max(TotalRecordedFrames, 1);
    return Format("{0:00.00}% ({1}/{2})\n", percent, count, TotalRecordedFrames);
  };
  // Shortest bound first, the reverse of the stored order.
  for (std::size_t i = FrameCategories.size(); i-- > 0;) {
    const auto& [name, seconds] = FrameCategories[i];
    text +=
        Format("{0:00.0}ms (={1:00.0}fps,'{2}'): ", seconds * 1000, 1 / seconds, name) + share(FrameCategoryCounts[i]);
  }
  const float longest = FrameCategories.empty() ? 0 : FrameCategories.front().UpperBoundsSeconds;
  text += Format("{0:00.0}ms ({1:00.0}fps): ", longest * 1000, longest > 0 ? 1 / longest : 0) +
          share(UncategorizedFrameCount);  // frames longer than every category
  if (!filterName.empty()) text += Format("Filter: '{0}'\n", filterName);
  return text +
         Format("----- Metrics -----\nAvg FPS: {0:00.00}\nStddev: {1:00.00}\n", AverageMeanFPS, FPSStandardDeviation);
}

}  // namespace Vantor::Tools
