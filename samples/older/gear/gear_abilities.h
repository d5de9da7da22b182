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
    int MaxLevel = 0;  // highest level of this rarity
    std::vector<GearEffect> GearEffects;

    static void Describe(TypeBuilder<RarityUpgrades>& type);
    std::string_view RarityLabel() const { return NameOfEnum(GearRarity); }
    Ref<Sprite> GetAnyIcon() const { return nullptr; }  // abilities have no icons, and no values of their own to change
    void GetAbilityWithNewProperty() const {}
    void UpdateAbility(int /*abilityVector*/, int /*level*/, float /*value*/) {}
  };
  int MaxLevel = 0;  // highest level when the list was made
  std::vector<RarityUpgrades> RarityUpgradesList;

  static void Describe(TypeBuilder<GearAbilities>& type);
  const RarityUpgrades* GetRarityUpgradeByRarity(GearRarities rarity) const;  // null if missing

  // These two act on the runner of the current run. isActive selects active or passive powers; by default both.
  void ApplyEffects(GearRarities rarity, int level, std::optional<bool> isActive = {}) const;
  void RemoveEffects(GearRarities rarity, std::optional<bool> isActive = {}) const;

  // Replaces the list by one entry without effects for each rarity of the set, lowest first.
  void InitRarityUpgrades(int maxLevel, GearSettings::CurrentGearRarities set);
  // Gives each rarity in use an entry, lowest first. Existing entries keep their effects.
  void UpdateRarityUpgrades(const GearSettings& settings);
  void UpdateAbilityStatInRarityAndLevel(GearRarities, int /*abilityVector*/, int /*level*/, float /*value*/) {}

 private:
  template <class Do>
  void ForEachPower(std::string_view caller, GearRarities rarity, std::optional<bool> isActive, Do todo) const;
};

}  // namespace Vantor::GearSystem
