#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/label.h"
#include "framework/events/game_event_data.h"
#include "game/account/purse/currency_so.h"
#include "services/backend/economy_system.h"

namespace Vantor::Rewards {

// How much the player has of one currency. What he is told to earn is counted up. An announcement of nothing means that
// more is coming soon: the number waits for it, whatever the purse says meanwhile. Several may be on their way.
class CurrencyTrackerUI : public Component {
 public:
  static void Describe(TypeBuilder<CurrencyTrackerUI>& type);

  const std::string& TrackedCurrency() const { return TrackedCurrency_->id; }
  void ManualTextOverride(std::string text) {
    if (Label_) Label_->SetText(std::move(text));
  }

  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual int GetCurrentValue() const;  // what the player has
  virtual void SetValue(int value);  // shows it
  void OverrideCurrentValue();  // shows what he has, unless it waits for more

 private:
  void OnEconomySystemChanged(EconomySystem&) { OverrideCurrentValue(); }
  void OnWillEarn(const IGameEventData* data);
  void Await(int inPurseAlready);
  void CountUp(int start, int amount);

  Ref<Label> Label_;
  Ref<CurrencySO> TrackedCurrency_;
  int value_ = 0;  // shown, or counted towards
  Tween counting_;
  int awaited_ = 0;  // announced, and neither here nor given up
};

}  // namespace Vantor::Rewards
