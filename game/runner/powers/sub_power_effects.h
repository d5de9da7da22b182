#pragma once
#include <optional>
#include <string>

#include "game/powers/game_effect.h"
#include "game/runner/powers/sub_power_status.h"
#include "game/runner/powers/sub_power_trigger.h"

namespace Vantor::Powers {

// The conditions of an effect: "Trigger=EnemyKilled(c:6)", "Status=FullHealth", or both.
struct SubPowerConditions {
  explicit SubPowerConditions(const class KeyValueText& values);
  SubPowerConditions() = default;

  std::shared_ptr<const SubPowerTrigger> Trigger;
  std::optional<SubPowerStatus> Status;
};

// Starts another power: each time that the trigger fires, while the status holds, or for as long as this one lasts when
// it has neither. {"effect": "ActivateSubPower", "formula": "Trigger=EnemyKilled(c:6),Power=SubPower_Shield"}
// With "Count=1" each trigger spends a charge of this power, and without charges it starts nothing.
class ActivateSubPowerEffect final : public IGameEffect {
 public:
  void AssignFormula(const std::string& source);
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  class Instance;

  std::string powerNameToActivate_;
  int chargesToSpend_ = 0;  // for each trigger
  SubPowerConditions conditions_;
};

// Spends charges of its own power: on each trigger, each time that the status begins to hold, or at once when it has
// neither. {"effect": "DecreaseChargesOnTrigger", "formula": "Trigger=Jump,Count=1"}
class DecreaseChargesOnTriggerEffect final : public IGameEffect {
 public:
  void AssignFormula(const std::string& source);
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  class Instance;

  int numChargesToDecrease_ = 0;
  SubPowerConditions conditions_;
};

}  // namespace Vantor::Powers
