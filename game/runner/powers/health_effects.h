#pragma once
#include <optional>

#include "game/damage/damage_table.h"
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Ostrel::Nembra::RunnerMode {
class RunnerPawnHealth;
}

namespace Vantor::Powers {

// Base of effects that give hearts: {"effect": "HealHearts", "formula": "2"}. "$input" is the runner's maximum of
// hearts.
class HeartsEffect : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<HeartsEffect>& type);
  void AssignFormula(const std::string& source) { ValueEquation_ = EffectFormula(source); }
  int Hearts() const;  // for displays outside of a run, where "$input" is 0

 protected:
  bool HasFormula() const { return !ValueEquation_.Source().empty(); }
  int Amount(const RunnerPawnHealth& health, const KeywordResolver& parameters) const;

 private:
  int Hearts_ = 0;  // used if there is no formula
  EffectFormula ValueEquation_;
};

// Heals. Hearts beyond the maximum raise the maximum.
class AddHeartsEffect final : public HeartsEffect {
 public:
  static void Describe(TypeBuilder<AddHeartsEffect>& type) { type.Base<HeartsEffect>(); }

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};

class HealHeartsEffect final : public HeartsEffect {
 public:
  static void Describe(TypeBuilder<HealHeartsEffect>& type);

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;

 private:
  bool FullHeal_ = false;  // true: heals all if there is no formula
};

// Raises the maximum by full hearts while the power lasts.
class IncreasePawnMaxHealthEffect final : public HeartsEffect {
 public:
  static void Describe(TypeBuilder<IncreasePawnMaxHealthEffect>& type) { type.Base<HeartsEffect>(); }

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};

// Hurts the runner by a row of the damage table or by a number of hearts. {"effect": "DamageRunner", "formula": "1"} is
// a price, which never takes the last heart.
class DamageRunnerEffect final : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<DamageRunnerEffect>& type);
  void AssignFormula(const std::string& source) { Price_ = EffectFormula(source); }

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;

 private:
  EffectFormula Price_;
  int Hearts_ = 0;  // used if there is no formula
  bool AsProjectile_ = false;
  bool UseDamageTableEntry_ = false;  // not used: a row applies whenever it is set
  std::optional<DamageTableEntryHandle> DamageTableEntry_;
};

}  // namespace Vantor::Powers
