#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "game/names.h"
#include "services/backend/inventory_item.h"

namespace Vantor::Perks {

enum class PerkSourceType { Default, InventoryItemInstance, Character, Pet };
EnumNames<PerkSourceType> NamesOf(PerkSourceType);

// The source of a perk.
struct PerkSourceData {
  PerkSourceType SourceType = PerkSourceType::Default;
  std::shared_ptr<const IInventoryItem> InventoryItem;  // the perk itself
  std::shared_ptr<const IInventoryItem> Owner;  // the runner or pet that brings the perk; null if the player owns it

  std::string PerkDovuItemId() const { return InventoryItem ? InventoryItem->Id() : ""; }
  std::vector<std::string> ItemSets() const {
    return InventoryItem ? InventoryItem->ItemSets() : std::vector<std::string>();
  }
};

// The pile that a dealt card goes to afterwards, whether it was chosen or not.
enum class DiscardActionType {
  Discard,  // stays on the discard pile until cards are recycled
  Reshuffle,  // returns to the deck
  Exile  // is removed for the rest of the run
};
EnumNames<DiscardActionType> NamesOf(DiscardActionType);

// A perk as the backend's item describes it.
struct PerkWrapper {
  PerkWrapper() = default;
  explicit PerkWrapper(PerkSourceData source);

  PerkSourceData Source;
  int PerkID = 0;  // id of its power; 0 if that does not exist
  int PerkChoiceIndexMin = 0;  // number of choices in this run that must be over before the card is dealt
  DiscardActionType DiscardAction = DiscardActionType::Discard;
  bool Disabled = false;  // true: never gets into a deck
  bool Selected = true;  // false: deselected by a developer
  bool CardIndependentFromDeck = false;  // true: the deck only shows the card and never deals it
};

}  // namespace Vantor::Perks
