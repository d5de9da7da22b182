#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/ui/image.h"
#include "game/names.h"

namespace Vantor::UI {

// One look of a frame around the picture. Lengths are shares of the picture.
struct ProceduralFrameSettings {
  std::string Name;
  Colour Color{1, 1, 1, 1};
  float FrameSize = 0;  // solid from the edges on
  float FrameFade = 0.1f, FrameFadePower = 1;  // how far it fades from there, and how steeply
  float FadeSize = 0.3f, FadeMax = 0;  // the haze behind it: how far it reaches, and its strength

  static void Describe(TypeBuilder<ProceduralFrameSettings>& type);
};

class UI_FrameData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<UI_FrameData>& type) { type.Field("ProceduralFrameSettings", &UI_FrameData::Looks); }
  std::vector<ProceduralFrameSettings> Looks;
};

// Leads a frame from look to look. Its image wears a material with the shader "Frame". Data calls looks by their names:
//   {"target": "#Edge", "call": "LerpCurrentTo", "with": "Chased"}
class UI_FrameManager final : public Component {
 public:
  static void Describe(TypeBuilder<UI_FrameManager>& type);

  void SetFrame(const ProceduralFrameSettings& look);
  void LerpCurrentTo(const ProceduralFrameSettings& look, float fadeDuration);  // seconds
  static ProceduralFrameSettings LerpFrame(const ProceduralFrameSettings& a, const ProceduralFrameSettings& b, float t);
  void SetFrameEnabled(bool enabled) { Image_->SetEnabled(enabled); }

 private:
  void LerpCurrentToNamed(std::string name);

  Ref<Image> Image_;
  Ref<UI_FrameData> Looks_;
  float FadeDuration_ = 0.5f;  // seconds, for looks called by name
  ProceduralFrameSettings lastFrameSettings_;
};

}  // namespace Vantor::UI
