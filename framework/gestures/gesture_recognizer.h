#pragma once
#include <array>
#include <vector>

#include "engine/input/action.h"
#include "engine/objects/component.h"
#include "framework/gestures/touch_with_gestures.h"

namespace Ostrel::Nembra::GameCore {

class TouchDebugger;

// Recognises gestures in the touches of one input action, and keeps them until GetGestures consumes them.
class GestureRecognizer final : public Component, public IGestureProvider {
 public:
  void OnCreate() override;
  void OnUpdate() override;

  void SetGestures(std::vector<Ref<IGesture>> gestures);  // gestures are tried in the order of the list
  const std::vector<Ref<IGesture>>& AllGestures() const { return allGestures_; }
  void BeginTracking(InputAction& action);  // replaces the action tracked so far

  std::vector<Ref<IGesture>> GetGestures(bool consume) override;
  void UpdateEditorTouches();

  Event<GestureRecognizer&> GesturesReadFromTouch;  // after each pass over the gestures, also when none was recognised
  TouchDebugger& DebuggerAndroidIOS() const { return *debugger_; }

  bool AllowMultipleSoloGesturesPerTouch = true;
  bool OverrideSampleTimeWithEventTime = true;  // true: samples have the time of the input event, not that of the frame

 private:
  static constexpr int NumTouchSamplesToTrack = 12;
  static constexpr float Trembling = 0.02f;  // inches by which a resting finger moves
  static constexpr std::size_t TouchesToRemember = 12;
  static constexpr std::size_t MostUnconsumed = 64;  // a hold adds one in each frame, also while nothing consumes them

  void HandleSample(const ActionReading& reading);
  void EndTouch();
  void Submit(const TouchSample& sample);
  void RecogniseGestures();
  void BeginTouch(int touchID);

  Ref<InputAction> trackedAction_;
  std::vector<Ref<IGesture>> allGestures_, unconsumedGestures_;
  std::array<TouchWithGestures, TouchesToRemember> touches_;  // a ring buffer
  std::size_t activeTouch_ = 0;
  bool touchReceivedSinceLastUpdate_ = false;
  TouchTimeline touchTimeline_{NumTouchSamplesToTrack};
  Ref<TouchDebugger> debugger_;
};

}  // namespace Ostrel::Nembra::GameCore
