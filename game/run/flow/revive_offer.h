#pragma once
#include "engine/routines/task.h"
#include "game/names.h"
#include "game/runner/revive/i_revive_offer.h"

namespace Vantor {

// Decides by the account, the videos and the live settings whether a fallen runner may get up again. A service of the
// run.
class ReviveOffer final : public IReviveOffer {
 public:
  int ReviveFreeAmount() const override;
  int ReviveWithAdAmount() const override;
  bool ShouldShowRevivePopup(int timesRevivedFree, int timesRevivedWithAd) const override;

  static int ReviveCoins();  // number of revive coins in the purse
  // Returns false without a revive coin. Throws if the backend refuses, since another device may have spent the coin.
  // Called again with the same request id, it pays once.
  static Task<bool> SpendReviveCoin(std::string request);
};

}  // namespace Vantor
