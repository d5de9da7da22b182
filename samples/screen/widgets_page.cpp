/*
 * Gives a countdown and some power icons fixed sample content at the start; the icons share one
 * tooltip.
 */
#include "samples/screen/widgets_page.h"

namespace samples {

void WidgetsPage::Describe(engine::TypeBuilder<WidgetsPage>& type) {
  type.Field("Countdown", &WidgetsPage::countdown_)
      .Field("Tooltip", &WidgetsPage::tooltip_)
      .Field("Powers", &WidgetsPage::powers_);
}

void WidgetsPage::OnStart() {
  // 754 seconds are 12 minutes and 34 seconds.
  countdown_->Init(engine::TimeSpan::FromSeconds(754));
  for (const auto& power : powers_) {
    power->Initialize("Magnet", "Draws all coins nearby to you for ten seconds.", std::string("icons/magnet"),
                      tooltip_.Get());
  }
}

}  // namespace samples
