#include "game/map/screens/grand_vorhold_locked_widget.h"

#include "engine/text/format.h"

namespace Vantor::UI {

void GrandVorholdLockedWidget::Describe(TypeBuilder<GrandVorholdLockedWidget>& type) {
  type.Field("LockButton", &GrandVorholdLockedWidget::LockButton_)
      .Field("LandmarkText", &GrandVorholdLockedWidget::LandmarkText_);
}

void GrandVorholdLockedWidget::OnCreate() {
  LockButton_->Clicked.Add(this, [this] { LockButtonClicked(); });
}

void GrandVorholdLockedWidget::Initialize(int landmarksFound, int totalLandmarks) {
  LandmarkText_->SetText(Format("{0}/{1}", landmarksFound, totalLandmarks));
}

}  // namespace Vantor::UI
