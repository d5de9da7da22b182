/*
 * Fills the page that adds to and empties the player's currencies. Both go through Grant, with
 * negative amounts for taking away. Each currency gets a button that uses the amount typed at the
 * top.
 */
#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "services/backend/economy_system.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

static EconomySystem& Purse() { return Services().Resolve<EconomySystem>(); }

// Negative amounts take away, at most down to 0.
static Task<> AddAmount(std::string currency, std::int64_t amount) {
  Log("setting currency ID to " + currency);
  // With a balance of 300, -1000 becomes -300. With a balance of 0 it becomes 0, and no request is
  // sent.
  amount = std::max(amount, -Purse().Balance(currency));
  if (amount != 0) co_await Purse().Grant({{std::move(currency), amount}});
}

static Task<> EmptyPurse() {
  // Collects the negated balances first, so that one grant brings all of them to 0.
  Amounts all;
  for (const auto& [currency, amount] : Purse().Wallet()) {
    if (amount != 0) all.emplace_back(currency, -amount);
  }
  if (!all.empty()) co_await Purse().Grant(std::move(all));
}

// Lives outside the page, so the typed amount survives when the page is built again. Text that is
// no number sets it to 0, and the buttons then do nothing.
static constinit std::int64_t amountToGive = 1000;

static void ShowWallet(DebugRows& rows) {
  rows.Entry(
      "Amount: touch a currency to get it", [] { return std::to_string(amountToGive); },
      [](const std::string& typed) { amountToGive = ParseNumber<std::int64_t>(typed).value_or(0); });
  for (const auto& [currency, amount] : Purse().Wallet()) {
    rows.Button(currency + ": " + std::to_string(amount), [currency] { return AddAmount(currency, amountToGive); });
  }
  rows.Button("Empty the purse", &EmptyPurse);
}

const DebugPage DebugHudWallet{"Wallet HUD", &ShowWallet, &IsSignedIn};

}  // namespace Vantor::Tools
