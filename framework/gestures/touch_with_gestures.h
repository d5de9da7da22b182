#pragma once
#include <vector>

#include "framework/gestures/gesture.h"

namespace Ostrel::Nembra::GameCore {

// The gestures that were recognised during one touch.
class TouchWithGestures {
 public:
  int TouchID() const { return touchID_; }  // -1: the record is empty
  bool SoloGesturePerformed() const { return soloGesturePerformed_; }
  IReadOnlyTouchWithGestures* GetPreviousTouchReadOnly() const { return previousTouch_; }
  std::vector<Ref<IGesture>> GetAllGestures() const;
  bool ContainsGesture(const IGesture& gesture) const { return Find(gesture) >= 0; }
  template <class T>
  bool ContainsAny() const {  // whether any gesture of class T was recognised
    for (const Entry& entry : performed_) {
      if (dynamic_cast<const T*>(entry.Gesture.Get())) return true;
    }
    return false;
  }
  double GetTimeGestureWasLastPerformed(const IGesture& gesture) const;  // throws NotFound

  void AddGesture(IGesture& gesture, double timePerformed);
  void Begin(int touchID, TouchWithGestures* previousTouch);  // forgets the former touch
  void DetachPreviousTouch() { previousTouch_ = nullptr; }

 private:
  struct Entry {
    Ref<IGesture> Gesture;
    double LastTimePerformed;  // time of the sample at which it was last recognised
  };
  int Find(const IGesture& gesture) const;  // -1: none

  std::vector<Entry> performed_;
  bool soloGesturePerformed_ = false;
  int touchID_ = -1;
  TouchWithGestures* previousTouch_ = nullptr;
};

}  // namespace Ostrel::Nembra::GameCore
