#pragma once
#include "engine/ui/image.h"
#include "game/rewards/currency_tracker_ui.h"

namespace Vantor::Rewards {

// The player's level, and how far he is on the way to the next.
class AccountExperienceTrackerUI final : public CurrencyTrackerUI {
 public:
  static void Describe(TypeBuilder<AccountExperienceTrackerUI>& type);
  void OnEnable() override;
  void OnDisable() override;

 protected:
  int GetCurrentValue() const override;
  void SetValue(int value) override;

 private:
  Ref<engine::Label> PlayerLevelText_;
  Ref<engine::Image> ProgressBar_;
};

}  // namespace Vantor::Rewards
