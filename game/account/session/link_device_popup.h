#pragma once
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/entry.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Shows the code by which another device joins this account, and takes the one that another device shows.
class LinkDevicePopup final : public UIView {
 public:
  static void Describe(TypeBuilder<LinkDevicePopup>& type);
  void OnCreate() override;
  void OnDestroy() override;

  void ShowCode(const std::string& code);
  Task<std::string> NextCode();  // that the player enters; empty: he closes the popup
  void SayItIsWrong();
  void Leave() { Close(); }

 private:
  static std::string SignsOf(const std::string& text);  // as the service knows them
  void ShowWhetherItIsWhole();
  void Enter();

  Ref<Label> OwnCode_, Notice_;
  Ref<Entry> OtherCode_;
  Ref<Button> ConnectButton_, CloseButton_;
  TaskSource<std::string> Entered_;
};

}  // namespace Vantor::UI
