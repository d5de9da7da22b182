/*
 * Works out the sky, sun and fog of a theme and hands them to the renderer. Air() is the common
 * source: it returns either a stored blend or surroundings built from the single fields, and both
 * Apply and FromLerp read it, so a blend can itself be blended further. FromLerp and
 * MatchActiveScene change only this object until Apply is called. The colours of the day take a
 * separate path, through UpdateDayNightShader and LightingPreset::Show into global shader values.
 */
#include "game/track/themes/light/theme_compound_lighting_config.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "engine/rendering/light.h"
#include "engine/rendering/renderer.h"

namespace Vantor {

void LightingPreset::Describe(TypeBuilder<LightingPreset>& type) {
  using P = LightingPreset;
  type.Field("AmbientColor", &P::AmbientColor)
      .Field("DirectionalColor", &P::DirectionalColor)
      .Field("NightDirectionalColor", &P::NightDirectionalColor)
      .Field("TopColor", &P::TopColor)
      .Field("BottomColor", &P::BottomColor)
      .Field("MountainColor", &P::MountainColor)
      .Field("FogColor", &P::FogColor);
}

// Samples the gradients at one and the same time, so that the parts of the sky match. The values
// are global to the shaders, so the preset shown last wins.
void LightingPreset::Show(float time) const {
  engine::ShaderValues& globals = engine::renderer->Globals;
  globals.SetFloat("_TranisitionTime", time);
  globals.SetColour("_TopColor", TopColor.At(time));
  globals.SetColour("_BottomColor", BottomColor.At(time));
  globals.SetColour("_MountainColor", MountainColor.At(time));
  globals.SetColour("_AmbientColor", DirectionalColor.At(time));
}

}  // namespace Vantor

