/*
 * Builds a perk from the string properties of its backend item and gives the names of two enums.
 * The constructor resolves the power's name to an id and reads the card's rules; missing
 * properties fall back to defaults.
 */
#include "game/perks/perk_wrapper.h"

#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "game/powers/powers_table.h"

namespace Vantor::Perks {

EnumNames<PerkSourceType> NamesOf(PerkSourceType) {
  using enum PerkSourceType;
  static constexpr std::pair<std::string_view, PerkSourceType> names[] = {
      {"Default", Default}, {"InventoryItemInstance", InventoryItemInstance}, {"Character", Character}, {"Pet", Pet}};
  return names;
}

EnumNames<DiscardActionType> NamesOf(DiscardActionType) {
  using enum DiscardActionType;
  static constexpr std::pair<std::string_view, DiscardActionType> names[] = {
      {"Discard", Discard}, {"Reshuffle", Reshuffle}, {"Exile", Exile}};
  return names;
}

// Takes a name in any case or the number of the value: "exile" and "2" both give Exile. Other text
// gives Discard.
static DiscardActionType ParseDiscardAction(std::string_view text) {
  for (const auto& [name, action] : NamesOf(DiscardActionType())) {
    if (EqualsIgnoringCase(name, text) || ParseNumber<int>(text) == static_cast<int>(action)) return action;
  }
  return DiscardActionType::Discard;
}

// The item must not be null. Source is moved in first, so property reads the member and not the
// emptied parameter.
PerkWrapper::PerkWrapper(PerkSourceData source) : Source(std::move(source)) {
  const auto property = [this](std::string_view key) {
    return std::string(Trim(Source.InventoryItem->StringProperty(key).value_or("")));
  };
  const PowersTable* const table = PowersTable::Current();
  const PowersTableEntry* const power = table ? table->GetEntryByUniqueName(property("power")) : nullptr;
  if (power) PerkID = power->ID;
  PerkChoiceIndexMin = ParseNumber<int>(property("min_perk_choice_index")).value_or(0);
  DiscardAction = ParseDiscardAction(property("discard_action"));
  Disabled = EqualsIgnoringCase(property("disabled"), "true");
}

}  // namespace Vantor::Perks
