#pragma once
#include <vector>

#include "engine/objects/object.h"
#include "engine/routines/task.h"
#include "framework/objects/singleton.h"
#include "game/perks/perks_deck.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Perks {

// Holds the player's perks and creates the decks for runs.
class PerksMetaManager final : public Object, public Singleton<PerksMetaManager> {
 public:
  const std::string& Name() const override;
  // Takes over the player's perks from the inventory, and selects all. Ends at once if the inventory is loaded.
  Task<> UpdateAvailablePerks();
  bool KnowsOwnedPerks() const;  // false if the player owns others by now
  // Perks of the chosen runner's levels, of the pet and of the player. The pet may be null.
  PerksDeck CreateRuntimeDeck(const ItemPtr& pet) const;

  static std::vector<PerkWrapper> GetCharacterPerks();  // perks of the chosen runner
  static std::vector<PerkWrapper> GetPetPerks(const ItemPtr& pet);
  const std::vector<ItemPtr>& PerkCatalog() const { return PerkCatalog_; }  // all perks that players may get
  std::vector<PerkWrapper>& InventoryPerks() { return InventoryPerks_; }  // perks that the player owns

  void SaveDebugPerksSelectionToDisk() const;  // saves which perks a developer deselected
  // Instance ids of the perks that were saved last. Nothing deselects them again by itself: UpdateAvailablePerks
  // selects all perks.
  static std::vector<std::string> LoadDebugPerksSelectionFromDisk();

 private:
  static constexpr std::string_view DeselectedPerksKey = "VNT_DESELECTED_PERKS";
  std::vector<ItemPtr> PerkCatalog_;
  std::vector<PerkWrapper> InventoryPerks_;
};

}  // namespace Vantor::Perks
