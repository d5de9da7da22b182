#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "game/perks/perk_wrapper.h"

namespace Vantor::Perks {

// Icon and texts of a card.
struct PerkDisplayData {
  std::string PerkIconImageAssetLocation;  // address of the sprite; may be empty
  std::string PerkTitleKey, PerkDescriptionKey;  // localization keys
};

struct PerkDeckCard : PerkWrapper {
  explicit PerkDeckCard(const PerkWrapper& perk);

  PerkDisplayData DisplayData;
};

// The perks that a run may offer. Each card is in one of four piles: deck, hand, discarded or exiled.
class PerksDeck {
 public:
  using Card = std::shared_ptr<const PerkDeckCard>;
  using Cards = std::vector<Card>;

  void Add(const PerkWrapper& perk);

  // Both put the current hand back into the deck and deal a new one, which may have fewer cards than requested.
  Cards DrawXCards(int count);  // random cards
  Cards DrawCardsForPerks(std::span<const int> perkIDs);
  bool CanDraw() const;  // whether DrawXCards(1) would deal a card
  // Moves each card to the pile of its DiscardAction, or all to the discarded ones.
  void DisposeHand(bool cardTraitDeterminesDiscard = true);
  void Shuffle();  // the deck's order; DrawXCards does so, too
  // Puts discarded cards back into the deck, oldest first; all by default.
  void RecycleDiscardedPerks(std::optional<int> numberOfCards = {});

  const Cards& PerksInDeck() const { return inDeck_; }
  const Cards& PerksInHand() const { return inHand_; }
  const Cards& DiscardedPerks() const { return discarded_; }
  const Cards& ExiledPerks() const { return exiled_; }
  Card FindCard(int powerID) const;  // searches all piles; null if missing
  Cards GetAllPerks() const;  // without those in the hand

 private:
  void TakeBackHand();
  Cards& PileAfter(DiscardActionType action);

  Cards inDeck_, inHand_, discarded_, exiled_;
};

}  // namespace Vantor::Perks
