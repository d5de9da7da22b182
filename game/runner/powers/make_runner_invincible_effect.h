#pragma once
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Powers {

// Stops all damage but lethal one while the power lasts. {"effect": "MakeRunnerInvincible"}
class MakeRunnerInvincibleEffect final : public IApplyToRunnerEffect {
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};

}  // namespace Vantor::Powers
