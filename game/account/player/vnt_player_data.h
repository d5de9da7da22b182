#pragma once
#include "game/account/account_level_service.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/account/player/player_data.h"
#include "game/account/purse/vnt_wallet.h"

namespace Vantor {

// The player, with all that belongs to him. Reached from everywhere as the one instance.
class VNTPlayerData final : public PlayerData {
 public:
  static void Describe(TypeBuilder<VNTPlayerData>& type);
  static VNTPlayerData* Instance() { return instance_.Get(); }  // null until the start has come that far
  void ExposeGlobal() { instance_ = this; }

  VNTWallet& Wallet() const { return *wallet_; }
  VNTBackpack& Backpack() const { return *backpack_; }
  Task<> InitializeData();  // once the player is signed in; a second time does nothing

  // Raises a runner's level and pays for it, or neither. False when it is not the player's, is at its highest level, or
  // when there is too little in the purse.
  Task<bool> LevelUpCharacter(std::string characterID);
  // There is a runner who can grow, apart from one, and enough in the purse.
  bool CanLevelUpCharacter(std::string_view apartFrom = {}) const;
  Task<bool> LearnTalent(int id);  // the same; its tier has to be open
  bool CanLearnTalent() const;  // there is one, and enough coins

  // The account's level follows its experience when the player wants to see it.
  bool CanLevelUp() const { return accountLevel_ && accountLevel_->CanLevelUp(); }
  void PerformLevelUp();
  Event<> OnLevelUpAvailable;

 private:
  void Recall();  // what was chosen in earlier games
  void RememberRunner();
  void RememberTalents();
  Task<> OnBackendXpUpdated();

  inline static constinit Ref<VNTPlayerData> instance_;
  Ref<VNTWallet> wallet_;
  Ref<VNTBackpack> backpack_;
  AccountLevel::AccountLevelService* accountLevel_ = nullptr;  // registered for as long as the game runs
  bool initialized_ = false, learns_ = false;
};

}  // namespace Vantor
