#pragma once
#include <memory>
#include <vector>

#include "engine/objects/component.h"
#include "game/names.h"
#include "game/runner/powers/ability_timers_scriptable.h"

namespace engine {
class AnimationPlayer;
class Image;
class Label;
}  // namespace engine

namespace Vantor::UI {

// The icon of a timed ability of the runner.
class UI_TimerWidget final : public Component {
 public:
  static void Describe(TypeBuilder<UI_TimerWidget>& type);

  using AbilityTimer = std::shared_ptr<AbilityTimersScriptable::Timer>;
  // Called once, with the ability that the icon shows from then on.
  void Setup(AbilityTimer timer, const AbilityTimersScriptable::TimerTypeConfig& config);
  void UpdateInfo(float value);  // `value` is the remaining share of the time, 0 to 1; 0 hides the icon
  void StartFilledAnimation();  // also shows the icon again
  const AbilityTimer& Timer() const { return Timer_; }

 private:
  void ShowStack();

  Ref<Image> ImgFilled_;  // filled by the remaining time
  Ref<Label> TxtStack_;
  std::vector<Ref<Image>> ImgOn_, ImgOff_;
  Ref<AnimationPlayer> Animation_;
  AbilityTimer Timer_;
};

}  // namespace Vantor::UI
