/*
 * Carries out two power effects that bring discarded cards back into the current run's deck. Both
 * act at once through Recycle and return no instance data.
 */
#include "game/perks/recycle_perk_cards_effects.h"

#include "engine/text/numbers.h"
#include "game/perks/perks_deck.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::Perks {

static void Recycle(std::optional<int> cards = {}) {
  // Needs an active run; just its deck may be null.
  PerksDeck* const deck = IRunnerGameLifetime::ActiveInstance()->CurrentPerksDeck();  // null in samples
  if (deck) deck->RecycleDiscardedPerks(cards);
}

std::shared_ptr<IGameEffectInstanceData> RecyclePerkCardsEffect::Activate(Power&,
                                                                          const KeywordResolver& parameters) const {
  // A formula that rounds to 0 or less recycles nothing.
  Recycle(RoundToInt(Formula_.Evaluate(parameters)));
  return nullptr;
}

std::shared_ptr<IGameEffectInstanceData> RecycleAllDiscardedPerksEffect::Activate(Power&,
                                                                                  const KeywordResolver&) const {
  Recycle();
  return nullptr;
}

}  // namespace Vantor::Perks
