#pragma once
#include <optional>
#include <vector>

#include "game/gear/gear_settings.h"

namespace Vantor::GearSystem {

// The powers that older gear gives the runner, by rarity.
struct GearAbilities {
  struct GearEffect {
    int PowerID = 0;  // row in the powers table; its formulas can use the gear's level as "gearlevel"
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
  const RarityUpgrades* GetRarityUpgradeByRarity(GearRarities rarity) const;  // null if missing

  // These two act on the runner of the current run. isActive selects active or passive powers; by default both.
  void ApplyEffects(GearRarities rarity, int level, std::optional<bool> isActive = {}) const;
  void RemoveEffects(GearRarities rarity, std::optional<bool> isActive = {}) const;

  // Creates an entry for each rarity in use, lowest first. Existing entries keep their effects.
  void InitRarityUpgrades(const GearSettings& settings);

 private:
  template <class Do>
  void ForEachPower(std::string_view caller, GearRarities rarity, std::optional<bool> isActive, Do todo) const;
};

}  // namespace Vantor::GearSystem