namespace Ostrel::Nembra::RunnerMode {

void ThemeCompoundLightingConfig::Describe(TypeBuilder<ThemeCompoundLightingConfig>& type) {
  using C = ThemeCompoundLightingConfig;
  type.Field("SkyboxMaterial", &C::SkyboxMaterial_)
      .Field("DayNightGradients", &C::DayNightGradients_)
      .Field("SkyDayNightTime", &C::SkyDayNightTime_)
      .Field("SkyDayNightXOffset", &C::SkyDayNightXOffset_)
      .Field("SkyDayNightSunYOffset", &C::SkyDayNightSunYOffset_)
      .Field("LightDirection", &C::LightDirection_)
      .Field("LightColor", &C::LightColor_)
      .Field("LightIntensity", &C::LightIntensity_)
      .Field("FogEnabled", &C::FogEnabled_)
      .Field("FogColor", &C::FogColor_)
      .Field("FogMinMaxDistanceRange", &C::FogMinMaxDistanceRange_)
      .Field("ShadowColor", &C::ShadowColor_, "ShaderShadowColor")
      .Field("TransitionDuration", &C::TransitionDuration_);
}

Surroundings ThemeCompoundLightingConfig::Air() const {
  // While a blend is stored, the single light and fog fields have no effect here. Copying from a
  // configuration without a blend clears it.
  if (blend_) return *blend_;
  // Whatever the lines below do not overwrite stays as the sky's theme has it or, without one, as
  // the renderer has it now.
  Surroundings air = SkyboxMaterial_ ? *SkyboxMaterial_ : renderer->Surroundings;
  air.Sun = LightColor_;
  air.SunStrength = LightIntensity_;
  air.FogOn = FogEnabled_;
  air.Fog = FogColor_;
  air.FogStart = FogMinMaxDistanceRange_.x;
  air.FogEnd = FogMinMaxDistanceRange_.y;
  return air;
}

void ThemeCompoundLightingConfig::Apply() const {
  UpdateDayNightShader();
  // Apply may run repeatedly during a blend, so the change of sky is requested only if another sky
  // is showing; otherwise each call would request it anew.
  if (SkyboxMaterial_ && renderer->Sky() != SkyboxMaterial_.Get()) {
    renderer->ChangeSkyAndColours(SkyboxMaterial_, TransitionDuration_);
  }
  // Air() finishes before the assignment, so without a sky theme it still reads the previous
  // surroundings.
  const Surroundings air = renderer->Surroundings = Air();
  Light* sun = renderer->Sun();
  // A scene without a sun gets one here, so that the colour, strength and direction have a light
  // to act on.
  if (!sun) sun = &world->Create("Sky Light").Add<Light>();
  sun->Colour = air.Sun;
  sun->Intensity = air.SunStrength;
  sun->Owner().SetRotation(LookRotation(LightDirection_));
}

void ThemeCompoundLightingConfig::UpdateDayNightShader() const {
  // Both the sky and its gradients are needed; if either is missing, the shader values stay
  // untouched.
  if (!SkyboxMaterial_ || !DayNightGradients_) return;
  ShaderValues& globals = renderer->Globals;
  const float time = SkyDayNightTime_;
  globals.SetVector("_SkyboxOffset", {time + SkyDayNightXOffset_, 0, 0, 0});
  // With a time of 0.25 and an offset of 0.1, x becomes 0.1 and y becomes 0.1 - 0.25 + 1 = 0.85.
  globals.SetVector("_SunYOffset", {SkyDayNightSunYOffset_, SkyDayNightSunYOffset_ - time + 1, 0, 0});
  DayNightGradients_->Show(time);
  // The stars fade from 1 at midnight to 0 at time 0.2, and come back from 0.8 to 1. Times 0.1 and
  // 0.9 both give 0.5.
  if (time <= 0.2f) {
    globals.SetFloat("_ShowStars", 1 - time / 0.2f);
  } else if (time >= 0.8f && time <= 1) {
    globals.SetFloat("_ShowStars", (time - 0.8f) / 0.2f);
  }
}

void ThemeCompoundLightingConfig::MatchActiveScene() {
  // Taking the whole surroundings as a blend makes Air() return the scene's values rather than the
  // fields. The light's own colour and strength then replace those of the surroundings.
  blend_ = renderer->Surroundings;
  if (const Light* const sun = renderer->Sun()) {
    // Counterpart of the LookRotation in Apply. Without a sun the stored direction stays.
    LightDirection_ = sun->Owner().Forward();
    blend_->Sun = sun->Colour;
    blend_->SunStrength = sun->Intensity;
  }
  // The cast is needed because Sky() gives a pointer to const and the Ref does not hold one;
  // nothing is modified through it here.
  SkyboxMaterial_ = const_cast<engine::Theme*>(renderer->Sky());
  SkyDayNightXOffset_ = renderer->Globals.Vector("_SkyboxOffset").x;
  SkyDayNightSunYOffset_ = renderer->Globals.Vector("_SunYOffset").x;
}

void ThemeCompoundLightingConfig::CopyFrom(const IThemeLightingConfig& other) {
  const auto* const compound = dynamic_cast<const ThemeCompoundLightingConfig*>(&other);
  if (!compound) return LogWarning("ThemeCompoundLightingConfig cannot copy from " + PartTypeOf(other).Type.Name);
  *this = *compound;
}

void ThemeCompoundLightingConfig::FromLerp(const IThemeLightingConfig& from, const IThemeLightingConfig& to, float t) {
  const auto* const a = dynamic_cast<const ThemeCompoundLightingConfig*>(&from);
  const auto* const b = dynamic_cast<const ThemeCompoundLightingConfig*>(&to);
  if (!a || !b) return LogWarning("CompoundConfig can only lerp from CompoundConfigs");
  // Works on a copy, so that fields not blended below, such as the transition duration, keep this
  // object's values, and so that either source may be this object itself.
  ThemeCompoundLightingConfig blend = *this;
  blend.LightDirection_ = Slerp(a->LightDirection_, b->LightDirection_, t);
  // Only the surroundings get a clamped t; the other blends receive it as passed in.
  blend.blend_ = Lerp(a->Air(), b->Air(), std::clamp(t, 0.f, 1.f));
  if (SkyboxMaterial_) {
    blend.SkyDayNightTime_ = Lerp(a->SkyDayNightTime_, b->SkyDayNightTime_, t);
    blend.SkyDayNightXOffset_ = Lerp(a->SkyDayNightXOffset_, b->SkyDayNightXOffset_, t);
    blend.SkyDayNightSunYOffset_ = Lerp(a->SkyDayNightSunYOffset_, b->SkyDayNightSunYOffset_, t);
    // Gradients are not mixed: the target's replace the present ones at once, unless it has none.
    if (b->DayNightGradients_) blend.DayNightGradients_ = b->DayNightGradients_;
  }
  blend.ShadowColor_ = Lerp(a->ShadowColor_, b->ShadowColor_, t);
  // The sky also switches to the target's at any t, so the first Apply after this requests the
  // renderer's own sky transition.
  blend.SkyboxMaterial_ = b->SkyboxMaterial_;
  *this = blend;
}

}  // namespace Ostrel::Nembra::RunnerMode
