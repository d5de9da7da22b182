#pragma once
#include <optional>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/pointer.h"
#include "game/names.h"

namespace engine {
class CanvasGroup;
}  // namespace engine

namespace Vantor::UI {

class HoldToPressButton;
struct ScreenToPress;

// What Enter and the direction keys do on a screen. Once the player uses keys or a gamepad, a frame stands around what
// Enter presses. The directions lead it over all that can be pressed; left and right move a framed slider.
//   on a new page           it stands around the golden button, or else where the page begins
//   after a golden button   around the next one
//   after a purchase        around the ware's card, which only says what it is
//   after any other press   where it was
//   after a touch           nowhere
// Each UIView has this component. Presses in haste are ignored: see HastyPresses.
class ChoosingFrame final : public Component, public engine::IPressGuard {
 public:
  static void Describe(TypeBuilder<ChoosingFrame>& type);

  SceneObject* Framed() const;  // null while no frame is seen
  void Frame(SceneObject& thing);  // as if the player had led the frame there
  // Call it when the screen asks something else: keys pressed right now do not answer it, and the frame begins as
  // on a new page. `at`: where it begins if nothing is golden.
  void BeginAnew(SceneObject* at = nullptr);
  void BeginAnewOn(const SceneObject& row);  // at its first button
  // From the price to the ware's card, so that Enter pressed again does not buy the ware once more. Without a card, to
  // a gift or the nearest thing without a price.
  void MoveOffPrice(SceneObject* card);
  // For what a lesson points at: from a golden button, or where else the frame begins, a direction towards the thing
  // leads there at once.
  void PointOut(SceneObject* thing) { pointedOut_ = thing; }
  bool IsLed() const;  // whether the player has moved the frame to where it stands
  bool LetsPress(const SceneObject& touched) const override;
  bool WouldPress(const SceneObject& thing) const;  // whether a tap or Enter right now is meant for the thing
  // Makes the button pale while taps on it are ignored, or while a press by keys may still be meant for a jump.
  void DimIfIgnored(const SceneObject& button) const;
  bool SteeringIsForRunner() const;  // whether directions and a gamepad's A may still be meant for the runner

  Event<Vec2> EndReached;  // raised with a direction in which nothing lies beyond what is framed

  void OnCreate() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  bool IsInFront() const;
  bool CanBeAnswered() const;  // false while the screen waits or leaves
  void ComeToFront();
  SceneObject* FindGolden() const;
  SceneObject* FindStart() const;
  void LookForStart();
  bool MayBeginAt(const SceneObject& thing) const;
  void Show(SceneObject* thing);  // null: shows no frame
  void WalkByKeys();
  bool IsPointedOut(const SceneObject& from, Vec2 way) const;  // whether a lesson points at a thing that lies that way
  bool Walk(Vec2 way);
  ScreenToPress AsPressed() const;
  // Whether a press on the thing may still be meant for a jump. Enter never is, and a golden button takes it without a
  // direction before.
  bool MayBeJump(const SceneObject& thing) const;
  void PressByKeys();
  void Press(SceneObject& thing);
  void LetGo();

  bool LeavesDirections_ = false;  // true: the directions steer the runner, and Enter only presses the golden button
  // Seconds in which a direction, a gamepad's A, or a press on anything but a golden button may still be meant for the
  // runner, on a screen that appears by itself during a run.
  float LateForRunner_ = 0;
  bool WalksAtOnce_ = false;  // true: left and right lead the frame all the same

  // Real time at which the screen came to the front, or what was framed last was gone; null behind another screen.
  // Earlier presses were not meant for what is framed now.
  std::optional<double> cameAt_;
  double finalPressAt_ = 0;  // real time of the last press on what cannot be undone
  Ref<SceneObject> chosen_;  // what the player has led the frame to; null after a touch
  double chosenAt_ = 0;  // real time at which the frame came to chosen_
  Ref<SceneObject> start_;  // what is framed while chosen_ is null or out of sight; null: nothing
  Ref<SceneObject> touched_;  // what was touched last in a list; the frame begins there, also after a popup about it
  double nextLookAt_ = 0;  // real time at which start_ is next looked for
  // Centre of what was framed or clicked last on this screen, in pixels; null on a page that is new to the player.
  std::optional<Vec2> place_;
  Ref<engine::CanvasGroup> frame_;  // the frame that is seen; null until it is needed

  Vec2 way_{0};  // the direction that is held, which leads on again and again
  double nextRepeatAt_ = 0;  // real time at which way_ next leads on
  Ref<SceneObject> pointedOut_;  // null: no lesson points at this screen
  Ref<SceneObject> previous_;  // what was framed before, if a direction led from there to the framed thing
  Vec2 wayFromPrevious_{0};  // the direction that led on from previous_
  Ref<HoldToPressButton> heldButton_;  // pressed until Enter is let go
};

}  // namespace Vantor::UI
