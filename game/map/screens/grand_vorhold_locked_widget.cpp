/*
 * Shows the count of landmarks for a few seconds when the lock is pressed, with the numbers that
 * Initialize has put into the label.
 */
#include "game/map/screens/grand_vorhold_locked_widget.h"

#include "engine/text/format.h"

namespace Vantor::UI {

void GrandVorholdLockedWidget::Describe(TypeBuilder<GrandVorholdLockedWidget>& type) {
  type.Field("LockButton", &GrandVorholdLockedWidget::LockButton_)
      .Field("LockPopup", &GrandVorholdLockedWidget::LockPopup_)
      .Field("LandmarkText", &GrandVorholdLockedWidget::LandmarkText_);
}

void GrandVorholdLockedWidget::OnCreate() {
  ResetLockPopup();
  LockButton_->Clicked.Add(this, &GrandVorholdLockedWidget::ShowLockPopup);
}

void GrandVorholdLockedWidget::ShowLockPopup() {
  // A press while the popup is visible stops the earlier sequence, whose fade-out would otherwise
  // hide the text too soon.
  popup_.Kill();
  LockButtonClicked();
  popup_ = StartSequence(this);
  popup_.Append(FadeTo(*LockPopup_, 1, 0.1f)).AppendInterval(2.5f).Append(FadeTo(*LockPopup_, 0, 1));
}

void GrandVorholdLockedWidget::Initialize(int landmarksFound, int totalLandmarks) {
  LandmarkText_->SetText(Format("{0}/{1}", landmarksFound, totalLandmarks));
}

}  // namespace Vantor::UI
