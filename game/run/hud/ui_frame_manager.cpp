#include "game/run/hud/ui_frame_manager.h"

#include <algorithm>
#include <cmath>

#include "engine/log/log.h"
#include "engine/tweens/tween.h"

namespace Vantor::UI {

void ProceduralFrameSettings::Describe(TypeBuilder<ProceduralFrameSettings>& type) {
  type.Field("Name", &ProceduralFrameSettings::Name)
      .Field("Color", &ProceduralFrameSettings::Color)
      .Field("FrameSize", &ProceduralFrameSettings::FrameSize)
      .Field("FrameFade", &ProceduralFrameSettings::FrameFade)
      .Field("FrameFadePower", &ProceduralFrameSettings::FrameFadePower)
      .Field("FadeSize", &ProceduralFrameSettings::FadeSize)
      .Field("FadeMax", &ProceduralFrameSettings::FadeMax);
}

void UI_FrameManager::Describe(TypeBuilder<UI_FrameManager>& type) {
  type.Field("Image", &UI_FrameManager::Image_)
      .Field("Looks", &UI_FrameManager::Looks_)
      .Field("FadeDuration", &UI_FrameManager::FadeDuration_)
      .Operation("SetFrame", &UI_FrameManager::SetNamedFrame)
      .Operation("LerpCurrentTo", &UI_FrameManager::LerpCurrentToNamed)
      .Operation("SetFrameEnabled", &UI_FrameManager::SetFrameEnabled);
}

void UI_FrameManager::SetFrame(const ProceduralFrameSettings& look) {
  lastFrameSettings_ = look;
  Image_->SetColour(look.Color);
  ShaderValues& values = Image_->OwnMaterial().Values;
  values.SetFloat("_FrameSize", look.FrameSize);
  values.SetFloat("_FrameFade", look.FrameFade);
  values.SetFloat("_FrameFadePower", look.FrameFadePower);
  values.SetFloat("_FadeSize", look.FadeSize);
  values.SetFloat("_FadeMax", look.FadeMax);
}

ProceduralFrameSettings UI_FrameManager::LerpFrame(const ProceduralFrameSettings& a, const ProceduralFrameSettings& b,
                                                   float t) {
  t = std::clamp(t, 0.f, 1.f);
  return {.Color = Lerp(a.Color, b.Color, t),
          .FrameSize = std::lerp(a.FrameSize, b.FrameSize, t),
          .FrameFade = std::lerp(a.FrameFade, b.FrameFade, t),
          .FrameFadePower = std::lerp(a.FrameFadePower, b.FrameFadePower, t),
          .FadeSize = std::lerp(a.FadeSize, b.FadeSize, t),
          .FadeMax = std::lerp(a.FadeMax, b.FadeMax, t)};
}

void UI_FrameManager::LerpCurrentTo(const ProceduralFrameSettings& look, float fadeDuration) {
  KillTweens(*this);
  const auto show = [this, from = lastFrameSettings_, look](float share) { SetFrame(LerpFrame(from, look, share)); };
  ValueTo(
      *this, [] { return 0.f; }, show, 1.f, fadeDuration)
      .SetEase(Ease::Linear);
}

const ProceduralFrameSettings* UI_FrameManager::FindLook(const std::string& name) const {
  const auto look = std::ranges::find(Looks_->Looks, name, &ProceduralFrameSettings::Name);
  if (look != Looks_->Looks.end()) return &*look;
  LogError("The frame has no look \"" + name + "\"", this);
  return nullptr;
}

void UI_FrameManager::SetNamedFrame(std::string name) {
  const ProceduralFrameSettings* const look = FindLook(name);
  if (!look) return;
  KillTweens(*this);  // a running fade would replace it in the next frame
  SetFrame(*look);
}

void UI_FrameManager::LerpCurrentToNamed(std::string name) {
  if (const ProceduralFrameSettings* const look = FindLook(name)) LerpCurrentTo(*look, FadeDuration_);
}

}  // namespace Vantor::UI
