/*
 * Applies one hour of a preset to the ambient light, the directional light and the sky's global
 * shader values when the component is enabled. TimeKey_ is the source of the hour and
 * NormalizedTime_ is derived from it. UpdateTimeOfDay runs first because it may correct TimeKey_,
 * which UpdateDayNightCycle then reads again.
 */
#include "game/sky/lighting_manager_simple.h"

#include <algorithm>

#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"

namespace Vantor::Sky {

static constexpr int HoursInADay = 2400;
static constexpr float SunOffset = -0.16f;

void LightingManagerSimple::Describe(TypeBuilder<LightingManagerSimple>& type) {
  using L = LightingManagerSimple;
  type.Field("InvertBackground", &L::InvertBackground_)
      .Field("RotateDirectionalLight", &L::RotateDirectionalLight_)
      .Field("DirectionalLight", &L::DirectionalLight_)
      .Field("Preset", &L::Preset_)
      .Field("TimeKey", &L::TimeKey_)
      .Field("NormalizedTime", &L::NormalizedTime_)
      .Field("SkyboxXCoordinateOffset", &L::SkyboxXCoordinateOffset_)
      .Field("SunYOffset", &L::SunYOffset_)
      .Field("starFadeVal", &L::starFadeVal_)
      .Field("ColorShift", &L::ColorShift_);
}

void LightingManagerSimple::OnEnable() {
  if (!Preset_) return;
  renderer->Surroundings.Fog = Preset_->FogColor.At(0) * Preset_->MountainColor.At(NormalizedTime_);
  UpdateTimeOfDay();
  UpdateDayNightCycle();
}

void LightingManagerSimple::UpdateTimeOfDay() {
  const int key = static_cast<int>(TimeKey_);
  // The key was cut to a whole number before: 1850.7 counts as 1850 and gives about 0.771.
  NormalizedTime_ = static_cast<float>(key) / HoursInADay;
  UpdateStars(NormalizedTime_);
  // Wraps to the start of the day. The stars were already set from the old key, so 2400 shows them
  // fully.
  if (key >= 2400 && key < 3600) TimeKey_ = 1;
  // 1200 gives exactly 0.5, the one value that UpdateStars takes for noon.
  if (key == 1198 || key == 1199) TimeKey_ = 1200;
}

void LightingManagerSimple::UpdateDayNightCycle() {
  if (!Preset_) return;
  const float time = NormalizedTime_ = static_cast<float>(static_cast<int>(TimeKey_)) / HoursInADay;
  renderer->Surroundings.Ambient = Preset_->AmbientColor.At(time);
  if (DirectionalLight_) {
    if (RotateDirectionalLight_) DirectionalLight_->Owner().SetLocalRotation(GetLightRotation(time));
    DirectionalLight_->Colour = Preset_->DirectionalColor.At(time);
  }
  ShaderValues& globals = renderer->Globals;
  globals.SetVector("_SkyboxOffset", {(InvertBackground_ ? -time : time) + SkyboxXCoordinateOffset_, 0, 0, 0});
  // With the default offset, noon gives 0.39 - 0.5 + 1 = 0.89; the value falls as the day goes on.
  globals.SetVector("_SunYOffset", {SunOffset, SunYOffset_ - time + 1, 0, 0});
  Preset_->Show(time);
  if (ColorShift_ != Colour{0, 0, 0, 0})
    globals.SetColour("_TopColor", AverageColors(Preset_->TopColor.At(time), ColorShift_));
}

void LightingManagerSimple::UpdateStars(float normalizedTime) {
  // Between these times the stars keep their last visibility. They fade in from 0.8 to 1 and out
  // from 0 to 0.2: 0.9 gives 0.5, and 0.05 gives 0.75. Both ends of the day give 1, so midnight
  // has no jump.
  const bool isNoon = normalizedTime == 0.5f, isEvening = normalizedTime >= 0.8f, isMorning = normalizedTime <= 0.2f;
  if ((!isNoon && !isEvening && !isMorning) || starFadeVal_ < 0 || starFadeVal_ > 1) return;
  if (isNoon) starFadeVal_ = 0;
  if (isEvening && normalizedTime <= 1) starFadeVal_ = (normalizedTime - 0.8f) / 0.2f;
  if (isMorning) starFadeVal_ = 1 - normalizedTime / 0.2f;
  renderer->Globals.SetFloat("_ShowStars", starFadeVal_);
}

Quat LightingManagerSimple::GetLightRotation(float normalizedTime) {
  // The pitch moves just from 65 degrees at the start of the day to 70 at its end, with 67.5 at
  // noon.
  return Euler({std::clamp(normalizedTime, 0.f, 1.f) * 5 + 65, 170, 0});
}

Colour LightingManagerSimple::AverageColors(Colour a, Colour b) { return Lerp(a, b, 0.5f).WithAlpha(a.A); }

}  // namespace Vantor::Sky
