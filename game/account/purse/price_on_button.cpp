/*
 * Ties a price to a button: SetPrice stores it in a PriceOnButton component, which compares it
 * with the wallet at once and again at each Changed event.
 */
#include "game/account/purse/price_on_button.h"

#include "engine/objects/scene_object.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/purse/price_tag.h"
#include "game/ui/widgets/look_ready.h"

namespace Vantor {

// Reuses the component if the button has one, so a second call replaces the price.
void SetPrice(const Component& button, Amounts price) {
  auto* shown = button.Owner().Find<PriceOnButton>();
  if (!shown) shown = &button.Owner().Add<PriceOnButton>();
  shown->Set(std::move(price));
}

static VNTWallet& Purse() { return VNTPlayerData::Instance()->Wallet(); }

void PriceOnButton::OnCreate() { Purse().Changed.Add(this, &PriceOnButton::Compare); }

void PriceOnButton::Set(Amounts price) {
  price_ = std::move(price);
  if (auto* const tag = Owner().FindInChildren<PriceTag>(engine::Which::All)) tag->Show(price_);
  Compare();
}

// With a price of 300 and a balance of 120, 180 is missing and the button looks disabled. An empty
// price lacks nothing.
void PriceOnButton::Compare() { UI::LookReady(*this, Purse().MissingFor(price_).empty()); }

}  // namespace Vantor
