/*
 * Shows a dealt hand of perk cards and turns the player's touches into a choice. ShowCards fills
 * reusable widgets and lets them rise into the row; OnPerkOptionChosen waits until enough cards
 * are selected, raises ChoiceMade, plays the cards' flight and then raises ChoiceComplete.
 * Rewarded videos add two side paths: one returns the hand and goes through ShowCards again, the
 * other selects the whole hand. All of them share selection_, which tells listeners what was
 * offered, chosen and gained by video. Animations run on unscaled time, because the game is paused
 * behind this screen.
 */
#include "game/perks/choice/perk_choice_ui_controller.h"

#include <algorithm>

#include "engine/input/keyboard.h"
#include "engine/math/vector.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/past_runs.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/watch_video.h"
#include "game/perks/choice/perk_choice_filtered_perks_display.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/powers/powers_table.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/ui/widgets/choosing_input.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/ui_tooltip.h"
#include "game/ui/widgets/words_for_tap.h"

namespace Vantor::PerkChoice {

using Perks::DiscardActionType;
using Perks::PerksDeck;

void PerkChoiceUIController::Describe(TypeBuilder<PerkChoiceUIController>& type) {
  using T = PerkChoiceUIController;
  type.Field("HeaderText", &T::HeaderText_)
      .Field("Hint", &T::Hint_)
      .Field("ActivePerksBarContainer", &T::ActivePerksBarContainer_)
      .Field("ActivePerksWord", &T::ActivePerksWord_)
      .Field("ActivePerksIconTemplate", &T::ActivePerksIconTemplate_)
      .Field("Tooltip", &T::Tooltip_)
      .Field("CardTemplate", &T::CardTemplate_)
      .Field("CardContainer", &T::CardContainer_)
      .Field("CardStack", &T::CardStack_)
      .Field("DeckButton", &T::DeckButton_)
      .Field("DiscardButton", &T::DiscardButton_)
      .Field("ReDealButton", &T::ReDealButton_)
      .Field("PickEmAllButton", &T::PickEmAllButton_)
      .Field("FilteredPerksDisplay", &T::FilteredPerksDisplay_)
      .Field("PerkChoiceContent", &T::PerkChoiceContent_)
      .Field("Relic", &T::Relic_)
      .Field("RelicContainer", &T::RelicContainer_)
      .Field("RelicFlightDuration", &T::RelicFlightDuration_)
      .Field("CardAnimationTime", &T::CardAnimationTime_)
      .Field("CardAnimationPauseTime", &T::CardAnimationPauseTime_)
      .Field("CardAnimationStartOffset", &T::CardAnimationStartOffset_)
      .Field("OnLowPassActive", &T::OnLowPassActive);
}

void PerkChoiceUIController::OnCreate() {
  DeckButton_->Clicked.Add(FilteredPerksDisplay_.Get(), &PerkChoiceFilteredPerksDisplay::DisplayPerksInDeck);
  DiscardButton_->Clicked.Add(FilteredPerksDisplay_.Get(), &PerkChoiceFilteredPerksDisplay::DisplayDiscardedPerks);
  ReDealButton_->Clicked.Add(this, [this] { ReDealForVideo(); });
  PickEmAllButton_->Clicked.Add(this, [this] { PickEmAllForVideo(); });
  // The list and the cards take turns: the content is hidden while the list is open and returns
  // when it closes.
  FilteredPerksDisplay_->OnShow.Add(this, [this] { ShowPerkChoiceContent(false); });
  FilteredPerksDisplay_->OnClose.Add(this, [this] { ShowPerkChoiceContent(true); });
}

void PerkChoiceUIController::OnEnable() {
  OnLowPassActive(true);
  // A video can become ready while the screen is open, so the buttons are worked out again at each
  // change. OnDisable drops the subscription; otherwise each opening would add another one.
  if (auto* const videos = Ads::Find()) videos->ReadinessChanged.Add(this, &PerkChoiceUIController::SetupAdButtons);
  FlyRelic();
}

// The keystone flies from its meter to the middle of the screen, and is gone there.
void PerkChoiceUIController::FlyRelic() {
  SceneObject& relic = Instantiate(*Relic_, RelicContainer_.Get());
  relic.SetActive(true);
  constexpr float Waits = 0.1f;  // seconds; the layout needs a frame to put it where the meter stands
  MoveLocalTo(relic, Vec3(0), RelicFlightDuration_).SetDelay(Waits).SetEase(Ease::InOutSine).SetUnscaled();
  // Starts when the flight ends: with a flight of 0.5 seconds, the relic begins to shrink after
  // 0.6.
  ScaleTo(relic, 0, 0.2f).SetDelay(Waits + RelicFlightDuration_).SetUnscaled();
}

void PerkChoiceUIController::OnDisable() {
  OnLowPassActive(false);
  if (auto* const videos = Ads::Find()) videos->ReadinessChanged.RemoveOwner(this);
  // Unsubscribing above is needed in any case, but when the object is being destroyed its children
  // may be gone and must not be touched.
  if (Owner().Destroyed()) return;
  // FlyRelic creates a new relic at each opening, so the used one is removed here.
  RelicContainer_->DestroyChildren();
  for (const auto& widget : widgets_) widget->Owner().SetActive(false);
  // Closing the list also raises OnClose, which brings the content back for the next opening.
  if (FilteredPerksDisplay_->Owner().ActiveItself()) FilteredPerksDisplay_->Close();
}

void PerkChoiceUIController::OnUpdate() {
  const bool isBack = keyboard->BackPressed() || UI::ChoosingInput::Instance().BackTriggered();
  // Back closes the list of cards, but it does not leave the choice itself.
  if (isBack && FilteredPerksDisplay_->Owner().ActiveItself()) FilteredPerksDisplay_->Close();
}

// ---- dealing ----

PerkOptionWidget& PerkChoiceUIController::Widget(std::size_t index) {
  while (widgets_.size() <= index) {
    widgets_.push_back(&Instantiate(*CardTemplate_, CardContainer_.Get()));
    // ShownWidgets takes active widgets for the current hand, so a spare one has to start
    // inactive.
    widgets_.back()->Owner().SetActive(false);
  }
  return *widgets_[index];
}

std::vector<PerkOptionWidget*> PerkChoiceUIController::ShownWidgets() const {
  std::vector<PerkOptionWidget*> shown;
  for (const auto& widget : widgets_) {
    if (widget->Owner().ActiveItself()) shown.push_back(widget.Get());
  }
  return shown;
}

// Index 2 creates the first three widgets. A larger hand creates the rest when it is dealt.
void PerkChoiceUIController::PreloadChoiceWidgets() { Widget(2); }

static bool LastsForRun(const PerksDeck::Card& card) {
  const PowersTableEntry* const power = PowersTable::Find(card->PerkID);
  // A power that is missing from the table counts as one that does not last.
  return power && power->DurationMode == ExpirationMode::Endless;
}

void PerkChoiceUIController::ShowCards(const Cards& drawnPerks, int pickCount) {
  // At least one card and at most the whole hand: 3 picks from a hand of 2 become 2. The hand must
  // not be empty, because clamp needs an upper bound that is not below the lower one.
  pickCount_ = std::clamp(pickCount, 1, static_cast<int>(drawnPerks.size()));
  HeaderText_->SetText(pickCount_ == 1 ? texts->Find("PerkChoice_Title")
                                       : Format(texts->Find("PerkChoice_TitleOfSeveral"), pickCount_));
  // One card with a limited duration is enough to hide the hint, as it would not be true for the
  // whole hand.
  Hint_->SetText(std::ranges::all_of(drawnPerks, LastsForRun) ? texts->Find("PerkChoice_Hint") : "");
  // Hides the previous hand first. Otherwise a hand of 2 after a hand of 3 would keep the old
  // third card.
  for (const auto& widget : widgets_) widget->Owner().SetActive(false);
  const std::vector<int> owned = IRunnerGameLifetime::ActiveInstancePawn()->PerksIDChosenOnRun();
  for (std::size_t i = 0; i < drawnPerks.size(); ++i) {
    PerkOptionWidget& widget = Widget(i);
    widget.Owner().SetActive(true);
    // Undoes the block that AnimateCards put on this widget when the last hand flew away.
    widget.CanvasGroup().SetBlocksTouches(true);
    widget.Initialize(drawnPerks[i], [this] { OnPerkOptionChosen(); });
    // The list of chosen perks can hold an id more than once, so a perk taken twice shows 2.
    widget.ShowOwned(static_cast<int>(std::ranges::count(owned, drawnPerks[i]->PerkID)));
  }
  ShowPiles();
  selection_.Offered = drawnPerks;
  // A new deal after a video passes through here too and counts as well.
  ++selection_.DealsInRun;
  ShowActivePerkIcons();
  SetupAdButtons();
  SetButtonsInteractable(true);
  DealIn();
}

void PerkChoiceUIController::ShowPiles() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  if (!run) return;  // it ended during the cards' animation
  const PerksDeck& deck = *run->CurrentPerksDeck();
  DeckButton_->Owner().FindInChildren<Label>()->SetText(Format("{0}", deck.PerksInDeck().size()));
  DiscardButton_->Owner().FindInChildren<Label>()->SetText(Format("{0}", deck.DiscardedPerks().size()));
}

