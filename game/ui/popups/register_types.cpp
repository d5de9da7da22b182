/*
 * Registers the folder's component types under string names. The string is separate from the type,
 * so renaming a class does not change its registered name.
 */
#include "engine/data/register.h"
#include "game/ui/popups/back_leaves_game.h"
#include "game/ui/popups/confirmations.h"
#include "game/ui/popups/generic_popup.h"
#include "game/ui/popups/placeholder_popup.h"

template <>
void engine::RegisterFolder<"game/ui/popups">() {
  using namespace Vantor::UI;
  Register<BackLeavesGame>("BackLeavesGame");
  Register<PlaceholderPopup>("PlaceholderPopup");
  Register<GenericPopup>("GenericPopup");
  Register<ConfirmationMessagePopup>("ConfirmationMessagePopup");
  Register<ConfirmationPopup>("ConfirmationPopup");
  Register<PopupConfirmation>("PopupConfirmation");
}
