#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/effects/fx.h"
#include "framework/events/game_event_data.h"
#include "game/perks/perks_deck.h"
#include "game/powers/power.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::PerkChoice {

class NoChoiceUI;
class PerkChoiceUIController;
struct PerkSelection;

// Pauses the run and lets the player choose perks. Lives as long as the run.
class PerkChoiceMomentConductor final : public Component {
 public:
  using Cards = Perks::PerksDeck::Cards;
  static void Describe(TypeBuilder<PerkChoiceMomentConductor>& type);

  void PreloadPerkChoice();  // creates the screen early, so that the first choice does not stutter
  // Deals and shows a hand; returns false if a choice is already open or no card can be dealt.
  bool TriggerPerkChoice();
  void Cleanup();  // closes the screen at once, without a choice
  bool ShowRandomlyChosenPerk();  // gives the player one random card without a choice; the run goes on

  Event<const PerkSelection&> PerksSelected;
  Event<> NothingToChoose;  // raised when a choice was due, but no card could be dealt

  static int HandSize();  // number of cards dealt
  static int PickCount();  // number of cards that the player takes, if the hand has that many

  // Ids of powers for lessons: the next hand consists of exactly these cards.
  inline static std::vector<int> OverrideNextPerkChoiceCards;  // ids of powers

  void OnDestroy() override;

 private:
  PerkChoiceUIController& Screen();
  void OnPerkSelectionComplete(const Cards& selectedPerks);
  Routine ClosePerkChoiceWithDelay(Cards selectedPerks);
  void HoldTime(bool on);
  void Close();
  void ActivatePerk(const Perks::PerkDeckCard& card);

  Ref<PerkChoiceUIController> PerkChoicePopup_;  // prefab
  Ref<NoChoiceUI> NoChoicesPerkPopupUI_;  // prefab
  Ref<FX> PerkGainedFX_;  // prefab of the effect around the runner
  float CloseDelay_ = 0.2f;  // seconds from the end of the cards' animation until the run goes on

  Ref<PerkChoiceUIController> screen_;
  Ref<FX> perkGained_;  // attached to the runner; null until the first perk was gained
  bool open_ = false;  // whether a choice is open and has paused the game
};

// Reports a chosen perk to quests and statistics.
class PerkChosenEventData final : public IGameEventData, public IGameEventData::IValueProvider {
 public:
  PerkChosenEventData(int perkID, std::string perkStringID);
  int EventID() const override;
  float ValueChange() const override { return 1; }
  // Number of perks chosen in this run, this one included. Perks chosen in the same frame carry the same total.
  float Total() const override { return static_cast<float>(total_); }

  int ChosenPerkID;  // id of the perk's power
  std::string ChosenPerkStringID;  // id of the perk's item

 private:
  int total_;
};

// Activates a perk that the player has chosen, from cards or for a video, and reports it. `perk`: the id of its item.
void TakePerk(RunnerPawnExtension& runner, const std::shared_ptr<Power>& power, const std::string& perk);

}  // namespace Vantor::PerkChoice
