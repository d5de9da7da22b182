#include "samples/older/gear/gear_table.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/random/random_utilities.h"

namespace Vantor::GearSystem {

GearSuperType SuperTypeOf(GearTypes type) {
  switch (type) {
    case GearTypes::Tool: return GearSuperType::Tool;
    case GearTypes::Totem: return GearSuperType::Totem;
    case GearTypes::ArmAccesory:
    case GearTypes::LegAccesory: return GearSuperType::Accessory;
    default: return GearSuperType::Pet;
  }
}

void LevelPrice::Describe(TypeBuilder<LevelPrice>& type) {
  type.Field("Level", &LevelPrice::Level).Field("Price", &LevelPrice::Price).Field("Scrolls", &LevelPrice::Scrolls);
}
void LegacyGearConfig::RarityUpgrades::Describe(TypeBuilder<RarityUpgrades>& type) {
  type.Field("Rarity", &RarityUpgrades::Rarity).Field("Levels", &RarityUpgrades::Levels);
}
void LegacyGearConfig::Describe(TypeBuilder<LegacyGearConfig>& type) {
  type.Field("ID", &LegacyGearConfig::ID)
      .Field("IsEnabled", &LegacyGearConfig::IsEnabled)
      .Field("Name", &LegacyGearConfig::Name)
      .Field("Description", &LegacyGearConfig::Description)
      .Field("Icon", &LegacyGearConfig::Icon)
      .Field("Price", &LegacyGearConfig::Price)
      .Field("ScrollPrice", &LegacyGearConfig::ScrollPrice)
      .Field("InitialLevel", &LegacyGearConfig::InitialLevel)
      .Field("InitialRarity", &LegacyGearConfig::InitialRarity)
      .Field("GearType", &LegacyGearConfig::GearType)
      .Field("PetInfo", &LegacyGearConfig::PetInfo)
      .Field("RarityUpgradesList", &LegacyGearConfig::RarityUpgradesList)
      .Field("Abilities", &LegacyGearConfig::Abilities);
}

std::string LegacyGearConfig::GetDisplayName() const {
  return std::to_string(ID) + " - " + (Name.empty() ? "New Gear" : Name);
}

std::string LegacyGearConfig::ScrollKindPrint() const {
  std::string words;
  for (const char letter : NameOfEnum(GearType)) {
    if (!words.empty() && letter >= 'A' && letter <= 'Z') words += ' ';
    words += letter;
  }
  return words;
}

template <class Config>
static auto* FindPrice(Config& config, GearRarities rarity, int level) {
  decltype(&config.RarityUpgradesList.front().Levels.front()) found = nullptr;
  for (auto& upgrades : config.RarityUpgradesList)
    for (auto& price : upgrades.Levels)
      if (!found && upgrades.Rarity == rarity && price.Level == level) found = &price;
  return found;
}
LevelPrice LegacyGearConfig::GetUpgradePrice(GearRarities rarity, int level) const {
  const LevelPrice* const price = FindPrice(*this, rarity, level);
  if (!price) LogError(Format("upgrade SCROLLS not found {0} : {1}", rarity, level));
  return price ? *price : LevelPrice{level};
}
void LegacyGearConfig::SetUpgradePrice(GearRarities rarity, LevelPrice price) {
  LevelPrice* const present = FindPrice(*this, rarity, price.Level);
  if (!present) return LogError(Format("upgrade PRICE not found and not edited {0} : {1}", rarity, price.Level));
  *present = price;
}

void GearTable::Describe(TypeBuilder<GearTable>& type) {
  type.Field("Settings", &GearTable::Settings_).Field("Gears", &GearTable::Gears_);
}

const LegacyGearConfig* GearTable::GetGearById(int id) const {
  const auto found = std::ranges::find(Gears_, id, &LegacyGearConfig::ID);
  return found == Gears_.end() ? nullptr : &*found;
}

template <class Wanted>
static const LegacyGearConfig* AnyOf(const std::vector<LegacyGearConfig>& gears, Wanted wanted) {
  std::vector<const LegacyGearConfig*> found;
  for (const LegacyGearConfig& gear : gears)
    if (wanted(gear.GearType)) found.push_back(&gear);
  return found.empty() ? nullptr : RandomUtilities::GetRandomItem(found);
}
const LegacyGearConfig* GearTable::GetRandomElement() const {
  return AnyOf(Gears_, [](GearTypes) { return true; });
}
const LegacyGearConfig* GearTable::GetRandomElement(GearSuperType wanted) const {
  return AnyOf(Gears_, [=](GearTypes type) { return SuperTypeOf(type) == wanted; });
}
const LegacyGearConfig* GearTable::GetRandomElement(GearTypes wanted) const {
  return AnyOf(Gears_, [=](GearTypes type) { return type == wanted; });
}

// ---- editing ----

int GearTable::GetNextId() const {
  int highest = 0;
  for (const LegacyGearConfig& gear : Gears_) highest = std::max(highest, gear.ID);
  return highest + 1;
}

LegacyGearConfig& GearTable::CreateNewGear(GearTypes type) {
  LegacyGearConfig gear{.ID = GetNextId(), .GearType = type};
  for (const auto& [name, rarity] : NamesOf(GearRarities())) gear.RarityUpgradesList.push_back({rarity, {}});
  gear.Abilities.InitRarityUpgrades(Settings_->Rarities());
  Gears_.push_back(std::move(gear));
  UpdateAllLevelAmount();
  return Gears_.back();
}

void GearTable::UpdateAllLevelAmount() {
  for (LegacyGearConfig& gear : Gears_) {
    for (LegacyGearConfig::RarityUpgrades& upgrades : gear.RarityUpgradesList) {
      const auto highest = static_cast<std::size_t>(Settings_->GetMaxLevelNumber(upgrades.Rarity));
      while (upgrades.Levels.size() < highest)
        upgrades.Levels.push_back({static_cast<int>(upgrades.Levels.size()) + 1});
      upgrades.Levels.resize(highest);
    }
  }
}

void GearTable::UpdateValuesBasedOnCustomRarity() {
  for (LegacyGearConfig& gear : Gears_) gear.Abilities.InitRarityUpgrades(Settings_->Rarities());
}

}  // namespace Vantor::GearSystem
