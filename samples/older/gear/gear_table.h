#pragma once
#include <string>
#include <vector>

#include "engine/ui/sprite.h"
#include "samples/older/gear/gear_abilities.h"
#include "samples/older/gear/legacy_gear_settings.h"

namespace Vantor::GearSystem {

// Kinds of places at which gear is worn.
enum class GearSuperType { Accessory, Tool, Totem, Pet };
GearSuperType SuperTypeOf(GearTypes type);

struct LevelPrice {
  int Level = 0;  // that it brings
  int Price = 0;  // coins
  int Scrolls = 0;  // of that kind of gear

  static void Describe(TypeBuilder<LevelPrice>& type);
};

// A piece of gear that the older generation could have.
struct LegacyGearConfig {
  struct RarityUpgrades {
    GearRarities Rarity = GearRarities::Common;
    std::vector<LevelPrice> Levels;

    static void Describe(TypeBuilder<RarityUpgrades>& type);
  };
  int ID = 0;
  bool IsEnabled = true;
  std::string Name, Description;
  Ref<Sprite> Icon;
  int Price = 0;  // coins for a new one
  int ScrollPrice = 0;
  int InitialLevel = 1;
  GearRarities InitialRarity = GearRarities::Common;
  GearTypes GearType = GearTypes::Tool;
  std::vector<RarityUpgrades> RarityUpgradesList;  // what each level costs
  GearAbilities Abilities;

  static void Describe(TypeBuilder<LegacyGearConfig>& type);
  std::string GetDisplayName() const;  // for lists in which developers choose: "3 - Spring Boots"
  std::string ScrollKindPrint() const;  // "Backpack Pet"
  LevelPrice GetUpgradePrice(GearRarities rarity, int level) const;  // free, with an error, when it knows no such level
  void SetUpgradePrice(GearRarities rarity, LevelPrice price);  // of a level that it knows
};

class GearTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<GearTable>& type);

  const LegacyGearSettings& Settings() const { return *Settings_; }
  const std::vector<LegacyGearConfig>& GetAllGears() const { return Gears_; }
  const LegacyGearConfig* GetGearById(int id) const;  // null for none
  const LegacyGearConfig* GetRandomElement() const;  // null for none, as below
  const LegacyGearConfig* GetRandomElement(GearSuperType type) const;
  const LegacyGearConfig* GetRandomElement(GearTypes type) const;

  // For those who write the table.
  int GetNextId() const;
  LegacyGearConfig& CreateNewGear(GearTypes type);  // with a free price for each level
  void UpdateAllLevelAmount();  // the settings have other highest levels: new ones are free
  void UpdateValuesBasedOnCustomRarity();  // the settings have other rarities

 private:
  Ref<LegacyGearSettings> Settings_;
  std::vector<LegacyGearConfig> Gears_;
};

}  // namespace Vantor::GearSystem
