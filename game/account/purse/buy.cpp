/*
 * Tells a player what he lacks for a price, and reports what a finished purchase has cost. BuyOn
 * in the header sets the order: the price is checked, the events from EventsOf are kept under the
 * request id, the purchase runs, and ReportSpending reports it. The wallet comes from the global
 * player data, which must exist by then.
 */
#include "game/account/purse/buy.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/events/game_event_system.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/purse/price_on_button.h"
#include "game/analytics/economy_events.h"
#include "game/game_events.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/widgets/things_to_press.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor {

// For example, "gems" gives "Missing_gems", "csHadra" gives "Missing_Shards", and a code that fits
// neither rule gives "Missing_Others".
static std::string KeyOf(const std::string& currency) {
  static constexpr std::string_view Own[] = {"coins", "gems", "gkGacha"};
  if (std::ranges::count(Own, currency)) return "Missing_" + currency;
  return currency.starts_with("cs") ? "Missing_Shards" : "Missing_Others";
}

static MissingMoney WhereToGet(const Amounts& missing) {
  std::string where;
  for (const auto& [currency, amount] : missing)
    where += (where.empty() ? "" : "<br>") + Format(texts->Find(KeyOf(currency)), amount);
  return {texts->Find("Misc_NotEnoughCurrencies"), where};
}

bool ExplainIfTooExpensive(const Component& pressed, const Amounts& price, std::optional<MissingMoney> words) {
  const VNTWallet& purse = VNTPlayerData::Instance()->Wallet();
  const Amounts missing = purse.MissingFor(price);
  if (missing.empty()) return false;
  // Words from the caller come without an icon; otherwise the first missing currency lends its
  // own, even if several are missing.
  const Ref<Sprite> icon = words ? nullptr : purse.IconOf(missing.front().first);
  const auto [title, text] = words ? *words : WhereToGet(missing);
  const auto* const view = pressed.Owner().FindInParents<UI::UIView>();
  if (auto* const tooltip = view ? view->Owner().FindInChildren<UI::UI_Tooltip>() : nullptr) {
    const engine::Rect card = UI::PlaceOf(pressed.Owner());  // the tooltip covers nothing of it
    const auto* const button = pressed.Owner().FindInChildren<PriceOnButton>();
    // Points at the price if the button shows one, but keeps the height of the whole card, half of
    // which is passed as the distance.
    const float x = button ? UI::PlaceOf(button->Owner()).Centre().x : card.Centre().x;
    tooltip->Show({x, card.Centre().y}, title, text, icon, card.Size().y / 2);
  } else {
    UI::ShowMessage({.Text = text, .Title = title, .TapToClose = true});
  }
  return true;
}

// The event that counts what is spent in a currency; 0: none.
static int SpentEventOf(const std::string& currency) {
  if (currency == "coins") return MetaGameEvents::TotalCoinsSpent;
  return currency == "gems" ? MetaGameEvents::TotalGemsSpent : 0;
}

// A price of 50 coins with an event gives two entries: 50 for the coins spent and 1 for the event.
// Amounts of zero or less and currencies without an event add nothing.
UncountedEvents::Events EventsOf(const Amounts& price, int event) {
  UncountedEvents::Events events;
  const auto add = [&events](int counted, std::int64_t change) {
    if (counted != 0 && change > 0) events.emplace_back(counted, change);
  };
  for (const auto& [currency, paid] : price) add(SpentEventOf(currency), paid);
  add(event, 1);
  return events;
}

void ReportSpending(const Amounts& price, const Spending& what) {
  const VNTWallet& purse = VNTPlayerData::Instance()->Wallet();
  for (const auto& [currency, paid] : price) {
    const auto amount = static_cast<int>(paid);
    if (amount <= 0) continue;
    Analytics::CurrencySpendEvent(currency, amount, purse.GetCurrencyAmount(currency), what.Source, what.Item, what.For)
        .LogEvent();
  }
  // The purchase's own event is left out here, because the purchase reports it itself.
  for (const auto& [event, spent] : EventsOf(price)) GameEventSystem::Report(event, static_cast<float>(spent), 0);
  UncountedEvents::Count(what.Request);
}

}  // namespace Vantor
