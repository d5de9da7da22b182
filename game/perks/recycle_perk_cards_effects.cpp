#include "game/perks/recycle_perk_cards_effects.h"

#include "engine/text/numbers.h"
#include "game/perks/perks_deck.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::Perks {

static PerksDeck& CurrentDeck() { return *IRunnerGameLifetime::ActiveInstance()->CurrentPerksDeck(); }

std::shared_ptr<IGameEffectInstanceData> RecyclePerkCardsEffect::Activate(Power&,
                                                                          const KeywordResolver& parameters) const {
  CurrentDeck().RecycleDiscardedPerks(RoundToInt(Formula_.Evaluate(parameters)));
  return nullptr;
}

std::shared_ptr<IGameEffectInstanceData> RecycleAllDiscardedPerksEffect::Activate(Power&,
                                                                                  const KeywordResolver&) const {
  CurrentDeck().RecycleDiscardedPerks();
  return nullptr;
}

}  // namespace Vantor::Perks
