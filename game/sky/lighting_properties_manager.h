#pragma once
#include "framework/objects/scene_singleton.h"
#include "game/sky/lighting_properties_table.h"

namespace Ostrel::Nembra::RunnerMode {
class SegmentTheme;
}

namespace Vantor::Sky {

// Lets day and night pass over the land. The hour outlasts the game.
class LightingPropertiesManager final : public SceneSingleton<LightingPropertiesManager> {
 public:
  static void Describe(TypeBuilder<LightingPropertiesManager>& type);
  static constexpr float HoursInADay = 2400;

  // For a place with a light of its own. It stays until the next land; while one land passes into another, nothing
  // happens.
  void MakeLightingTransition(Ref<LightingPropertiesTable> table, float seconds);
  Ref<LightingPropertiesTable> CurrentProperties() const { return to_; }

  float NormalizedTime() const { return timeValue_ / HoursInADay; }
  static float LastHour();  // where it was when somebody last saw it, 0 to 1
  void SetUseCycle(bool useCycle);  // else the time glides to the manual value and stays there
  void ToggleCycleMode() { SetUseCycle(!UseCycle_); }
  void ForceStopAllTransitions();  // the light that is on its way is there at once
  void FadeOutForeground() { FadeForeground(0); }  // the far world, until the next land; not while the light changes
  void FadeInForeground() { FadeForeground(1); }
  void SetManualTime(float timeValue) { ManualTimeValue_ = timeValue; }  // 0 to 2400; 1200 is noon

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnDisable() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationQuit() override { Keep(); }

 private:
  Routine FollowTheRoad();
  void OnThemeChanged(Ref<SegmentTheme> theme);
  void Blend(Ref<LightingPropertiesTable> table, float seconds, bool ofLand);
  void FadeForeground(float to);
  void PassTime();
  void Show(const LightingPropertiesTable::Light& light) const;
  void Keep() const;

  Ref<LightingPropertiesTable> DefaultPreset_;  // where a land has none of its own
  float DayNightSpeed_ = 1;  // how much of the 2400 passes in a second
  bool UseCycle_ = true;
  float ManualTimeValue_ = 1200;
  float ManualTransitionDuration_ = 0.75f;  // seconds

  float timeValue_ = 1200;
  float glide_ = 0;  // seconds until it has the manual value
  Ref<LightingPropertiesTable> to_;
  LightingPropertiesTable::Light from_;  // what was seen when the blend began
  LightingPropertiesTable::Light now_;
  float share_ = 1, seconds_ = 0;
  bool blendsLands_ = false;
};

}  // namespace Vantor::Sky
