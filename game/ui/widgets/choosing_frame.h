#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"
#include "game/ui/widgets/choosing_input.h"

namespace Vantor::UI {

class HoldToPressButton;

// The direction keys lead a frame over all that can be pressed on a screen. Enter presses what is framed, and left and
// right move a framed slider. While nothing is framed, Enter presses the golden button; without one it brings the
// frame. A touch hides the frame. Each UIView has this component, switched off where the same keys steer the runner.
class ChoosingFrame final : public Component {
 public:
  static void Describe(TypeBuilder<ChoosingFrame>& type);

  static void StopUsingKeys();  // called after a touch and at the end of the game

  SceneObject* Framed() const;  // null while no frame is seen
  SceneObject* UnderEnter() const;  // what is framed, unless it is a slider: then Enter still presses the golden button
  std::vector<SceneObject*> Things() const;  // all that the frame may reach, and what is covered
  SceneObject* FindNext(const SceneObject& from, Vec2 way) const;  // null: nothing lies in that direction
  void BeginAt(SceneObject& thing);  // the next direction leads on from there; no frame is seen before

  Event<Vec2> EndReached;  // raised with a direction in which nothing lies beyond what is framed

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  bool IsInFront() const;
  void WaitForCalm();
  SceneObject* FindStart() const;
  void WalkByKeys();
  bool Walk(Vec2 way, bool isRepeated = false);  // repeated: the direction is still held
  bool FrameFirst();
  void Frame(SceneObject& thing);
  void Press(SceneObject& thing);
  void LetGo();
  void Show(SceneObject* thing);  // null: shows no frame

  // True if the screen appears by itself during a run: keys pressed late for the runner move no frame.
  bool ComesWhileRunning_ = false;
  bool isNew_ = true;  // since the screen came to the front, no direction and no moment without Enter has passed
  FreshDirections directions_;
  Vec2 way_{0};  // the direction that is held, which leads on again and again
  double repeatsAt_ = 0;  // real time at which it next does
  // What was framed or clicked last on this screen. The frame is there again when the player comes back by keys.
  Ref<SceneObject> latest_;
  Ref<HoldToPressButton> held_;  // pressed until Enter is let go
  Ref<SceneObject> shown_;  // the frame that is seen; null until it is needed
};

}  // namespace Vantor::UI
