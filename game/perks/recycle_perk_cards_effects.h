#pragma once
#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor::Perks {

// Puts discarded cards back into the deck, oldest first: {"effect": "RecyclePerkCards", "formula": "2"}
class RecyclePerkCardsEffect final : public IGameEffect, public TakesFormula {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

// {"effect": "RecycleAllDiscardedPerks"}
class RecycleAllDiscardedPerksEffect final : public IGameEffect {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

}  // namespace Vantor::Perks
