#pragma once
#include <optional>

#include "game/account/account_level_service.h"
#include "game/account/purse/counted_currency.h"
#include "game/account/records/saved_records.h"
#include "game/season/battle_pass_service.h"
#include "game/shop/i_takes_light.h"
#include "services/backend/inventory_system.h"

namespace Vantor::BattlePass {

// Seasons as stored by the backend. Their currency, light, first goes to the purse and then raises the level of the
// active season.
class BackendBattlePassService final : public BattlePassService, public Shop::ITakesLight {
 public:
  BackendBattlePassService();
  const std::string& Name() const override;
  Task<> FollowTheSeasons();  // loads each new season; never ends
  Task<> SyncBattlePassService();  // loads the live events at once, even if the current season has not ended

  const Pass* ActiveBattlePass() const override;
  const std::vector<Pass>& AllBattlePasses() const override { return AllBattlePasses_; }
  std::int64_t SecondsLeft() const override;
  void SetActiveBattlePass(std::string id) override;
  Task<services::GrantedReward> Claim(std::vector<std::string> steps, std::string request = {}) override;
  bool TakesLight(std::int64_t amount) const override;

  bool AreTherePastSeasons() const;
  bool DoOthersHaveClaims() const;  // true if rewards can be claimed in a season other than the active one
  bool IsIntroPopupShown() const;  // each new season is announced only once
  void SetIntroPopupShown();

  // For developers: this event decides the season until live events are loaded again. It is not stored.
  void DebugForceBattlePassLiveEvent(CustomMetaData::BattlePassLiveEvent event);

  // Level and progress that the player saw last. Nothing if the season has got no light since.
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
  void LogRewards(const std::vector<std::string>& steps, bool areHis) const;

  const std::optional<CustomMetaData::BattlePassLiveEvent>& CurrentBattlePassLiveEvent() const;

  std::vector<Pass> AllBattlePasses_;
  std::optional<CustomMetaData::BattlePassLiveEvent> forcedEvent_;
  Owned<CountedCurrency> light_;
  std::string toldProperty_;
  bool hasAsked_ = false;
};

}  // namespace Vantor::BattlePass
