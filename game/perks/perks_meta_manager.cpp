/*
 * Keeps the perks found in the inventory and builds a run's deck from three sources: the chosen
 * runner's levels, the pet and the player's own perks. UpdateAvailablePerks must have run before
 * CreateRuntimeDeck, or the player's perks are missing from the deck; those of runner and pet are
 * looked up anew for each deck. A developer's selection lives in the Selected flags of the owned
 * perks until SaveDebugPerksSelectionToDisk writes it to the preferences.
 */
#include "game/perks/perks_meta_manager.h"

#include <algorithm>
#include <ranges>

#include "engine/log/log.h"
#include "engine/storage/preferences.h"
#include "engine/text/names_in.h"
#include "engine/text/text.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/characters/characters_system.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/game_events.h"
#include "game/perks/perk_prerequisites.h"
#include "game/runner/spawning/i_chosen_runner.h"

namespace Vantor::Perks {

const std::string& PerksMetaManager::Name() const {
  static const std::string name = "PerksMetaManager";
  return name;
}

Task<> PerksMetaManager::UpdateAvailablePerks() {
  InventorySystem* const inventory = DovuPerkHelper::Inventory();
  if (!inventory) co_return;
  // The lists are cleared after this wait, so callers see the old perks until the refresh has
  // ended.
  if (inventory->Items().empty()) co_await inventory->Refresh();

  PerkCatalog_.clear();
  for (const ItemPtr& item : inventory->Catalog())
    if (DovuPerkHelper::IsPerk(*item)) PerkCatalog_.push_back(item);

  InventoryPerks_.clear();
  for (const ItemPtr& item : inventory->Items()) {
    if (DovuPerkHelper::IsPerk(*item))
      InventoryPerks_.emplace_back(PerkSourceData{PerkSourceType::InventoryItemInstance, item, nullptr});
  }
  GameEventSystem::Report(MetaGameEvents::PerksUpdated, 0, static_cast<float>(InventoryPerks_.size()));
}

// Compares instance ids pairwise, so the same perks in another order count as changed, too.
// Without an inventory there is nothing to compare, and the answer is true.
bool PerksMetaManager::KnowsOwnedPerks() const {
  const InventorySystem* const inventory = DovuPerkHelper::Inventory();
  if (!inventory) return true;
  // Not const, because a filter view can't be iterated as const.
  auto owned =
      inventory->Items() | std::views::filter([](const ItemPtr& item) { return DovuPerkHelper::IsPerk(*item); });
  return std::ranges::equal(
      owned, InventoryPerks_, {}, [](const ItemPtr& item) { return item->InstanceId(); },
      [](const PerkWrapper& perk) { return perk.Source.InventoryItem->InstanceId(); });
}

// Empty if no runner is chosen or the runner has no instance. An unknown perk is logged and
// skipped, so that the others still count.
std::vector<PerkWrapper> PerksMetaManager::GetCharacterPerks() {
  std::vector<PerkWrapper> perks;
  const auto* const chosen = ServiceLocator::Find<IChosenRunner>();
  if (!chosen) return perks;
  const auto runner = Characters::CharactersSystem::Instance().TryGetCharacterInstance(chosen->Id());
  if (!runner) return perks;
  for (const Characters::CharacterLevel& level : runner->LevelsSoFar()) {
    for (const Characters::CharacterPerkReference& perk : level.Perks) {
      if (ItemPtr item = perk.Value()) {
        perks.emplace_back(PerkSourceData{PerkSourceType::Character, std::move(item), runner->Item()});
      } else {
        LogError("A level of " + runner->ID() + " has an unknown perk: " + perk.ID());
      }
    }
  }
  return perks;
}

std::vector<PerkWrapper> PerksMetaManager::GetPetPerks(const ItemPtr& pet) {
  std::vector<PerkWrapper> perks;
  for (const std::string& id : NamesIn(pet ? pet->StringProperty("Perks").value_or("") : "")) {
    if (ItemPtr item = DovuPerkHelper::LookupPerkOfPower(id)) {
      perks.emplace_back(PerkSourceData{PerkSourceType::Pet, std::move(item), pet});
    } else {
      LogError("The pet " + pet->Name() + " has an unknown perk: " + id);
    }
  }
  return perks;
}

PerksDeck PerksMetaManager::CreateRuntimeDeck(const ItemPtr& pet) const {
  PerksDeck deck;
  // Disabled or deselected perks drop out silently, a missing power is logged, and prerequisites
  // are checked last. Duplicates are kept: a perk from both the runner and the player becomes two
  // cards.
  const auto add = [&](const std::vector<PerkWrapper>& perks) {
    for (const PerkWrapper& perk : perks) {
      if (perk.Disabled || !perk.Selected) continue;
      const IInventoryItem& item = *perk.Source.InventoryItem;
      if (perk.PerkID == 0) {
        LogError("Missing power for perk '" + item.Name() + "'");
      } else if (PerkPrerequisites::AllChecksPass(item.StringProperty("prerequisites").value_or(""))) {
        deck.Add(perk);
      }
    }
  };
  add(GetCharacterPerks());
  add(GetPetPerks(pet));
  add(InventoryPerks_);
  return deck;
}

void PerksMetaManager::SaveDebugPerksSelectionToDisk() const {
  // Without owned perks nothing is written, so a call before the first update can't wipe the saved
  // selection.
  if (InventoryPerks_.empty()) return;
  std::vector<std::string> deselected;
  for (const PerkWrapper& perk : InventoryPerks_) {
    if (!perk.Selected) deselected.push_back(perk.Source.InventoryItem->InstanceId());
  }
  // Instance ids a and c become "a,c". With nothing deselected an empty text replaces the former
  // one.
  preferences->SetText(DeselectedPerksKey, Join(deselected, ","));
}

std::vector<std::string> PerksMetaManager::LoadDebugPerksSelectionFromDisk() {
  return Split(preferences->GetText(DeselectedPerksKey), ",");
}

}  // namespace Vantor::Perks
