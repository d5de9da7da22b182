#pragma once
#include "game/account/account_level_service.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/account/player/player_data.h"
#include "game/account/purse/vnt_wallet.h"

namespace Vantor {

// The player's data and belongings, as one global instance.
class VNTPlayerData final : public PlayerData {
 public:
  static void Describe(TypeBuilder<VNTPlayerData>& type);
  static VNTPlayerData* Instance() { return instance_.Get(); }  // null until the boot steps have loaded it
  void ExposeGlobal() { instance_ = this; }

  VNTWallet& Wallet() const { return *wallet_; }
  VNTBackpack& Backpack() const { return *backpack_; }
  Task<> InitializeData() override;
  void BuyObject(int cost) const;  // in the currency without a code, which no purse holds

  // Lets the runner be the one who runs. If he has never worn gear, he gets that of the runner before him.
  void ChooseRunner(const std::string& id);
  // Raises a runner's level and pays for it, or does neither. False if the player lacks the runner or the money, or the
  // runner is at its highest level.
  Task<bool> LevelUpCharacter(std::string characterID, std::string request = {});
  static Task<> GiveUserACharacterById(std::vector<std::string> ids);
  static Task<> UnlockCharacterById(std::string id);  // marks a runner that the player owns as unlocked
  bool CanAffordLevelOf(const Characters::CharacterInstance& runner) const;  // also false at its highest level
  bool CanAffordLevelOfAnyBut(std::string_view runnerId) const;  // whether he can afford a level of another runner
  // Also pays for the talent. Returns false if its tier is closed.
  Task<bool> LearnTalent(int id, std::string request = {});
  // The first talent that is open and that the player has enough coins for; null if there is none.
  const TalentUpgrades::TalentUpgrade* FindTalentToLearn() const;
  bool CanLearnTalent() const { return FindTalentToLearn(); }

  // PlayerLevel rises only when the player opens the level-up screen.
  bool CanLevelUp() const { return accountLevel_->CanLevelUp(); }
  void PerformLevelUp();
  Task<> ResetUserStats();  // back to the first level, without experience
  Event<> OnLevelUpAvailable;

 private:
  void Recall();  // loads the runner and the talents chosen in earlier games
  void RecallTalents(InventorySystem&);
  void RememberRunner();
  void RememberTalents();
  Task<> OnBackendXpUpdated();

  inline static constinit Ref<VNTPlayerData> instance_;
  Ref<VNTWallet> wallet_;
  Ref<VNTBackpack> backpack_;
  // Unless it is OnlyServer, each change of the player's items reckons the talents' bonuses anew.
  EReceiveItemProcedure gearProcedureToDo_ = EReceiveItemProcedure::OnlyServer;
  AccountLevel::AccountLevelService* accountLevel_ = nullptr;  // stays registered until the game ends
  // Id of the last chosen runner who has worn gear. The current one may not have his yet, since the backend answers
  // later.
  std::string lastDressed_;
  bool initialized_ = false, learns_ = false;
};

}  // namespace Vantor
