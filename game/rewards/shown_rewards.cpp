#include "game/rewards/shown_rewards.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/numbers.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/wallet.h"
#include "game/analytics/companion_events.h"
#include "game/analytics/economy_events.h"
#include "game/analytics/will_earn_currency_data.h"
#include "game/rewards/rewards_popup.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::Rewards {

Routine InitializeRewardsBootStep::Run() {
  const std::shared_ptr<ShownRewards> rewards = MakeOwned<ShownRewards>();
  Services().Register<RewardsProcessor>(rewards);
  co_return;
}

ShownRewards::ShownRewards() {
  GameEventSystem::ListenFor(MetaGameEvents::WillEarnCurrency, this, &ShownRewards::CountEarning);
}
const std::string& ShownRewards::Name() const {
  static const std::string name = "Rewards";
  return name;
}

// ---- a parcel ----

// A claim may have ended before Give is called. Then its currencies are in the purse already.
static int InPurseAlready(const Task<GrantedReward>& claim, const std::string& currency) {
  if (!claim.Done() || claim.Failed()) return 0;
  return ToInt32(static_cast<double>(AmountOf(claim.Result().Currencies, currency)));
}

Task<> ShownRewards::Give(Parcel parcel, Task<GrantedReward> claim) {
  const std::vector<std::string> awaited = CurrenciesIn(parcel.Promised);
  for (const std::string& currency : awaited) HoldPurses(currency, InPurseAlready(claim, currency));
  const Task<GrantedReward> booked = Book(parcel, std::move(claim));
  GrantedReward reward;
  bool flies = false;  // true if currencies fly to the counters, which are then released on arrival
  std::exception_ptr problem;
  try {
    const bool mayFly = parcel.From && ContainsOnlyGuaranteedCurrencies(parcel.Promised);
    if (mayFly) reward = co_await booked;
    // A parcel whose contents were not announced may still contain items.
    const bool isWrapped = !mayFly || !reward.Items.empty();
    if (isWrapped) flies = co_await Unwrap(parcel, booked);
    reward = co_await booked;
    if (!isWrapped) flies = LetFly(parcel, reward);
  } catch (...) {
    problem = std::current_exception();
  }
  constexpr double Flight = 1.3;  // seconds
  if (flies && !reward.Currencies.empty()) flownAt_ = Time::Real() + Flight;
  for (const std::string& currency : awaited)
    if (!flies || !Lookup(reward.Currencies, currency)) FreePurses(currency);
  if (problem) std::rethrow_exception(problem);
}

// Calls OnItemsRewarded even if the rewards cannot be shown.
Task<GrantedReward> ShownRewards::Book(Parcel parcel, Task<GrantedReward> claim) {
  const GrantedReward reward = co_await claim;
  try {
    Report(parcel, reward);
  } catch (const std::exception&) {  // the player has the rewards anyway
    LogException(std::current_exception(), "Reporting a parcel to its listeners", this);
  }
  co_return reward;
}

bool ShownRewards::LetFly(const Parcel& parcel, const GrantedReward& reward) {
  for (const auto& [currency, amount] : reward.Currencies) {
    const int count = ToInt32(static_cast<double>(amount));
    if (parcel.From) {
      LetEarningFly(currency, count, *parcel.From, parcel.Source);
    } else {  // its screen was closed
      WillEarnCurrencyData earned;
      earned.CurrencyId = currency;
      earned.Amount = count;
      earned.TransactionSource = parcel.Source;
      earned.WalletAlreadyRefreshed = true;
      CountEarning(&earned);
    }
  }
  return static_cast<bool>(parcel.From);
}

// One parcel after another, each after the flying currencies have arrived. An error of the screen is only logged,
// because the player has the rewards already.
Task<bool> ShownRewards::Unwrap(Parcel parcel, Task<GrantedReward> claim) {
  const int turn = parcels_++;
  co_await Until([this, turn] { return unwrapped_ == turn && Time::Real() >= flownAt_; });
  if (claim.Failed()) {  // a message has told the player, and no chest must cover it
    ++unwrapped_;
    co_return false;
  }
  bool flies = false;
  try {
    const auto view = co_await Services().Resolve<UI::UIManager>().Load<UI_ViewRewardsPopup>(
        UI::ViewId::RewardsPopup, [parcel](UI_ViewRewardsPopup& popup) { popup.Prepare(parcel); });
    if (view) flies = co_await view->Unwrap(claim);
  } catch (const Cancelled&) {  // another screen has replaced the popup
  } catch (const std::exception&) {
    LogException(std::current_exception(), "Showing a parcel", this);
  }
  ++unwrapped_;
  co_return flies;
}

// ---- notifications ----

void ShownRewards::Report(const Parcel& parcel, const GrantedReward& reward) {
  for (const auto& [id, amount] : reward.Items) {
    if (!IsCharacter(id)) continue;
    Analytics::CharacterEarnEvent event;
    event.Source = NameOfEnum(parcel.Source);
    event.Name = id;
    event.LogEvent();
  }
  if (IsItAChest(parcel.Id, parcel.Promised)) {
    Analytics::GachaEvent event;
    event.GachaType = "chest";
    event.ProductId = parcel.Id;
    event.Rewards = SerializeRewardsAmounts(reward);
    event.LogEvent();
  }
  const auto& inventory = Services().Resolve<InventorySystem>();
  std::vector<ItemPtr> items;
  for (const std::string& instance : reward.Instances)
    if (ItemPtr item = inventory.FindItem(instance)) items.push_back(std::move(item));
  if (items.empty()) return;
  OnItemsRewarded(items, parcel.Source);
  VNTPlayerData::Instance()->Backpack().OnItemsRewarded(items, parcel.Source);
}

void ShownRewards::CountEarning(const IGameEventData* data) {
  const auto* const earned = dynamic_cast<const WillEarnCurrencyData*>(data);
  if (!earned || earned->Amount <= 0) return;
  const int inPurse = Services().Resolve<IWallet>().GetCurrencyAmount(earned->CurrencyId);
  // Levels take experience out of the purse as soon as it comes.
  const int balance = earned->WalletAlreadyRefreshed ? std::max(inPurse, earned->Amount) : inPurse + earned->Amount;
  Analytics::CurrencyEarnEvent(earned->CurrencyId, earned->Amount, balance, earned->TransactionSource).LogEvent();
}

}  // namespace Vantor::Rewards
