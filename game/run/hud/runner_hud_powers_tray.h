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

// The icon of an active power with its charges. A glow behind the picture sinks with the power's time. Both are dimmed
// while the power cools down, and the glow rises again.
class PowersTrayIcon final : public Component {
 public:
  static void Describe(TypeBuilder<PowersTrayIcon>& type);
  void Initialize(std::shared_ptr<const Power> power);
  const Power& Shown() const { return *power_; }
  bool Rests() const;  // true if the power is cooling down, or its shield is used up
  void OnCreate() override;
  void OnUpdate() override;

 private:
  float Left() const;

  Ref<Image> PowerIcon_, FillGlowImage_;
  Ref<Sprite> FallbackIcon_;
  Ref<SceneObject> ChargeCountBadge_;
  Ref<Label> ChargeCountText_;
  float fillGlowY_ = 0, fillGlowHeight_ = 0;  // place of the full glow, and its height; canvas units
  std::shared_ptr<const Power> power_;
  int chargesShown_ = -1;
  bool showsRest_ = false;
};

// Icons of the runner's active powers and timed abilities. Fades out while there are only powers that last for the
// whole run.
class RunnerHUDPowersTray final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerHUDPowersTray>& type);
  void OnStart() override;
  void OnUpdate() override;

 private:
  bool CreatePowerTrayIconIfNoneExists(const std::shared_ptr<Power>& power);
  bool ShowAbilities();  // true if any ability is active
  float SizeOf(int icons) const;  // scale at which a column of so many icons is shown
  void SetTrayVisible(bool visible);

  Ref<CanvasGroup> Container_;
  Ref<PowersTrayIcon> IconPrefab_;
  Ref<AbilityTimersScriptable> AbilityTimers_;
  Ref<UI_TimerWidget> AbilityTimerTemplate_;
  float InactiveTrayTimeBeforeHide_ = 3;  // seconds
  float TrayFadeDuration_ = 0.25f;  // seconds
  std::vector<std::shared_ptr<Power>> powers_;  // active powers in this frame
  std::vector<Ref<PowersTrayIcon>> icons_;
  std::vector<Ref<UI_TimerWidget>> abilities_;  // in the order of AbilityTimers_
  float timeInactive_ = 0;
  bool trayIsVisible_ = false;
  Tween fading_;
};

}  // namespace Vantor::UI
