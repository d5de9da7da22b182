#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/label.h"
#include "framework/events/game_event_data.h"
#include "game/account/purse/currency_so.h"
#include "services/backend/economy_system.h"

namespace Vantor::Rewards {

// Shows the player's amount of one currency and counts up when some is earned. An announcement with amount 0 means that
// more will follow: the counter then stays as it is, even if the purse changes, until that amount arrives. Several
// announcements may be open.
class CurrencyTrackerUI : public Component {
 public:
  static void Describe(TypeBuilder<CurrencyTrackerUI>& type);

  virtual const std::string& TrackedCurrency() const { return TrackedCurrency_->id; }
  void ManualTextOverride(std::string text) {
    if (Label_) Label_->SetText(std::move(text));
  }

  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual int GetCurrentValue() const;  // the player's amount
  virtual void SetValue(int value);  // displays the amount
  void OverrideCurrentValue();  // displays the current amount unless an announced one is open
  void Await(int inPurseAlready);
  void Earn(int amount, bool isInPurse);

 private:
  void OnEconomySystemChanged(EconomySystem&) { OverrideCurrentValue(); }
  void OnWillEarn(const IGameEventData* data);
  void CountUp(int start, int amount);

  Ref<Label> Label_;
  Ref<CurrencySO> TrackedCurrency_;
  int value_ = 0;  // displayed amount; during the count its end
  Tween counting_;
  int awaited_ = 0;  // number of open announcements
};

// The same for an energy, which MetaGameEvents::WillEarnEnergy announces.
class EnergyTrackerUI final : public CurrencyTrackerUI {
 public:
  static void Describe(TypeBuilder<EnergyTrackerUI>& type);
  const std::string& TrackedCurrency() const override { return TrackedEnergy_; }
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnWillEarnEnergy(const IGameEventData* data);
  std::string TrackedEnergy_;
};

}  // namespace Vantor::Rewards
