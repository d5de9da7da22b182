/*
 * Writes the total of a result row either directly or through a counter on the same object as the
 * total's label; the counter is looked up on each call, so rows with and without one share this
 * code.
 */
#include "game/run/popups/ui_post_run_results_widget.h"

#include "engine/text/format.h"
#include "game/ui/effects/number_counter_animation.h"

namespace Vantor::UI {

void UI_PostRun_ResultsWidget::Describe(TypeBuilder<UI_PostRun_ResultsWidget>& type) {
  type.Field("ValueText", &UI_PostRun_ResultsWidget::ValueText_)
      .Field("MultiplierText", &UI_PostRun_ResultsWidget::MultiplierText_)
      .Field("TotalText", &UI_PostRun_ResultsWidget::TotalText_)
      .Field("MultiplierContainer", &UI_PostRun_ResultsWidget::MultiplierContainer_)
      .Field("TotalContainer", &UI_PostRun_ResultsWidget::TotalContainer_);
}

void UI_PostRun_ResultsWidget::SetTotalValue(int total) {
  auto* const counter = TotalText_->Owner().Find<NumberCounterAnimation>();
  // With a counter the label starts from 0 and the counter receives the real number; without one
  // the final number is written here.
  TotalText_->SetText(Format("{0:N0}", counter ? 0 : total));
  if (!counter) return;
  counter->SetTargetValue(total);
  counter->StartAnimation();
}

void UI_PostRun_ResultsWidget::EndCounting() {
  // A row without a counter needs nothing here, as SetTotalValue has already written its final
  // number.
  if (auto* const counter = TotalText_->Owner().Find<NumberCounterAnimation>()) counter->EndAnimation();
}

void UI_PostRun_ResultsWidget::SetMultiplierEnabled(bool on) {
  MultiplierContainer_->SetActive(on);
  TotalContainer_->SetActive(on);
}

}  // namespace Vantor::UI
