#include "engine/data/register.h"
#include "game/rewards/currencies_explosion_feedback.h"
#include "game/rewards/currency_tracker_ui.h"
#include "game/rewards/progress_scroll.h"

template <>
void engine::RegisterFolder<"game/rewards">() {
  using namespace Vantor::UI;
  Register<ProgressScroll>("ProgressScroll");
  Register<ProgressScrollLevel>("ProgressScrollLevel");
  Register<BattlePassProgressScrollLevel>("BattlePassProgressScrollLevel");
  Register<Vantor::Rewards::CurrencyTrackerUI>("CurrencyTrackerUI");
  Register<Vantor::Rewards::CurrenciesExplosionFeedback>("CurrenciesExplosionFeedback");
}
