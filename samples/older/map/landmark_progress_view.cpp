/*
 * Shows the landmarks as a row of widgets, of which the first ones are marked as found. Initialize
 * creates the widgets, and SetLandmarksFound then only swaps their sprites.
 */
#include "samples/older/map/landmark_progress_view.h"

namespace Vantor::UI {

void LandmarkWidget::Describe(TypeBuilder<LandmarkWidget>& type) {
  type.Field("LandmarkImage", &LandmarkWidget::LandmarkImage_)
      .Field("LandmarkFoundImage", &LandmarkWidget::LandmarkFoundImage_)
      .Field("LandmarkNotFoundImage", &LandmarkWidget::LandmarkNotFoundImage_);
}
void LandmarkProgressView::Describe(TypeBuilder<LandmarkProgressView>& type) {
  type.Base<Showable>()
      .Field("LandmarkProgressArea", &LandmarkProgressView::LandmarkProgressArea_)
      .Field("LandmarkWidgetTemplate", &LandmarkProgressView::LandmarkWidgetTemplate_);
}

void LandmarkProgressView::Initialize(int landmarkCount) {
  // Old widgets go first, so a repeated call replaces the row and doesn't lengthen it.
  LandmarkProgressArea_->DestroyChildren();
  widgets_.clear();
  for (int i = 0; i < landmarkCount; ++i)
    widgets_.emplace_back(&Instantiate(*LandmarkWidgetTemplate_, LandmarkProgressArea_.Get()));
  SetLandmarksFound(0);
}

void LandmarkProgressView::SetLandmarksFound(int landmarksFoundCount) {
  // The count drops by one at each widget: with 2 found of 4 it is compared as 2, 1, 0 and -1, so
  // the first two are enabled. A count above the number of widgets enables them all.
  for (const Ref<LandmarkWidget>& widget : widgets_) landmarksFoundCount-- > 0 ? widget->Enable() : widget->Disable();
}

}  // namespace Vantor::UI
