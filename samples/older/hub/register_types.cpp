/*
 * Registers the title menu and the view of the closed Vorhold under their class names.
 */
#include "engine/data/register.h"
#include "samples/older/hub/title_screen_menu.h"
#include "samples/older/hub/view_blocked_vorhold.h"

template <>
void engine::RegisterFolder<"samples/older/hub">() {
  using namespace Vantor::UI;
  Register<TitleScreenMenu>("TitleScreenMenu");
  Register<ViewBlockedVorhold>("ViewBlockedVorhold");
}
