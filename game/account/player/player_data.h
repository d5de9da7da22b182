#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/event.h"
#include "game/characters/character_instance.h"
#include "game/scriptable_object_with_persistent_data.h"
#include "game/talents/talent_tree_table.h"

namespace Vantor {

// The bonuses of all learnt talents, for every run.
struct TalentBonuses {
  int DamageIncrease = 0;  // hit points
  int DamageIncreasePercentage = 0;
  int CoinsIncreasePercentage = 0;
  float PowerUpDurationIncrease = 0;  // seconds
  int ChanceBetterRewards = 0;  // percentage
  int DamageReductionPercentage = 0;
  int ProjectileDamageReductionPercentage = 0;
  int AvoidDamagePercentage = 0;
  int PetDamageIncrease = 0;  // hit points
  int PetDamageIncreasePercentage = 0;
  int PetAbilityIncreasePercentage = 0;
  int MaxHeartsIncrease = 0;
  int HealingIncrease = 0;  // hearts
  float TalentScoreMultiplier = 0;

  // The time for which a pet helps is multiplied by this.
  float PetHelpMultiplier() const { return 1 + static_cast<float>(PetAbilityIncreasePercentage) / 100; }
  void Add(const TalentUpgrades::TalentUpgrade& talent);
};

// The player's account level, chosen runner and talents.
class PlayerData : public ScriptableObjectWithPersistentData, public iSaveable {
 public:
  static void Describe(TypeBuilder<PlayerData>& type);

  int PlayerLevel = 1, PlayerExperience = 0;  // account level and experience
  int TotalRuns = 0;  // finished runs on all devices; 0 until this game has finished one
  int CurrentScoreMultiplier = 0;  // score multiplier of the latest run

  // Setting one of these tells its listeners. Only the number of runs is set by the game itself, which keeps the best
  // score among the player's records.
  int HighScore() const { return HighScore_; }
  int CurrentHealth() const { return CurrentHealth_; }
  int CurrentAttackLevel() const { return CurrentAttackLevel_; }
  int LegalLatestVersion() const { return LegalLatestVersion_; }
  void SetTotalRuns(int runs) { OnTotalRunsChange(TotalRuns = runs); }
  void SetHighScore(int score) { OnHighScoreChange(HighScore_ = score); }
  void SetCurrentHealth(int hearts) { OnCurrentHealthChange(CurrentHealth_ = hearts); }
  void SetCurrentAttackLevel(int level) { OnCurrentAttackLevelChange(CurrentAttackLevel_ = level); }
  void SetLegalLatestVersion(int version) { OnLegalLatestVersionChange(LegalLatestVersion_ = version); }
  Event<int> OnTotalRunsChange, OnHighScoreChange, OnCurrentHealthChange, OnCurrentAttackLevelChange,
      OnLegalLatestVersionChange;
  void ClearData() override { LegalLatestVersion_ = 0; }  // tells no listener

  // The previewed runner, if any, or else the chosen one.
  const std::string& CurrentRunnerId() const { return PreviewedRunnerId_.empty() ? RunnerId_ : PreviewedRunnerId_; }
  const std::string& SelectedRunnerId() const { return RunnerId_; }
  const std::string& PreviewedRunnerId() const { return PreviewedRunnerId_; }
  void SetCurrentRunnerId(const std::string& id);  // ends the preview
  void SetPreviewedRunnerId(const std::string& id);  // an empty id ends the preview
  Event<const std::string&> OnRunnerIdChange;  // passes CurrentRunnerId
  // Falls back to the default runner if the id is unknown. Empty before the runners are loaded.
  std::optional<Characters::CharacterInstance> GetCurrentRunnerInfo();

  std::string GetDisplayLevel() const { return "LEVEL:   " + std::to_string(PlayerLevel); }
  std::string GetDisplayXp() const { return "XP:   " + std::to_string(PlayerExperience); }
  std::string GetDisplayCharacter() const { return "CURRENT RUNNER:   " + WrittenRunnerId(); }
  std::string GetRunnerId() const { return "CURRENT RUNNER ID:   " + WrittenRunnerId(); }

  const std::vector<int>& AcquiredTalentsIdsList() const { return AcquiredTalentsIdsList_; }
  bool HasTalent(int id) const;
  // The first tier is always open. Others open at their account level, once a talent of the tier below is learnt.
  bool IsTierOpen(const TalentUpgrades::TalentTreeTable::TierTalents& tier) const;
  const TalentUpgrades::TalentTreeTable& TalentsTable() const { return *TalentsTable_; }
  void SetAcquiredTalentsIdsList(std::vector<int> ids);
  void AddTalent(int id);
  Event<const std::vector<int>&> OnAcquiredTalentsIdsListChange;
  void LoadTalents();  // reckons the bonuses anew
  const TalentBonuses& Bonuses() const { return Bonuses_; }
  void SetBonuses(const TalentBonuses& bonuses) { OnBonusesChange(Bonuses_ = bonuses); }  // until the talents change
  Event<const TalentBonuses&> OnBonusesChange;  // raised only by SetBonuses

  const Ref<DataAsset>& Inventory() const { return inventory_; }  // of the type Inventory

  // Ids of the runner's special skills. Runs take them from CharactersAssets.
  const std::vector<int>& SpecialSkillsIds() const { return SpecialSkillsIds_; }
  void SetSpecialSkillsIds(std::vector<int> ids);
  void AddSpecialSkill(int id);
  Event<const std::vector<int>&> OnSpecialSkillsIdsChange;

 private:
  std::string WrittenRunnerId() const { return RunnerId_.empty() ? "UNSET" : RunnerId_; }

  Ref<TalentUpgrades::TalentTreeTable> TalentsTable_;
  Ref<DataAsset> inventory_;
  std::string RunnerId_, PreviewedRunnerId_;
  std::vector<int> AcquiredTalentsIdsList_, SpecialSkillsIds_;
  TalentBonuses Bonuses_;
  int HighScore_ = 0, CurrentHealth_ = 0, CurrentAttackLevel_ = 0, LegalLatestVersion_ = 0;
};

}  // namespace Vantor
