/*
 * Registers the components and views of this folder under string names, which here equal the C++
 * class names.
 */
#include "engine/data/register.h"
#include "game/characters/screens/character_hub_view.h"
#include "game/characters/screens/character_preview_widget.h"
#include "game/characters/screens/character_selection_view.h"
#include "game/characters/screens/traits_progress.h"

// The specialisation is selected by the path in its template argument, so the caller has to spell
// the folder in exactly the same way; another spelling names a different specialisation.
template <>
void engine::RegisterFolder<"game/characters/screens">() {
  using namespace Vantor::Characters;
  Register<CharacterInfoWidget>("CharacterInfoWidget");
  Register<CharacterPreviewWidget>("CharacterPreviewWidget");
  Register<CharacterSlotWidget>("CharacterSlotWidget");
  Register<CharacterTraitsProgressScrollLevel>("CharacterTraitsProgressScrollLevel");
  Register<EarnedTraitPanel>("EarnedTraitPanel");
  Register<TraitPreviewSlot>("TraitPreviewSlot");
  Register<TraitsProgressBarElement>("TraitsProgressBarElement");
  Register<TraitsProgressScrollUI>("TraitsProgressScrollUI");
  Register<TraitsUpgradePreviewWidget>("TraitsUpgradePreviewWidget");
  Register<UI_ViewCharacterHub>("UI_ViewCharacterHub");
  Register<UI_ViewCharacterSelection>("UI_ViewCharacterSelection");
}
