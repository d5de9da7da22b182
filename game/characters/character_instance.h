#pragma once
#include <span>
#include <string>

#include "game/characters/character_levels.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Characters {

// A runner as the player has it; or as one could have it, with level 0.
class CharacterInstance {
 public:
  CharacterInstance() = default;  // nobody
  CharacterInstance(ItemPtr item, bool isUnlocked) : Item_(std::move(item)), IsUnlocked_(isUnlocked) {}

  const ItemPtr& Item() const { return Item_; }
  bool IsUnlocked() const { return IsUnlocked_; }
  std::string ID() const;
  int Level() const;

  // What the game's table of runners says. One that it does not offer any more has no levels.
  const CharacterConfig& Config() const;
  int MaxLevel() const { return static_cast<int>(Config().Levels.size()); }
  int GetUpgradeCostShards() const { return Config().GetUpgradeCostShards(Level() + 1); }  // 0 at the highest level
  int GetUpgradeCostCoins() const { return Config().GetUpgradeCostCoins(Level() + 1); }
  Amounts GetUpgradeCost() const;  // both, by currency
  const CharacterLevel* GetCurrentLevelData() const;  // null, with a warning, outside its levels
  std::span<const CharacterLevel> LevelsSoFar() const;  // what it has learnt

 private:
  ItemPtr Item_;
  bool IsUnlocked_ = false;
};

// What a trait's power adds to the multiplier of the score.
float ScoreMultiplierOf(const PowersTableEntry& power);

}  // namespace Vantor::Characters
