#pragma once
#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor::Powers {

// Stops all damage but lethal one while the power lasts. {"effect": "MakeRunnerInvincible"}
class MakeRunnerInvincibleEffect final : public IGameEffect {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

}  // namespace Vantor::Powers
