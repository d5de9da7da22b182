/*
 * Feeds touch samples into a timeline and asks the gestures about it after each change. Samples
 * come from the event of the tracked action, while the frame update adds the time of rest and the
 * lifting. Both ways end in RecogniseGestures, which puts its finds into the waiting list and into
 * the record of the active touch, where later gestures of the same pass can already see them.
 */
#include "framework/gestures/gesture_recognizer.h"

#include <utility>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "framework/gestures/touch_debugger.h"

namespace Ostrel::Nembra::GameCore {

void GestureRecognizer::OnCreate() {
  debugger_ = &Owner().Add<TouchDebugger>();
  debugger_->Initialize(*this);
}

void GestureRecognizer::SetGestures(std::vector<Ref<IGesture>> gestures) {
  unconsumedGestures_.clear();
  allGestures_ = std::move(gestures);
}

void GestureRecognizer::BeginTracking(InputAction& action) {
  // Without this, the former action would go on feeding the same timeline.
  if (trackedAction_) trackedAction_->Performed.Remove(this, &GestureRecognizer::HandleSample);
  trackedAction_ = &action;
  action.Performed.Add(this, &GestureRecognizer::HandleSample);
}

std::vector<Ref<IGesture>> GestureRecognizer::GetGestures(bool consume) {
  return consume ? std::exchange(unconsumedGestures_, {}) : unconsumedGestures_;
}

void GestureRecognizer::UpdateEditorTouches() {
  for (const Ref<IGesture>& gesture : allGestures_) {
    auto* made = dynamic_cast<IEditorGesture*>(gesture.Get());
    if (made && made->WasEditorGestureMade()) unconsumedGestures_.push_back(gesture);
  }
}

// ---- samples ----

void GestureRecognizer::HandleSample(const ActionReading& reading) {
  auto sample = reading.Value<TouchSample>();
  if (sample.TouchID == 0) return;
  if (OverrideSampleTimeWithEventTime) {
    sample.TimeReceived = reading.Time;
    sample.InputAction = true;
  }
  if (sample.TouchID != touches_[activeTouch_].TouchID()) {
    // Must come before the new sample is submitted, because EndTouch builds the ending from the
    // latest sample in the timeline.
    if (!touchTimeline_.HasEnded) EndTouch();  // a new finger has landed in the frame in which the last one lifted
    sample.Phase = TouchPhase::Began;  // also for a finger that was down before tracking began
  } else if (sample.Phase == TouchPhase::Moved &&
             glm::length(sample.Position - touchTimeline_.Latest().Sample.Position) < Trembling) {
    // The distance is taken from the last accepted sample, so slow drift adds up: of two steps of
    // 0.015 inches the first is dropped and the second passes with 0.03. A dropped sample does not
    // set the flag below, so the finger counts as resting.
    return;
  }
  Submit(sample);
  touchReceivedSinceLastUpdate_ = true;
}

// The action does not report a resting finger, nor its lifting: both are found out here.
void GestureRecognizer::OnUpdate() {
  const bool received = std::exchange(touchReceivedSinceLastUpdate_, false);
  if (!touchscreen || touchTimeline_.HasEnded) return;
  if (!touchscreen->Pressed()) {
    EndTouch();
  } else if (!received) {
    // Unscaled, since a finger also rests in a pause.
    touchTimeline_.UpdateTimeSinceLastTouchEvent(Time::UnscaledDelta());
    RecogniseGestures();
  }
}

void GestureRecognizer::EndTouch() {
  // The last known sample serves as the ending if the screen has no lifted record of this finger;
  // otherwise the record's time and position replace it.
  TouchSample last = touchTimeline_.Latest().Sample;
  last.Phase = TouchPhase::Ended;
  for (const Touch& touch : touchscreen->Samples()) {
    if (touch.Id != last.TouchID || touch.Down()) continue;
    last = {touch.Id, TouchPhase::Ended, touch.Time, touch.Position, touchscreen->DotsPerInch(), false};
  }
  Submit(last);
}

void GestureRecognizer::Submit(const TouchSample& sample) {
  touchTimeline_.SubmitTouch(sample);
  // The record must change before the pass over the gestures, or finds would be added to the
  // former touch.
  if (sample.Phase == TouchPhase::Began) BeginTouch(sample.TouchID);
  RecogniseGestures();
}

// ---- gestures ----

void GestureRecognizer::RecogniseGestures() {
  const double time = touchTimeline_.Latest().Sample.TimeReceived;
  TouchWithGestures& touch = touches_[activeTouch_];
  for (const Ref<IGesture>& gesture : allGestures_) {
    if (!gesture) continue;
    // Asked anew for each gesture, since an earlier one in this pass may have been the solo
    // gesture; the order of the list then decides which one wins.
    const bool noMoreSolo = !AllowMultipleSoloGesturesPerTouch && touch.SoloGesturePerformed();
    if (noMoreSolo && dynamic_cast<ISoloGesture*>(gesture.Get())) continue;
    if (!gesture->WasGestureMade(touchTimeline_, &touch)) continue;
    if (unconsumedGestures_.size() == MostUnconsumed) unconsumedGestures_.erase(unconsumedGestures_.begin());
    unconsumedGestures_.push_back(gesture);
    touch.AddGesture(*gesture, time);
  }
  GesturesReadFromTouch(*this);
  if (debugger_) debugger_->HandleGesturesRead(touchTimeline_);
}

void GestureRecognizer::BeginTouch(int touchID) {
  TouchWithGestures& former = touches_[activeTouch_];
  activeTouch_ = (activeTouch_ + 1) % TouchesToRemember;
  // With 12 records, index 11 is followed by 0, and record 1 becomes the oldest. Its link still
  // leads to record 0, which now holds the newest touch.
  touches_[activeTouch_].Begin(touchID, &former);
  // The previous touch of the oldest record is the one that was just reused.
  touches_[(activeTouch_ + 1) % TouchesToRemember].DetachPreviousTouch();
}

}  // namespace Ostrel::Nembra::GameCore
