#include "game/rewards/currency_tracker_ui.h"

#include <algorithm>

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
  awaited_ = 0;
  FollowPurse(true);
  GameEventSystem::ListenFor(MetaGameEvents::WillEarnCurrency, this, &CurrencyTrackerUI::OnWillEarn);
}
void CurrencyTrackerUI::OnDisable() {
  counting_.Kill();
  FollowPurse(false);
  GameEventSystem::StopListening(MetaGameEvents::WillEarnCurrency, this);
}

// ---- the purse ----

void CurrencyTrackerUI::FollowPurse(bool on) {
  auto* const economy = ServiceLocator::Find<EconomySystem>();
  if (std::exchange(follows_, on) == on || !economy) return;
  if (on) {
    economy->Observe(this, &CurrencyTrackerUI::OnEconomySystemChanged);
  } else {
    economy->StopObserving(this, &CurrencyTrackerUI::OnEconomySystemChanged);
  }
}

void CurrencyTrackerUI::OnEconomySystemChanged(EconomySystem&) {
  if (!counting_.Playing()) ShowPurse();
}

void CurrencyTrackerUI::ShowPurse() {
  value_ = InPurse();
  SetValue(value_);
}
int CurrencyTrackerUI::InPurse() const {
  const auto* const player = VNTPlayerData::Instance();
  return player ? player->Wallet().GetCurrencyAmount(TrackedCurrency()) : 0;
}

void CurrencyTrackerUI::SetValue(int value) {
  static const UI::BigNumberAbbreviator abbreviator(100'000'000);
  Label_->SetText(abbreviator.AbbreviateBigNumber(value));
}

// ---- what is earned ----

void CurrencyTrackerUI::OnWillEarn(const IGameEventData* data) {
  const auto* const earned = dynamic_cast<const WillEarnCurrencyData*>(data);
  if (!earned || earned->CurrencyId != TrackedCurrency()) return;
  if (earned->Amount == 0 && !earned->NothingComes) return Await(earned->InPurseAlready);
  const bool wasShown = awaited_ == 0 && earned->WalletAlreadyRefreshed;
  awaited_ = std::max(0, awaited_ - 1);
  if (earned->Amount != 0) return CountUp(wasShown ? InPurse() - earned->Amount : value_, earned->Amount);
  if (!counting_.Playing()) FollowAgain();
}

void CurrencyTrackerUI::Await(int inPurseAlready) {
  ++awaited_;
  FollowPurse(false);
  if (inPurseAlready == 0) return;
  value_ -= inPurseAlready;
  if (!counting_.Playing()) SetValue(value_);
}

void CurrencyTrackerUI::CountUp(int start, int amount) {
  counting_.Kill();
  value_ = start + amount;
  counting_ = ValueTo(
      *this, [start] { return start; }, [this](int value) { SetValue(value); }, value_, 1.5f);
  counting_.SetEase(Ease::OutCubic).SetUnscaled().OnComplete([this] { FollowAgain(); });
}

void CurrencyTrackerUI::FollowAgain() {
  if (awaited_ > 0) return;
  FollowPurse(true);
  ShowPurse();
}

}  // namespace Vantor::Rewards
