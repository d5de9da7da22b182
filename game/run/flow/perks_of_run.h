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

// The perks of one run: the cards that may come, and the moments in which the player chooses.
class PerksOfRun {
 public:
  static void Describe(TypeBuilder<PerksOfRun>& type);

  Routine Prepare(SceneObject& run);  // behind the hub; 2 seconds at most
  void Deal();  // at the first step: by then the player has chosen runner, gear and pet
  // The player chooses, or gets a drawn card without being asked. True when that is over at once.
  bool Offer(bool drawn);
  void End();  // a choice that is open ends without a card

  PerkChoice::PerkChoiceMomentConductor& Moments() const { return *moments_; }
  Perks::PerksDeck* Deck() const { return deck_.get(); }  // null before Deal

 private:
  Ref<SceneObject> PerksPrefab_;  // carries the PerkChoiceMomentConductor
  std::vector<int> FirstCards_;  // ids of powers: the choice of a player who has never chosen a perk

  Ref<PerkChoice::PerkChoiceMomentConductor> moments_;
  std::shared_ptr<Perks::PerksDeck> deck_;
};

}  // namespace Vantor
