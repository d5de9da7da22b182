/*
 * Holds the catalogue's view of runner levels: raw rows from live data are bound to fields by
 * name, traits copy their raw data, and perks look up their item when it is first asked for.
 * CharacterConfig answers questions about a level through AtLevel, which does the range check for
 * the others.
 */
#include "game/characters/character_levels.h"

#include "engine/ui/text/texts.h"
#include "game/characters/characters_system.h"
#include "game/powers/powers_table.h"

namespace Vantor::Characters {

void CharacterTraitDataRaw::Describe(TypeBuilder<CharacterTraitDataRaw>& type) {
  type.Field("name", &CharacterTraitDataRaw::name)
      .Field("title", &CharacterTraitDataRaw::title)
      .Field("description", &CharacterTraitDataRaw::description)
      .Field("power", &CharacterTraitDataRaw::power)
      .Field("icon", &CharacterTraitDataRaw::icon)
      .Field("disabled", &CharacterTraitDataRaw::disabled)
      .Field("prerequisites", &CharacterTraitDataRaw::prerequisites);
}
void CharacterLevelInfoRaw::Describe(TypeBuilder<CharacterLevelInfoRaw>& type) {
  type.Field("Name", &CharacterLevelInfoRaw::Name)
      .Field("Level", &CharacterLevelInfoRaw::Level)
      .Field("Perk", &CharacterLevelInfoRaw::Perk)
      .Field("Trait", &CharacterLevelInfoRaw::Trait)
      .Field("UpgradeCostCoins", &CharacterLevelInfoRaw::UpgradeCostCoins)
      .Field("UpgradeCostShards", &CharacterLevelInfoRaw::UpgradeCostShards)
      .Field("GearSlots", &CharacterLevelInfoRaw::GearSlots)
      .Field("BaseUpgradeID", &CharacterLevelInfoRaw::BaseUpgradeID);
}
void CharacterLevelsInfoRaw::Describe(TypeBuilder<CharacterLevelsInfoRaw>& type) {
  type.Field("character_name", &CharacterLevelsInfoRaw::character_name)
      .Field("levels", &CharacterLevelsInfoRaw::levels);
}

// The name is moved into Name_ first, so the body has to read Name_ and no longer traitName.
// Without data, Disabled_ keeps its initial true.
CharacterTraitReference::CharacterTraitReference(std::string traitName, const CharacterTraitDataRaw* data)
    : Name_(std::move(traitName)) {
  if (data) {
    Title_ = data->title;
    Description_ = data->description;
    Power_ = data->power;
    // A known trait can lack just its icon: "dash" then gets "dash missing icon", while its other
    // data is kept.
    Icon_ = data->icon.empty() ? Name_ + " missing icon" : data->icon;
    Disabled_ = data->disabled;
  } else {
    Title_ = Name_ + " missing title";
    Description_ = Name_ + " missing desc";
    Power_ = Name_ + " missing power";
    Icon_ = Name_ + " missing icon";
  }
}

std::string CharacterTraitReference::Text() const { return texts->Find(Title_) + " - " + texts->Find(Description_); }

const PowersTableEntry* CharacterTraitReference::GetPowerEntry() const { return PowersTable::Find(Power_); }

ItemPtr CharacterPerkReference::Value() const {
  const InventorySystem* const inventory = CharactersSystem::Inventory();
  // Only a definition that was found is kept. As long as there is no inventory, or it lacks the
  // perk, each call tries again and returns null.
  if (!PerkDefinitionItem_ && inventory) PerkDefinitionItem_ = inventory->FindDefinition(Name_);
  return PerkDefinitionItem_;
}

const CharacterLevel* CharacterConfig::AtLevel(int level) const {
  // Levels count from 1 and the vector from 0: of 3 levels, level 1 is entry 0 and level 3 entry
  // 2, while 0 and 4 give null. The pointer holds only until Levels changes.
  return level >= 1 && level <= static_cast<int>(Levels.size()) ? &Levels[level - 1] : nullptr;
}
const CharacterTraitReference* CharacterConfig::FirstTrait() const {
  const CharacterLevel* const first = AtLevel(1);
  return first && !first->Traits.empty() ? &first->Traits.front() : nullptr;
}
// Takes the level to be reached, not the current one: a runner on level 4 pays the cost stored
// with level 5.
int CharacterConfig::GetUpgradeCostShards(int level) const {
  const CharacterLevel* const data = AtLevel(level);
  return data ? data->ShardCost : 0;
}
int CharacterConfig::GetUpgradeCostCoins(int level) const {
  const CharacterLevel* const data = AtLevel(level);
  return data ? data->CoinCost : 0;
}

}  // namespace Vantor::Characters
