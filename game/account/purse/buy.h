#pragma once
#include "game/account/purse/vnt_wallet.h"
#include "game/analytics/economy_transaction_source.h"
#include "game/ui/popups/try.h"

namespace Vantor {

// True when the purse holds too little. Then the player reads how much is missing and where it comes from, at what he
// has pressed.
bool TellsWhatIsMissing(const Component& pressed, const Amounts& price);

struct Spending {  // what is counted of it
  std::string Item;
  Analytics::EconomyTransactionSource Source = Analytics::EconomyTransactionSource::Unspecified;
};
void ReportSpending(const Amounts& price, const Spending& what);

// The purchase itself, counted when it is done, whatever becomes of the button.
template <class T>
Task<T> Counted(Task<T> purchase, Amounts price, Spending what) {
  if constexpr (std::is_void_v<T>) {
    co_await purchase;
    ReportSpending(price, what);
  } else {
    const T bought = co_await purchase;
    if constexpr (std::is_same_v<T, bool>) {
      if (!bought) co_return false;
    }
    ReportSpending(price, what);
    co_return bought;
  }
}

template <class F>
auto BuyOn(const Component& screen, Ref<const Component> pressed, Amounts price, F pay, Spending what)
    -> decltype(UI::Try(screen, pay())) {
  if (TellsWhatIsMissing(*pressed, price)) co_return std::nullopt;
  co_return co_await UI::Try(screen, Counted(pay(), std::move(price), std::move(what)));
}

// What every button with a price does. `pay` is only called when there is enough; it gives the task of the purchase,
// which may say by a bool whether anything was bought. None when nothing was: the player knows why.
//   const auto gift = co_await Buy(*button, ware.Cost, [&] { return store.Buy(ware.Id); }, {ware.Id, Shop});
template <class F>
auto Buy(const Component& pressed, Amounts price, F pay, Spending what = {}) {
  return BuyOn(UI::ScreenOf(pressed), &pressed, std::move(price), std::move(pay), std::move(what));
}

}  // namespace Vantor
