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

}  // namespace Vantor::Powers
