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

// All canvases together: who is touched, when they are laid out, and that they are drawn.
class Interface {
 public:
  // The frame's moments.
  void FitScreen();  // gives canvases the screen's size, so that every update of the frame reads the new one
  void HandleTouches();  // of this frame, before anybody's update
  void LayOut();
  void Draw();

  const std::vector<Canvas*>& Canvases() const { return canvases_; }  // the active ones, lowest first

  Vec2 ScreenSize() const;  // pixels
  Rect SafeArea() const;  // pixels that no notch and no system bar covers
  void SetSafeInsets(const Edges& pixels);

  // What keys and typing go to. Null: to nobody.
  SceneObject* Selection() const { return selection_.Get(); }
  void Select(SceneObject* object);

  SceneObject* Touched(Vec2 point) const;  // what a finger there would; null for none

  Event<Vec2> Pressed;  // a finger came down; whoever hides now is not touched
  Event<SceneObject&> Clicked;  // somewhere; told before the object hears of it

  engine::Atlas Atlas;

 private:
  friend class Canvas;
  struct Finger {
    int Id = 0;
    PointerEvent Event;
    Ref<SceneObject> Pressed;  // whoever hears of its end
    Ref<SceneObject> Clicked;  // whoever is clicked unless it moves
    Ref<SceneObject> Dragged;
  };
  Finger& FingerFor(int id);
  void Press(Finger& finger);
  void Move(Finger& finger);
  void Lift(Finger& finger, bool click);

  std::vector<Canvas*> canvases_;
  std::vector<Finger> fingers_;
  Ref<SceneObject> selection_;
  Edges safeInsets_;
  Vec2 drawnSize_{0};
};
inline constinit Interface* ui = nullptr;

}  // namespace engine
