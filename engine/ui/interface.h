#pragma once
#include <cstdint>
#include <vector>

#include "engine/data/event.h"
#include "engine/ui/atlas.h"
#include "engine/ui/edges.h"
#include "engine/ui/pointer.h"

namespace engine {

class Canvas;
class SceneObject;

// Lays out and draws all canvases, and finds the element under a touch.
class Interface {
 public:
  // Called once a frame.
  void FitScreen();  // gives canvases the screen's size, so that every update of the frame reads the new one
  void HandleTouches();  // before any OnUpdate
  void LayOut();
  void Draw();

  const std::vector<Canvas*>& Canvases() const { return canvases_; }  // the active ones, lowest first

  Vec2 ScreenSize() const;  // pixels
  Rect SafeArea() const;  // pixels that no notch and no system bar covers
  void SetSafeInsets(const Edges& pixels);

  // The object that receives keys and typed text; null: none.
  SceneObject* Selection() const { return selection_.Get(); }
  void Select(SceneObject* object);

  SceneObject* Touched(Vec2 point) const;  // the object that a finger there would touch; null: none
  void Click(SceneObject& object);  // as a tap on its middle does
  bool HasTakenTap() const { return hasTakenTap_; }  // whether a finger clicked an object in this frame

  // Raised when a finger comes down, before the touched object is searched: a listener can still hide objects. Keys
  // that move on from what was touched raise it, too, with a place below 0.
  Event<Vec2> Pressed;
  Event<SceneObject&> Clicked;  // any object was clicked; called before the object's own handlers

  engine::Atlas Atlas;

 private:
  friend class Canvas;
  struct Finger {
    int Id = 0;
    PointerEvent Event;
    Ref<SceneObject> Pressed;  // gets OnPointerUp
    Ref<SceneObject> Clicked;  // gets OnPointerClick unless the finger drags
    Ref<SceneObject> Dragged;
  };
  Finger& FingerFor(int id);
  void Press(Finger& finger);
  void Move(Finger& finger);
  void Lift(Finger& finger, bool click);
  void Click(const Ref<SceneObject>& object, const PointerEvent& event);

  std::vector<Canvas*> canvases_;
  std::vector<Finger> fingers_;
  Ref<SceneObject> selection_;
  Edges safeInsets_;
  Vec2 drawnSize_{0};
  bool hasTakenTap_ = false;
};
inline constinit Interface* ui = nullptr;

}  // namespace engine
