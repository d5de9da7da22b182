#include "framework/menus/menu.h"

#include "engine/input/keyboard.h"
#include "engine/objects/scene_object.h"

namespace Ostrel::Nembra::GameCore {

void Menu::Describe(TypeBuilder<Menu>& type) { type.Base<TweenShowable>(); }

void Menu::OnUpdate() {
  if (hasFocus_ && keyboard->BackPressed()) OnBackPressed();
}

Menu& MenuOpener::OpenMenu(const Menu& menuTemplate) {
  Menu& menu = Instantiate(menuTemplate);
  menu.Show();
  return menu;
}

void MenuOpener::CloseMenu(Menu& menu) {
  SceneObject* const object = &menu.Owner();
  if (!menu.Shown()) return Destroy(object);
  menu.Hidden.Add(object, [object] { Destroy(object); });
  menu.Hide();
}

}  // namespace Ostrel::Nembra::GameCore
