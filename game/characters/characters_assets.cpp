/*
 * Keeps the authored data of the runners together with the traits and perks that are added to them
 * per level at run time. CharactersAssets finds a runner by ID; the runner then collects items
 * through AddTraitForLevel and AddPerkForLevel and returns them by level until ClearPowers drops
 * them. Trait items are checked and unpacked by CharacterTraitData, which throws on data that it
 * cannot accept.
 */
#include "game/characters/characters_assets.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Vantor::Characters {

// The unnamed parameter only selects the overload for this enum; its value is ignored. A new
// archetype needs a row here to have a name.
EnumNames<Archetype> NamesOf(Archetype) {
  using enum Archetype;
  static constexpr std::pair<std::string_view, Archetype> names[] = {{"All_Arounder", All_Arounder},
                                                                     {"Strong", Strong},
                                                                     {"Thief", Thief},
                                                                     {"Adventurer", Adventurer},
                                                                     {"Survivor", Survivor}};
  return names;
}

// The item must not be null. The body reads Data because trait has already been moved from. A
// wrong category throws before any field is filled.
CharacterTraitData::CharacterTraitData(ItemPtr trait) : Data(std::move(trait)) {
  if (!EqualsIgnoringCase(Data->Category(), "trait")) {
    throw InvalidOperation("Tried to create a character trait with invalid item definition : " + Data->Id());
  }
  TitleKey = Data->StringProperty("title").value_or("");
  DescriptionKey = Data->Description();
  IconLocation = Data->StringProperty("icon").value_or("");
  // A missing property counts as "false". Case does not matter, so "TRUE" disables the trait, but
  // "yes" or an empty text ends in the FormatError below.
  const std::string disabled = Data->StringProperty("disabled").value_or("false");
  Disabled = EqualsIgnoringCase(disabled, "true");
  if (!Disabled && !EqualsIgnoringCase(disabled, "false"))
    throw FormatError(Format("\"disabled\" of {0} is neither true nor false: {1}", Data->Id(), disabled));
}

// The two lists run in parallel: the trait at one index belongs to the power ID at the same index.
// The trait goes first, so if adding it throws, no ID is left without a trait.
void CharacterLevelTraits::AddPower(int powerID, ItemPtr trait) {
  TraitItems.emplace_back(std::move(trait));
  PowerIds.push_back(powerID);
}

// ---- RunnerAssets ----

void RunnerAssets::Describe(TypeBuilder<RunnerAssets>& type) {
  type.Field("ID", &RunnerAssets::ID)
      .Field("Name", &RunnerAssets::Name)
      .Field("IsEnabled", &RunnerAssets::IsEnabled)
      .Field("IsUnlockedInitValue", &RunnerAssets::IsUnlockedInitValue)
      .Field("CharacterDescription", &RunnerAssets::CharacterDescription)
      .Field("Archetype", &RunnerAssets::RunnerArchetype)
      .Field("PawnTemplate", &RunnerAssets::PawnTemplate)
      .Field("RunnerSettings", &RunnerAssets::RunnerSettings)
      .Field("BodyTemplate", &RunnerAssets::BodyTemplate)
      .Field("ShardIcon", &RunnerAssets::ShardIcon)
      .Field("SmallIcon", &RunnerAssets::SmallIcon)
      .Field("SmallIconSepia", &RunnerAssets::SmallIconSepia)
      .Field("BigIcon", &RunnerAssets::BigIcon)
      .Field("MilestoneAbilities", &RunnerAssets::MilestoneAbilities)
      .Field("ActiveAbility", &RunnerAssets::ActiveAbility);
}

// An ID "r1" without a name gives "r1 - New Runner".
std::string RunnerAssets::GetDisplayName() const { return ID + " - " + (Name.empty() ? "New Runner" : Name); }

// The first trait of a level creates the level's entry and later ones are appended. Adding the
// same trait twice keeps it twice, so call ClearPowers before filling the runner again.
void RunnerAssets::AddTraitForLevel(ItemPtr trait, int powerID, int level) {
  CharacterTraits_[level].AddPower(powerID, std::move(trait));
}
void RunnerAssets::AddPerkForLevel(ItemPtr card, int level) { CharacterPerks_[level].push_back(std::move(card)); }

// A level without an entry is logged and gives null, so callers have to check. The lookup does not
// create an entry, unlike the one in AddTraitForLevel.
const CharacterLevelTraits* RunnerAssets::GetPowersForLevel(int level) const {
  const auto found = CharacterTraits_.find(level);
  if (found != CharacterTraits_.end()) return &found->second;
  LogWarning(Format("[CharactersTable] character: '{0}' doesnt have a trait for lvl : {1}", Name, level));
  return nullptr;
}
const std::vector<ItemPtr>* RunnerAssets::GetPerksForLevel(int level) const {
  const auto found = CharacterPerks_.find(level);
  if (found != CharacterPerks_.end()) return &found->second;
  LogWarning(Format("[[CharactersTable] character: '{0}' doesnt have a perk for lvl : {1}", Name, level));
  return nullptr;
}

// Pointers obtained earlier from GetPowersForLevel and GetPerksForLevel are invalid after this.
void RunnerAssets::ClearPowers() {
  CharacterTraits_.clear();
  CharacterPerks_.clear();
}

// ---- CharactersAssets ----

void CharactersAssets::Describe(TypeBuilder<CharactersAssets>& type) {
  type.Field("Runners", &CharactersAssets::Runners_);
}

// GetById falls back on Runners_.front(), which is undefined for an empty list; hence this check
// of the content.
void CharactersAssets::CheckContent(const Reader& reader) const {
  if (Runners_.empty()) reader.Complain("needs a runner: the first one stands in for those that are missing");
}

// Ignores case and returns the first match, so a second runner with the same ID is not reached.
// Unlike GetById, it reports nothing when the ID is unknown.
const RunnerAssets* CharactersAssets::Find(std::string_view id) const {
  for (const RunnerAssets& runner : Runners_) {
    if (EqualsIgnoringCase(runner.ID, id)) return &runner;
  }
  return nullptr;
}

// Always refers to a runner in the list, but for an unknown ID it is the first one, with an error
// in the log. Use Find where a missing runner must be noticed.
const RunnerAssets& CharactersAssets::GetById(std::string_view id) const {
  if (const RunnerAssets* found = Find(id)) return *found;
  LogError("No RunnerAssets found with ID '" + std::string(id) + "'", this);
  return Runners_.front();
}

}  // namespace Vantor::Characters
