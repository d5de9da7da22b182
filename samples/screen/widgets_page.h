#pragma once
#include "game/perks/power_icon_with_tooltip.h"
#include "game/ui/widgets/timer_ui.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace samples {

// A countdown, and power icons with a tooltip, as the game's screens have them.
class WidgetsPage final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<WidgetsPage>& type);
  void OnStart() override;

 private:
  engine::Ref<Vantor::UI::TimerUI> countdown_;
  engine::Ref<Vantor::UI::UI_Tooltip> tooltip_;
  std::vector<engine::Ref<Vantor::UI::PowerIconWithTooltip>> powers_;
};

}  // namespace samples
