#pragma once
#include "engine/ui/image.h"
#include "game/rewards/currency_tracker_ui.h"

namespace Vantor::Rewards {

// Shows the player's level and his progress to the next.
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
