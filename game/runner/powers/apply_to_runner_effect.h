#pragma once
#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Powers {

// The base of effects on the runner. Without one the effect is left out, with an error in the log.
class IApplyToRunnerEffect : public IGameEffect {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const final;

 protected:
  virtual std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                              const KeywordResolver& parameters) const = 0;
};

}  // namespace Vantor::Powers
