/*
 * Collects the perks that the chosen runner has gained through its levels so far, each marked with
 * the character as its source. Without a chosen runner, or without an instance for its id, the
 * list is empty.
 */
#include "engine/log/log.h"
#include "framework/objects/service_locator.h"
#include "game/characters/characters_system.h"
#include "game/perks/perks_meta_manager.h"
#include "game/runner/chosen_runner.h"

namespace Vantor::Perks {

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
        // An unknown perk is logged and left out, so the others still count.
        LogError("A level of " + runner->ID() + " brings a perk that nobody knows: " + perk.ID());
      }
    }
  }
  return perks;
}

}  // namespace Vantor::Perks
