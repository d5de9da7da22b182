#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// Switches groups of global shader keywords by the quality level, and begins with the current one.
class ShaderQualityController final : public Component {
 public:
  static void Describe(TypeBuilder<ShaderQualityController>& type);
  void OnCreate() override { ReturnToCurrentSettings(); }

  void SetShadersQuality(int quality);  // 0 to 3; other numbers change nothing
  void PreviewHigh() { SetShadersQuality(3); }
  void PreviewMedium() { SetShadersQuality(2); }
  void PreviewLow() { SetShadersQuality(1); }
  void PreviewVeryLow() { SetShadersQuality(0); }
  void ReturnToCurrentSettings();

  void EnableWorldCurve(bool enabled);
  void EnableVertexNoise(bool enabled);
  void EnableTriplanar(bool enabled);
  void EnableShadows(bool enabled);
};

struct ShaderRuntimeUtils {
  static void Initialize();  // switches off what shaders only show to authors
};

}  // namespace Vantor
