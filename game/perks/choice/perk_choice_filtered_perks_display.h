#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/perks/perks_deck.h"

namespace engine {
class Button;
class Label;
class ScrollView;
}  // namespace engine

namespace Vantor::PerkChoice {

class PerkOptionWidget;

// A list of perk cards, grouped by their source.
class PerkChoiceFilteredPerksDisplay final : public Component {
 public:
  struct CardSourceLocalizationKey {
    Perks::PerkSourceType Source = Perks::PerkSourceType::Default;
    std::string LocalizationKey;

    static void Describe(TypeBuilder<CardSourceLocalizationKey>& type);
  };
  static void Describe(TypeBuilder<PerkChoiceFilteredPerksDisplay>& type);

  // The text of `emptyKey` stands in an empty list.
  void Show(const std::string& headerText, const Perks::PerksDeck::Cards& perks,
            std::string_view emptyKey = "PerkChoice_NoCards");
  void DisplayPerksInDeck();  // shows the deck of the current run
  void DisplayDiscardedPerks();
  void DisplayActivePerks();  // perks chosen in the current run; for a button
  void ShowPerksInCharacterHub(const Perks::PerksDeck::Cards& perks, std::function<void()> onClose);
  void Close();

  Event<> OnShow, OnClose;

  void OnCreate() override;

 private:
  void Clear();
  std::string Localize(Perks::PerkSourceType type) const;

  Ref<PerkOptionWidget> CardTemplate_;
  Ref<SceneObject> GroupHeaderTemplate_;  // contains the label with the group's name
  Ref<SceneObject> GridTemplate_;  // container for the cards of one group
  Ref<Label> HeaderText_;
  Ref<SceneObject> CardContainer_;
  Ref<ScrollView> ScrollRect_;
  Ref<Button> BackButton_;
  std::vector<CardSourceLocalizationKey> Localizations_;
  Event<>::Token onCloseInHub_ = 0;
};

}  // namespace Vantor::PerkChoice
