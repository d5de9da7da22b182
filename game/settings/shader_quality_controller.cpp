/*
 * Turns a quality level into four groups of global shader keywords. SetShadersQuality holds the
 * threshold of each group, the Enable methods name the keywords, and Switch writes them to the
 * renderer. Because the keywords are global, a preview affects more than the object with this
 * component, and it lasts until another level is set or ReturnToCurrentSettings reads the engine's
 * level again.
 */
#include "game/settings/shader_quality_controller.h"

#include "engine/log/log.h"
#include "engine/rendering/quality.h"
#include "engine/rendering/renderer.h"
#include "engine/text/format.h"

namespace Vantor {

void ShaderQualityController::Describe(TypeBuilder<ShaderQualityController>& type) {
  using C = ShaderQualityController;
  type.Operation("SetShadersQuality", &C::SetShadersQuality)
      .Operation("PreviewHigh", &C::PreviewHigh)
      .Operation("PreviewMedium", &C::PreviewMedium)
      .Operation("PreviewLow", &C::PreviewLow)
      .Operation("PreviewVeryLow", &C::PreviewVeryLow)
      .Operation("ReturnToCurrentSettings", &C::ReturnToCurrentSettings)
      .Operation("EnableWorldCurve", &C::EnableWorldCurve)
      .Operation("EnableVertexNoise", &C::EnableVertexNoise)
      .Operation("EnableTriplanar", &C::EnableTriplanar)
      .Operation("EnableShadows", &C::EnableShadows);
}

// Each level keeps what the one below has: 0 switches all four groups off, 1 brings world curve
// and triplanar, 2 adds shadows, 3 adds vertex noise.
void ShaderQualityController::SetShadersQuality(int quality) {
  constexpr const char* Names[] = {"very low...", "low...", "medium...", "high..."};
  Log(Format("quality, trying to set val: {0}", quality));
  // Must stay ahead of the array access. A level of -1 or 4 is logged above and leaves the
  // keywords as they were.
  if (quality < 0 || quality >= std::ssize(Names)) return;
  Log(Names[quality]);
  EnableWorldCurve(quality >= 1);
  EnableVertexNoise(quality >= 3);
  EnableTriplanar(quality >= 1);
  EnableShadows(quality >= 2);
}
void ShaderQualityController::ReturnToCurrentSettings() { SetShadersQuality(engine::quality->Level()); }

static void Switch(std::initializer_list<ValueId> keywords, bool on) {
  for (const ValueId keyword : keywords) renderer->Globals.SetKeyword(keyword, on);
}
void ShaderQualityController::EnableWorldCurve(bool enabled) {
  Switch({"WORLDCURVE_ENABLED_ENVIRONMENT", "WORLDCURVE_ENABLED_ENVFADE", "WORLDCURVE_ENABLED_GAPS",
          "WORLDCURVE_ENABLED_ETHEREAL"},
         enabled);
}
void ShaderQualityController::EnableVertexNoise(bool enabled) { Switch({"VERTEXNOISE_ENABLED_ENVIRONMENT"}, enabled); }
void ShaderQualityController::EnableTriplanar(bool enabled) { Switch({"TRIPLANAR_ENABLED_ENVIRONMENT"}, enabled); }
void ShaderQualityController::EnableShadows(bool enabled) {
  Switch({"SHADOWS_ENABLED_ENVIRONMENT", "SHADOWS_ENABLED_ENVFADE"}, enabled);
}

void ShaderRuntimeUtils::Initialize() { renderer->Globals.SetKeyword("_EDITMODE", false); }

}  // namespace Vantor
