#pragma once
#include <optional>

#include "game/account/account_level_service.h"
#include "game/account/purse/counted_currency.h"
#include "game/season/battle_pass_service.h"
#include "services/backend/inventory_system.h"

namespace Vantor::BattlePass {

// The seasons as the backend keeps them. Light comes into the purse, and lifts the levels of the active one.
class BackendBattlePassService final : public BattlePassService {
 public:
  BackendBattlePassService();
  const std::string& Name() const override;
  Task<> FollowTheSeasons();  // never ends
  Task<> SyncBattlePassService();  // asks at once, also about the season that goes on

  const Pass* ActiveBattlePass() const override;
  const std::vector<Pass>& AllBattlePasses() const override { return AllBattlePasses_; }
  std::int64_t SecondsLeft() const override;
  void SetActiveBattlePass(std::string id) override;
  Task<services::GrantedReward> Claim(std::vector<std::string> steps) override;

  bool AreTherePastSeasons() const;
  bool DoOthersHaveClaims() const;  // gifts wait in a season that is not the active one
  bool IsIntroPopupShown() const;  // a new season is announced once
  void SetIntroPopupShown();

  // Where the player stood when he last saw a level rise. None while nothing has risen since.
  struct Risen {
    int Level = 0;
    Pass::Progress Progress;
  };
  std::optional<Risen> PendingLevelUp() const;
  void FinishedLevelUpAnimation();

 private:
  Task<> AskForNextSeason();
  Task<> LoadLiveEvents();
  void LoadBattlePassData();
  void OnInventoryChanged(InventorySystem&) { LoadBattlePassData(); }
  void OnFeatureUnlocked(AccountLevel::FeatureUnlockKey key);
  Task<> AddXPToActiveBattlePass(std::int64_t xp);
  void UpdateBattlePassPurchasedProperty();
  void LogGifts(const std::vector<std::string>& steps, bool areHis) const;

  std::vector<Pass> AllBattlePasses_;
  Owned<CountedCurrency> light_;
  std::string toldProperty_;
  bool hasAsked_ = false;
};

}  // namespace Vantor::BattlePass
