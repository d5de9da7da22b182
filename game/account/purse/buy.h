#pragma once
#include <optional>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/text/guid.h"
#include "game/account/purse/uncounted_events.h"
#include "game/account/purse/vnt_wallet.h"
#include "game/analytics/economy_transaction_source.h"
#include "game/ui/popups/try.h"

namespace Vantor {

struct MissingMoney {  // what a player reads who cannot pay
  std::string Title, Text{};
};

// If the player cannot pay the price, returns true and shows a tooltip at the pressed button: the given words, or how
// much is missing and where to get it.
bool ExplainIfTooExpensive(const Component& pressed, const Amounts& price, std::optional<MissingMoney> words = {});

struct Spending {  // what is reported about a purchase
  std::string Item;
  Analytics::EconomyTransactionSource Source = Analytics::EconomyTransactionSource::Unspecified;
  std::string For{};  // id of the thing that the item was bought for; empty if there is none
  int Event = 0;  // the one of MetaGameEvents that the purchase itself reports; 0: none
  std::string Request = Guid::Random().ToString();  // request id
};
void ReportSpending(const Amounts& price, const Spending& what);
// What statistics and quests count: what is spent, and the event that the purchase itself reports.
UncountedEvents::Events EventsOf(const Amounts& price, int event = 0);

// Awaits the purchase and then reports it, even if the button is gone by then.
template <class T>
Task<T> Counted(Task<T> purchase, Amounts price, Spending what) {
  try {
    if constexpr (std::is_void_v<T>) {
      co_await purchase;
      ReportSpending(price, what);
    } else {
      const T bought = co_await purchase;
      if constexpr (std::is_same_v<T, bool>) {
        if (!bought) {
          UncountedEvents::Forget(what.Request);
          co_return false;
        }
      }
      ReportSpending(price, what);
      co_return bought;
    }
  } catch (const services::BackendError& refused) {
    if (refused.IsFinal()) UncountedEvents::Forget(what.Request);
    throw;
  }
}

// Does the work of Buy. A task ends with the component that it gets first: this one belongs to the screen, because the
// answer may replace the button.
template <class F>
auto BuyOn(const Component& screen, Ref<const Component> pressed, Amounts price, F pay, Spending what,
           std::optional<MissingMoney> words) -> decltype(UI::Try(screen, pay(what.Request))) {
  if (ExplainIfTooExpensive(*pressed, price, std::move(words))) co_return std::nullopt;
  UncountedEvents::Keep(what.Request, EventsOf(price, what.Event));
  auto purchase = pay(what.Request);
  co_return co_await UI::Try(screen, Counted(std::move(purchase), std::move(price), std::move(what)));
}

// Handles a press on a button with a price. Calls `pay` only if the player has enough; `pay` sends the purchase under
// the given request id, and returns its task, which may return false if nothing was bought. Returns none if the
// purchase failed, after telling the player:
//   const auto pay = [&](const std::string& request) { return store.Buy(ware.Id, {.RequestId = request}); };
//   const auto reward = co_await Buy(*button, ware.Cost, pay, {ware.Id, Shop});
template <class F>
auto Buy(const Component& pressed, Amounts price, F pay, Spending what = {}, std::optional<MissingMoney> words = {}) {
  return BuyOn(UI::ScreenOf(pressed), &pressed, std::move(price), std::move(pay), std::move(what), std::move(words));
}

}  // namespace Vantor
