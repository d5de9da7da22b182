#pragma once
#include <optional>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace engine {
class Slider;
}

namespace Vantor::UI {

class HoldToPressButton;

// What Enter and the direction keys do on a screen. Once the player uses keys or a gamepad, a frame stands around what
// Enter presses: first the golden button, or else what the player used last there, or else where the page begins. The
// directions lead it over all that can be pressed; left and right move a framed slider. A touch hides the frame. Each
// UIView has this component.
class ChoosingFrame final : public Component {
 public:
  static void Describe(TypeBuilder<ChoosingFrame>& type);

  SceneObject* Framed() const;  // null while no frame is seen
  void Frame(SceneObject& thing);
  void BeginAt(SceneObject& thing);  // where the frame will stand, once it is seen, on a screen without a golden button
  void BeginAnew();  // call it when the screen asks something else: keys pressed right now do not answer it
  bool IsLed() const { return isLed_; }  // whether the player has led the frame where it is
  float LateForRunner() const { return LateForRunner_; }
  bool SteeringIsForRunner() const;  // whether directions and a gamepad's A may still be meant for him

  Event<Vec2> EndReached;  // raised with a direction in which nothing lies beyond what is framed

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  bool IsInFront() const;
  void ComeToFront();
  void Forget();  // where the player was on this screen
  SceneObject* FindGolden() const;
  SceneObject* FindStart() const;
  SceneObject* FindNeighbour() const;
  void Show(SceneObject* thing);  // null: shows no frame
  void WalkByKeys();
  bool Walk(Vec2 way, bool isRepeated = false);  // repeated: the direction is still held
  bool MoveSlider(engine::Slider& slider, Vec2 way, bool isRepeated);
  bool BringFrame();
  void PressByKeys();
  void Press(SceneObject& thing);
  void LetGo();

  bool LeavesDirections_ = false;  // true: the directions steer the runner, and Enter only presses the golden button
  // Seconds in which a direction or a gamepad's A may still be meant for the runner, on a screen that appears by itself
  // during a run.
  float LateForRunner_ = 0;
  // Where the frame stands when the player comes back from another screen. True: around the golden button, false: where
  // he has left it.
  bool ReturnsToGolden_ = false;
  bool WalksAtOnce_ = false;  // true: the directions lead the frame all the same, and only presses wait

  std::optional<double> since_;  // real time at which the screen came to the front; null behind another one

  const SceneObject* pressed_ = nullptr;  // the latest thing pressed by Enter on this screen; only compared
  Vec2 pressedAt_{0};  // centre of its place then, in pixels
  bool hasGolden_ = false;  // whether the screen had a golden button when it came to the front
  bool isLed_ = false;  // true: the frame stands around latest_, false: around start_
  Ref<SceneObject> latest_;  // what the player has led the frame to, or clicked, last on this screen
  Ref<SceneObject> start_;
  double looksAt_ = 0;  // real time at which start_ is next looked for
  // Centre of what was framed or clicked on the screen before, in pixels. Null if this screen has appeared by itself.
  std::optional<Vec2> openedFrom_;
  Ref<SceneObject> shown_;  // the frame that is seen; null until it is needed

  Vec2 way_{0};  // the direction that is held, which leads on again and again
  double repeatsAt_ = 0;  // real time at which it next does
  Ref<SceneObject> cameFrom_;  // what was framed before, if a direction led on from there
  Vec2 cameBy_{0};  // that direction
  double slidAt_ = 0;  // real time at which a framed slider was last moved
  Ref<HoldToPressButton> held_;  // pressed until Enter is let go
};

}  // namespace Vantor::UI
