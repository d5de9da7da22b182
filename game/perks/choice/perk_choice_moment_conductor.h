#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/effects/fx.h"
#include "framework/events/game_event_data.h"
#include "game/perks/perks_deck.h"

namespace Vantor::PerkChoice {

class NoChoiceUI;
class PerkChoiceUIController;
struct PerkSelection;

// The moment in a run in which time stands still and the player chooses perks. Lives with the run.
class PerkChoiceMomentConductor final : public Component {
 public:
  using Cards = Perks::PerksDeck::Cards;
  static void Describe(TypeBuilder<PerkChoiceMomentConductor>& type);

  void PreloadPerkChoice();  // makes the screen, so that the first moment need not
  bool TriggerPerkChoice();  // deals and shows a hand; false when one is shown already or no card can be dealt
  void Cleanup();  // ends the moment at once: nothing is chosen
  bool ShowRandomlyChosenPerk();  // one card that the player gets without being asked, while the run goes on

  Event<const PerkSelection&> PerksSelected;
  Event<> NothingToChoose;  // a choice was asked for, but no card could be dealt

  static int HandSize();  // cards that are dealt
  static int PickCount();  // cards that the player takes, if there are as many

  // The next moment deals just these; then they are forgotten. For lessons.
  inline static std::vector<int> OverrideNextPerkChoiceCards;  // ids of powers

  void OnDestroy() override;

 private:
  PerkChoiceUIController& Screen();
  void OnPerkSelectionComplete(const Cards& selectedPerks);
  Routine ClosePerkChoiceWithDelay(Cards selectedPerks);
  void HoldTime(bool on);
  void Close();
  void ActivatePerk(const Perks::PerkDeckCard& card);

  Ref<PerkChoiceUIController> PerkChoicePopup_;  // a template
  Ref<NoChoiceUI> NoChoicesPerkPopupUI_;  // a template
  Ref<FX> PerkGainedFX_;  // a template; around the runner
  float CloseDelay_ = 0.2f;  // seconds from the choice until the run goes on
  float ResumeInSeconds_ = 0.8f;  // until it is at full speed: there may be a block right ahead

  Ref<PerkChoiceUIController> screen_;
  Ref<FX> perkGained_;  // at the runner, once there was one
  bool open_ = false;  // time stands still because of it
};

// A perk was chosen, for quests and statistics.
class PerkChosenEventData final : public IGameEventData, public IGameEventData::IValueProvider {
 public:
  PerkChosenEventData(int perkID, std::string perkStringID, int totalChosen)
      : ChosenPerkID(perkID), ChosenPerkStringID(std::move(perkStringID)), total_(totalChosen) {}
  int EventID() const override;
  float ValueChange() const override { return 1; }
  float Total() const override { return static_cast<float>(total_); }  // in this run, with this one

  int ChosenPerkID;  // of its power
  std::string ChosenPerkStringID;  // of its item

 private:
  int total_;
};

}  // namespace Vantor::PerkChoice
