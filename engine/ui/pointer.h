#pragma once
#include <cstdint>

#include "engine/math/vector.h"

namespace engine {

class SceneObject;

// A finger, or the mouse, on the interface. Positions are in pixels from the lower left corner of the screen.
struct PointerEvent {
  int Finger = 0;
  Vec2 Position{0}, Pressed{0};  // where the finger is now, and where it went down
  Vec2 Delta{0};  // since the last event
  bool Dragging = false;  // the finger has moved too far for a click
};

// Components that implement these interfaces are called for fingers on their object, and on objects below it without
// such a component. An object smaller than 120 canvas units is touched as if it were that large.
struct IPointerDownHandler {
  virtual ~IPointerDownHandler() = default;
  virtual void OnPointerDown(const PointerEvent& event) = 0;
};
struct IPointerUpHandler {  // called when the finger is lifted, wherever that is, or when a list takes the finger over
  virtual ~IPointerUpHandler() = default;
  virtual void OnPointerUp(const PointerEvent& event) = 0;
};
struct IPointerClickHandler {  // called when the finger is lifted where it came down, without dragging
  virtual ~IPointerClickHandler() = default;
  virtual void OnPointerClick(const PointerEvent& event) = 0;
};
struct IDragHandler {  // once the finger moves, it drags and no longer clicks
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
