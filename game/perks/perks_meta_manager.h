#pragma once
#include <vector>

#include "engine/objects/object.h"
#include "engine/routines/task.h"
#include "framework/objects/singleton.h"
#include "game/perks/perks_deck.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Perks {

// The player's perks, and the decks that runs are played with.
class PerksMetaManager final : public Object, public Singleton<PerksMetaManager> {
 public:
  const std::string& Name() const override;
  Task<> UpdateAvailablePerks();  // from the backend
  // All that the runner's levels, the pet and the player himself bring. The pet may be null.
  PerksDeck CreateRuntimeDeck(const ItemPtr& pet) const;

  static std::vector<PerkWrapper> GetCharacterPerks();  // of the chosen runner
  static std::vector<PerkWrapper> GetPetPerks(const ItemPtr& pet);
  std::vector<PerkWrapper>& InventoryPerks() { return InventoryPerks_; }  // of the player

  void SaveDebugPerksSelectionToDisk() const;  // which of them developers leave out

 private:
  static constexpr std::string_view DeselectedPerksKey = "VNT_DESELECTED_PERKS";
  std::vector<PerkWrapper> InventoryPerks_;
};

}  // namespace Vantor::Perks