void PerkChoiceUIController::DealIn() {
  constexpr float Rise = 80, Between = 0.07f, Moves = 0.35f;  // canvas units, seconds, seconds
  float delay = 0;
  for (PerkOptionWidget* const widget : ShownWidgets()) {
    SceneObject& body = widget->Body();
    // The widgets are reused, and the last flight left their bodies elsewhere with scale 0, so
    // alpha, scale and position are set anew.
    widget->CanvasGroup().SetAlpha(0);
    body.SetLocalScale(Vec3(1));
    body.SetLocalPosition({0, -Rise, 0});
    FadeTo(widget->CanvasGroup(), 1, 0.15f).SetDelay(delay).SetUnscaled();
    MoveLocalTo(body, Vec3(0), Moves).SetDelay(delay).SetEase(Ease::OutBack).SetUnscaled();
    delay += Between;
  }
  auto& group = PartOf<CanvasGroup>(Owner());
  group.SetInteractable(false);
  Sequence dealing = StartSequence(this);
  // Touches count again when the cards have landed; this also ends the lock that
  // OnPerkOptionChosen sets. After the loop, delay is one step past the last card: three cards
  // start at 0, 0.07 and 0.14 seconds, the last lands at 0.49, and the lock ends at 0.56.
  dealing.AppendInterval(delay + Moves).AppendCall([&group] { group.SetInteractable(true); });
  dealing.SetUnscaled();
}

