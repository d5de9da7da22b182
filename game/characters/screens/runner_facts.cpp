/*
 * Derives display facts about runners from their configuration, the player's data and the game's
 * services. RunnerFacts sums up the traits of all levels reached so far, GainsOf lists what a
 * single level adds, and FindWayTo looks for a source of a runner. Nothing is cached, so each call
 * reads the current state.
 */
#include "game/characters/screens/runner_facts.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/powers/powers_table.h"
#include "game/runner/powers/health_effects.h"
#include "game/runner/score/runner_score_keeper.h"
#include "game/ui/widgets/words_for_tap.h"
#include "services/backend/store_system.h"

namespace Vantor::Characters {

// A power may have several effects; those of other types fail the cast and add nothing.
static int HeartsOf(const PowersTableEntry& power) {
  int hearts = 0;
  for (const auto& effect : power.AdvancedPowerEffects) {
    if (const auto* const gives = dynamic_cast<const Powers::AddHeartsEffect*>(effect.get())) hearts += gives->Hearts();
  }
  return hearts;
}

// The part of the score multiplier that does not depend on the runner.
static float CommonMultiplier(const VNTPlayerData& player) {
  // A cast to a reference throws std::bad_cast if the registered keeper is of another type.
  const auto& keeper = dynamic_cast<const RunnerScoreKeeper&>(Services().Resolve<ScoreKeeper>());
  const auto pet = player.Backpack().GetEquippedPet();
  return keeper.GlobalScoreMultiplier() +
         Services().Resolve<AccountLevel::AccountLevelService>().LevelBasedScoreMultiplier() +
         player.Bonuses().TalentScoreMultiplier + static_cast<float>(pet ? pet->GetPetScoreMultiplier() : 0);
}

// Traits add up from level 1 on. Level 12 of a runner with 10 configured levels counts levels 1 to
// 10, and level 0 counts no trait.
RunnerFacts::RunnerFacts(const CharacterConfig& runner, int level) {
  float multiplier = CommonMultiplier(*VNTPlayerData::Instance());
  for (int reached = 1; reached <= std::min(level, static_cast<int>(runner.Levels.size())); ++reached) {
    for (const CharacterTraitReference& trait : runner.AtLevel(reached)->Traits) {
      const PowersTableEntry* const power = trait.Disabled() ? nullptr : trait.GetPowerEntry();
      if (!power) continue;
      multiplier += ScoreMultiplierOf(*power);
      Hearts += HeartsOf(*power);
    }
  }
  // Rounded down once, after the sum: 3.5 in common plus traits of 0.25 and 0.5 make 4.25, shown
  // as 4. The result is at least 1.
  ScoreMultiplier = std::max(1, FloorToInt(multiplier));
}

static LevelGain GainOf(const CharacterPerkReference& perk) {
  const ItemPtr item = perk.Value();
  const auto property = [&item](std::string_view key) {
    return item ? item->StringProperty(key).value_or("Unknown") : "Unknown";
  };
  // The item's own description takes precedence; the property is read only if that is empty.
  const std::string description = item ? item->Description() : "";
  return {.Icon = property("icon"),
          .Title = texts->Find(property("title")),
          .Description = UI::DescriptionOfPower(description.empty() ? property("description") : description),
          .Perk = item};
}

static LevelGain GainOf(const CharacterTraitReference& trait) {
  return {.Icon = trait.IconPath(),
          .Title = texts->Find(trait.TitleKey()),
          .Description = texts->Find(trait.DescriptionKey())};
}

std::vector<LevelGain> GainsOf(const CharacterConfig& runner, int level) {
  std::vector<LevelGain> gains;
  const CharacterLevel* const now = runner.AtLevel(level);
  if (!now) return gains;
  for (const CharacterPerkReference& perk : now->Perks) gains.push_back(GainOf(perk));
  for (const CharacterTraitReference& trait : now->Traits) {
    // Disabled traits are left out here as they are in RunnerFacts, so the list and the totals
    // agree.
    if (!trait.Disabled()) gains.push_back(GainOf(trait));
  }
  return gains;
}

WayToRunner FindWayTo(std::string_view runnerId) {
  const auto& account = Services().Resolve<AccountLevel::AccountLevelService>();
  // An account level takes precedence over the store; level 0 means that none gives the runner.
  if (const int level = account.LevelThatGives(runnerId)) return {.Level = level};
  for (const services::Ware& ware : Services().Resolve<services::StoreSystem>().Wares()) {
    // The result points to the store's ware and does not own it. The first match ends the search.
    if (Lookup(ware.Reward.Always, runnerId)) return {.Ware = &ware};
  }
  return {};
}

}  // namespace Vantor::Characters
