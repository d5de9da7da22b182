#include "game/map/screens/grand_vorhold_locked_widget.h"

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"

namespace Vantor::UI {

void GrandVorholdLockedWidget::Describe(TypeBuilder<GrandVorholdLockedWidget>& type) {
  type.Field("LockButton", &GrandVorholdLockedWidget::LockButton_)
      .Field("LockPopup", &GrandVorholdLockedWidget::LockPopup_)
      .Field("LandmarkText", &GrandVorholdLockedWidget::LandmarkText_);
}

void GrandVorholdLockedWidget::OnCreate() {
  LockPopup_->SetAlpha(0);
  LockButton_->Clicked.Add(this, &GrandVorholdLockedWidget::ShowLockPopup);
}

void GrandVorholdLockedWidget::Initialize(int landmarksFound, int totalLandmarks) {
  LandmarkText_->SetText(Format(texts->Find("Map_Landmarks"), landmarksFound, totalLandmarks));
}

void GrandVorholdLockedWidget::ShowLockPopup() {
  LockButtonClicked();
  lockPopupSequence_.Kill();
  lockPopupSequence_ = StartSequence(this);
  lockPopupSequence_.Append(FadeTo(*LockPopup_, 1, 0.1f)).AppendInterval(2.5f).Append(FadeTo(*LockPopup_, 0, 1));
}

}  // namespace Vantor::UI
