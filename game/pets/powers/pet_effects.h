#pragma once
#include "game/pets/pet_egg_drop_tables.h"
#include "game/powers/game_effect.h"

namespace Vantor::Pets {

// Adds a share of the full meter to the pet's meter: {"effect": "InstantPetCharge", "formula": "0.25"}
class InstantPetChargeEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<InstantPetChargeEffect>& type);
  void AssignFormula(const std::string& source) { ValueEquation_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EffectFormula ValueEquation_{"1"};
};

// Gives the active pet a number of shells: {"effect": "ActivateTurtlePet", "formula": "3"}
class ActivateTurtlePetEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<ActivateTurtlePetEffect>& type);
  void AssignFormula(const std::string& source) { ShellCountFormula_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  int GetShellCount(const KeywordResolver& parameters) const;
  EffectFormula ShellCountFormula_;
};

// Gives an egg from the named table. Without a name it is the egg that the runner touches, or else one from any table
// whose criteria are met.
//   {"effect": "PetEgg", "formula": "road_mossvale"}
class PetEggEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<PetEggEffect>& type);
  void AssignFormula(const std::string& source) { EggDropTableID_ = source; }
  // The named table, or else one drawn from those whose criteria are met; null if there is none.
  Task<PetEggDropTableCollection::Table> DecideTableToUse() const;
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  std::string EggDropTableID_;
};

}  // namespace Vantor::Pets
