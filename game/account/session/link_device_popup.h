#pragma once
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/entry.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Shows the code with which another device joins this account, and lets the player enter a code from another device.
class LinkDevicePopup final : public UIView {
 public:
  static void Describe(TypeBuilder<LinkDevicePopup>& type);
  void OnCreate() override;
  void OnDestroy() override;

  void ShowCode(const std::string& code);
  Task<std::string> NextCode();  // waits for the code that the player enters; empty if the popup is closed
  void ShowWrongCode();
  void Leave() { Close(); }

 private:
  static std::string SignsOf(const std::string& text);  // the letters and digits of a code, in upper case
  void ShowWhetherItIsWhole();
  void Enter();

  Ref<Label> OwnCode_, Notice_;
  Ref<Entry> OtherCode_;
  Ref<Button> ConnectButton_, CloseButton_;
  TaskSource<std::string> Entered_;
};

}  // namespace Vantor::UI
