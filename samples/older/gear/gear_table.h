#pragma once
#include <string>
#include <vector>

#include "engine/ui/sprite.h"
#include "samples/older/gear/gear_abilities.h"
#include "samples/older/gear/gear_pet.h"
#include "samples/older/gear/legacy_gear_settings.h"

namespace Vantor::GearSystem {

// Groups of GearTypes.
enum class GearSuperType { Accessory, Tool, Totem, Pet };
GearSuperType SuperTypeOf(GearTypes type);

struct LevelPrice {
  int Level = 0;  // the level that is reached
  int Price = 0;  // coins
  int Scrolls = 0;  // scrolls for the gear's type

  static void Describe(TypeBuilder<LevelPrice>& type);
};

// One kind of older gear.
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
  int Price = 0;  // coins for buying it
  int ScrollPrice = 0;
  int InitialLevel = 1;
  GearRarities InitialRarity = GearRarities::Common;
  GearTypes GearType = GearTypes::Tool;
  GearPet PetInfo;  // for the types BackpackPet and CompanionPet
  std::vector<RarityUpgrades> RarityUpgradesList;  // prices of the levels, by rarity
  GearAbilities Abilities;

  static void Describe(TypeBuilder<LegacyGearConfig>& type);
  std::string GetDisplayName() const;  // for selection lists in developer tools: "3 - Spring Boots"
  std::string ScrollKindPrint() const;  // name of its scrolls, such as "Backpack Pet"
  // For an unknown level: logs an error and returns a price of 0.
  LevelPrice GetUpgradePrice(GearRarities rarity, int level) const;
  void SetUpgradePrice(GearRarities rarity, LevelPrice price);  // only for levels that already have a price
};

class GearTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<GearTable>& type);

  const LegacyGearSettings& Settings() const { return *Settings_; }
  const std::vector<LegacyGearConfig>& GetAllGears() const { return Gears_; }
  const LegacyGearConfig* GetGearById(int id) const;  // null if missing
  const LegacyGearConfig* GetRandomElement() const;  // these three return null if there is no match
  const LegacyGearConfig* GetRandomElement(GearSuperType type) const;
  const LegacyGearConfig* GetRandomElement(GearTypes type) const;

  // For editing the table.
  int GetNextId() const;
  LegacyGearConfig& CreateNewGear(GearTypes type);  // all levels cost nothing at first
  void UpdateAllLevelAmount();  // call after the highest levels in the settings changed; new levels cost nothing
  void UpdateValuesBasedOnCustomRarity();  // call after the rarities in the settings changed

 private:
  Ref<LegacyGearSettings> Settings_;
  std::vector<LegacyGearConfig> Gears_;
};

}  // namespace Vantor::GearSystem
