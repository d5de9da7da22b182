#pragma once
#include <memory>
#include <vector>

#include "engine/data/describe.h"
#include "engine/routines/routine.h"
#include "game/names.h"

namespace Vantor {

namespace Perks {
class PerksDeck;
}
namespace PerkChoice {
class PerkChoiceMomentConductor;
}

// The perks of one run: the deck of cards, and the moments in which the player chooses one.
class PerksOfRun {
 public:
  PerksOfRun();
  static void Describe(TypeBuilder<PerksOfRun>& type);

  Routine Prepare(SceneObject& run);  // runs while the player is in the hub; takes 2 seconds at most
  // Makes the deck. Called at the first step, when the player can no longer change runner, gear and pet.
  void Deal();
  // Lets the player choose a perk, or gives him a random one if `drawn`. Returns whether no choice is open afterwards.
  bool Offer(bool drawn);
  void End();  // closes an open choice without a card

  PerkChoice::PerkChoiceMomentConductor& Moments() const { return *moments_; }
  Perks::PerksDeck* Deck() const { return deck_.get(); }  // empty before Deal

 private:
  Ref<SceneObject> PerksPrefab_;  // prefab with the PerkChoiceMomentConductor
  // Ids of the powers offered in the first choice of a player who has never chosen a perk.
  std::vector<int> FirstCards_;

  Ref<PerkChoice::PerkChoiceMomentConductor> moments_;
  std::shared_ptr<Perks::PerksDeck> deck_;
};

}  // namespace Vantor
