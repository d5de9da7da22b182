/*
 * Reads a pet from its inventory item and the data of its kind, and turns the names stored there
 * into powers. Item properties are read anew on each call, while the core power is resolved once,
 * in the constructor. A trait name leads to a row of the powers table through
 * GetPowersTableEntryNameFromTrait, and TraitPowers feeds both the score multiplier and
 * ApplyTraits. PetMergeUtilities picks a perk from the list of one pet and returns the list of the
 * other with that perk added.
 */
#include "game/pets/pet.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/names_in.h"
#include "engine/text/numbers.h"
#include "engine/text/text_hash.h"
#include "game/characters/characters_system.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/gear/inventory_utils.h"
#include "game/pets/pet_name_generator.h"
#include "game/powers/active_powers.h"
#include "game/powers/powers_table.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::Pets {

using Characters::CharactersSystem;
using Characters::CharacterTraitDataRaw;

// ---- core power ----

Pet::CorePetPower::CorePetPower(std::string traitID) : TraitID_(std::move(traitID)) {
  // The test ignores case and looks anywhere in the id: "Trait_ObstacleShield" passes, while
  // "Power_Shield" is replaced by the default.
  if (!Contains(ToLower(TraitID_), "trait")) TraitID_ = DefaultPowerForPetWithMissingCorePower;
  // If the trait is unknown, the id stays and both keys keep their "missing" defaults.
  if (const CharacterTraitDataRaw* trait = CharactersSystem::Instance().FindTrait(TraitID_)) {
    TraitNameKey_ = trait->title;
    TraitDescKey_ = trait->description;
  }
}

static const PowersTableEntry* FindPower(const std::string& traitName) {
  return PowersTable::Find(Pet::GetPowersTableEntryNameFromTrait(traitName));
}

const PowersTableEntry* Pet::CorePetPower::GetPower() const { return FindPower(TraitID_); }

std::string Pet::GetPowersTableEntryNameFromTrait(const std::string& traitName) {
  if (const CharacterTraitDataRaw* trait = CharactersSystem::Instance().FindTrait(traitName)) return trait->power;
  // Used when there is no trait data: "Speed" becomes "Power_Speed", and "Power_Speed" stays as it
  // is.
  return traitName.starts_with("Power_") ? traitName : "Power_" + traitName;
}

// ---- Pet ----

Pet::Pet(ItemPtr item, const PetData& data)
    : Data_(&data),
      Item_(std::move(item)),
      CorePower_(Item_->StringProperty("Power").value_or(std::string(DefaultPowerForPetWithMissingCorePower))) {}

bool Pet::HasName() const { return PetNameGenerator::IsName(Item_->StringProperty(DisplayNameInventoryKey)); }
std::string Pet::DisplayName() const {
  if (HasName()) return *Item_->StringProperty(DisplayNameInventoryKey);
  return UI::LocalizedTextHelper::LocalizeDefault(Data_->Name);
}
std::string Pet::DescriptionOfHelp(float multiplier) const {
  // A duration of 10 seconds with a multiplier of 1.5 puts 15 into the text.
  return Format(UI::LocalizedTextHelper::LocalizeDefault(CorePower_.TraitDescKey()),
                Data_->ActiveDuration * multiplier);
}
GearSystem::GearRarities Pet::Rarity() const {
  return GearSystem::InventoryUtils::FindRarityFromItemSets(Item_->ItemSets())
      .value_or(GearSystem::GearRarities::Common);
}
// A missing property counts as not equipped.
bool Pet::IsEquipped() const { return Item_->NumericProperty(EquippedInventoryKey).value_or(0) > 0; }

int Pet::Number(std::string_view key) const {
  // A missing property becomes an empty text, which is no number, so it ends in the same error as
  // a text such as "two".
  const std::string text = Item_->StringProperty(key).value_or("");
  if (const auto number = ParseNumber<int>(Trim(text))) return *number;
  throw FormatError(Item_->Name() + " has no number as " + std::string(key) + ": " + text);
}
int Pet::PerkSlots() const { return Number("PerkSlots"); }
int Pet::TraitSlots() const { return Number("TraitSlots"); }

int Pet::MergeCost() const {
  const std::string text = Item_->StringProperty("consume_cost").value_or("");
  const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
  const auto first = std::ranges::find_if(text, isDigit);
  // Only the first run of digits counts: "coins:250" gives 250. Without digits the text is empty
  // and the error below follows.
  const auto cost = ParseNumber<int>(std::string(first, std::find_if_not(first, text.end(), isDigit)));
  if (!cost) throw FormatError(Item_->Name() + " has no merge cost: " + text);
  return *cost;
}

bool Pet::PetIsInitialized(const IInventoryItem& item) {
  // Only presence matters, not the value, so an equipped flag of 0 passes as well as 1.
  return item.StringProperty(PerksInventoryKey) && item.StringProperty(TraitsInventoryKey) &&
         item.StringProperty(DisplayNameInventoryKey) && item.NumericProperty(EquippedInventoryKey);
}

// Splitting and joining drops the gaps: ",A,,B" becomes "A,B".
std::string Pet::RemoveEmptyEntries(std::string_view names) { return Join(NamesIn(names), ","); }

