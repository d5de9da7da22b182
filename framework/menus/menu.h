#pragma once
#include <cstdint>
#include <vector>

#include "framework/menus/showable.h"

namespace Ostrel::Nembra::GameCore {

// A screen or popup. Only one menu hears a press of the back key: of those with the focus, the latest that does not
// leave the key to others.
class Menu : public TweenShowable {
 public:
  static void Describe(TypeBuilder<Menu>& type);

  bool HasFocus() const { return hasFocus_; }

  // Raised when this menu's OnBackPressed leaves the key to others: for a bar with a back button.
  Event<> BackLeft;

  void OnUpdate() override;

 protected:
  void SetHasFocus(bool on);  // called by derived menus
  virtual void OnBackPressed();  // leaves the key to the next menu unless it is overridden
  // Called when the back key was left to the next menu, or when OnBackPressed has failed because of a damaged file.
  virtual void OnNoWayBack() {}
  virtual bool GetsKeysFirst() const { return false; }  // true: hears keys before menus that got the focus later

 private:
  friend class MenuFocus;
  bool hasFocus_ = false, leavesBack_ = false;
};

// The menus with the focus, in the order in which they got it.
class MenuFocus {
 public:
  void Set(Menu& menu, bool on);
  const Menu* First() const;  // the menu that hears keys first; null when none has the focus
  void RaiseBackPressed();  // may be called several times in a frame; only the first call counts

  // Raised before any menu hears the back key. A listener that uses the key, as a bubble does to close, sets it to
  // true.
  Event<bool&> BackComes;

 private:
  std::vector<Ref<Menu>> InOrder() const;  // the order in which they hear keys

  std::vector<Ref<Menu>> menus_;
  std::uint64_t raisedIn_ = ~0ull;  // number of the frame in which RaiseBackPressed last ran
};
inline constinit MenuFocus* menuFocus = nullptr;

// Creates menus from their templates, and removes them after they have hidden.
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
