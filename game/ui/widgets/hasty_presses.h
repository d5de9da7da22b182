#pragma once
#include <optional>
#include <string>

#include "engine/math/vector.h"
#include "framework/objects/singleton.h"
#include "game/names.h"
#include "game/ui/widgets/press_series.h"

namespace Vantor::UI {

// What a ChoosingFrame tells of its screen. All times are real times.
struct ScreenToPress {
  const SceneObject& Screen;
  std::optional<double> CameAt;  // null behind another screen
  double FinalPressAt;  // when a button that cannot be undone was last pressed
  const SceneObject* Chosen;  // the button to which the player has led the frame, or null
  double ChosenAt;  // when the frame came to that button
  float LateForRunner;  // seconds in which presses may still be meant for the runner; see ChoosingFrame
};

// Decides whether a press or a tap is meant for the button that it reaches, or came in haste and was meant for what the
// player saw before. Presses in haste are ignored.
class HastyPresses final : public Object, public Singleton<HastyPresses> {
 public:
  HastyPresses();
  const std::string& Name() const override;

  // Whether a press or tap right now is meant for the button; null: for the screen as a whole.
  bool Counts(const SceneObject* button, const ScreenToPress& on) const;
  bool EnterCounts(const SceneObject* button, const ScreenToPress& on) const;  // also during a run, where A jumps
  bool TapCounts(const SceneObject& touched, const ScreenToPress& on) const;
  // Whether directions and a gamepad's A may still be meant for the runner.
  static bool SteeringIsForRunner(const ScreenToPress& on);

  bool AnySince(double time) const;  // whether the player has pressed Enter or A, or tapped anywhere, after that time

 private:
  // Each press before the pause is over is still meant for the same button.
  struct Presses {
    PressSeries Quick{.Pause = 0.6};
    PressSeries Steady{.Pause = 0.9};  // for buttons that cannot be undone
    void Add() {
      Quick.Add();
      Steady.Add();
    }
  };
  void AddTap(Vec2 place);
  const Presses& OfLastDevice() const;

  Presses keys_;  // Enter and the lower button of a gamepad
  Presses taps_;  // at about the same place
  Vec2 lastTap_{0};  // where the last tap was, in pixels
  bool tappedSamePlace_ = false;  // whether the last tap came at about the place of the one before
};

}  // namespace Vantor::UI
