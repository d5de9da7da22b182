#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace engine {
class AnimationPlayer;
class Image;
class Label;
}  // namespace engine

namespace Vantor::UI {

// What the run tells about one ability that is active for a while.
struct IAbilityTimer {
  virtual ~IAbilityTimer() = default;
  virtual std::int32_t Stack() const = 0;  // how many times it was taken
};
struct AbilityTimerIcons {
  Ref<Sprite> IconOn, IconOff;
};

// The icon of such an ability beside the run.
class UI_TimerWidget final : public Component {
 public:
  static void Describe(TypeBuilder<UI_TimerWidget>& type);

  void Setup(const IAbilityTimer* timer, const AbilityTimerIcons& config);  // the timer outlives its widget
  void UpdateInfo(float value);  // 0 to 1 of its time; at 0 the icon is hidden
  void StartFilledAnimation();   // shows it again
  const IAbilityTimer* Timer() const { return Timer_; }

 private:
  void ShowStack();

  Ref<Image> ImgFilled_;  // shows how much time is left
  Ref<Label> TxtStack_;
  std::vector<Ref<Image>> ImgOn_, ImgOff_;
  Ref<AnimationPlayer> Animation_;
  const IAbilityTimer* Timer_ = nullptr;
};

}  // namespace Vantor::UI
