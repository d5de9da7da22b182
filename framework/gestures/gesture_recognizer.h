#pragma once
#include <array>
#include <vector>

#include "engine/input/action.h"
#include "engine/objects/component.h"
#include "framework/gestures/touch_with_gestures.h"

namespace Ostrel::Nembra::GameCore {

class TouchDebugger;

// Turns the touches of one input action into gestures, which wait until somebody takes them.
class GestureRecognizer final : public Component, public IGestureProvider {
 public:
  void OnCreate() override;
  void OnUpdate() override;

  void SetGestures(std::vector<Ref<IGesture>> gestures);  // asked in this order
  const std::vector<Ref<IGesture>>& AllGestures() const { return allGestures_; }
  void BeginTracking(InputAction& action);  // in place of the former one

  std::vector<Ref<IGesture>> GetGestures(bool consume) override;
  void UpdateEditorTouches();

  Event<GestureRecognizer&> GesturesReadFromTouch;  // after every pass, whether it found something or not
  TouchDebugger& DebuggerAndroidIOS() const { return *debugger_; }

  bool AllowMultipleSoloGesturesPerTouch = true;
  bool OverrideSampleTimeWithEventTime = true;  // the finger's own clock, not that of the frame

 private:
  static constexpr int NumTouchSamplesToTrack = 12;
  static constexpr float Trembling = 0.02f;  // inches that a resting finger moves
  static constexpr std::size_t TouchesToRemember = 12;
  static constexpr std::size_t MostUnconsumed = 64;  // a hold adds one each frame, also while nobody takes them

  void HandleSample(const ActionReading& reading);
  void EndTouch();
  void Submit(const TouchSample& sample);
  void RecogniseGestures();
  void BeginTouch(int touchID);

  Ref<InputAction> trackedAction_;
  std::vector<Ref<IGesture>> allGestures_, unconsumedGestures_;
  std::array<TouchWithGestures, TouchesToRemember> touches_;  // the newest takes the place of the oldest
  std::size_t activeTouch_ = 0;
  bool touchReceivedSinceLastUpdate_ = false;
  TouchTimeline touchTimeline_{NumTouchSamplesToTrack};
  Ref<TouchDebugger> debugger_;
};

}  // namespace Ostrel::Nembra::GameCore
