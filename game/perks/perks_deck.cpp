/*
 * Deals cards from a deck and moves them between four piles of shared pointers. A draw takes the
 * old hand back, then moves cards from the deck to the hand. DisposeHand passes the hand on to the
 * other piles, and RecycleDiscardedPerks returns discarded cards to the deck.
 */
#include "game/perks/perks_deck.h"

#include <algorithm>

#include "engine/log/log.h"
#include "framework/events/game_event_system.h"
#include "framework/random/random_utilities.h"
#include "game/game_events.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::Perks {

PerkDeckCard::PerkDeckCard(const PerkWrapper& perk)
    : PerkWrapper(perk),
      DisplayData{Source.InventoryItem->StringProperty("icon").value_or(""),
                  Source.InventoryItem->StringProperty("title").value_or(""), Source.InventoryItem->Description()} {}

static void MoveAll(PerksDeck::Cards& from, PerksDeck::Cards& to) {
  to.insert(to.end(), from.begin(), from.end());
  from.clear();
}

void PerksDeck::Add(const PerkWrapper& perk) { inDeck_.push_back(std::make_shared<PerkDeckCard>(perk)); }

void PerksDeck::TakeBackHand() { MoveAll(inHand_, inDeck_); }

// A card with PerkChoiceIndexMin 2 waits until PerkChoicesShown is 2. Without a run the count is
// 0.
static bool ItsTimeHasCome(const PerksDeck::Card& card) {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  return !card->CardIndependentFromDeck && card->PerkChoiceIndexMin <= (run ? run->PerkChoicesShown : 0);
}

// The hand counts, too, because DrawXCards puts it back into the deck before dealing.
bool PerksDeck::CanDraw() const {
  return std::ranges::any_of(inDeck_, ItsTimeHasCome) || std::ranges::any_of(inHand_, ItsTimeHasCome);
}

PerksDeck::Cards PerksDeck::DrawXCards(int count) {
  TakeBackHand();
  Shuffle();
  // The predicate deals while it filters: a card for which it returns true is already in the hand.
  // Cards whose time has not come stay, so with 5 cards, 3 of them due, a count of 4 deals 3.
  std::erase_if(inDeck_, [&](const Card& card) {
    if (std::ssize(inHand_) >= count || !ItsTimeHasCome(card)) return false;
    inHand_.push_back(card);
    return true;
  });
  return inHand_;
}

PerksDeck::Cards PerksDeck::DrawCardsForPerks(std::span<const int> perkIDs) {
  TakeBackHand();
  // A copy, so that a card already dealt in this loop is still found and a repeated id is told
  // apart from an unknown one, which is skipped silently. PerkChoiceIndexMin is not checked here.
  const Cards pile = inDeck_;
  for (const int id : perkIDs) {
    const auto found = std::ranges::find(pile, id, &PerkDeckCard::PerkID);
    if (found == pile.end() || (*found)->CardIndependentFromDeck) continue;
    if (std::erase(inDeck_, *found) > 0) {
      inHand_.push_back(*found);
    } else {  // the id was given twice
      LogError("[PerkCard] Cannot move '" + (*found)->DisplayData.PerkTitleKey + "' because lists are invalid");
    }
  }
  return inHand_;
}

PerksDeck::Cards& PerksDeck::PileAfter(DiscardActionType action) {
  if (action == DiscardActionType::Reshuffle) return inDeck_;
  return action == DiscardActionType::Exile ? exiled_ : discarded_;
}

void PerksDeck::DisposeHand(bool cardTraitDeterminesDiscard) {
  for (const Card& card : std::exchange(inHand_, {})) {
    PileAfter(cardTraitDeterminesDiscard ? card->DiscardAction : DiscardActionType::Discard).push_back(card);
  }
}

void PerksDeck::Shuffle() { RandomUtilities::Shuffle(inDeck_); }

void PerksDeck::RecycleDiscardedPerks(std::optional<int> numberOfCards) {
  const auto all = std::ssize(discarded_);
  // With 3 discarded cards a request for 5 moves 3. Zero or a negative number moves none and
  // reports no event.
  const auto count = numberOfCards ? std::min<std::ptrdiff_t>(*numberOfCards, all) : all;
  if (count < 1) return;
  const auto end = discarded_.begin() + count;
  inDeck_.insert(inDeck_.end(), discarded_.begin(), end);
  discarded_.erase(discarded_.begin(), end);
  GameEventSystem::Report(GameEvents::CardsRecycled);
}

PerksDeck::Card PerksDeck::FindCard(int powerID) const {
  for (const Cards* const pile : {&inHand_, &inDeck_, &discarded_, &exiled_}) {
    const auto found = std::ranges::find(*pile, powerID, &PerkDeckCard::PerkID);
    if (found != pile->end()) return *found;
  }
  return nullptr;
}

PerksDeck::Cards PerksDeck::GetAllPerks() const {
  Cards all = inDeck_;
  all.insert(all.end(), discarded_.begin(), discarded_.end());
  all.insert(all.end(), exiled_.begin(), exiled_.end());
  return all;
}

}  // namespace Vantor::Perks
