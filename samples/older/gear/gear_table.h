#pragma once
#include <string>
#include <vector>

#include "engine/ui/sprite.h"
#include "game/gear/stat.h"
#include "samples/older/gear/gear_abilities.h"
#include "samples/older/gear/gear_pet.h"
#include "samples/older/gear/legacy_gear_settings.h"

namespace Vantor::GearSystem {

// Groups of GearTypes.
enum class GearSuperType { Accessory, Tool, Totem, Pet };
GearSuperType SuperTypeOf(GearTypes type);
std::vector<GearTypes> GetGearTypeConfigList(GearSuperType type);  // the types of a group

enum class eGearTypeVector { a, b, c, d };
EnumNames<eGearTypeVector> NamesOf(eGearTypeVector);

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
    void AdjustUpgradeMaxLevel(int maxLevel);  // new levels cost nothing
    void AdjustUpgradeMaxLevel(const std::vector<LevelPrice>& levelsToInsertFirst, int maxLevel);
  };
  Ref<GearSettings> Settings;  // with the highest levels
  int ID = 0;
  eGearTypeVector gearTypeNumber = eGearTypeVector::a;  // a mark for authors
  bool IsEnabled = true;
  std::string Name, Description;
  Ref<Sprite> Icon;
  int Price = 0;  // coins for buying it
  int ScrollPrice = 0;
  int InitialLevel = 1;
  GearRarities InitialRarity = GearRarities::Common;
  GearTypes GearType = GearTypes::Tool;
  GearPet PetInfo;  // for the types BackpackPet and CompanionPet
  std::vector<LevelPrice> UpgradePrices;  // notes of authors; RarityUpgradesList has the prices that count
  std::vector<RarityUpgrades> RarityUpgradesList;  // prices of the levels, by rarity
  GearAbilities Abilities;

  static void Describe(TypeBuilder<LegacyGearConfig>& type);
  std::string GetDisplayName() const;  // for selection lists in developer tools: "3 - Spring Boots"
  std::string GetDisplayType() const;  // "TYPE:    Tool"
  std::string ScrollKindPrint() const { return AddSpacesToSentence(NameOfEnum(GearType)); }  // name of its scrolls
  static std::string AddSpacesToSentence(std::string_view text);  // "BackpackPet" gives "Backpack Pet"
  int GetMaxLevelNumber(GearRarities rarity) const;  // 0: can't be levelled up
  // A price of 0 above the highest level, and also, with an error in the log, for a level that is missing.
  LevelPrice GetUpgradePrice(GearRarities rarity, int level) const;
  void SetUpgradePrice(GearRarities rarity, LevelPrice price);  // only for levels that already have a price
  // Takes over these settings, with the levels of Common for all prices and new abilities.
  void SetGearSettings(const Ref<GearSettings>& settings);
  void AdjeslLevelUpgrades(int maxLevel);  // new levels cost nothing

  // No rarity has abilities of its own yet.
  bool HasNewAbilityInRarity(GearRarities) const { return false; }
  bool GetNewAbilityInRarity(GearRarities) const { return false; }
  Ref<Sprite> GetAnyAbilityIconInRarity(GearRarities) const { return Icon; }
};

class GearTable final : public DataAsset {
 public:
  struct AllStatsByRarity {
    std::string id;
    std::vector<StatLevel> commonRarityLevels, rareRarityLevels, epicRarityLevels;
  };
  static void Describe(TypeBuilder<GearTable>& type);

  const LegacyGearSettings& Settings() const { return *Settings_; }
  // For arms, for legs, tools, totems, companions, pets in the backpack.
  const std::vector<LegacyGearConfig>& GetAllGears() const { return Gears_; }
  const LegacyGearConfig* GetGearById(int id) const;  // null if missing
  const LegacyGearConfig* GetRandomElement() const;  // these three return null if there is no match
  const LegacyGearConfig* GetRandomElement(GearSuperType type) const;
  const LegacyGearConfig* GetRandomElement(GearTypes type) const;

  // For editing the table.
  int GetNextId() const;
  LegacyGearConfig& CreateNewGear(GearTypes type);  // all levels cost nothing at first
  // Sizes the prices of the rarities for which a piece has abilities. Those of Rare begin with the ones of Common,
  // those of Epic with the ones of Rare.
  void UpdateAllLevelAmount(int maxLevelForCommon, int maxLevelForRare, int maxLevelForEpic);
  void UpdateValuesBasedOnCustomRarity();  // call after the rarities in the settings changed

  void OnLoad() override { SortByType(); }

 private:
  void SortByType();

  Ref<LegacyGearSettings> Settings_;
  std::vector<LegacyGearConfig> Gears_;
};

}  // namespace Vantor::GearSystem
