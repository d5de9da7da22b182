/*
 * Makes the reward components known to the engine by name, together with the catalogue and its
 * boot step.
 */
#include "engine/data/register.h"
#include "game/rewards/account_experience_tracker_ui.h"
#include "game/rewards/currencies_explosion_feedback.h"
#include "game/rewards/currency_tracker_ui.h"
#include "game/rewards/reward_previews.h"
#include "game/rewards/rewards_popup.h"
#include "game/rewards/shown_rewards.h"

// The path in the template argument selects this specialisation, so it has to match the one used
// by the caller.
template <>
void engine::RegisterFolder<"game/rewards">() {
  using namespace Vantor::Rewards;
  // The string is independent of the C++ name: renaming a class leaves the registered name as it
  // is until the string is changed too.
  Register<RewardsCatalog>("RewardsCatalog");
  Register<InitializeRewardsBootStep>("InitializeRewardsBootStep");
  Register<RewardedItemUI>("RewardedItemUI");
  Register<UI_ViewRewardsPopup>("UI_ViewRewardsPopup");
  Register<RewardPreviewElement>("RewardPreviewElement");
  Register<RewardsPreviewWidget>("RewardsPreviewWidget");
  Register<RewardsProgressBarElement>("RewardsProgressBarElement");
  Register<WeightedRewardPreview>("WeightedRewardPreview");
  Register<CurrencyTrackerUI>("CurrencyTrackerUI");
  Register<EnergyTrackerUI>("EnergyTrackerUI");
  Register<AccountExperienceTrackerUI>("AccountExperienceTrackerUI");
  Register<CurrenciesExplosionFeedback>("CurrenciesExplosionFeedback");
}
