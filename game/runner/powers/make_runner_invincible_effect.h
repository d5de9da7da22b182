#pragma once
#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor::Powers {

// Only lethal damage gets through while it lasts. {"effect": "MakeRunnerInvincible"}
class MakeRunnerInvincibleEffect final : public IGameEffect {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

}  // namespace Vantor::Powers
