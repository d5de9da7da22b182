#pragma once
#include <optional>
#include <string>

#include "engine/ui/button.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Tells the player that he needs a newer version of the game. Cannot be closed.
class UI_GameVersionConflict final : public UIView {
 public:
  static void Describe(TypeBuilder<UI_GameVersionConflict>& type);
  void OnCreate() override;

  // Addresses of the newer version, as soon as live data has named them. The view opens the second; if that is missing
  // or empty, it has no button.
  inline static constinit std::optional<std::string> IOSWebLink, AndroidWebLink;

 private:
  void OpenLink();

  Ref<Button> WeblinkButton_;
};

}  // namespace Vantor::UI
