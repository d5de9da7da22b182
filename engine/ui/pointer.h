#pragma once
#include <cstdint>

#include "engine/math/vector.h"

namespace engine {

// One finger, or the mouse, on the interface. Positions are pixels from the lower left corner of the screen.
struct PointerEvent {
  int Finger = 0;
  Vec2 Position{0}, Pressed{0};  // now, and where it went down
  Vec2 Delta{0};  // since the last event
  bool Dragging = false;  // moved too far to be a click
};

// Components that implement one of these hear of fingers on their object and on whatever lies in it and does not.
// What is smaller than 120 canvas units is touched as if it were that large.
struct IPointerDownHandler {
  virtual ~IPointerDownHandler() = default;
  virtual void OnPointerDown(const PointerEvent& event) = 0;
};
struct IPointerUpHandler {  // wherever the finger was lifted
  virtual ~IPointerUpHandler() = default;
  virtual void OnPointerUp(const PointerEvent& event) = 0;
};
struct IPointerClickHandler {  // lifted over what it went down on, without a drag
  virtual ~IPointerClickHandler() = default;
  virtual void OnPointerClick(const PointerEvent& event) = 0;
};
struct IDragHandler {  // takes the finger over from the click once it moves
  virtual ~IDragHandler() = default;
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent& event) = 0;
  virtual void OnEndDrag(const PointerEvent&) {}
};

struct ISelectHandler {  // keys and typing go to the selected object
  virtual ~ISelectHandler() = default;
  virtual void OnSelect(const PointerEvent&) {}
  virtual void OnDeselect(const PointerEvent&) {}
};

}  // namespace engine
