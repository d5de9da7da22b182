#pragma once
#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "engine/tweens/tween.h"
#include "engine/ui/pointer.h"
#include "game/perks/choice/perk_option_widget.h"

namespace Vantor::UI {
class PowerIconWithTooltip;
class UI_Tooltip;
}  // namespace Vantor::UI

namespace Vantor::PerkChoice {

class PerkChoiceFilteredPerksDisplay;

// The cards of one choice, and what the player did with them.
struct PerkSelection {
  Perks::PerksDeck::Cards Offered, Chosen;
  int DealsInRun = 0;  // number of deals in this run, including this one
  bool Rerolled = false, PickedAll = false;  // each was paid with a video
};

// The screen with the dealt cards. Its animations run while the game is paused.
class PerkChoiceUIController final : public Component, public engine::IDragHandler {
 public:
  using Cards = Perks::PerksDeck::Cards;
  static void Describe(TypeBuilder<PerkChoiceUIController>& type);

  // Swallows swipes meant for the runner, so that they don't press a card.
  void OnDrag(const engine::PointerEvent&) override {}

  void PreloadChoiceWidgets();
  // The player takes pickCount cards, or all if there are fewer.
  void ShowCards(const Cards& drawnPerks, int pickCount);

  Event<const PerkSelection&> ChoiceMade;  // raised when the last card is picked
  Event<const Cards&> ChoiceComplete;  // passes the chosen cards, after their animation
  Event<bool> OnLowPassActive;  // true while the screen is open: the music plays through a low-pass filter

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  PerkOptionWidget& Widget(std::size_t index);
  std::vector<PerkOptionWidget*> ShownWidgets() const;
  void ShowActivePerkIcons();
  void AddIcon(const Perks::PerkDeckCard& card);
  void ShowPiles();
  void FlyRelic();
  void DealIn();
  Routine AnimateCardsEntry();
  void OnPerkOptionChosen();
  void ReDeal();
  Sequence AnimateCards(bool shuffleAllBackIntoDeck = false);
  void ShowPerkChoiceContent(bool show);
  void SetupAdButtons();
  Task<bool> WatchVideo(std::string_view placement);
  Task<> ReDealForVideo();
  Task<> PickEmAllForVideo();
  void SetButtonsInteractable(bool on);

  Ref<Label> HeaderText_;
  Ref<Label> Hint_;  // how long perks last
  Ref<SceneObject> ActivePerksBarContainer_;  // holds the icons of the perks chosen in this run
  Ref<SceneObject> ActivePerksWord_;  // says what the icons are
  Ref<UI::PowerIconWithTooltip> ActivePerksIconTemplate_;
  Ref<UI::UI_Tooltip> Tooltip_;
  Ref<PerkOptionWidget> CardTemplate_;
  Ref<SceneObject> CardContainer_;
  Ref<SceneObject> CardStack_;  // the cards of a second deal fly in from there
  Ref<Button> DeckButton_, DiscardButton_;  // each with a text for its number of cards
  Ref<Button> ReDealButton_, PickEmAllButton_;  // each costs a video; at most one of the two is shown
  Ref<PerkChoiceFilteredPerksDisplay> FilteredPerksDisplay_;
  Ref<SceneObject> PerkChoiceContent_;  // hidden while FilteredPerksDisplay_ is open
  Ref<SceneObject> Relic_;  // a picture of the keystone where its meter stands in a run
  Ref<SceneObject> RelicContainer_;  // fills the screen; holds the copy that flies
  float RelicFlightDuration_ = 0.75f;  // seconds
  float CardAnimationTime_ = 0.5f;  // seconds that one card moves
  float CardAnimationPauseTime_ = 0.5f;  // seconds of pause after the last card has moved
  float CardAnimationStartOffset_ = 0.5f;  // seconds between the starts of two cards

  std::vector<Ref<PerkOptionWidget>> widgets_;  // the dealt cards first; the rest are spare and inactive
  int pickCount_ = 1;
  PerkSelection selection_;
};

}  // namespace Vantor::PerkChoice
