/*
 * Sends the back key to the menus that have the focus, and opens and closes menus. A focused menu
 * that sees the key raises it in the shared menuFocus, which asks its menus in order until one
 * uses the press; leavesBack_ is how a menu passes it on.
 */
#include "framework/menus/menu.h"

#include <algorithm>

#include "engine/input/keyboard.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"

namespace Ostrel::Nembra::GameCore {

void Menu::Describe(TypeBuilder<Menu>& type) { type.Base<TweenShowable>(); }

void Menu::OnUpdate() {
  if (hasFocus_ && keyboard->BackPressed()) menuFocus->RaiseBackPressed();
}

void Menu::SetHasFocus(bool on) {
  if (std::exchange(hasFocus_, on) != on) menuFocus->Set(*this, on);
}

void Menu::OnBackPressed() {
  // Noted before the call, as a handler may remove itself or destroy the menu.
  leavesBack_ = BackLeft.Empty();
  BackLeft();
}

void MenuFocus::Set(Menu& menu, bool on) {
  std::erase_if(menus_, [&](const Ref<Menu>& other) { return !other || other.Get() == &menu; });
  if (on) menus_.push_back(&menu);
}

std::vector<Ref<Menu>> MenuFocus::InOrder() const {
  std::vector<Ref<Menu>> menus(menus_.rbegin(), menus_.rend());
  std::erase(menus, nullptr);
  // With A, B and C focused in this order and B getting keys first, the result is B, C, A.
  std::ranges::stable_partition(menus, [](const Ref<Menu>& menu) { return menu->GetsKeysFirst(); });
  return menus;
}

const Menu* MenuFocus::First() const {
  const Menu* latest = nullptr;
  for (const Ref<Menu>& menu : menus_) {
    if (menu && (!latest || menu->GetsKeysFirst() || !latest->GetsKeysFirst())) latest = menu.Get();
  }
  return latest;
}

void MenuFocus::RaiseBackPressed() {
  // Once a frame: a menu that gets the focus by this press must hear only the next one.
  if (std::exchange(raisedIn_, Time::Frame()) == Time::Frame()) return;
  bool isUsed = false;
  BackComes(isUsed);
  if (isUsed) return;
  // InOrder gives a list of its own, so handlers may change the focus during the loop.
  for (const Ref<Menu>& menu : InOrder()) {
    if (!menu || !menu->ActiveAndEnabled()) continue;
    // An override of OnBackPressed that leaves this alone has used the press.
    menu->leavesBack_ = false;
    try {
      menu->OnBackPressed();
      if (!menu || !menu->leavesBack_) return;
    } catch (...) {
      LogException(std::current_exception(), "The back key", menu.Get());
    }
    if (menu) menu->OnNoWayBack();
  }
}

Menu& MenuOpener::OpenMenu(const Menu& menuTemplate) {
  Menu& menu = Instantiate(menuTemplate);
  menu.Show();
  return menu;
}

void MenuOpener::CloseMenu(Menu& menu) {
  SceneObject* const object = &menu.Owner();
  if (!menu.Shown()) return Destroy(object);
  // Added before Hide, in case that raises Hidden at once.
  menu.Hidden.Add(object, [object] { Destroy(object); });
  menu.Hide();
}

}  // namespace Ostrel::Nembra::GameCore
