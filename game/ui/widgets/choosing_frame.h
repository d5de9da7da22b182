#pragma once
#include <optional>
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

class HoldToPressButton;

// What Enter and the direction keys do on a screen. The directions lead a frame over all that can be pressed; left and
// right move a framed slider. Enter presses what is framed, else the golden button, else a popup's only one; where
// there is none of these it brings the frame. A touch hides the frame. Each UIView has this component.
class ChoosingFrame final : public Component {
 public:
  static void Describe(TypeBuilder<ChoosingFrame>& type);

  SceneObject* Framed() const;  // null while no frame is seen
  std::vector<SceneObject*> Things() const;  // all that the frame may reach, and what is covered
  SceneObject* FindNext(const SceneObject& from, Vec2 way) const;  // null: nothing lies in that direction
  void Frame(SceneObject& thing);
  void BeginAt(SceneObject& thing);  // the next direction leads on from there; no frame is seen before
  void BeginAnew();  // call it when the screen asks something else: keys pressed right now do not answer it
  float LateForRunner() const { return LateForRunner_; }

  Event<Vec2> EndReached;  // raised with a direction in which nothing lies beyond what is framed

  void OnCreate() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  bool IsInFront() const;
  void ComeToFront();
  SceneObject* FindGolden() const;
  SceneObject* FindStart(Vec2 way) const;
  void WalkByKeys();
  bool Walk(Vec2 way, bool isRepeated = false);  // repeated: the direction is still held
  bool FrameFirst();
  SceneObject* FindFirstOfList() const;
  void PressByKeys();
  void Press(SceneObject& thing);
  void LetGo();
  void BeginBesideLost();
  void Show(SceneObject* thing);  // null: shows no frame

  bool LeavesDirections_ = false;  // true: the directions steer the runner, and Enter only presses the golden button
  // Seconds in which a direction or a gamepad's A may still be meant for the runner, on a screen that appears by itself
  // during a run.
  float LateForRunner_ = 0;
  std::optional<double> since_;  // real time at which the screen came to the front; null behind another one
  Vec2 way_{0};  // the direction that is held, which leads on again and again
  double repeatsAt_ = 0;  // real time at which it next does
  double slidAt_ = 0;  // real time at which a framed slider was last moved
  Ref<SceneObject> latest_;  // what was framed or clicked last on this screen
  // Centre of the button that led here, in pixels. This screen may have the same one there, such as a tab.
  Vec2 openedFrom_{-1};
  bool isFramed_ = false;  // whether there is a frame around it
  Vec2 framedAt_{0};  // centre of the frame when it was last seen, in pixels
  Ref<HoldToPressButton> held_;  // pressed until Enter is let go
  Ref<SceneObject> shown_;  // the frame that is seen; null until it is needed
};

}  // namespace Vantor::UI
