#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/gestures/gesture_recognizer.h"

namespace Ostrel::Nembra::GameCore {

// Records the latest touches, so that developers can see why a swipe was not recognised.
class TouchDebugger final : public Component {
 public:
  struct TouchHistory {
    std::string ToString() const;
    std::string ToStringVerbose() const;
    std::string GetGesturesPerformedString() const;  // the names of the gestures, each followed by ", "

    int TouchID = 0;
    TouchTimeline::SnapShot Latest;  // a summary of the whole touch
    double Duration = 0;  // seconds
    std::vector<TouchSample> Samples;  // the newest samples of the touch
    std::vector<Ref<IGesture>> AllGesturesPerformedInTouch;
    bool GestureMadeOnLatestTouch = false;  // gestures were waiting after the latest pass
    Ref<IGesture> GestureOnLatestTouch;  // the first gesture of the latest pass that had any
  };

  void Initialize(GestureRecognizer& gestureRecognizer);
  bool LogAllEvents() const { return logAllEvents_; }
  void SetLogAllEvents(bool on);  // stored in the preferences

  void HandleGesturesRead(const TouchTimeline& timeline);
  Event<const TouchHistory&> OnTouchEvent;  // after every update of a history

  std::vector<const TouchHistory*> MostRecentTouches() const;
  void LogMostRecentTouches() { LogMostRecentTouches(DefaultRecentTouchesToLog); }
  void LogMostRecentTouches(int numTouches);

  int DefaultRecentTouchesToLog = 5;

 private:
  static constexpr std::size_t TouchesToRemember = 32, SamplesToRemember = 64;
  TouchHistory& HistoryOf(int touchID);

  Ref<GestureRecognizer> gestureRecognizer_;
  bool logAllEvents_ = false;
  std::vector<TouchHistory> allTouchHistory_;  // the newest last
};

}  // namespace Ostrel::Nembra::GameCore
