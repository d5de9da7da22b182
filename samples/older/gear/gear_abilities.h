#pragma once
#include <optional>
#include <vector>

#include "game/gear/gear_settings.h"

namespace Vantor::GearSystem {

// What a piece of the older generation does on a runner, by its rarity.
struct GearAbilities {
  struct GearEffect {
    int PowerID = 0;  // a row of the powers table; its formulas know the piece's level as "gearlevel"
    bool IsActivePower = false;

    static void Describe(TypeBuilder<GearEffect>& type);
  };
  struct RarityUpgrades {
    GearRarities GearRarity = GearRarities::Common;
    std::vector<GearEffect> GearEffects;

    static void Describe(TypeBuilder<RarityUpgrades>& type);
  };
  std::vector<RarityUpgrades> RarityUpgradesList;

  static void Describe(TypeBuilder<GearAbilities>& type);
  const RarityUpgrades* GetRarityUpgradeByRarity(GearRarities rarity) const;  // null for none

  // On the runner of the active run. All of them, or only those that are active powers, or are not.
  void ApplyEffects(GearRarities rarity, int level, std::optional<bool> isActive = {}) const;
  void RemoveEffects(GearRarities rarity, std::optional<bool> isActive = {}) const;

  // One entry for each rarity in use, from the lowest up; those that were there keep what they do.
  void InitRarityUpgrades(const GearSettings& settings);

 private:
  template <class Do>
  void ForEachPower(GearRarities rarity, std::optional<bool> isActive, Do todo) const;
};

}  // namespace Vantor::GearSystem
