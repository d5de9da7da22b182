/*
 * Registers the menu, showable, opener and textbox classes under text names. IMenuOpener and
 * MenuOpener are entered separately, so both names are known.
 */
#include "engine/data/register.h"
#include "framework/core/menus/menu.h"
#include "framework/core/menus/textbox_with_resizing_background.h"

template <>
void engine::RegisterFolder<"framework/core/menus">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<Showable>("Showable");
  Register<TweenShowable>("TweenShowable");
  Register<Menu>("Menu");
  Register<IMenuOpener>("IMenuOpener");
  Register<MenuOpener>("MenuOpener");
  Register<TextboxWithResizingBackground>("TextboxWithResizingBackground");
}
