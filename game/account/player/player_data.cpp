/*
 * Holds the player's runner choice, skills and talents and tells listeners when they change.
 * Setters store the new value before they raise the event, so listeners read the new state. The
 * bonuses are derived from the learnt talents and the talent table, and are added up again
 * whenever the talent list is set.
 */
#include "game/account/player/player_data.h"

#include <algorithm>

#include "engine/log/log.h"
#include "game/characters/characters_system.h"

namespace Vantor {

using Characters::CharactersSystem;

void PlayerData::Describe(TypeBuilder<PlayerData>& type) {
  type.Field("CurrentRunnerId", &PlayerData::RunnerId_)
      .Field("TalentsTable", &PlayerData::TalentsTable_)
      .Field("inventory", &PlayerData::inventory_)
      .Field("TotalRuns", &PlayerData::TotalRuns)
      .Field("CurrentHealth", &PlayerData::CurrentHealth_)
      .Field("CurrentAttackLevel", &PlayerData::CurrentAttackLevel_)
      .Field("CurrentScoreMultiplier", &PlayerData::CurrentScoreMultiplier)
      .Field("HighScore", &PlayerData::HighScore_);
}

// ---- the runner ----

void PlayerData::SetCurrentRunnerId(const std::string& id) {
  // Choosing the runner that is already chosen still goes through during a preview, because it
  // ends the preview.
  if (id == RunnerId_ && PreviewedRunnerId_.empty()) return;
  RunnerId_ = id;
  PreviewedRunnerId_.clear();
  OnRunnerIdChange(CurrentRunnerId());
}

void PlayerData::SetPreviewedRunnerId(const std::string& id) {
  if (id == PreviewedRunnerId_) return;
  PreviewedRunnerId_ = id;
  // Passes the runner now in force: with A chosen and B previewed, an empty id makes listeners
  // receive A.
  OnRunnerIdChange(CurrentRunnerId());
}

std::optional<Characters::CharacterInstance> PlayerData::GetCurrentRunnerInfo() {
  if (!CharactersSystem::InstanceExists()) {
    LogError("Cannot get current runner info. Characters system has not been initialized.");
    return std::nullopt;
  }
  const CharactersSystem& runners = CharactersSystem::Instance();
  if (auto runner = runners.TryGetCharacterInstance(CurrentRunnerId())) return runner;
  // This also ends a preview, so the second lookup asks for the default runner. The result is
  // empty if that one is not found either.
  SetCurrentRunnerId(std::string(CharactersSystem::DefaultCharacterID));
  return runners.TryGetCharacterInstance(CurrentRunnerId());
}

void PlayerData::SetSpecialSkillsIds(std::vector<int> ids) {
  SpecialSkillsIds_ = std::move(ids);
  OnSpecialSkillsIdsChange(SpecialSkillsIds_);
}
void PlayerData::AddSpecialSkill(int id) {
  std::vector<int> ids = SpecialSkillsIds_;
  ids.push_back(id);
  SetSpecialSkillsIds(std::move(ids));
}

// ---- talents ----

bool PlayerData::HasTalent(int id) const { return std::ranges::count(AcquiredTalentsIdsList_, id) > 0; }

bool PlayerData::IsTierOpen(const TalentUpgrades::TalentTreeTable::TierTalents& tier) const {
  const auto& tiers = TalentsTable_->TalentTierList();
  // The tier is found by its Level, and the entry before it counts as the tier below, so the table
  // must list the tiers in order with differing levels. A tier of level 10 stays shut at player
  // level 9 whatever has been learnt.
  const auto place = std::ranges::find(tiers, tier.Level, &TalentUpgrades::TalentTreeTable::TierTalents::Level);
  if (place == tiers.begin()) return true;
  const auto isLearnt = [this](const TalentUpgrades::TalentUpgrade& talent) { return HasTalent(talent.Id); };
  return PlayerLevel >= tier.Level && std::ranges::any_of(std::prev(place)->TalentUpgradesList, isLearnt);
}

// The id is not checked for duplicates: a talent of value 5 added twice would count 10 in the
// bonuses.
void PlayerData::AddTalent(int id) {
  std::vector<int> ids = AcquiredTalentsIdsList_;
  ids.push_back(id);
  SetAcquiredTalentsIdsList(std::move(ids));
}

void PlayerData::SetAcquiredTalentsIdsList(std::vector<int> ids) {
  AcquiredTalentsIdsList_ = std::move(ids);
  // Comes before the event, so that listeners find bonuses that match the new list.
  LoadTalents();
  OnAcquiredTalentsIdsListChange(AcquiredTalentsIdsList_);
}

// Starts from zero, so calling it again does not add the talents twice. Values given to SetBonuses
// are lost here, and ids that the table does not know add nothing.
void PlayerData::LoadTalents() {
  Bonuses_ = {};
  for (const int id : AcquiredTalentsIdsList_)
    if (const auto* const talent = TalentsTable_->GetTalentById(id)) Bonuses_.Add(*talent);
}

// Normal and superior talents can share a total: a CoinHunter of 5 and a SuperiorCoinHunter of 10
// give 15 percent. Each known kind returns from the switch, so only an unknown one reaches the
// throw.
void TalentBonuses::Add(const TalentUpgrades::TalentUpgrade& talent) {
  switch (const int value = talent.Value; talent.TalentType) {
    using enum TalentUpgrades::TalentUpdateType;
    case Attack_Attack: DamageIncrease += value; return;
    case Attack_SuperiorAttack: DamageIncreasePercentage += value; return;
    case Reward_CoinHunter:
    case Reward_SuperiorCoinHunter: CoinsIncreasePercentage += value; return;
    case Reward_HeroPowerUp: PowerUpDurationIncrease += static_cast<float>(value); return;
    case Reward_ChestHunter: ChanceBetterRewards += value; return;
    case Agility_EnhanceArmorHit: DamageReductionPercentage += value; return;
    case Agility_EnhanceArmorRange: ProjectileDamageReductionPercentage += value; return;
    case Agility_Nimble: AvoidDamagePercentage += value; return;
    case Pets_Danger: PetDamageIncrease += value; return;
    case Pets_SuperiorDanger: PetDamageIncreasePercentage += value; return;
    case Pets_PetMastery:
    case Pets_Superior: PetAbilityIncreasePercentage += value; return;
    case Health_Strength: MaxHeartsIncrease += value; return;
    case Health_Recover: HealingIncrease += value; return;
    case Score_Multiplier:
    case Score_SuperiorMultiplier: TalentScoreMultiplier += static_cast<float>(value); return;
  }
  throw OutOfRange("There is no such kind of talent", "talent");
}

}  // namespace Vantor