static std::vector<std::string> PowersIn(const std::optional<std::string>& list, bool localize) {
  std::vector<std::string> names = NamesIn(list.value_or(""));
  if (!localize) return names;
  for (std::string& name : names) {
    const CharacterTraitDataRaw* const trait = CharactersSystem::Instance().FindTrait(name);
    // The title of the trait comes first. Without trait data the six characters of "Power_" are
    // cut off, so "Power_Magnet" is looked up as "Magnet".
    name = UI::LocalizedTextHelper::LocalizeDefault(trait                        ? trait->title
                                                    : name.starts_with("Power_") ? name.substr(6)
                                                                                 : name);
  }
  return names;
}

std::vector<std::string> Pet::GetPerkNames(bool localize) const {
  const auto perks = Item_->StringProperty(PerksInventoryKey);
  // Missing perks are logged as an error, missing traits only as a message. Both give an empty
  // list, so callers need no check of their own.
  if (!perks) {
    LogError(Format("{0} (ID: {1}) was initialized incorrectly and has no perks", Item_->Name(), Item_->InstanceId()));
  }
  return PowersIn(perks, localize);
}

std::vector<std::string> Pet::GetTraitNames(bool localize) const {
  const auto traits = Item_->StringProperty(TraitsInventoryKey);
  if (!traits) Log(Format("{0} (ID: {1}) has no traits", Item_->Name(), Item_->InstanceId()));
  return PowersIn(traits, localize);
}

std::vector<const PowersTableEntry*> Pet::TraitPowers() const {
  std::vector<const PowersTableEntry*> powers;
  for (const std::string& trait : GetTraitNames(false)) {
    if (const PowersTableEntry* power = FindPower(trait)) {
      powers.push_back(power);
    } else {
      // The trait is left out, so the result can be shorter than GetTraitNames but holds no null.
      LogError(Format("Missing power for trait: '{0}' (pet:'{1}')", trait, Item_->Name()));
    }
  }
  return powers;
}

int Pet::GetPetScoreMultiplier() const {
  float sum = 0;
  for (const PowersTableEntry* const power : TraitPowers()) sum += Characters::ScoreMultiplierOf(*power);
  // Rounds down once, after the sum: two traits of 0.5 give 1, whereas rounding each would give 0.
  return FloorToInt(sum);
}

std::string Pet::ToString() const {
  std::string text = Item_->Name();
  for (const std::string_view list : {PerksInventoryKey, TraitsInventoryKey}) {
    const std::string names = RemoveEmptyEntries(Item_->StringProperty(list).value_or(""));
    if (!names.empty()) text += Format("\n{0}: {1}", list, names);
  }
  return text;
}

void Pet::ApplyTraits(IPowerUser& runner) const {
  for (const PowersTableEntry* const row : TraitPowers()) {
    const std::shared_ptr<Power> power = Power::CreateFrom(*row);
    // Called before ActivatePower, so that what it adds to the power is there when the power
    // starts.
    Perks::DovuPerkHelper::AddDovuSourceForPerkOrTrait(*power, row->Name);
    runner.ActivePowers()->ActivatePower(power);  // once, however often gifts count
  }
}

// ---- learning ----

bool PetMergeUtilities::PetHasEmptyPerkSlots(const Pet& pet) {
  // Compared as signed numbers, so a negative slot count means no free slot rather than a huge
  // number of them.
  return static_cast<int>(pet.GetPerkNames(false).size()) < pet.PerkSlots();
}

std::string PetMergeUtilities::TryGetPerkToDonate(const Pet& donor, const Pet& recipient) {
  if (!PetHasEmptyPerkSlots(recipient)) return "";
  const std::vector<std::string> known = recipient.GetPerkNames(false);
  std::vector<std::string> candidates;
  for (const std::string& perk : donor.GetPerkNames(false)) {
    // A perk that the donor lists twice is entered once, so it gets no better chance than the
    // others.
    const bool counted = std::ranges::find(candidates, perk) != candidates.end();
    if (!counted && std::ranges::find(known, perk) == known.end()) candidates.push_back(perk);
  }
  if (candidates.empty()) return "";
  // The choice is a hash of the pair, so that the player finds the same perk when he looks again.
  const std::string pair = donor.Item()->InstanceId() + recipient.Item()->InstanceId();
  // The unsigned cast keeps the index from being negative: a hash of 7 with 3 candidates gives
  // index 1. The modulo needs the check for an empty list above.
  return candidates[static_cast<std::uint32_t>(TextHash(pair)) % candidates.size()];
}

std::optional<std::string> PetMergeUtilities::TryDonatePerkToEmptySlot(const std::string& perkName,
                                                                       const Pet& recipient) {
  if (!PetHasEmptyPerkSlots(recipient)) return std::nullopt;
  // The comma is added even to an empty list, and RemoveEmptyEntries turns ",Magnet" into
  // "Magnet". The item itself is not changed here, so the caller has to store the result.
  return Pet::RemoveEmptyEntries(recipient.Item()->StringProperty(Pet::PerksInventoryKey).value_or("") + "," +
                                 perkName);
}

}  // namespace Vantor::Pets
