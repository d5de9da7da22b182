#pragma once
#include "engine/routines/task.h"
#include "game/names.h"
#include "game/runner/revive/i_revive_offer.h"

namespace Vantor {

// What the account, the ads and the live settings allow a fallen runner. A service of the run.
class ReviveOffer final : public IReviveOffer {
 public:
  int ReviveFreeAmount() const override;
  int ReviveWithAdAmount() const override;
  bool ShouldShowRevivePopup(int timesRevivedFree, int timesRevivedWithAd) const override;

  static int ReviveCoins();  // in the purse
  // False when there is none. Fails when the backend does not give it: another device may have spent it.
  static Task<bool> SpendReviveCoin();
};

}  // namespace Vantor
