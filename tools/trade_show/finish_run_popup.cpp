/*
 * Writes the result of a run into two labels and turns a press on either button into one event;
 * hiding the menu is left to the listener.
 */
#include "tools/trade_show/finish_run_popup.h"

#include "engine/text/format.h"

namespace Vantor::Expo {

void FinishRunPopup::Describe(TypeBuilder<FinishRunPopup>& type) {
  type.Base<Menu>()
      .Field("CloseButton", &FinishRunPopup::CloseButton_)
      .Field("FinishButton", &FinishRunPopup::FinishButton_)
      .Field("ScoreText", &FinishRunPopup::ScoreText_)
      .Field("DistanceText", &FinishRunPopup::DistanceText_);
}

void FinishRunPopup::OnCreate() {
  for (const Ref<Button>& button : {CloseButton_, FinishButton_})
    button->Clicked.Add(this, [this] { FinishRunClosed(); });
}

void FinishRunPopup::Initialize(float score, float distance) {
  // Neither number is rounded here; TradeShow passes a distance that is already whole.
  ScoreText_->SetText(Format("Score: {0}", score));
  DistanceText_->SetText(Format("Distance: {0}", distance));
}

}  // namespace Vantor::Expo
