#pragma once
#include "game/account/purse/vnt_wallet.h"
#include "game/ui/popups/try.h"

namespace Vantor {

// True when the purse holds too little. Then the player reads how much is missing and where it comes from, at what he
// has pressed.
bool TellsWhatIsMissing(const Component& pressed, const Amounts& price);

// What every button with a price does. `pay` is only called when there is enough; it gives the task of the purchase.
// None when nothing was bought: the player knows why.
//   const auto gift = co_await Buy(*button, ware.Cost, [&] { return store.Buy(ware.Id); });
template <class F>
auto Buy(const Component& pressed, Amounts price, F pay) -> decltype(UI::Try(pressed, pay())) {
  if (TellsWhatIsMissing(pressed, price)) co_return std::nullopt;
  co_return co_await UI::Try(pressed, pay());
}

}  // namespace Vantor
