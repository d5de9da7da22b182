#pragma once
#include <string>

#include "engine/ui/button.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Tells the player that he needs a newer version of the game. Cannot be closed.
class UI_GameVersionConflict final : public UIView {
 public:
  static void Describe(TypeBuilder<UI_GameVersionConflict>& type);
  void OnCreate() override;
  void SetLink(const std::string& address);  // address of the newer version; if it is empty, the view has no button

 private:
  void OpenLink();

  Ref<Button> WeblinkButton_;
  std::string link_;
};

}  // namespace Vantor::UI
