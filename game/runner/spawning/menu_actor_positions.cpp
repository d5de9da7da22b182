/*
 * Describes the fields that hold the places, offsets and events for runner and pet in the menus.
 * The offsets sit in a shared data asset, while the points belong to a component in the scene,
 * which refers to that asset through ActorSettings.
 */
#include "game/runner/spawning/menu_actor_positions.h"

namespace Vantor::UI {

// The quoted names are separate from the members, so renaming a member leaves its described name
// as it was.
void MenuActorSettings::Describe(TypeBuilder<MenuActorSettings>& type) {
  type.Field("CharacterScreenRunnerPositionOffset", &MenuActorSettings::CharacterScreenRunnerPositionOffset)
      .Field("CharacterScreenRunnerAnglesOffset", &MenuActorSettings::CharacterScreenRunnerAnglesOffset)
      .Field("FlyingPetHubOffset", &MenuActorSettings::FlyingPetHubOffset)
      .Field("GroundPetHubOffset", &MenuActorSettings::GroundPetHubOffset);
}

void MenuActorPositions::Describe(TypeBuilder<MenuActorPositions>& type) {
  using Self = MenuActorPositions;
  // The events are described too, next to the points; the OnView methods and OnBeginPetScreenHide
  // in the header raise them.
  type.Field("ActorSettings", &Self::ActorSettings)
      .Field("HubStartingPoint", &Self::HubStartingPoint)
      .Field("HubPetIdlePoint", &Self::HubPetIdlePoint)
      .Field("HubVorholdDoorPoint", &Self::HubVorholdDoorPoint)
      .Field("RunStartingPoint", &Self::RunStartingPoint)
      .Field("CharacterScreenStandingPoint", &Self::CharacterScreenStandingPoint)
      .Field("CharacterScreenPetPoint", &Self::CharacterScreenPetPoint)
      .Field("OnHubScreenEnterEvent", &Self::OnHubScreenEnterEvent)
      .Field("OnCharacterInfoScreenEnterEvent", &Self::OnCharacterInfoScreenEnterEvent)
      .Field("OnPetScreenEnterEvent", &Self::OnPetScreenEnterEvent)
      .Field("OnPetScreenExitBeginEvent", &Self::OnPetScreenExitBeginEvent);
}

}  // namespace Vantor::UI
