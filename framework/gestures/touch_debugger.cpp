/*
 * Keeps a record of each recent touch and turns the records into log text. Initialize has to run
 * first, because HandleGesturesRead asks the recogniser for its waiting gestures. Each pass finds
 * or creates the record with the touch's ID, replaces its summary, appends the newest sample,
 * merges the gestures and then raises OnTouchEvent. The log methods read the same records later.
 */
#include "framework/gestures/touch_debugger.h"

#include <algorithm>

#include "engine/storage/preferences.h"
#include "engine/text/format.h"
#include "framework/debug/debug_logger.h"

namespace Ostrel::Nembra::GameCore {

static constexpr DebugLogger logger("TouchDebugger");
static constexpr std::string_view LogAllEventsPrefsKey = "SwipeDebuggerLogAllEvents";

void TouchDebugger::Initialize(GestureRecognizer& gestureRecognizer) {
  gestureRecognizer_ = &gestureRecognizer;
  logAllEvents_ = preferences->GetInt(LogAllEventsPrefsKey) != 0;
}

void TouchDebugger::SetLogAllEvents(bool on) {
  logAllEvents_ = on;
  preferences->SetInt(LogAllEventsPrefsKey, on ? 1 : 0);
}

// Searches from the back, where the current touch usually is. The reference points into a vector,
// so it holds only until a record is added or dropped.
TouchDebugger::TouchHistory& TouchDebugger::HistoryOf(int touchID) {
  const auto found =
      std::find_if(allTouchHistory_.rbegin(), allTouchHistory_.rend(), [&](auto& h) { return h.TouchID == touchID; });
  if (found != allTouchHistory_.rend()) return *found;
  // Makes room before adding: the 33rd touch pushes out the record that was created first.
  if (allTouchHistory_.size() == TouchesToRemember) allTouchHistory_.erase(allTouchHistory_.begin());
  TouchHistory& history = allTouchHistory_.emplace_back();
  history.TouchID = touchID;
  return history;
}

void TouchDebugger::HandleGesturesRead(const TouchTimeline& timeline) {
  TouchHistory& history = HistoryOf(timeline.Latest().Sample.TouchID);
  history.Latest = timeline.Latest();
  history.Duration = timeline.Duration();
  // Drops the oldest sample once 64 are held, so a long touch keeps only its latest part.
  if (history.Samples.size() == SamplesToRemember) history.Samples.erase(history.Samples.begin());
  history.Samples.push_back(history.Latest.Sample);

  const std::vector<Ref<IGesture>> waiting = gestureRecognizer_->GetGestures(false);
  history.GestureMadeOnLatestTouch = !waiting.empty();
  // Without a waiting gesture the former one stays, so it can be older than the flag set above.
  if (!waiting.empty()) history.GestureOnLatestTouch = waiting.front();
  for (const Ref<IGesture>& gesture : waiting) {
    auto& all = history.AllGesturesPerformedInTouch;
    // A gesture found in several passes of one touch is listed once.
    if (std::find(all.begin(), all.end(), gesture) == all.end()) all.push_back(gesture);
  }
  OnTouchEvent(history);
}

std::vector<const TouchDebugger::TouchHistory*> TouchDebugger::MostRecentTouches() const {
  std::vector<const TouchHistory*> recent;
  for (const TouchHistory& history : allTouchHistory_) recent.push_back(&history);
  // Orders by touch ID, highest first, not by the order of recording. The pointers refer into
  // allTouchHistory_, so a later pass can invalidate them.
  std::sort(recent.begin(), recent.end(), [](auto* a, auto* b) { return a->TouchID > b->TouchID; });
  return recent;
}

void TouchDebugger::LogMostRecentTouches(int numTouches) {
  if constexpr (!DebugLogger::On) return;
  std::string text;
  for (const TouchHistory* history : MostRecentTouches()) {
    // The test for empty text lets at least one touch through: 0 logs one touch, and 2 logs two
    // before the count reaches 0.
    if (numTouches-- <= 0 && !text.empty()) break;
    text += history->ToStringVerbose() + "\n";
  }
  logger.Log("{0}", text);
}

// ---- texts ----

std::string TouchDebugger::TouchHistory::GetGesturesPerformedString() const {
  std::string text;
  for (const Ref<IGesture>& gesture : AllGesturesPerformedInTouch) {
    if (gesture) text += gesture->Name() + ", ";
  }
  return text;
}

std::string TouchDebugger::TouchHistory::ToString() const {
  return Format("Touch #{0}: {1}Duration={2:F3}s, Distance={3:F3}, Velocity={4:F2}, Uniformity={5:F3}, Samples={6}",
                TouchID, GetGesturesPerformedString(), Duration, Latest.Distance, Latest.VelocityMagnitude(),
                Latest.Uniformity, Latest.NumberOfSamples);
}

std::string TouchDebugger::TouchHistory::ToStringVerbose() const {
  return Format(
      "Touch #{0}: {1}Duration={2:F3}s, Velocity={3:F2} {4:F2}, Distance={5:F3}, Uniformity={6:F3}, Samples={7}",
      TouchID, GetGesturesPerformedString(), Duration, Latest.VelocityMagnitude(), Latest.Velocity, Latest.Distance,
      Latest.Uniformity, Latest.NumberOfSamples);
}

}  // namespace Ostrel::Nembra::GameCore
