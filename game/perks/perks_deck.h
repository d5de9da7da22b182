#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "game/perks/perk_wrapper.h"

namespace Vantor::Perks {

// What a card shows.
struct PerkDisplayData {
  std::string PerkIconImageAssetLocation;  // the sprite's address; may be empty
  std::string PerkTitleKey, PerkDescriptionKey;  // of its texts
};

struct PerkDeckCard : PerkWrapper {
  explicit PerkDeckCard(const PerkWrapper& perk);

  PerkDisplayData DisplayData;
};

// The perks that a run may offer. Each card lies in one of four piles.
class PerksDeck {
 public:
  using Card = std::shared_ptr<const PerkDeckCard>;
  using Cards = std::vector<Card>;

  void Add(const PerkWrapper& perk);

  // They deal a new hand; the former one goes back first. There may be fewer cards than asked for.
  Cards DrawXCards(int count);  // at random
  Cards DrawCardsForPerks(std::span<const int> perkIDs);
  bool CanDraw() const;  // whether one at random would come
  void DisposeHand();  // each card where its discard action says
  void RecycleDiscardedPerks(std::optional<int> numberOfCards = {});  // back into the deck, the oldest first

  const Cards& PerksInDeck() const { return inDeck_; }
  const Cards& PerksInHand() const { return inHand_; }
  const Cards& DiscardedPerks() const { return discarded_; }
  const Cards& ExiledPerks() const { return exiled_; }
  Card FindCard(int powerID) const;  // wherever it lies; null when there is none
  Cards GetAllPerks() const;  // but those in the hand

 private:
  void TakeBackHand();
  Cards& PileAfter(DiscardActionType action);

  Cards inDeck_, inHand_, discarded_, exiled_;
};

}  // namespace Vantor::Perks
