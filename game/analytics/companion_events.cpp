/*
 * Turns the fields of the runner and pet events into named texts for the analytics services.
 * AddParam converts each name to snake case and formats the value, so "CharacterId" is sent as
 * "character_id". Renaming a parameter or moving a line here therefore changes the sent data.
 */
#include "game/analytics/companion_events.h"

// Parameters are sent in the order of these lists.
namespace Vantor::Analytics {

void CharacterSelectEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "CharacterId", CharacterId);
  AddParam(parameters, "CharacterName", CharacterName);
  AddParam(parameters, "PreviousCharacterId", PreviousCharacterId);
  AddParam(parameters, "Source", Source);
  AddParam(parameters, "PlayerLevel", PlayerLevel);
  AddParam(parameters, "CharacterLevel", CharacterLevel);
}

void CharacterEarnEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "Source", Source);
  AddParam(parameters, "Name", Name);
}

void InventoryProgressionEvent::FillEventSpecificParams(Parameters& parameters) const {
  // The action, the upgrade type and the currency are fixed texts, since this event stands for one
  // kind of upgrade only. Another kind, or another price than coins, would need fields for them.
  AddParam(parameters, "ItemAction", "upgrade");
  AddParam(parameters, "ItemId", ItemId);
  AddParam(parameters, "UpgradeType", "runner");
  AddParam(parameters, "LevelBefore", LevelBefore);
  AddParam(parameters, "LevelAfter", LevelAfter);
  AddParam(parameters, "UpgradeCost", UpgradeCost);
  AddParam(parameters, "UpgradeCurrency", "coins");
  AddParam(parameters, "PlayerLevel", PlayerLevel);
}

void PetEarnEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "PetId", PetId);
  AddParam(parameters, "Source", Source);
  AddParam(parameters, "Rarity", Rarity);
  AddParam(parameters, "Perk", Perk);
  AddParam(parameters, "Trait", Trait);
}

void PetMergeEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "Pet", Pet);
  AddParam(parameters, "Rarity", Rarity);
  AddParam(parameters, "Perk", Perk);
  AddParam(parameters, "Trait", Trait);
}

}  // namespace Vantor::Analytics
