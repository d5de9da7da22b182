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

// A trait that a runner gets with a level. It keeps what the table of traits said when it was made; one that the table
// does not have is disabled, and its texts say what is missing.
class CharacterTraitReference {
 public:
  CharacterTraitReference(std::string traitName, const CharacterTraitDataRaw* data);

  const std::string& ID() const { return Name_; }
  const std::string& TitleKey() const { return Title_; }
  const std::string& DescriptionKey() const { return Description_; }
  const std::string& IconPath() const { return Icon_; }
  bool Disabled() const { return Disabled_; }  // does nothing in a run
  const PowersTableEntry* GetPowerEntry() const;  // null when the powers table has no such row

 private:
  std::string Name_, Title_, Description_, Power_, Icon_;
  bool Disabled_ = true;
};

// A perk that comes into the deck with a level.
class CharacterPerkReference {
 public:
  explicit CharacterPerkReference(std::string perkName) : Name_(std::move(perkName)) {}
  const std::string& ID() const { return Name_; }
  ItemPtr Value() const;  // its definition; null while the catalogue has none

 private:
  std::string Name_;
  mutable ItemPtr PerkDefinitionItem_;
};

struct CharacterLevel {
  std::vector<CharacterTraitReference> Traits;
  std::vector<CharacterPerkReference> Perks;
  int ShardCost = 0, CoinCost = 0;  // of reaching it
  int GearSlots = 3;
};

// A runner that the game offers.
struct CharacterConfig {
  std::string ID;
  std::optional<std::string> LocalizedNameKey;
  std::vector<CharacterLevel> Levels;  // the first one is level 1
  std::optional<std::string> ShardCurrency;  // the wallet's code for this runner's shards
  std::optional<std::string> CoreTrait;

  const CharacterLevel* AtLevel(int level) const;  // null outside its levels
  int GetUpgradeCostShards(int level) const;  // of reaching that level; 0 outside its levels
  int GetUpgradeCostCoins(int level) const;
};

// A runner's levels as live data has them.
struct CharacterLevelInfoRaw {
  std::string Perk, Trait;  // names, between commas
  int UpgradeCostCoins = 0, UpgradeCostShards = 0;
  int GearSlots = 3;

  static void Describe(TypeBuilder<CharacterLevelInfoRaw>& type);
};
struct CharacterLevelsInfoRaw {
  std::string character_name;
  std::vector<CharacterLevelInfoRaw> levels;

  static void Describe(TypeBuilder<CharacterLevelsInfoRaw>& type);
};

}  // namespace Vantor::Characters
