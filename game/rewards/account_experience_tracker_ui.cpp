#include "game/rewards/account_experience_tracker_ui.h"

#include <algorithm>

#include "engine/math/share.h"
#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"

namespace Vantor::Rewards {

static AccountLevel::AccountLevelService& Levels() { return Services().Resolve<AccountLevel::AccountLevelService>(); }

void AccountExperienceTrackerUI::Describe(TypeBuilder<AccountExperienceTrackerUI>& type) {
  type.Base<CurrencyTrackerUI>()
      .Field("PlayerLevelText", &AccountExperienceTrackerUI::PlayerLevelText_)
      .Field("ProgressBar", &AccountExperienceTrackerUI::ProgressBar_);
}

void AccountExperienceTrackerUI::OnEnable() {
  for (auto* const change : {&Levels().OnXpUpdated, &Levels().OnLevelUp})
    change->Add(this, [this](int) { OverrideCurrentValue(); });
  CurrencyTrackerUI::OnEnable();
}
void AccountExperienceTrackerUI::OnDisable() {
  CurrencyTrackerUI::OnDisable();
  if (!ServiceLocator::Exists()) return;
  for (auto* const change : {&Levels().OnXpUpdated, &Levels().OnLevelUp}) change->RemoveOwner(this);
}

int AccountExperienceTrackerUI::GetCurrentValue() const { return Levels().ProgressToNextLevel().Has; }

// The highest level has nothing to go to. What is still on its way may have brought a new level: that one begins empty.
void AccountExperienceTrackerUI::SetValue(int value) {
  const int needed = Levels().ProgressToNextLevel().Needs;
  value = std::max(value, 0);
  ManualTextOverride(needed > 0 ? Format("{0}/<color=#ffbc00>{1}</color>", std::min(value, needed), needed) : "MAX");
  PlayerLevelText_->SetText(std::to_string(Levels().ForecastedPlayerLevel()));
  ProgressBar_->SetFillAmount(ShareOf(value, needed));
}

}  // namespace Vantor::Rewards
