#include "engine/data/register.h"
#include "game/rewards/currencies_explosion_feedback.h"
#include "game/rewards/currency_tracker_ui.h"
#include "game/rewards/rewards_catalog.h"
#include "game/rewards/shown_rewards.h"

template <>
void engine::RegisterFolder<"game/rewards">() {
  using namespace Vantor::Rewards;
  Register<RewardsCatalog>("RewardsCatalog");
  Register<InitializeRewardsBootStep>("InitializeRewardsBootStep");
  Register<CurrencyTrackerUI>("CurrencyTrackerUI");
  Register<CurrenciesExplosionFeedback>("CurrenciesExplosionFeedback");
}
