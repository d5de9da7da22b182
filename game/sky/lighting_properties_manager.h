#pragma once
#include "framework/objects/scene_singleton.h"
#include "game/sky/lighting_properties_table.h"

namespace Ostrel::Nembra::RunnerMode {
class SegmentTheme;
}

namespace Vantor::Sky {

// Colours the light by the hour of the day, which is stored when the game ends.
class LightingPropertiesManager final : public SceneSingleton<LightingPropertiesManager> {
 public:
  static void Describe(TypeBuilder<LightingPropertiesManager>& type);
  static constexpr float HoursInADay = 2400;

  void OnThemeChanged(Ref<SegmentTheme> theme);  // blends to the light of that land; null changes nothing
  // Blends to the light of a place, which stays until another call or the next land. Ignored while the light of one
  // land blends into that of another. A blend to a place can only be turned back to the table before.
  void MakeLightingTransition(Ref<LightingPropertiesTable> table, float seconds);
  Ref<LightingPropertiesTable> CurrentProperties() const { return ofLand_ ? ofLand_ : to_; }  // also inside a place

  float NormalizedTime() const { return timeValue_ / HoursInADay; }
  // Sets the hour, from 0 to 1; a time that is held goes back to the manual value.
  void UpdateLightingForTime(float normalizedTime) { timeValue_ = normalizedTime * HoursInADay; }
  static float LastHour();  // the stored hour as a share of the day, from 0 to 1
  void SetUseCycle(bool useCycle);  // false: the time glides to the manual value and stays there
  bool IsCycleDisabled() const { return !UseCycle_; }
  void ToggleCycleMode() { SetUseCycle(!UseCycle_); }
  // While the time is held: lets it glide slowly to a manual value that was changed in the same frame.
  void StartManualTimeTransition() { glide_ = 2; }
  void ForceStopAllTransitions();  // shows the light of the land at once
  // Fades out the far world and the foreground's layer; ignored during a blend.
  void FadeOutForeground() { FadeForeground(0); }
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
  void Blend(Ref<LightingPropertiesTable> table, float seconds, bool ofLand);
  void EndBlend();
  void FadeForeground(float to);
  void PassTime();
  void Show(const LightingPropertiesTable::Light& light) const;
  // The pictures of two tables, of which the renderer shows the second by "_TextureTransition".
  void ShowLayers(const LightingPropertiesTable& from, const LightingPropertiesTable& to) const;
  void Keep() const;

  Ref<LightingPropertiesTable> DefaultPreset_;  // used for themes without a table of their own
  float DayNightSpeed_ = 1;  // units a second; a day has 2400
  bool UseCycle_ = true;
  float ManualTimeValue_ = 1200;
  float ManualTransitionDuration_ = 0.75f;  // seconds
  float TransitionUpdateInterval_ = 0.1f;  // seconds between two steps of a blend
  float hourUpdateInterval_ = 0.25f;  // at most so many seconds between two steps of the hour

  float timeValue_ = 1200;
  float glide_ = 0;  // seconds until the time reaches the manual value
  Ref<LightingPropertiesTable> ofLand_;
  Ref<LightingPropertiesTable> to_, before_;  // the current table, and the one before it
  LightingPropertiesTable::Light from_;  // light at the start of the blend
  LightingPropertiesTable::Light now_;
  float share_ = 1, seconds_ = 0;
  float untilStep_ = 0;  // seconds until the light changes
  float shownHour_ = 0;  // 0 to 1
  bool blendsLands_ = false;
  float foreground_ = 1, foregroundTo_ = 1;  // visibility of the foreground's layer, from 0 to 1, and its goal
};

}  // namespace Vantor::Sky
