/*
 * Keeps a label at the player's amount of a currency and counts up when some is earned. While an
 * announcement is open or a count runs, OverrideCurrentValue leaves the label alone, so a change
 * of the purse can't jump ahead of the animation. Await opens an announcement, Earn closes one and
 * starts CountUp, and the end of the count brings the label back to the real amount. Derived
 * classes replace where the amount comes from and how it is displayed.
 */
#include "game/rewards/currency_tracker_ui.h"

#include <algorithm>
#include <limits>

#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/analytics/will_earn_currency_data.h"
#include "game/ui/widgets/big_number_abbreviator.h"

namespace Vantor::Rewards {

void CurrencyTrackerUI::Describe(TypeBuilder<CurrencyTrackerUI>& type) {
  type.Field("Label", &CurrencyTrackerUI::Label_).Field("TrackedCurrency", &CurrencyTrackerUI::TrackedCurrency_);
}

void CurrencyTrackerUI::OnEnable() {
  // Events are not heard while the tracker is disabled, so an announcement from before could stay
  // open for good and block the label.
  awaited_ = 0;
  GameEventSystem::ListenFor(MetaGameEvents::WillEarnCurrency, this, &CurrencyTrackerUI::OnWillEarn);
  if (auto* const economy = ServiceLocator::Find<EconomySystem>())
    economy->Observe(this, &CurrencyTrackerUI::OnEconomySystemChanged);
}
void CurrencyTrackerUI::OnDisable() {
  counting_.Kill();
  GameEventSystem::StopListening(MetaGameEvents::WillEarnCurrency, this);
  if (auto* const economy = ServiceLocator::Find<EconomySystem>())
    economy->StopObserving(this, &CurrencyTrackerUI::OnEconomySystemChanged);
}

void CurrencyTrackerUI::OverrideCurrentValue() {
  if (awaited_ > 0 || counting_.Playing()) return;
  value_ = GetCurrentValue();
  SetValue(value_);
}

int CurrencyTrackerUI::GetCurrentValue() const {
  const auto* const player = VNTPlayerData::Instance();
  return player ? player->Wallet().GetCurrencyAmount(TrackedCurrency()) : 0;
}
void CurrencyTrackerUI::SetValue(int value) {
  constexpr int MinAbbreviatedNumber = 100'000'000;
  ManualTextOverride(UI::BigNumberAbbreviator(MinAbbreviatedNumber).AbbreviateBigNumber(value));
}

// ---- earnings ----

void CurrencyTrackerUI::OnWillEarn(const IGameEventData* data) {
  const auto* const earned = dynamic_cast<const WillEarnCurrencyData*>(data);
  if (!earned || earned->CurrencyId != TrackedCurrency()) return;
  // Amount 0 opens an announcement unless NothingComes is set; then Earn closes one without a
  // count.
  if (earned->Amount == 0 && !earned->NothingComes) return Await(earned->InPurseAlready);
  Earn(earned->Amount, earned->WalletAlreadyRefreshed);
}

void CurrencyTrackerUI::Earn(int amount, bool isInPurse) {
  const bool wasShown = awaited_ == 0 && isInPurse;
  awaited_ = std::max(0, awaited_ - 1);
  if (amount == 0) return OverrideCurrentValue();
  // If the purse holds 150 with 50 just earned and nothing was awaited, the count runs from 100 to
  // 150. In other cases the displayed value_ lacks the amount and is the start.
  CountUp(wasShown ? std::max(0, GetCurrentValue() - amount) : value_, amount);
}

void CurrencyTrackerUI::Await(int inPurseAlready) {
  ++awaited_;
  if (inPurseAlready == 0) return;
  // The part that is in the purse already is taken off the display until its amount arrives: 150
  // with 50 of them new goes back to 100.
  value_ -= inPurseAlready;
  if (!counting_.Playing()) SetValue(value_);
}

void CurrencyTrackerUI::CountUp(int start, int amount) {
  constexpr float Seconds = 1.5f;  // shorter than a run's result stays open
  counting_.Kill();
  // The sum is made in 64 bits and capped, since an int could overflow.
  value_ = static_cast<int>(std::min<std::int64_t>(std::int64_t{start} + amount, std::numeric_limits<int>::max()));
  counting_ = ValueTo(
      *this, [start] { return start; }, [this](int value) { SetValue(value); }, value_, Seconds);
  counting_.SetEase(Ease::OutCubic).SetUnscaled().OnComplete([this] {
    // Cleared first, because OverrideCurrentValue does nothing while counting_ plays.
    counting_ = {};
    OverrideCurrentValue();
  });
}

// ---- energy ----

void EnergyTrackerUI::Describe(TypeBuilder<EnergyTrackerUI>& type) {
  type.Base<CurrencyTrackerUI>().Field("TrackedEnergy", &EnergyTrackerUI::TrackedEnergy_);
}
void EnergyTrackerUI::OnEnable() {
  CurrencyTrackerUI::OnEnable();
  GameEventSystem::ListenFor(MetaGameEvents::WillEarnEnergy, this, &EnergyTrackerUI::OnWillEarnEnergy);
}
void EnergyTrackerUI::OnDisable() {
  GameEventSystem::StopListening(MetaGameEvents::WillEarnEnergy, this);
  CurrencyTrackerUI::OnDisable();
}
void EnergyTrackerUI::OnWillEarnEnergy(const IGameEventData* data) {
  const auto* const earned = dynamic_cast<const WillEarnEnergyData*>(data);
  if (!earned || earned->EnergyId != TrackedEnergy_) return;
  // Passing false makes the count start at the displayed value.
  earned->Amount == 0 ? Await(0) : Earn(earned->Amount, false);
}

}  // namespace Vantor::Rewards
