/*
 * Follows perk cards through the piles of a deck: drawn into the hand, then on disposal back into
 * the deck, into exile or onto the discards, from where powers of a run fetch them again. Cards
 * are built from inventory items whose text properties carry their settings. The fixture first
 * registers the powers that those properties name, as a card gets its number by looking its power
 * up. Where powers have to act, the deck is copied into the run, since they work on the run's deck
 * and not on the fixture's.
 */
#include "game/perks/perks_deck.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/loop/test_game.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/powers/powers_table.h"
#include "powers/run_with_powers.h"

namespace Vantor::Perks {
namespace {

using Properties = Entries<std::string>;

// The name is in capitals while the table holds "Power 3", so the lookup must ignore letter case
// for a card to get its number. The fixture has rows for 1 to 9 only; a card with another number
// ends up with PerkID 0.
PerkWrapper Perk(int power, Properties properties = {}) {
  properties.emplace_back("power", "POWER " + std::to_string(power));
  ItemData data{.Id = "Perk_" + std::to_string(power), .Properties = {.Strings = std::move(properties)}};
  return PerkWrapper({.SourceType = PerkSourceType::InventoryItemInstance,
                      .InventoryItem = std::make_shared<InventoryItem>(std::move(data))});
}

class PerksDecks : public testing::Test {
 protected:
  PerksDecks() {
    for (int id = 1; id < 10; ++id) {
      const auto row = std::make_shared<PowersTableEntry>();
      row->ID = id;
      row->Name = "Power " + std::to_string(id);
      PowersTable::Current()->AddRuntimePower(row);
    }
  }
  static std::vector<int> Ids(const PerksDeck::Cards& cards) {
    std::vector<int> ids;
    for (const auto& card : cards) ids.push_back(card->PerkID);
    return ids;
  }
  RunWithPowers run;
  PerksDeck deck;
};

TEST_F(PerksDecks, ACardsPropertiesAreReadInAnyLetterCaseAndOddOnesPassedOver) {
  const PerkWrapper perk = Perk(3, {{"discard_action", "exile"}, {"min_perk_choice_index", "2"}, {"disabled", "True"}});
  EXPECT_EQ(perk.PerkID, 3);
  EXPECT_EQ(perk.DiscardAction, DiscardActionType::Exile);
  EXPECT_EQ(perk.PerkChoiceIndexMin, 2);
  EXPECT_TRUE(perk.Disabled);
  // Nothing here throws: an unknown power gives 0, "burn" falls back to Discard and "soon" to 0.
  const PerkWrapper odd = Perk(99, {{"discard_action", "burn"}, {"min_perk_choice_index", "soon"}});
  EXPECT_EQ(odd.PerkID, 0);
  EXPECT_EQ(odd.DiscardAction, DiscardActionType::Discard);
  EXPECT_EQ(odd.PerkChoiceIndexMin, 0);
}

TEST_F(PerksDecks, LateCardsWaitForTheirTurn) {
  // Cards 4 and 5 ask for a choice index of at least 1. A new run has shown no choices, so asking
  // for 4 cards gives just 3.
  for (int id = 1; id <= 5; ++id) deck.Add(Perk(id, {{"min_perk_choice_index", id > 3 ? "1" : "0"}}));
  std::vector<int> hand = Ids(deck.DrawXCards(4));
  std::ranges::sort(hand);
  EXPECT_EQ(hand, (std::vector{1, 2, 3}));
  run.PerkChoicesShown = 1;
  // The five include the three drawn before, so cards in the hand are not lost to a new draw.
  EXPECT_EQ(deck.DrawXCards(9).size(), 5);
  EXPECT_TRUE(deck.DrawXCards(0).empty());
}

TEST_F(PerksDecks, EachCardGoesWhereItWantsAndDiscardedOnesComeBack) {
  deck.Add(Perk(1, {{"discard_action", "Reshuffle"}}));
  deck.Add(Perk(2, {{"discard_action", "Exile"}}));
  for (int id = 3; id <= 5; ++id) deck.Add(Perk(id));
  // No card has the number 77, and it is passed over.
  const int all[] = {1, 2, 3, 4, 5, 77};
  EXPECT_EQ(deck.DrawCardsForPerks(all).size(), 5);
  deck.DisposeHand();
  EXPECT_EQ(Ids(deck.PerksInDeck()), std::vector{1});
  EXPECT_EQ(Ids(deck.ExiledPerks()), std::vector{2});
  EXPECT_EQ(Ids(deck.DiscardedPerks()), (std::vector{3, 4, 5}));
  EXPECT_TRUE(deck.PerksInHand().empty());

  run.Deck = deck;
  run.Get("RecyclePerkCards", "2", "instant");
  EXPECT_EQ(Ids(run.Deck.PerksInDeck()), (std::vector{1, 3, 4}));
  // The "2" above brought back 3 and 4, the first of the discards, so only 5 is left for this one.
  // Neither power touches the exiled card 2.
  run.Get("RecycleAllDiscardedPerks", "", "instant");
  EXPECT_EQ(Ids(run.Deck.PerksInDeck()), (std::vector{1, 3, 4, 5}));
  EXPECT_EQ(run.Deck.FindCard(2)->DiscardAction, DiscardActionType::Exile);

  run.Deck.DrawCardsForPerks(all);
  // With false the cards' own wishes don't count: card 1 asks for Reshuffle, yet lands on the
  // discards.
  run.Deck.DisposeHand(false);
  EXPECT_EQ(Ids(run.Deck.DiscardedPerks()), (std::vector{1, 3, 4, 5}));
}

TEST_F(PerksDecks, NeverDealCardsThatAreOnlyShown) {
  PerkWrapper shown = Perk(1);
  shown.CardIndependentFromDeck = true;
  deck.Add(shown);
  deck.Add(Perk(2));
  EXPECT_EQ(Ids(deck.DrawXCards(2)), std::vector{2});
  const int both[] = {1, 2};
  EXPECT_EQ(Ids(deck.DrawCardsForPerks(both)), std::vector{2});
  // The card that is only shown is not dropped either; it stays in the deck.
  EXPECT_EQ(Ids(deck.PerksInDeck()), std::vector{1});
}

}  // namespace
}  // namespace Vantor::Perks
