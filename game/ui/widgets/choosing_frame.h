#pragma once
#include <optional>
#include <vector>

#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

class HoldToPressButton;

// A frame around what Enter or a gamepad's A presses on a screen; each UIView has one. It begins on the golden button,
// or else where the page begins. The directions lead it to the nearest thing that way, and move a framed slider. After
// a press it stays, and goes on only if what it stands around is gone. A popup or tooltip that opens on the same
// screen has the frame until it closes. A touch hides it until the next key.
class ChoosingFrame final : public Component {
 public:
  static void Describe(TypeBuilder<ChoosingFrame>& type);

  SceneObject* Framed() const;  // null while no frame is seen
  void Frame(SceneObject& thing);  // as if the player had led the frame there
  void BeginAnew();  // as on a new page: for a screen that asks something else in the same place

  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  bool HasKeys() const;
  bool IsThere() const;  // whether what is framed can still be pressed
  void Choose(SceneObject& thing);  // without moving its list
  void LookForStart();
  void Press();
  void Walk(Vec2 way);
  void LetGo();

  // For a screen that comes by itself during a run: until no key was pressed for a moment, keys do nothing on it.
  bool WaitsForRest_ = false;
  bool hasRested_ = false;
  Ref<SceneObject> framed_;
  bool isLed_ = false;  // until the player has led the frame, or pressed, a golden button that comes later gets it
  std::vector<Ref<SceneObject>> covered_;  // what opened the tooltips and popups of the page; they return the frame
  std::optional<Vec2> place_;  // middle of what the player chose last, in pixels; null on a page that is new to him
  Ref<SceneObject> picture_;  // null until it is needed
  Ref<HoldToPressButton> held_;  // pressed until Enter is let go
};

}  // namespace Vantor::UI
