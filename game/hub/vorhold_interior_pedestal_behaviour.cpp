/*
 * Shows the pedestal when the hub screen is entered and hides it for the character info screen.
 */
#include "game/hub/vorhold_interior_pedestal_behaviour.h"

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "game/runner/spawning/menu_actor_positions.h"

namespace Vantor::Hub {

void VorholdInteriorPedestalBehaviour::OnStart() {
  auto* const screens = scenes->FindAny<UI::MenuActorPositions>();
  // Without the positions nothing is subscribed, and the pedestal stays as the scene has it.
  if (!screens) return LogError("[Pedestal] Expected MenuActorPositions to be present, hiding will not function", this);
  screens->OnHubScreenEnterEvent.Add(this, &VorholdInteriorPedestalBehaviour::Show);
  screens->OnCharacterInfoScreenEnterEvent.Add(this, &VorholdInteriorPedestalBehaviour::Hide);
}

}  // namespace Vantor::Hub
