/*
 * Advances the hour, blends the light of one table into that of another and writes the result to
 * the renderer in OnUpdate. Lands come in through OnThemeChanged and places through
 * MakeLightingTransition; both go through Blend, which freezes the light on screen in from_ and
 * resets share_. OnUpdate then raises share_ to 1 and samples to_ in steps, while the pictures of
 * before_ and to_ are handed over separately. The hour is stored on pause, on quit and when the
 * component is disabled.
 */
#include "game/sky/lighting_properties_manager.h"

#include <SDL_cpuinfo.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/storage/preferences.h"
#include "game/track/follow_lands.h"
#include "game/track/themes/segment_theme_extensions.h"

namespace Vantor::Sky {

static constexpr std::string_view SavedTime = "SavedTimeValue";
static constexpr float SecondsToFadeForeground = 1.5f;

// Stands in where no table came before, and clears the layers in OnDisable: its layers hold no
// pictures, so ShowLayers sets their textures to null.
static const LightingPropertiesTable& NoPictures() {
  static const LightingPropertiesTable none;
  return none;
}

void LightingPropertiesManager::Describe(TypeBuilder<LightingPropertiesManager>& type) {
  type.Field("DefaultPreset", &LightingPropertiesManager::DefaultPreset_)
      .Field("daynightspeed", &LightingPropertiesManager::DayNightSpeed_)
      .Field("UseCycle", &LightingPropertiesManager::UseCycle_)
      .Field("ManualTimeValue", &LightingPropertiesManager::ManualTimeValue_)
      .Field("manualTransitionDuration", &LightingPropertiesManager::ManualTransitionDuration_)
      .Field("TransitionUpdateInterval", &LightingPropertiesManager::TransitionUpdateInterval_)
      .Operation("UpdateLightingForTime", &LightingPropertiesManager::UpdateLightingForTime)
      .Operation("SetUseCycle", &LightingPropertiesManager::SetUseCycle)
      .Operation("ToggleCycleMode", &LightingPropertiesManager::ToggleCycleMode)
      .Operation("ForceStopAllTransitions", &LightingPropertiesManager::ForceStopAllTransitions)
      .Operation("FadeOutForeground", &LightingPropertiesManager::FadeOutForeground)
      .Operation("FadeInForeground", &LightingPropertiesManager::FadeInForeground);
}

// Static, so it works without a manager in the scene. With nothing stored it gives 1200 / 2400 =
// 0.5, noon.
float LightingPropertiesManager::LastHour() { return preferences->GetFloat(SavedTime, HoursInADay / 2) / HoursInADay; }

void LightingPropertiesManager::OnCreate() {
  SceneSingleton::OnCreate();
  timeValue_ = preferences->GetFloat(SavedTime, ManualTimeValue_);
  // A NaN or infinite hour would never recover, since PassTime calculates each new hour from the
  // old one.
  if (!std::isfinite(timeValue_)) timeValue_ = ManualTimeValue_;
  // OnUpdate reads to_ without a null check, so a default preset has to be set for the time before
  // the first land.
  to_ = DefaultPreset_;
  // Falling short in one of the three is enough to count as weak. SDL gives the memory in
  // megabytes. The default steps then go from 0.1 to 0.2 and from 0.25 to 0.5 seconds.
  if (SDL_GetSystemRAM() > 3000 && SDL_GetCPUCount() > 4 && renderer->Device().Memory > 1000) return;
  TransitionUpdateInterval_ = std::max(2 * TransitionUpdateInterval_, 0.2f);  // a weak device
  hourUpdateInterval_ = std::max(2 * hourUpdateInterval_, 0.5f);
}

void LightingPropertiesManager::OnStart() {
  if (!UseCycle_) StartManualTimeTransition();
  StartRoutine(FollowTheRoad());
}

Routine LightingPropertiesManager::FollowTheRoad() {
  co_await FollowLands(this, &LightingPropertiesManager::OnThemeChanged);
  EndBlend();  // the first land appears without a blend
}

// ---- the land ----

void LightingPropertiesManager::OnThemeChanged(Ref<SegmentTheme> theme) {
  if (!theme) return;
  const auto* const light = theme->TryGetExtension<SegmentThemeLightingExtension>();
  auto* const table = light ? dynamic_cast<LightingPropertiesTable*>(light->LightingPropertiesTable.Get()) : nullptr;
  // Kept even if Blend ignores the table, because CurrentProperties and ForceStopAllTransitions
  // refer to the land and not to a place in it. A missing table, or an asset of another type,
  // gives the default.
  ofLand_ = table ? table : DefaultPreset_.Get();
  Blend(ofLand_, light ? light->TransitionDuration : 3, true);
}

void LightingPropertiesManager::MakeLightingTransition(Ref<LightingPropertiesTable> table, float seconds) {
  const bool turnsBack = table && before_ && table->Name() == before_->Name();
  // While a place's light is still blending in, a call for the table before it is accepted and one
  // for a third table is dropped.
  if (share_ >= 1 || (!blendsLands_ && turnsBack)) Blend(table, seconds, false);
}

void LightingPropertiesManager::Blend(Ref<LightingPropertiesTable> table, float seconds, bool ofLand) {
  // Asking again for the table that is already the goal must not restart the blend.
  if (!table || table == to_) return;
  // Takes the mixed light on screen, so that a blend which interrupts another begins without a
  // jump.
  from_ = now_;
  // There is room for two sets of pictures. When interrupted at 0.3, the old set stays and the set
  // that was fading in is dropped; from 0.5 on, that set becomes the old one.
  if (share_ >= 0.5f) before_ = to_;  // else the pictures before are still the clearer ones
  to_ = table;
  share_ = untilStep_ = 0;
  seconds_ = seconds;
  blendsLands_ = ofLand;
  foregroundTo_ = 1;
}

void LightingPropertiesManager::EndBlend() {
  share_ = 1;
  // Makes the next update sample the table at once; otherwise the half-mixed light would stay
  // until the next step.
  untilStep_ = 0;
}

void LightingPropertiesManager::ForceStopAllTransitions() {
  // Leaves the light of a place as well, not just the blend.
  if (ofLand_) to_ = ofLand_;
  EndBlend();
  // With the time held, the next PassTime then goes straight to the manual value.
  glide_ = 0;
  foreground_ = foregroundTo_ = 1;
  renderer->FadeFarWorld(1, 0);
}

void LightingPropertiesManager::FadeForeground(float to) {
  if (share_ < 1) return;
  foregroundTo_ = to;
  // The renderer fades the far world by itself; OnUpdate moves the foreground's layer over the
  // same 1.5 seconds.
  renderer->FadeFarWorld(to, SecondsToFadeForeground);
}

// ---- the hour ----

void LightingPropertiesManager::SetUseCycle(bool useCycle) {
  UseCycle_ = useCycle;
  glide_ = useCycle ? 0 : ManualTransitionDuration_;
}

void LightingPropertiesManager::PassTime() {
  if (UseCycle_) {
    timeValue_ += Time::Delta() * DayNightSpeed_;
    // Rounding down also handles long frames and a negative speed: 2405 becomes 5, and -10 becomes
    // 2390.
    timeValue_ -= std::floor(timeValue_ / HoursInADay) * HoursInADay;
  } else {
    // Covers the share of the remaining way that this frame has of the remaining time, which gives
    // an even speed: from 600 to 1200 in 2 seconds, frames of half a second add 150 each. It does
    // not cross midnight, so 2300 reaches 100 by way of noon. Once glide_ is used up, the factor
    // of 1 pins the time to the manual value.
    timeValue_ += (ManualTimeValue_ - timeValue_) * (glide_ > 0 ? std::min(Time::Delta() / glide_, 1.f) : 1.f);
    glide_ -= Time::Delta();
  }
}

void LightingPropertiesManager::OnUpdate() {
  PassTime();
  // Read before share_ moves, so the frame that completes a blend still counts as part of it and
  // forces the last step below.
  const bool blends = share_ < 1;
  if (blends) share_ = seconds_ > 0 ? std::min(share_ + Time::Delta() / seconds_, 1.f) : 1;
  untilStep_ -= Time::Delta();
  // Without a blend, a held time is sampled every frame, and a running one as soon as it is more
  // than 0.001 of a day, or 2.4 units, from the hour shown.
  const bool jumps = blends ? share_ == 1 : !UseCycle_ || std::abs(NormalizedTime() - shownHour_) > 0.001f;
  if (jumps || untilStep_ <= 0) {
    shownHour_ = NormalizedTime();
    // Sampling waits for a step, and now_ is reused in between. The goal is sampled at the current
    // hour, while from_ keeps the hour at which the blend began.
    now_ = Lerp(from_, to_->At(shownHour_), share_);
    untilStep_ = share_ < 1 ? TransitionUpdateInterval_ : hourUpdateInterval_;
  }
  Show(now_);
  Surroundings& air = renderer->Surroundings;
  air.FogOn = now_.FogEnabled;
  air.FogStart = now_.FogStart;
  air.FogEnd = now_.FogEnd;
  foreground_ = MoveTowards(foreground_, foregroundTo_, Time::Delta() / SecondsToFadeForeground);
  // Moves every frame, so the pictures blend smoothly even though the colours change in steps.
  renderer->Globals.SetFloat("_TextureTransition", share_);
  ShowLayers(before_ ? *before_ : NoPictures(), *to_);
}

void LightingPropertiesManager::Show(const LightingPropertiesTable::Light& light) const {
  ShaderValues& globals = renderer->Globals;
  globals.SetColour("_DirectionalLight", light.Sun);
  globals.SetColour("_AmbientLight", light.Shade);
  globals.SetColour("_FogColor", light.Air);
  globals.SetColour("_SkyColor", light.Sky);
  globals.SetFloat("_ShowStars", light.Stars);
  // Names and values are matched by index alone; PaintedSky must keep the order in which
  // LightingPropertiesTable::At fills the values.
  for (std::size_t i = 0; i < light.InPlaceOfPainted.size(); ++i)
    globals.SetVector(LightingPropertiesTable::PaintedSky[i], light.InPlaceOfPainted[i]);
  globals.SetFloat("_TimeValue", timeValue_);
  globals.SetFloat("_TranisitionTime", NormalizedTime());
  globals.SetVector("_SunYOffset", {0, 1 - NormalizedTime(), 0, 0});  // position of the moon
}

void LightingPropertiesManager::ShowLayers(const LightingPropertiesTable& from,
                                           const LightingPropertiesTable& to) const {
  ShaderValues& globals = renderer->Globals;
  // Both values are written by CurvePropertiesManager.
  const float climbed = globals.Float("_LerpedCameraYPos");
  const float turned = globals.Float("_HorizonPanOffset") / 90;  // widths of a picture, which spans 90 degrees
  const auto show = [&](ValueId texture, ValueId values, const LightingPropertiesTable::Layer& layer, float visible) {
    globals.SetTexture(texture, layer.Picture.get());
    if (!layer.Picture) return;
    // The renderer turns all layers as far as the painted far world.
    const double drifted = layer.Speed * Time::Now() - (layer.PanMultiplier - 1) * turned;
    // Whole widths are dropped, as the picture repeats: 2.3 becomes 0.3, and -0.5 becomes 0.5. The
    // sum is a double so that the drift stays fine after a long time. A PanMultiplier of 1 adds
    // nothing to the renderer's turn, and 0 cancels it.
    globals.SetVector(values,
                      {layer.Offset.x + static_cast<float>(drifted - std::floor(drifted)),
                       layer.Offset.y - layer.VerticalParallax * climbed, layer.Opacity * visible, layer.SkyBlend});
  };
  show("_BackgroundTexture", "_BackgroundLayer", from.Background(), 1);
  show("_BackgroundTextureB", "_BackgroundLayerB", to.Background(), 1);
  show("_HorizonTexture", "_HorizonLayer", from.Horizon(), 1);
  show("_HorizonTextureB", "_HorizonLayerB", to.Horizon(), 1);
  show("_ForegroundTexture", "_ForegroundLayer", from.Foreground(), foreground_);
  show("_ForegroundTextureB", "_ForegroundLayerB", to.Foreground(), foreground_);
}

void LightingPropertiesManager::OnDisable() {  // restores the land's plain light for the next scene
  // The hour is stored here too, so the next scene's manager can go on from it.
  Keep();
  const Colour white{1, 1, 1, 1};
  Show({white, white, white, white});
  ShowLayers(NoPictures(), NoPictures());
  // Has to follow Show, which writes the current hour to the same value.
  renderer->Globals.SetFloat("_TranisitionTime", 0.5f);
  renderer->FadeFarWorld(1, 0);
}

void LightingPropertiesManager::OnApplicationPause(bool paused) {
  // A mobile system may end a paused app without a further call, so waiting for the quit could
  // lose the hour.
  if (paused) Keep();
}
void LightingPropertiesManager::Keep() const { preferences->SetFloat(SavedTime, timeValue_); }

}  // namespace Vantor::Sky
