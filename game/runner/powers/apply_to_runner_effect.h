#pragma once
#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Powers {

// Base of effects on the runner. Without a runner the effect does nothing and logs an error.
class IApplyToRunnerEffect : public IGameEffect {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const final;

 protected:
  virtual std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                              const KeywordResolver& parameters) const = 0;
};

// The state of an effect that changes the runner back at its end. If he is gone by then, that is logged.
class AppliedToRunner : public IGameEffectInstanceData {
 public:
  AppliedToRunner(RunnerPawnExtension& runner, const IApplyToRunnerEffect& effect);
  void Deactivate() final;

 protected:
  virtual void DeactivateOn(RunnerPawnExtension& runner) = 0;
  Ref<RunnerPawnExtension> runner_;

 private:
  const IApplyToRunnerEffect& effect_;
};

}  // namespace Vantor::Powers
