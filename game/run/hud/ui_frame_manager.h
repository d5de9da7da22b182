#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/ui/image.h"
#include "game/names.h"

namespace Vantor::UI {

// Settings of a frame around the picture. Lengths are shares of the picture's size.
struct ProceduralFrameSettings {
  std::string Name;
  Colour Color{1, 1, 1, 1};
  float FrameSize = 0;  // width of the solid part at the edges
  float FrameFade = 0.1f, FrameFadePower = 1;  // width of the fading part beside it, and the exponent of the fade
  float FadeSize = 0.3f, FadeMax = 0;  // width and strength of the haze behind the frame

  static void Describe(TypeBuilder<ProceduralFrameSettings>& type);
};

class UI_FrameData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<UI_FrameData>& type) { type.Field("ProceduralFrameSettings", &UI_FrameData::Looks); }
  std::vector<ProceduralFrameSettings> Looks;
};

// Animates a frame between different settings. Its image needs a material with the shader "Frame". Data calls settings
// by name:
//   {"target": "#Edge", "call": "LerpCurrentTo", "with": "Chased"}
class UI_FrameManager final : public Component {
 public:
  static void Describe(TypeBuilder<UI_FrameManager>& type);

  void SetFrame(const ProceduralFrameSettings& look);
  void LerpCurrentTo(const ProceduralFrameSettings& look, float fadeDuration);  // seconds
  static ProceduralFrameSettings LerpFrame(const ProceduralFrameSettings& a, const ProceduralFrameSettings& b, float t);
  void SetLerpFrame(const ProceduralFrameSettings& a, const ProceduralFrameSettings& b, float t) {
    SetFrame(LerpFrame(a, b, t));
  }
  void SetFrameEnabled(bool enabled) { Image_->SetEnabled(enabled); }

 private:
  const ProceduralFrameSettings* FindLook(const std::string& name) const;  // logs an error if there is none
  void SetNamedFrame(std::string name);
  void LerpCurrentToNamed(std::string name);

  Ref<Image> Image_;
  Ref<UI_FrameData> Looks_;
  float FadeDuration_ = 0.5f;  // seconds, for settings that are called by name
  ProceduralFrameSettings lastFrameSettings_;
};

}  // namespace Vantor::UI
