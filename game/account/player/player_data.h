#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/event.h"
#include "game/characters/character_instance.h"
#include "game/talents/talent_tree_table.h"

namespace Vantor {

// What the player's talents add to every run.
struct TalentBonuses {
  int DamageIncrease = 0;  // hit points
  int DamageIncreasePercentage = 0;
  int CoinsIncreasePercentage = 0;
  float PowerUpDurationIncrease = 0;  // seconds
  int ChanceBetterRewards = 0;  // per cent
  int DamageReductionPercentage = 0;
  int ProjectileDamageReductionPercentage = 0;
  int AvoidDamagePercentage = 0;
  int PetDamageIncrease = 0;  // hit points
  int PetDamageIncreasePercentage = 0;
  int PetAbilityIncreasePercentage = 0;
  int MaxHeartsIncrease = 0;
  int HealingIncrease = 0;  // hearts
  float TalentScoreMultiplier = 0;

  void Add(const TalentUpgrades::TalentUpgrade& talent);
};

// Who the player is in the game: the level, the chosen runner, the talents.
class PlayerData : public DataAsset {
 public:
  static void Describe(TypeBuilder<PlayerData>& type);

  int PlayerLevel = 1, PlayerExperience = 0;  // of the account
  int TotalRuns = 0;  // since the game was started
  int CurrentScoreMultiplier = 0;  // the latest run's

  // One that is only being looked at goes before the chosen one.
  const std::string& CurrentRunnerId() const { return PreviewedRunnerId_.empty() ? RunnerId_ : PreviewedRunnerId_; }
  const std::string& SelectedRunnerId() const { return RunnerId_; }
  void SetCurrentRunnerId(const std::string& id);  // ends the preview
  void SetPreviewedRunnerId(const std::string& id);  // empty for none
  Event<const std::string&> OnRunnerIdChange;  // with the current one
  // Falls back to the default runner for an id that nobody knows. None before the runners are loaded.
  std::optional<Characters::CharacterInstance> GetCurrentRunnerInfo();

  const std::vector<int>& AcquiredTalentsIdsList() const { return AcquiredTalentsIdsList_; }
  bool HasTalent(int id) const;
  // The first tier always; the others once their level is reached and something of the tier below is learnt.
  bool IsTierOpen(const TalentUpgrades::TalentTreeTable::TierTalents& tier) const;
  const TalentUpgrades::TalentTreeTable& TalentsTable() const { return *TalentsTable_; }
  void SetAcquiredTalentsIdsList(std::vector<int> ids);
  void AddTalent(int id);
  Event<const std::vector<int>&> OnAcquiredTalentsIdsListChange;
  const TalentBonuses& Bonuses() const { return Bonuses_; }

 private:
  Ref<TalentUpgrades::TalentTreeTable> TalentsTable_;
  std::string RunnerId_, PreviewedRunnerId_;
  std::vector<int> AcquiredTalentsIdsList_;
  TalentBonuses Bonuses_;
};

}  // namespace Vantor