// Lets the cards of a second deal fly in, one after the other.
Routine PerkChoiceUIController::AnimateCardsEntry() {
  // ShowCards has already started the normal entry when ReDeal comes here, and both would move the
  // same bodies.
  for (PerkOptionWidget* const widget : ShownWidgets()) KillTweens(widget->Body());  // those of DealIn
  for (int frame = 0; frame < 3; ++frame) co_await NextFrame();  // until each card has its place in the row
  constexpr float Between = 0.15f, Way = 0.6f;  // seconds
  float delay = 0;
  for (PerkOptionWidget* const widget : ShownWidgets()) {
    SceneObject& body = widget->Body();
    widget->CanvasGroup().SetAlpha(1);
    // The body starts at the stack in world coordinates and then moves to local 0, which is its
    // place in the row.
    body.SetPosition(CardStack_->Position());
    body.SetLocalScale(Vec3(0.1f));
    body.SetLocalRotation(AngleAxis(45, Forward));
    const auto play = [delay](Tween tween, Ease ease) { tween.SetDelay(delay).SetEase(ease).SetUnscaled(); };
    play(TurnTo(body, NoRotation, 0.4f), Ease::InBack);
    play(ScaleTo(body, 1.1f, 0.3f), Ease::InCirc);
    play(MoveLocalTo(body, 0, 0, Way), Ease::InOutSine);
    play(MoveLocalTo(body, 1, 0, Way), Ease::InOutBack);
    // The card grows to 1.1 on its way and settles at 1 after landing. The third card sets off at
    // 0.3 seconds, lands at 0.9 and rests at 1.0.
    ScaleTo(body, 1, 0.1f).SetDelay(delay + Way).SetUnscaled();
    delay += Between;
  }
}

// ---- active perks ----

void PerkChoiceUIController::ShowActivePerkIcons() {
  ActivePerksBarContainer_->DestroyChildren();
  // Hidden until AddIcon adds an icon, so that the word does not stand beside an empty bar.
  ActivePerksWord_->SetActive(false);
  const IRunnerGameLifetime& run = *IRunnerGameLifetime::ActiveInstance();
  for (const int id : run.ActivePawn()->PerksIDChosenOnRun()) {
    if (const auto card = run.CurrentPerksDeck()->FindCard(id)) AddIcon(*card);
  }
}

