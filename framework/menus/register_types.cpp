/*
 * Makes the menu classes known to the engine by name, and has KeepWhileRunning look after the
 * shared menuFocus pointer, which starts as null.
 */
#include "engine/data/register.h"
#include "framework/menus/menu.h"
#include "framework/menus/showable.h"
#include "framework/menus/textbox_with_resizing_background.h"

template <>
void engine::RegisterFolder<"framework/menus">() {
  using namespace Ostrel::Nembra::GameCore;
  KeepWhileRunning<menuFocus>();
  Register<Showable>("Showable");
  Register<TweenShowable>("TweenShowable");
  Register<Menu>("Menu");
  Register<IMenuOpener>("IMenuOpener");
  Register<MenuOpener>("MenuOpener");
  Register<TextboxWithResizingBackground>("TextboxWithResizingBackground");
}
