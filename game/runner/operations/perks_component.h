#pragma once
#include "game/runner/operations/runner_operations.h"

namespace Vantor {

enum class PoisonResistanceOperation { Constant, Percent };
EnumNames<PoisonResistanceOperation> NamesOf(PoisonResistanceOperation);

// Beside the runner: how hard hazards are on it.
class PerksComponent final : public Component {
 public:
  class PoisonResistance {
   public:
    explicit PoisonResistance(RunnerPawnHealth& health) : health_(health) {}
    void UpdateHazardLevel(HazardLevel level) { health_.HazardLevel = static_cast<float>(level) + 1; }
    float HazardDamage() const { return health_.HazardLevel; }  // times as much
    // Settings may ask for it. How fast meters drain is a game variable of each hazard, which powers change.
    void UpdateMeterDrainMultiplier(float, PoisonResistanceOperation) {}
    float MeterDrainMultiplier() const { return 1; }

   private:
    RunnerPawnHealth& health_;
  };

  static void Describe(TypeBuilder<PerksComponent>&) {}
  PoisonResistance poisonResistance() const;  // once the runner is set up
};

struct PoisonResistanceModifierOperationConfiguration final : OperationConfiguration {
  PoisonResistanceOperation PoisonOperation = PoisonResistanceOperation::Constant;
  float Amount = 0;

  static void Describe(TypeBuilder<PoisonResistanceModifierOperationConfiguration>& type);
};

class PoisonResistanceModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<PoisonResistanceModifierOperation>& type) { type.Base<RunnerOperation>(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
};

}  // namespace Vantor
