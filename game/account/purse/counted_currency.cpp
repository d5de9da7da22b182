/*
 * Converts the whole balance of one currency each time the purse changes, until none is left or
 * canCount_ says no.
 */
#include "game/account/purse/counted_currency.h"

#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "services/backend/achievements_system.h"
#include "services/backend/backend_error.h"

namespace Vantor {

CountedCurrency::CountedCurrency(std::string id, std::function<bool()> canCount,
                                 std::function<Task<>(std::int64_t)> convert)
    : id_(std::move(id)), canCount_(std::move(canCount)), convert_(std::move(convert)) {
  Services().Resolve<EconomySystem>().Observe(this, &CountedCurrency::OnPurseChanged);
}

Task<> CountedCurrency::Count() {
  if (isCounting_) co_return;
  // A conversion changes the purse, which calls Count again; the flag turns that inner call away.
  const Busy busy(isCounting_);
  auto& purse = Services().Resolve<EconomySystem>();
  try {
    // The balance is read anew each round: if 5 arrive while 30 are converted, the next round
    // takes the 5.
    for (std::int64_t amount; (amount = purse.Balance(id_)) > 0 && canCount_();) co_await convert_(amount);
    co_return;
  } catch (const services::BackendError& refused) {
    if (refused.Status != 409) throw;
  }
  // 409: another device of this player has counted it.
  co_await purse.Refresh();
  co_await Services().Resolve<AchievementsSystem>().Refresh();
}

}  // namespace Vantor