void PerkChoiceUIController::AddIcon(const Perks::PerkDeckCard& card) {
  const Perks::PerkDisplayData& shown = card.DisplayData;
  ActivePerksWord_->SetActive(true);
  Instantiate(*ActivePerksIconTemplate_, ActivePerksBarContainer_.Get())
      .Initialize(UI::LocalizedTextHelper::LocalizeDefault(shown.PerkTitleKey),
                  UI::DescriptionOfPower(shown.PerkDescriptionKey), shown.PerkIconImageAssetLocation, Tooltip_.Get());
  // Fitted after each new icon, because the bar now holds one more.
  UI::FitIcons(*ActivePerksBarContainer_, 1000, 120);
}

// ---- selection ----

void PerkChoiceUIController::OnPerkOptionChosen() {
  // Switched off with the first card already, so that a new deal cannot replace a hand that is
  // partly chosen.
  SetButtonsInteractable(false);
  Cards chosen;
  for (const PerkOptionWidget* const widget : ShownWidgets()) {
    if (widget->Selected()) chosen.push_back(widget->Card());
  }
  // With 2 cards to pick, the first touch ends here and the second goes on. More cards than needed
  // pass too, which PickEmAllForVideo relies on.
  if (std::ssize(chosen) < pickCount_) return;
  selection_.Chosen = chosen;
  // Keeps further touches out during the flight. DealIn unlocks the screen again with the next
  // hand.
  PartOf<CanvasGroup>(Owner()).SetInteractable(false);
  // In wide windows the card grows over them.
  HeaderText_->SetText("");
  Hint_->SetText("");
  ChoiceMade(selection_);
  // Cleared after ChoiceMade, so listeners still see whether a video helped, but the next choice
  // does not inherit it.
  selection_.Rerolled = selection_.PickedAll = false;
  // The chosen cards are captured by value, since this method has long returned when the flight
  // ends.
  AnimateCards().OnComplete([this, chosen] {
    ChoiceComplete(chosen);  // puts the hand away
    ShowPiles();
  });
}

// Puts the whole hand back into the deck and deals a new one.
void PerkChoiceUIController::ReDeal() {
  SetButtonsInteractable(false);
  // With nothing selected, AnimateCards treats the whole hand as cards to put away.
  for (PerkOptionWidget* const widget : ShownWidgets()) widget->SetSelected(false);
  AnimateCards(true).OnComplete([this] {
    using Conductor = PerkChoiceMomentConductor;
    PerksDeck& deck = *IRunnerGameLifetime::ActiveInstance()->CurrentPerksDeck();
    ShowCards(deck.DrawXCards(Conductor::HandSize()), Conductor::PickCount());
    // Comes after ShowCards, because it animates the widgets that ShowCards has just activated.
    StartRoutine(AnimateCardsEntry());
  });
}

// First the other cards fly to the deck or to the discarded cards, then the chosen ones, which are seen in the middle
// for a moment, to the icons of the run's perks.
Sequence PerkChoiceUIController::AnimateCards(bool shuffleAllBackIntoDeck) {
  constexpr float SeenInTheMiddle = 0.8f;  // seconds, with the way there
  std::vector<PerkOptionWidget*> others = ShownWidgets();
  // The partition moves the selected widgets to the end and returns that part as `chosen`. Being
  // stable, it keeps the order of the row in both parts, so the cards leave one after the other
  // from one side.
  const auto chosen = std::ranges::stable_partition(others, [](const auto* widget) { return !widget->Selected(); });
  Sequence sequence = StartSequence(this);
  sequence.SetUnscaled();
  float at = 0;
  for (PerkOptionWidget* const widget : others) {
    KillTweens(widget->Body(), true);  // it may still be on its way into the row
    widget->SetInteractable(false);
    widget->CanvasGroup().SetBlocksTouches(false);  // a press that begins now must not take a card of the next deal
  }
  // Stops where the chosen cards begin.
  for (auto widget = others.begin(); widget != chosen.begin(); ++widget) {
    SceneObject& body = (*widget)->Body();
    // In a new deal the whole hand returns to the deck, whatever the single cards say about being
    // discarded.
    const DiscardActionType action =
        shuffleAllBackIntoDeck ? DiscardActionType::Reshuffle : (*widget)->Card()->DiscardAction;
    // An exiled card goes to neither pile, so it shrinks where it lies.
    if (action != DiscardActionType::Exile) {
      const Button& pile = action == DiscardActionType::Reshuffle ? *DeckButton_ : *DiscardButton_;
      sequence.Insert(at, MoveTo(body, pile.Owner().Position(), CardAnimationTime_).SetEase(Ease::InQuad));
    }
    sequence.Insert(at, ScaleTo(body, 0, CardAnimationTime_).SetEase(Ease::InQuad));
    at += CardAnimationStartOffset_;
  }
  const Vec3 centre = CardContainer_->Position(), bar = ActivePerksBarContainer_->Position();
  for (PerkOptionWidget* const widget : chosen) {
    SceneObject& body = widget->Body();
    // The chosen cards set off for the middle at once, while the others are still leaving.
    sequence.Insert(0, MoveTo(body, centre, CardAnimationTime_).SetEase(Ease::OutBack));
    // With an offset of 0.1 and two cards put away, `at` is 0.2 here, so the first chosen card
    // leaves the middle at 1.0 seconds and the next at 1.1.
    const float leaves = at + SeenInTheMiddle;
    sequence.Insert(leaves, MoveTo(body, bar, CardAnimationTime_).SetEase(Ease::InBack));
    sequence.Insert(leaves, ScaleTo(body, 0, CardAnimationTime_).SetEase(Ease::InBack));
    // The icon appears when the card sets off, so the bar already has it when the card arrives.
    sequence.InsertCall(leaves, [this, card = widget->Card()] { AddIcon(*card); });
    at += CardAnimationStartOffset_;
  }
  // Lets the player see the new icon before ChoiceComplete closes the screen. A new deal has no
  // chosen cards and goes on without this pause.
  if (!chosen.empty()) sequence.AppendInterval(CardAnimationPauseTime_);
  return sequence;
}

