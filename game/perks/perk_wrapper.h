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

// Where a perk comes from.
struct PerkSourceData {
  PerkSourceType SourceType = PerkSourceType::Default;
  std::shared_ptr<const IInventoryItem> InventoryItem;  // the perk
  std::shared_ptr<const IInventoryItem> Owner;  // the runner or pet that brings it; null for a perk of the player

  std::string PerkDovuItemId() const { return InventoryItem ? InventoryItem->Id() : ""; }
  std::vector<std::string> ItemSets() const {
    return InventoryItem ? InventoryItem->ItemSets() : std::vector<std::string>();
  }
};

// Kept with a power that a perk or trait gave.
struct PowerSourceInfo {
  std::shared_ptr<const IInventoryItem> Item;
};

// What becomes of a card that was dealt, whether it was chosen or not.
enum class DiscardActionType {
  Discard,  // until the discarded cards are recycled
  Reshuffle,  // back into the deck
  Exile  // gone for this run
};
EnumNames<DiscardActionType> NamesOf(DiscardActionType);

// A perk as the backend describes it.
struct PerkWrapper {
  PerkWrapper() = default;
  explicit PerkWrapper(PerkSourceData source);

  PerkSourceData Source;
  int PerkID = 0;  // of its power; 0 when there is no such power
  int PerkChoiceIndexMin = 0;  // dealt once as many choices of this run are over
  DiscardActionType DiscardAction = DiscardActionType::Discard;
  bool Disabled = false;  // in no deck
  bool Selected = true;  // developers may leave it out
};

}  // namespace Vantor::Perks
