/*
 * Works out a runner's level, catalogue row, upgrade cost and score multiplier from its inventory
 * item, anew on each call. ID and Level read the item, Config looks up the row by that ID, and the
 * other methods build on these. Without an item the ID is empty and the level 0.
 */
#include "game/characters/character_instance.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "game/characters/characters_system.h"
#include "game/powers/powers_table.h"
#include "game/powers/values/game_value_effects.h"

namespace Vantor::Characters {

std::string CharacterInstance::ID() const { return Item_ ? Item_->Id() : ""; }
int CharacterInstance::Level() const { return Item_ ? ToInt32(Item_->NumericProperty("level").value_or(0)) : 0; }

const CharacterConfig& CharacterInstance::Config() const {
  // One shared empty row stands in for a missing one, so callers need no null check and MaxLevel
  // is 0.
  static const CharacterConfig none;
  const CharacterConfig* const config = CharactersSystem::Instance().CharactersCatalog().Find(ID());
  return config ? *config : none;
}

const CharacterLevel* CharacterInstance::GetCurrentLevelData() const {
  const CharacterLevel* const level = Config().AtLevel(Level());
  if (!level) LogWarning(Format("{0} has level {1} of {2}", ID(), Level(), MaxLevel()));
  return level;
}

std::span<const CharacterLevel> CharacterInstance::LevelsSoFar() const {
  const std::vector<CharacterLevel>& levels = Config().Levels;
  // Clamping keeps the span inside the row: level 7 of 5 gives 5 entries, a negative level none.
  return {levels.data(), static_cast<std::size_t>(std::clamp(Level(), 0, MaxLevel()))};
}

int CharacterInstance::GetScoreMultiplier() const {
  float sum = 0;
  for (const CharacterLevel& level : LevelsSoFar()) {
    for (const CharacterTraitReference& trait : level.Traits) {
      if (const PowersTableEntry* const power = trait.GetPowerEntry()) sum += ScoreMultiplierOf(*power);
    }
  }
  // Rounds down only after adding up: 1.5 and 0.75 give 2.25 and so 2, while 0.4 is raised to 1.
  return std::max(1, FloorToInt(sum));
}

Amounts CharacterInstance::GetUpgradeCost() const {
  // Free currencies are left out, so the list is empty at the highest level.
  Amounts cost;
  if (const int coins = GetUpgradeCostCoins(); coins > 0) cost.emplace_back("coins", coins);
  if (const int shards = GetUpgradeCostShards(); shards > 0)
    cost.emplace_back(Config().ShardCurrency.value_or(""), shards);
  return cost;
}

float ScoreMultiplierOf(const PowersTableEntry& power) {
  float sum = 0;
  for (const auto& effect : power.AdvancedPowerEffects) {
    const auto* const change = dynamic_cast<const Powers::ModifyGameValueEffect*>(effect.get());
    if (change) sum += change->AddsTo("ScoreMultiplier");
  }
  return sum;
}

}  // namespace Vantor::Characters
