#pragma once
#include <cstdint>
#include <vector>

#include "framework/menus/showable.h"

namespace Ostrel::Nembra::GameCore {

// A screen or popup. One press of the back key is for one menu: of those with the focus, the latest that got it and
// does something with the key.
class Menu : public TweenShowable {
 public:
  static void Describe(TypeBuilder<Menu>& type);

  bool HasFocus() const { return hasFocus_; }

  // The back key, when the menu itself leaves it to others: for a bar with a back button.
  Event<> BackLeft;

  void OnUpdate() override;

 protected:
  void SetHasFocus(bool on);  // derived menus say when
  virtual void OnBackPressed();  // the base leaves the key to the menu below
  virtual bool HearsKeysFirst() const { return false; }  // before those that got the focus later

 private:
  friend class MenuFocus;
  bool hasFocus_ = false, leavesBack_ = false;
};

// The menus that have the focus, the latest last.
class MenuFocus {
 public:
  void Set(Menu& menu, bool on);
  const Menu* First() const;  // whom a key is for; null when nobody has the focus
  void TellBackPressed();  // once a frame, whoever notices it first

 private:
  std::vector<Ref<Menu>> InOrder() const;  // in which they hear keys

  std::vector<Ref<Menu>> menus_;
  std::uint64_t toldIn_ = ~0ull;  // frame
};
inline constinit MenuFocus* menuFocus = nullptr;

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
