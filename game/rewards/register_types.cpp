#include "engine/data/register.h"
#include "game/rewards/currencies_explosion_feedback.h"
#include "game/rewards/currency_tracker_ui.h"

template <>
void engine::RegisterFolder<"game/rewards">() {
  using namespace Vantor::Rewards;
  Register<CurrencyTrackerUI>("CurrencyTrackerUI");
  Register<CurrenciesExplosionFeedback>("CurrenciesExplosionFeedback");
}
