#pragma once
#include "game/game_state.h"
#include "game/runner/operations/runner_operations.h"

namespace Vantor {

enum class PoisonResistanceOperation { Constant, Percent };
EnumNames<PoisonResistanceOperation> NamesOf(PoisonResistanceOperation);

// On the runner: the strength of hazards, for perks and triggers on the road.
class PerksComponent final : public Component {
 public:
  class PoisonResistance {
   public:
    explicit PoisonResistance(RunnerPawnHealth& health) : health_(health) {}
    void UpdateHazardLevel(HazardLevel level) {
      if (!health_.HasHazardDamageOfRoad) health_.HazardLevel = static_cast<float>(level) + 1;
    }
    float HazardDamage() const { return health_.HazardDamage * health_.HazardLevel; }  // factor for all hazards
    // Does nothing: powers change the drain of each meter by its game variable.
    void UpdateMeterDrainMultiplier(float, PoisonResistanceOperation) {}
    float MeterDrainMultiplier() const { return 1; }

   private:
    RunnerPawnHealth& health_;
  };

  static void Describe(TypeBuilder<PerksComponent>& type) {
    type.Field("pawnSettings", &PerksComponent::PawnSettings_).Field("GameState", &PerksComponent::GameState_);
  }
  PoisonResistance poisonResistance() const;  // only after the runner's Initialize

 private:
  Ref<RunnerPawnSettings> PawnSettings_;  // not used
  Ref<Vantor::GameState> GameState_;  // not used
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
