/*
 * Fills a scrollable list with perk cards, grouped under one header for each source, and empties
 * it again on closing. The Display methods take their cards from the current run, the hub hands
 * its own in, and both ways end in Show, which rebuilds the list from nothing. OnShow and OnClose
 * let the surrounding screen make room for the list and return afterwards.
 */
#include "game/perks/choice/perk_choice_filtered_perks_display.h"

#include <algorithm>
#include <utility>

#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::PerkChoice {

using Perks::PerksDeck;
using Perks::PerkSourceType;
using UI::LocalizedTextHelper;

void PerkChoiceFilteredPerksDisplay::CardSourceLocalizationKey::Describe(TypeBuilder<CardSourceLocalizationKey>& type) {
  type.Field("Source", &CardSourceLocalizationKey::Source)
      .Field("LocalizationKey", &CardSourceLocalizationKey::LocalizationKey);
}

void PerkChoiceFilteredPerksDisplay::Describe(TypeBuilder<PerkChoiceFilteredPerksDisplay>& type) {
  using T = PerkChoiceFilteredPerksDisplay;
  type.Field("CardTemplate", &T::CardTemplate_)
      .Field("GroupHeaderTemplate", &T::GroupHeaderTemplate_)
      .Field("GridTemplate", &T::GridTemplate_)
      .Field("HeaderText", &T::HeaderText_)
      .Field("CardContainer", &T::CardContainer_)
      .Field("ScrollRect", &T::ScrollRect_)
      .Field("BackButton", &T::BackButton_)
      .Field("Localizations", &T::Localizations_)
      .Operation("DisplayActivePerks", &T::DisplayActivePerks);
}

void PerkChoiceFilteredPerksDisplay::OnCreate() {
  BackButton_->Clicked.Add(this, &PerkChoiceFilteredPerksDisplay::Close);
}

void PerkChoiceFilteredPerksDisplay::Clear() { CardContainer_->DestroyChildren(); }

void PerkChoiceFilteredPerksDisplay::Show(const std::string& headerText, const PerksDeck::Cards& perks,
                                          std::string_view emptyKey) {
  // The list may still be filled from an earlier call, whose cards would otherwise stay above the
  // new ones.
  Clear();
  HeaderText_->SetText(headerText);
  Owner().SetActive(true);
  // This is the order of the groups on the screen. A source type that is not named here gets no
  // group, so a new type has to be added.
  for (const PerkSourceType type : {PerkSourceType::Character, PerkSourceType::Pet,
                                    PerkSourceType::InventoryItemInstance, PerkSourceType::Default}) {
    const auto isOfType = [type](const PerksDeck::Card& card) { return card->Source.SourceType == type; };
    // A source without cards gets no header.
    if (std::ranges::none_of(perks, isOfType)) continue;
    Instantiate(*GroupHeaderTemplate_, CardContainer_.Get()).FindInChildren<Label>()->SetText(Localize(type));
    SceneObject& grid = Instantiate(*GridTemplate_, CardContainer_.Get());
    for (const PerksDeck::Card& card : perks) {
      if (isOfType(card)) Instantiate(*CardTemplate_, &grid).Initialize(card, {});
    }
  }
  if (perks.empty()) {
    Instantiate(*GroupHeaderTemplate_, CardContainer_.Get())
        .FindInChildren<Label>()
        ->SetText(LocalizedTextHelper::LocalizeDefault(emptyKey));
  }
  ScrollRect_->SetVerticalPosition(1);
  OnShow();
}

void PerkChoiceFilteredPerksDisplay::Close() {
  // Listeners are told last, when the list is already hidden and empty.
  Owner().SetActive(false);
  Clear();
  OnClose();
}

// Precondition: a run is active and has a deck.
static const PerksDeck& DeckOfTheRun() { return *IRunnerGameLifetime::ActiveInstance()->CurrentPerksDeck(); }

void PerkChoiceFilteredPerksDisplay::DisplayPerksInDeck() { Show("Perks In Deck", DeckOfTheRun().PerksInDeck()); }
void PerkChoiceFilteredPerksDisplay::DisplayDiscardedPerks() {
  Show("Discarded Perks", DeckOfTheRun().DiscardedPerks(), "PerkChoice_NoneDiscarded");
}
void PerkChoiceFilteredPerksDisplay::DisplayActivePerks() {
  PerksDeck::Cards active;
  for (const int id : IRunnerGameLifetime::ActiveInstancePawn()->PerksIDChosenOnRun()) {
    // An id for which the deck finds no card is left out.
    if (auto card = DeckOfTheRun().FindCard(id)) active.push_back(std::move(card));
  }
  Show("Active Perks", active);
}

void PerkChoiceFilteredPerksDisplay::ShowPerksInCharacterHub(const PerksDeck::Cards& perks,
                                                             std::function<void()> onClose) {
  // Add returns the token of the new callback, exchange stores it and returns the token of the
  // previous one, and Remove takes that one off. So after two visits to the hub, closing the list
  // calls the second callback and not both. A callback stays subscribed after closing, until the
  // next call replaces it.
  OnClose.Remove(std::exchange(onCloseInHub_, OnClose.Add(std::move(onClose))));
  Show(LocalizedTextHelper::LocalizeDefault("CharacterHub_CardsPopup_Title"), perks);
}

std::string PerkChoiceFilteredPerksDisplay::Localize(PerkSourceType type) const {
  for (const CardSourceLocalizationKey& entry : Localizations_) {
    // An entry whose key has no text is passed over, so a later entry for the same source can
    // still match. If none does, the header names the source with a visible note.
    if (entry.Source == type && LocalizedTextHelper::Exists(entry.LocalizationKey)) {
      return LocalizedTextHelper::LocalizeDefault(entry.LocalizationKey);
    }
  }
  return Format("{0} (no localization)", type);
}

}  // namespace Vantor::PerkChoice
