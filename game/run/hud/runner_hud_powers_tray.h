#pragma once
#include <memory>
#include <vector>

#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/sprite.h"
#include "game/names.h"
#include "game/powers/power.h"
#include "game/runner/powers/ability_timers_scriptable.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace Vantor::UI {

class UI_TimerWidget;

// The icon of one active power, with its time and charges left. Dim while the power rests or waits.
class PowersTrayIcon final : public Component {
 public:
  static void Describe(TypeBuilder<PowersTrayIcon>& type);
  void Initialize(std::shared_ptr<const Power> power);
  const Power& Shown() const { return *power_; }
  bool Rests() const;  // the power is cooling down, or its shield is spent
  void OnUpdate() override;

 private:
  float Left() const;

  Ref<Image> PowerIcon_, FillGlowImage_;
  Ref<Sprite> FallbackIcon_;
  Ref<SceneObject> ChargeCountBadge_;
  Ref<Label> ChargeCountText_;
  std::shared_ptr<const Power> power_;
  int chargesShown_ = -1;
  bool showsRest_ = false;
};

// The runner's powers, and his abilities that are active for a while. Powers that last for the whole run keep the tray
// in the picture only while they rest.
class RunnerHUDPowersTray final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerHUDPowersTray>& type);
  void OnStart() override;
  void OnUpdate() override;

 private:
  bool CreatePowerTrayIconIfNoneExists(const std::shared_ptr<Power>& power);
  bool ShowAbilities();  // whether any is active
  void SetTrayVisible(bool visible);

  Ref<CanvasGroup> Container_;
  Ref<PowersTrayIcon> IconPrefab_;
  Ref<AbilityTimersScriptable> AbilityTimers_;
  Ref<UI_TimerWidget> AbilityTimerTemplate_;
  float InactiveTrayTimeBeforeHide_ = 3, TrayFadeDuration_ = 0.25f;  // seconds
  std::vector<std::shared_ptr<Power>> powers_;  // of this frame
  std::vector<Ref<PowersTrayIcon>> icons_;
  std::vector<Ref<UI_TimerWidget>> abilities_;  // as in the list of the timers
  float timeInactive_ = 0;
  bool trayIsVisible_ = false;
  Tween fading_;
};

}  // namespace Vantor::UI
