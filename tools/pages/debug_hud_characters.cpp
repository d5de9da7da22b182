/*
 * Fills the debug page that gives, levels, unlocks and takes away runners. A runner is an item of
 * the inventory: its level is written as a number property of that item, and taking it consumes
 * the item. What is owned is read from CharactersSystem instead. ShowCharacters walks the catalog,
 * and whether a runner is owned decides which rows it gets.
 */
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/character_instance.h"
#include "game/characters/character_selection_flow.h"
#include "game/characters/characters_system.h"
#include "services/backend/inventory_system.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

using Characters::CharactersSystem;

static InventorySystem& Runners() { return Services().Resolve<InventorySystem>(); }

static Task<> SetLevels(Entries<ItemProperties> levels) { co_await Runners().Update(std::move(levels)); }

// The level is stored as a double, under the item's instance id. This passes a batch of one to
// SetLevels.
static Task<> SetLevel(std::string instance, int level) {
  return SetLevels({{std::move(instance), {.Numbers = {{"level", static_cast<double>(level)}}}}});
}

static Task<> RestartAll() {
  // Awaited first, so that the loop can include the runners given here. All levels then go out in
  // one update.
  co_await CharactersSystem::Instance().GiveStartingCharacters();
  Entries<ItemProperties> levels;
  for (const auto& [id, runner] : CharactersSystem::Instance().OwnedRunners()) {
    levels.push_back({runner.Item()->InstanceId(), {.Numbers = {{"level", 1.}}}});
  }
  co_await SetLevels(std::move(levels));
}

static void ShowCharacters(DebugRows& rows) {
  const auto& system = CharactersSystem::Instance();
  rows.Switch("The tab opens the chosen runner first",
              Characters::CharacterSelectionFlow::Instance().UsingAlternativeFlow);
  rows.Button("All runners back to level 1", &RestartAll);
  for (const auto& [id, config] : system.CharactersCatalog()) {
    rows.Section(id);
    const auto* const runner = system.OwnedRunners().Find(id);
    // Without an owned item there is nothing to level or take, so only the giving button is shown.
    if (!runner) {
      rows.Button("Give " + id, [id] { return VNTPlayerData::GiveUserACharacterById({id}); });
      continue;
    }
    const std::string instance = runner->Item()->InstanceId();
    const int highest = runner->MaxLevel();
    rows.Value(
        "Level of " + id, {1, static_cast<float>(highest), 1},
        [id] {
          // Looked up afresh on each call, because the runner may be gone since the row was made.
          // A missing one reads as level 1, the low end of the range.
          const auto* const now = CharactersSystem::Instance().OwnedRunners().Find(id);
          return now ? static_cast<float>(now->Level()) : 1;
        },
        [instance](float level) { SetLevel(instance, static_cast<int>(level)); });
    rows.Button("Unlock " + id, [id] { return VNTPlayerData::UnlockCharacterById(id); });
    // The default runner and the chosen one cannot be taken away.
    const VNTPlayerData* const player = VNTPlayerData::Instance();
    if (id == CharactersSystem::DefaultCharacterID || (player && player->CurrentRunnerId() == id)) continue;
    rows.Button("Take " + id, [instance] { return Runners().Consume({}, {{instance, 1}}); });
  }
}

const DebugPage DebugHudCharacters{"Character HUD", &ShowCharacters, &IsSignedIn};

}  // namespace Vantor::Tools
