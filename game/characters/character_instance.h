#pragma once
#include <span>
#include <string>

#include "game/characters/character_levels.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Characters {

// A runner with the player's progress. Runners that the player does not own have level 0.
class CharacterInstance {
 public:
  CharacterInstance() = default;  // no runner
  CharacterInstance(ItemPtr item, bool isUnlocked) : Item_(std::move(item)), IsUnlocked_(isUnlocked) {}

  const ItemPtr& Item() const { return Item_; }
  bool IsUnlocked() const { return IsUnlocked_; }
  std::string ID() const;
  int Level() const;

  // The runner's row in the catalogue. A runner that was removed from the game has no levels.
  const CharacterConfig& Config() const;
  int MaxLevel() const { return static_cast<int>(Config().Levels.size()); }
  int GetUpgradeCostShards() const { return Config().GetUpgradeCostShards(Level() + 1); }  // 0 at the highest level
  int GetUpgradeCostCoins() const { return Config().GetUpgradeCostCoins(Level() + 1); }
  Amounts GetUpgradeCost() const;  // coins and shards, by currency
  // For a level outside of its range: logs a warning and returns null.
  const CharacterLevel* GetCurrentLevelData() const;
  std::span<const CharacterLevel> LevelsSoFar() const;  // all levels that the runner has reached
  // What the traits of these levels, even disabled ones, add to the score multiplier: a whole number, at least 1.
  int GetScoreMultiplier() const;

 private:
  ItemPtr Item_;
  bool IsUnlocked_ = false;
};

// What a trait's power adds to the score multiplier.
float ScoreMultiplierOf(const PowersTableEntry& power);

}  // namespace Vantor::Characters
