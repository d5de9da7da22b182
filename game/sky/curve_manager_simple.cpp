/*
 * Publishes one constant bend through the renderer's global shader values as soon as the component
 * is enabled. The on/off state lives in a global keyword, which UpdateCurve reads back, so
 * SetCurveEnabled has to run before it.
 */
#include "game/sky/curve_manager_simple.h"

#include "engine/rendering/renderer.h"
#include "game/sky/curve_properties_table.h"

namespace Vantor::Sky {

static constexpr ValueId IsOn = "CAMERA_DISTANCE_CURVE_ON";
static constexpr float MaxDistance = 100;

void CurveManagerSimple::Describe(TypeBuilder<CurveManagerSimple>& type) {
  type.Field("SetCurveEnabled", &CurveManagerSimple::SetCurveEnabled_)
      .Field("Horizontal", &CurveManagerSimple::Horizontal_)
      .Field("Distance", &CurveManagerSimple::Distance_)
      .Field("Vertical", &CurveManagerSimple::Vertical_);
}

void CurveManagerSimple::OnEnable() {
  SetCurveEnabled(SetCurveEnabled_);
  UpdateCurve(Horizontal_ * MaxHorizontal);
}

void CurveManagerSimple::SetCurveEnabled(bool enabled) {
  renderer->Globals.SetFloat("ENABLE_PARALLAX", enabled ? 1.f : 0.f);
  renderer->Globals.SetKeyword(IsOn, enabled);
}

void CurveManagerSimple::UpdateCurve(float horizontal) {
  ShaderValues& globals = renderer->Globals;
  if (globals.Keyword(IsOn)) {
    // A Vertical_ of 0.5 gives 0.0005 here.
    const float down = Vertical_ * MaxVertical;
    for (const ValueId bend : {"_CurveSettings", "_InEditorCurveSettings"})
      globals.SetVector(bend, {horizontal, down, Distance_ * MaxDistance, 0});
    // Adds up over calls and not over time: calling twice with the same bend moves the sky twice.
    skyBoxParallax_ -= down + globals.Float("_XScrollSpeed");
  }
  globals.SetFloat("_SkyBoxYParralax", skyBoxParallax_);
}

}  // namespace Vantor::Sky
