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

// All experience of the account, including the part that is still in the purse: a run's experience goes there first and
// counts for levels a moment later.
int AccountExperienceTrackerUI::GetCurrentValue() const {
  return Levels().PlayerAccumulatedExperience() + CurrencyTrackerUI::GetCurrentValue();
}

// The level stays, with a full bar, until the gifts of the next one are claimed. "MAX" at the highest level.
void AccountExperienceTrackerUI::SetValue(int value) {
  const int level = Levels().PlayerLevel(), before = Levels().GetTotalXpNeededForLevel(level);
  const int needs = Levels().GetTotalXpNeededForLevel(level + 1) - before;
  const int has = std::clamp(value - before, 0, needs);
  ManualTextOverride(needs > 0 ? Format("{0}/<color=#ffbc00>{1}</color>", has, needs) : "MAX");
  PlayerLevelText_->SetText(std::to_string(level));
  ProgressBar_->SetFillAmount(ShareOf(has, needs));
}

}  // namespace Vantor::Rewards
