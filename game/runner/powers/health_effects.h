#pragma once
#include <optional>

#include "game/damage/damage_table.h"
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Ostrel::Nembra::RunnerMode {
class RunnerPawnHealth;
}

namespace Vantor::Powers {

// The base of effects that give hearts: {"effect": "HealHearts", "formula": "2"}. "$input" is the most that the runner
// can have.
class HeartsEffect : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<HeartsEffect>& type);
  void AssignFormula(const std::string& source) { ValueEquation_ = EffectFormula(source); }
  int Hearts() const;  // as far as that is known before a run

 protected:
  int Amount(const RunnerPawnHealth& health, const KeywordResolver& parameters) const;

 private:
  int Hearts_ = 0;  // without a formula
  EffectFormula ValueEquation_;
};

// Heals, and what is more than the runner can hold raises how many that are.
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
  bool FullHeal_ = false;  // whatever the amount
};

// Room for more hearts while it lasts, and the hearts in it.
class IncreasePawnMaxHealthEffect final : public HeartsEffect {
 public:
  static void Describe(TypeBuilder<IncreasePawnMaxHealthEffect>& type) { type.Base<HeartsEffect>(); }

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};

// Hurts the runner, as a row of the damage table or so many hearts. With {"effect": "DamageRunner", "formula": "1"}
// that is a price: it never takes the last one.
class DamageRunnerEffect final : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<DamageRunnerEffect>& type);
  void AssignFormula(const std::string& source) { Price_ = EffectFormula(source); }

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;

 private:
  EffectFormula Price_;
  int Hearts_ = 0;  // without a formula
  bool AsProjectile_ = false;
  std::optional<DamageTableEntryHandle> DamageTableEntry_;
};

}  // namespace Vantor::Powers
