#include "game/account/purse/counted_currency.h"

#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "services/backend/achievements_system.h"
#include "services/backend/backend_error.h"

namespace Vantor {

CountedCurrency::CountedCurrency(std::string id, std::function<bool()> takes,
                                 std::function<Task<>(std::int64_t)> goesOn)
    : id_(std::move(id)), takes_(std::move(takes)), goesOn_(std::move(goesOn)) {
  Services().Resolve<EconomySystem>().Observe(this, &CountedCurrency::OnPurseChanged);
}

Task<> CountedCurrency::Count() {
  if (isCounting_) co_return;
  const Busy busy(isCounting_);
  auto& purse = Services().Resolve<EconomySystem>();
  try {
    for (std::int64_t amount; (amount = purse.Balance(id_)) > 0 && takes_();) co_await goesOn_(amount);
    co_return;
  } catch (const services::BackendError& refused) {
    if (refused.Status != 409) throw;
  }
  // 409: another device of this player has counted it.
  co_await purse.Refresh();
  co_await Services().Resolve<AchievementsSystem>().Refresh();
}

}  // namespace Vantor
