#pragma once
#include "framework/menus/showable.h"

namespace Ostrel::Nembra::GameCore {

// A screen or popup: one that has the player's attention hears the back key.
class Menu : public TweenShowable {
 public:
  static void Describe(TypeBuilder<Menu>& type);

  bool HasFocus() const { return hasFocus_; }

  void OnUpdate() override;

 protected:
  void SetHasFocus(bool on) { hasFocus_ = on; }  // derived menus say when
  virtual void OnBackPressed() {}

 private:
  bool hasFocus_ = false;
};

// Makes menus from their templates, and removes them once they have hidden.
class IMenuOpener {
 public:
  virtual ~IMenuOpener() = default;
  virtual Menu& OpenMenu(const Menu& menuTemplate) = 0;
  virtual void CloseMenu(Menu& menu) = 0;
};

class MenuOpener final : public Component, public IMenuOpener {
 public:
  Menu& OpenMenu(const Menu& menuTemplate) override;
  void CloseMenu(Menu& menu) override;
};

}  // namespace Ostrel::Nembra::GameCore
