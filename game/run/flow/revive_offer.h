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

  // The ways in which a fallen runner can get up again.
  struct Ways {
    bool Free = false, ForVideo = false;
    int Coins = 0;  // revive coins in the purse; each pays for one revive
    bool Any() const { return Free || ForVideo || Coins > 0; }
  };
  Ways WaysAfter(int timesRevivedFree, int timesRevivedWithAd) const;

  // Returns false without a revive coin. Throws if the backend refuses, since another device may have spent the coin.
  // Called again with the same request id, it pays once.
  static Task<bool> SpendReviveCoin(std::string request);
};

}  // namespace Vantor
