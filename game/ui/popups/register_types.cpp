#include "engine/data/register.h"
#include "game/ui/popups/placeholder_popup.h"

template <>
void engine::RegisterFolder<"game/ui/popups">() {
  Register<Vantor::UI::PlaceholderPopup>("PlaceholderPopup");
}
