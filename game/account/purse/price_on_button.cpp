#include "game/account/purse/price_on_button.h"

#include <algorithm>

#include "framework/objects/service_locator.h"
#include "game/ui/widgets/look_ready.h"

namespace Vantor {

void SetPrice(const Component& button, Amounts price) {
  auto* shown = button.Owner().Find<PriceOnButton>();
  if (!shown) shown = &button.Owner().Add<PriceOnButton>();
  shown->Set(std::move(price));
}

void PriceOnButton::OnCreate() { Services().Resolve<EconomySystem>().Observe(this, &PriceOnButton::Compare); }

void PriceOnButton::Set(Amounts price) {
  price_ = std::move(price);
  Compare(Services().Resolve<EconomySystem>());
}

void PriceOnButton::Compare(EconomySystem& purse) {
  UI::LookReady(*this, std::ranges::all_of(price_, [&](const auto& part) {
    return purse.Balance(part.first) >= part.second;
  }));
}

}  // namespace Vantor
