#pragma once
#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor::Pets {

// Fills the meter of the runner's pet, by a share of what it holds: {"effect": "InstantPetCharge", "formula": "0.25"}
class InstantPetChargeEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<InstantPetChargeEffect>& type);
  void AssignFormula(const std::string& source) { ValueEquation_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EffectFormula ValueEquation_{"1"};
};

// Lets the pet with the shells help: {"effect": "ActivateTurtlePet", "formula": "3"}
class ActivateTurtlePetEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<ActivateTurtlePetEffect>& type);
  void AssignFormula(const std::string& source) { ShellCountFormula_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  int GetShellCount(const KeywordResolver& parameters) const;
  EffectFormula ShellCountFormula_;
};

// Gives an egg: the one that the runner touches, or one of a table; without its name any that is in question.
//   {"effect": "PetEgg", "formula": "road_mossvale"}
class PetEggEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<PetEggEffect>& type);
  void AssignFormula(const std::string& source) { EggDropTableID_ = source; }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  std::string EggDropTableID_;
};

}  // namespace Vantor::Pets
