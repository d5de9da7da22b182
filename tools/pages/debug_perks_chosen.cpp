/*
 * Shows the perks chosen in this run and lets a developer swap the cards on offer. During a choice
 * each card gets a list of perks, and picking one rewrites the hand in the deck and shows the
 * cards again. At other times a button starts a choice. The deck is asked anew at each read and
 * change, because the hand can differ from the one the rows were built for.
 */
#include <algorithm>

#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/perks/choice/perk_choice_ui_controller.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/perks_descriptions.h"

namespace Vantor::Tools {

static Perks::PerksDeck& Deck() { return *IRunnerGameLifetime::ActiveInstance()->CurrentPerksDeck(); }

// Keeps the order of the cards, so an index into the result is also a place in the hand.
static std::vector<int> IdsOf(const Perks::PerksDeck::Cards& cards) {
  std::vector<int> ids;
  for (const auto& card : cards) ids.push_back(card->PerkID);
  return ids;
}

// Puts a perk's card into that place. If it is in the hand already, both cards change places; a used one returns.
static void OnPerkChoice(std::size_t place, int perk) {
  std::vector<int> hand = IdsOf(Deck().PerksInHand());
  // The row may stem from a larger hand than the present one.
  if (place >= hand.size()) return;
  // With the hand 4, 7, 9, putting 9 into place 0 first writes 4 over the 9, and the line after
  // the branches writes 9 over the 4: 9, 7, 4. No perk is then in the hand twice.
  if (const auto other = std::ranges::find(hand, perk); other != hand.end()) {
    *other = hand[place];
  } else if (std::ranges::count(IdsOf(Deck().PerksInDeck()), perk) == 0) {
    // Reached only if the perk is neither in the hand nor in the deck, so no second card is added
    // for one that is there.
    Deck().Add(*Deck().FindCard(perk));
  }
  hand[place] = perk;
  scenes->FindAny<PerkChoice::PerkChoiceUIController>()->ShowCards(Deck().DrawCardsForPerks(hand),
                                                                   PerkChoice::PerkChoiceMomentConductor::PickCount());
}

static void ShowHand(DebugRows& rows, const PerksDescriptions& perks) {
  const std::vector<int> hand = IdsOf(Deck().PerksInHand());
  std::vector<int> all = IdsOf(Deck().GetAllPerks());
  // Cards in the hand must be among the options, or their lists could not show them. Perks that
  // are now in twice are dropped below.
  all.insert(all.end(), hand.begin(), hand.end());
  std::ranges::sort(all, {}, [&](int perk) { return perks.GetPerkName(perk); });
  // Removes only equal neighbours, which is why the sort has to come first.
  const auto same = std::ranges::unique(all);
  all.erase(same.begin(), same.end());
  std::vector<std::string> names;
  // Names and IDs share their indices: the list shows names[i], and the setter takes all[i].
  for (const int perk : all) names.push_back(perks.GetPerkName(perk));

  rows.Section("Cards to choose from");
  for (std::size_t place = 0; place < hand.size(); ++place) {
    rows.Choice(
        Format("Card {0}", place + 1), names,
        [all, place] {
          const std::vector<int> now = IdsOf(Deck().PerksInHand());
          // Falls back to the first option if the hand has become too small for this row.
          return place < now.size() ? static_cast<int>(std::ranges::find(all, now[place]) - all.begin()) : 0;
        },
        [all, place](int index) { OnPerkChoice(place, all[index]); });
  }
}

static void ShowPerks(DebugRows& rows) {
  // Lives only until the page is filled, so the rows copy names and texts instead of referring to
  // it.
  const PerksDescriptions perks;
  if (IRunnerGameLifetime::ActiveInstance()->InPerkChoiceMoment()) {
    ShowHand(rows, perks);
  } else {
    rows.Button("Choose one now", [] { IRunnerGameLifetime::ActiveInstance()->ShowPerkChoice(); });
  }
  rows.Section("Chosen in this run");
  const std::vector<int>& chosen = IRunnerGameLifetime::ActiveInstancePawn()->PerksIDChosenOnRun();
  if (chosen.empty()) rows.Fact("None yet", "");
  for (const int id : chosen) {
    const auto* const perk = perks.Find(id);
    // A perk without a description still gets its row, with no text and no icon.
    rows.Fact(perks.GetPerkName(id), perk ? perk->Text : "", perk ? perk->Icon : nullptr);
  }
}

const DebugPage DebugPerksChosen{"Perks", &ShowPerks, &IsInRun};

}  // namespace Vantor::Tools
