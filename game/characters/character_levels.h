#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/characters/character_trait_data_raw.h"
#include "game/names.h"
#include "services/backend/inventory_system.h"

namespace Ostrel::Nembra::RunnerMode {
struct PowersTableEntry;
}

namespace Vantor::Characters {

// A trait that a runner gets with a level. It copies the trait's data when it is created. An unknown trait is disabled,
// and its texts say what is missing.
class CharacterTraitReference {
 public:
  CharacterTraitReference(std::string traitName, const CharacterTraitDataRaw* data);

  const std::string& ID() const { return Name_; }
  const std::string& TitleKey() const { return Title_; }
  const std::string& DescriptionKey() const { return Description_; }
  std::string Text() const;  // title and description in the player's language
  const std::string& IconPath() const { return Icon_; }
  bool Disabled() const { return Disabled_; }  // no effect in runs
  const PowersTableEntry* GetPowerEntry() const;  // null if the powers table has no such row

 private:
  std::string Name_, Title_, Description_, Power_, Icon_;
  bool Disabled_ = true;
};

// A perk that gets into the deck with a level.
class CharacterPerkReference {
 public:
  explicit CharacterPerkReference(std::string perkName) : Name_(std::move(perkName)) {}
  const std::string& ID() const { return Name_; }
  ItemPtr Value() const;  // the perk's item definition; null if the catalogue has none

 private:
  std::string Name_;
  mutable ItemPtr PerkDefinitionItem_;
};

struct CharacterLevel {
  std::vector<CharacterTraitReference> Traits;
  std::vector<CharacterPerkReference> Perks;
  int ShardCost = 0, CoinCost = 0;  // cost of reaching this level
  int GearSlots = 3;
};

// A runner in the catalogue.
struct CharacterConfig {
  std::string ID;
  std::optional<std::string> LocalizedNameKey;
  std::vector<CharacterLevel> Levels;  // the first entry is level 1
  std::optional<std::string> ShardCurrency;  // currency code of this runner's shards
  std::optional<std::string> CoreTrait;

  const CharacterLevel* AtLevel(int level) const;  // null if there is no such level
  const CharacterTraitReference* FirstTrait() const;  // the skill that the runner has from level 1; may be null
  int GetUpgradeCostShards(int level) const;  // cost of reaching this level; 0 if it does not exist
  int GetUpgradeCostCoins(int level) const;
};

// The levels of a runner, as in live data.
struct CharacterLevelInfoRaw {
  std::string Perk, Trait;  // comma-separated names
  int UpgradeCostCoins = 0, UpgradeCostShards = 0;
  int GearSlots = 3;
  std::string Name, BaseUpgradeID;  // not used
  int Level = 0;  // not used: the place of the row counts

  static void Describe(TypeBuilder<CharacterLevelInfoRaw>& type);
};
struct CharacterLevelsInfoRaw {
  std::string character_name;
  std::vector<CharacterLevelInfoRaw> levels;

  static void Describe(TypeBuilder<CharacterLevelsInfoRaw>& type);
};

}  // namespace Vantor::Characters
