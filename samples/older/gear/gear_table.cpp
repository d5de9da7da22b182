/*
 * Looks up, prices and edits the kinds of older gear, which lie in one vector that is sorted by
 * type after loading and after each new piece. Lookups return pointers into that vector, so they
 * hold only until pieces are added or sorted again. Each piece keeps its prices by rarity and
 * level, while the highest level of a rarity comes from its settings; a price is therefore first
 * checked against that limit and then searched in the lists. The editing methods at the end resize
 * those lists for the whole table.
 */
#include "samples/older/gear/gear_table.h"

#include <algorithm>
#include <map>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/random/random_utilities.h"
#include "game/gear/level_lists.h"

namespace Vantor::GearSystem {

// A type that isn't named here counts as a pet, so a new type that is no pet needs its own case.
GearSuperType SuperTypeOf(GearTypes type) {
  switch (type) {
    case GearTypes::Tool: return GearSuperType::Tool;
    case GearTypes::Totem: return GearSuperType::Totem;
    case GearTypes::ArmAccesory:
    case GearTypes::LegAccesory: return GearSuperType::Accessory;
    default: return GearSuperType::Pet;
  }
}

// Asks SuperTypeOf about each named type, so the groups are defined in one place. The result has
// the order of the names.
std::vector<GearTypes> GetGearTypeConfigList(GearSuperType type) {
  std::vector<GearTypes> types;
  for (const auto& [name, one] : NamesOf(GearTypes()))
    if (SuperTypeOf(one) == type) types.push_back(one);
  return types;
}

EnumNames<eGearTypeVector> NamesOf(eGearTypeVector) {
  using enum eGearTypeVector;
  static constexpr std::pair<std::string_view, eGearTypeVector> names[] = {{"a", a}, {"b", b}, {"c", c}, {"d", d}};
  return names;
}

void LevelPrice::Describe(TypeBuilder<LevelPrice>& type) {
  type.Field("Level", &LevelPrice::Level).Field("Price", &LevelPrice::Price).Field("Scrolls", &LevelPrice::Scrolls);
}
void LegacyGearConfig::RarityUpgrades::Describe(TypeBuilder<RarityUpgrades>& type) {
  type.Field("Rarity", &RarityUpgrades::Rarity).Field("Levels", &RarityUpgrades::Levels);
}
void LegacyGearConfig::Describe(TypeBuilder<LegacyGearConfig>& type) {
  type.Field("Settings", &LegacyGearConfig::Settings)
      .Field("ID", &LegacyGearConfig::ID)
      .Field("gearTypeNumber", &LegacyGearConfig::gearTypeNumber)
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
      .Field("UpgradePrices", &LegacyGearConfig::UpgradePrices)
      .Field("RarityUpgradesList", &LegacyGearConfig::RarityUpgradesList)
      .Field("Abilities", &LegacyGearConfig::Abilities);
}

void LegacyGearConfig::RarityUpgrades::AdjustUpgradeMaxLevel(int maxLevel) { SetLevelCount(Levels, maxLevel); }
void LegacyGearConfig::RarityUpgrades::AdjustUpgradeMaxLevel(const std::vector<LevelPrice>& levelsToInsertFirst,
                                                             int maxLevel) {
  InsertLevelsFirst(Levels, levelsToInsertFirst, maxLevel, {});
}

// The number 3 without a name gives "3 - New Gear".
std::string LegacyGearConfig::GetDisplayName() const {
  return std::to_string(ID) + " - " + (Name.empty() ? "New Gear" : Name);
}

std::string LegacyGearConfig::GetDisplayType() const { return "TYPE:    " + std::string(NameOfEnum(GearType)); }

// Puts a space before each capital from A to Z, except at the start or after a space. Capitals in
// a row are split too: "UIIcon" gives "U I Icon". Text that is empty or has only spaces gives an
// empty string.
std::string LegacyGearConfig::AddSpacesToSentence(std::string_view text) {
  if (text.find_first_not_of(' ') == std::string_view::npos) return "";
  std::string words;
  for (const char letter : text) {
    if (!words.empty() && words.back() != ' ' && letter >= 'A' && letter <= 'Z') words += ' ';
    words += letter;
  }
  return words;
}

// Needs Settings. Rarities other than these three give 0, so GetUpgradePrice and SetUpgradePrice
// treat each level from 1 on as too high for them.
int LegacyGearConfig::GetMaxLevelNumber(GearRarities rarity) const {
  switch (rarity) {
    case GearRarities::Common: return Settings->MaxLevelForCommon();
    case GearRarities::Rare: return Settings->MaxLevelForRare();
    case GearRarities::Epic: return Settings->MaxLevelForEpic();
    default: return 0;
  }
}

// Serves reading and editing: the result points to a const price if the config is const, and
// otherwise to one that can be changed in place. If a rarity or level occurs twice, the first
// match counts. Null if there is none.
template <class Config>
static auto* FindPrice(Config& config, GearRarities rarity, int level) {
  // Only the type of this expression is used; front() isn't called, so empty lists do no harm
  // here.
  decltype(&config.RarityUpgradesList.front().Levels.front()) found = nullptr;
  for (auto& upgrades : config.RarityUpgradesList)
    for (auto& price : upgrades.Levels)
      if (!found && upgrades.Rarity == rarity && price.Level == level) found = &price;
  return found;
}
LevelPrice LegacyGearConfig::GetUpgradePrice(GearRarities rarity, int level) const {
  // A level above the limit is an expected question and logs nothing. With a limit of 10, level 11
  // gives a price of 0 coins and 0 scrolls, whereas a missing level 7 also logs an error.
  if (level > GetMaxLevelNumber(rarity)) return {level};
  const LevelPrice* const price = FindPrice(*this, rarity, level);
  if (!price) LogError(Format("upgrade SCROLLS not found {0} : {1}", rarity, level));
  return price ? *price : LevelPrice{level};
}
// Replaces the whole entry, coins and scrolls together. A level above the limit is ignored without
// a message.
void LegacyGearConfig::SetUpgradePrice(GearRarities rarity, LevelPrice price) {
  if (price.Level > GetMaxLevelNumber(rarity)) return;
  LevelPrice* const present = FindPrice(*this, rarity, price.Level);
  if (!present) return LogError(Format("upgrade PRICE not found and not edited {0} : {1}", rarity, price.Level));
  *present = price;
}

// Only a list that is completely empty gets an entry for each rarity. If some rarities are
// present, the others aren't added. All entries get the same number of levels, whatever their
// rarity.
void LegacyGearConfig::AdjeslLevelUpgrades(int maxLevel) {
  if (RarityUpgradesList.empty())
    for (const auto& [name, rarity] : NamesOf(GearRarities())) RarityUpgradesList.emplace_back(rarity);
  for (RarityUpgrades& prices : RarityUpgradesList) prices.AdjustUpgradeMaxLevel(maxLevel);
}

// Settings must not be null. The limit of Common is used for prices and abilities alike;
// UpdateAllLevelAmount later gives each rarity its own. Abilities that already have entries for
// rarities keep them, and just their MaxLevel changes.
void LegacyGearConfig::SetGearSettings(const Ref<GearSettings>& settings) {
  const int levels = settings->MaxLevelForCommon();
  Settings = settings;
  Abilities.MaxLevel = levels;
  AdjeslLevelUpgrades(levels);
  if (Abilities.RarityUpgradesList.empty()) Abilities.InitRarityUpgrades(levels, settings->CustomGearRarities());
}

void GearTable::Describe(TypeBuilder<GearTable>& type) {
  type.Field("Settings", &GearTable::Settings_).Field("Gears", &GearTable::Gears_);
}

// The sort is stable, so pieces of one type keep their order among themselves. It moves the pieces
// within the vector: a pointer taken before may show another piece afterwards.
void GearTable::SortByType() {
  std::ranges::stable_sort(Gears_, {}, [](const LegacyGearConfig& gear) {
    using enum GearTypes;
    static constexpr GearTypes Order[] = {ArmAccesory, LegAccesory, Tool, Totem, CompanionPet, BackpackPet};
    // The position in Order is the sort key: 0 for ArmAccesory, 5 for BackpackPet. A type missing
    // from Order gets 6 and goes to the end.
    return std::ranges::find(Order, gear.GearType) - Order;
  });
}

const LegacyGearConfig* GearTable::GetGearById(int id) const {
  const auto found = std::ranges::find(Gears_, id, &LegacyGearConfig::ID);
  return found == Gears_.end() ? nullptr : &*found;
}

// Collects the matches first and then draws from them, so the draw can't hit a piece of the wrong
// type. Without a match it returns null before anything is drawn.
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

// The ID is kept because sorting moves the new piece away from the end; its settings are therefore
// applied before, while back() is still that piece. The search finds the right one, as the ID is
// higher than all others. Use the reference only until the table changes again.
LegacyGearConfig& GearTable::CreateNewGear(GearTypes type) {
  const int id = GetNextId();
  Gears_.push_back({.ID = id, .GearType = type});
  Gears_.back().SetGearSettings(Settings_->Rarities());
  SortByType();
  return *std::ranges::find(Gears_, id, &LegacyGearConfig::ID);
}

// Walks through the abilities of each piece and passes the finished prices of one rarity on to the
// next. With limits of 10, 20 and 30, Common is sized to 10, Rare to 20 with Common's levels
// handed in, and Epic to 30 with Rare's. This needs the abilities in the order Common, Rare, Epic,
// since a lower rarity that hasn't been handled yet hands in an empty list.
void GearTable::UpdateAllLevelAmount(int maxLevelForCommon, int maxLevelForRare, int maxLevelForEpic) {
  for (LegacyGearConfig& gear : Gears_) {
    std::map<GearRarities, std::vector<LevelPrice>> adjusted;
    for (GearAbilities::RarityUpgrades& ability : gear.Abilities.RarityUpgradesList) {
      const GearRarities rarity = ability.GearRarity;
      switch (rarity) {
        case GearRarities::Common: ability.MaxLevel = maxLevelForCommon; break;
        case GearRarities::Rare: ability.MaxLevel = maxLevelForRare; break;
        case GearRarities::Epic: ability.MaxLevel = maxLevelForEpic; break;
        // Continues with the next ability, so the prices of other rarities stay as they are.
        default: ability.MaxLevel = 0; continue;
      }
      // Common looks up its own entry, which is still empty at its first turn, so nothing is
      // inserted. It must be a copy, because the loop below writes to the same map.
      const auto lower = adjusted[rarity == GearRarities::Epic ? GearRarities::Rare : GearRarities::Common];
      for (LegacyGearConfig::RarityUpgrades& prices : gear.RarityUpgradesList) {
        if (prices.Rarity != rarity) continue;
        prices.AdjustUpgradeMaxLevel(lower, ability.MaxLevel);
        adjusted[rarity] = prices.Levels;
      }
    }
  }
}

// Changes abilities only; the prices are sized by UpdateAllLevelAmount.
void GearTable::UpdateValuesBasedOnCustomRarity() {
  for (LegacyGearConfig& gear : Gears_) gear.Abilities.UpdateRarityUpgrades(*Settings_->Rarities());
}

}  // namespace Vantor::GearSystem
