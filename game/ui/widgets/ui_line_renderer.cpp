/*
 * Controls how far a line is drawn through a value of its material, and registers the settings of
 * a smoothed line. The controller looks up its line when it is enabled, so progress can be set
 * only after that.
 */
#include "game/ui/widgets/ui_line_renderer.h"

#include "engine/objects/scene_object.h"
#include "engine/ui/line.h"
#include "engine/ui/rect_transform.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void UILineRendererController::Describe(TypeBuilder<UILineRendererController>& type) {
  type.Operation("SetProgress01", &UILineRendererController::SetProgress01)
      .Operation("SetProgressPercent", &UILineRendererController::SetProgressPercent);
}
void UILineRendererController::OnEnable() { lineRenderer_ = &PartOf<Line>(Owner()); }
// The value is passed on without a clamp, so callers keep it within 0 to 1; SetProgressPercent
// divides first, and 25 arrives here as 0.25.
void UILineRendererController::SetProgress01(float progress) {
  lineRenderer_->OwnMaterial().Values.SetFloat("_Progress", progress);
}

// This type only carries settings: it has no method besides this registration.
void UILineRendererSmoother::Describe(TypeBuilder<UILineRendererSmoother>& type) {
  type.Field("Line", &UILineRendererSmoother::Line)
      .Field("InitialState", &UILineRendererSmoother::InitialState)
      .Field("SmoothingLength", &UILineRendererSmoother::SmoothingLength)
      .Field("SmoothingSections", &UILineRendererSmoother::SmoothingSections)
      .Field("RectTransformPoints", &UILineRendererSmoother::RectTransformPoints);
}

}  // namespace Vantor::UI