void PerkChoiceUIController::SetButtonsInteractable(bool on) {
  for (const auto& button : {DeckButton_, DiscardButton_, ReDealButton_, PickEmAllButton_}) button->SetInteractable(on);
}

// ---- rewarded videos ----

constexpr std::string_view PickEmAllPlacement = "RV_PickEmAll", ReDealPlacement = "RV_ReDeal";

static bool IsPickEmAllOffered() {
  const auto* const videos = Ads::Find();
  const auto* const config = videos ? videos->TryGetRewardedConfig(PickEmAllPlacement) : nullptr;
  if (!config || !Ads::OffersVideo(PickEmAllPlacement)) return false;
  const int shown = IRunnerGameLifetime::ActiveInstance()->PerkChoicesShown;
  // Offered from the configured number of finished runs on, and while the run has shown fewer
  // choices than the limit: with a limit of 2, a count of 1 still passes and a count of 2 does
  // not.
  return FinishedRuns() >= config->GetIntProperty("minimumRuns") && shown < config->GetIntProperty("limit");
}

void PerkChoiceUIController::SetupAdButtons() {
  const bool pickAll = IsPickEmAllOffered();
  PickEmAllButton_->Owner().SetActive(pickAll);
  // The two videos are not offered together; taking all cards goes before a new deal.
  ReDealButton_->Owner().SetActive(!pickAll && Ads::OffersVideo(ReDealPlacement));
}

// No card can be chosen while the video loads.
Task<bool> PerkChoiceUIController::WatchVideo(std::string_view placement) {
  const auto letChoose = [this](bool on) {
    SetButtonsInteractable(on);
    for (PerkOptionWidget* const widget : ShownWidgets()) widget->SetInteractable(on);
  };
  letChoose(false);
  const bool isSeen = co_await Ads::WatchVideo(std::string(placement));
  // Also done after a video that was not seen to its end, so that the player can go on choosing.
  letChoose(true);
  co_return isSeen;
}

Task<> PerkChoiceUIController::ReDealForVideo() {
  if (!co_await WatchVideo(ReDealPlacement)) co_return;
  // Stays set through the new deal, since ShowCards does not touch it, and is reported with the
  // choice that follows.
  selection_.Rerolled = true;
  ReDeal();
}

Task<> PerkChoiceUIController::PickEmAllForVideo() {
  if (!co_await WatchVideo(PickEmAllPlacement)) co_return;
  selection_.PickedAll = true;
  for (PerkOptionWidget* const widget : ShownWidgets()) widget->SetSelected(true);
  // Takes the same path as a choice by touch. The whole hand is selected, and pickCount_ is at
  // most its size, so the check there passes.
  OnPerkOptionChosen();
}

void PerkChoiceUIController::ShowPerkChoiceContent(bool show) { PerkChoiceContent_->SetActive(show); }

}  // namespace Vantor::PerkChoice
