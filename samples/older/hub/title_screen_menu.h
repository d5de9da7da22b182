#pragma once
#include <string>

#include "engine/ui/button.h"
#include "framework/menus/menu.h"
#include "game/names.h"

namespace Vantor::UI {

// A plain title, which leads to any scene and deletes what this device has saved.
class TitleScreenMenu final : public Menu {
 public:
  static void Describe(TypeBuilder<TitleScreenMenu>& type);
  void OnCreate() override;

  void HandlePlayOfflineSceneClicked();
  void PostLogin(bool /*loginSuccess*/) { HandlePlayOfflineSceneClicked(); }
  void DisableMenu() { PlayButton_->SetInteractable(false); }
  static void LoadScene(const std::string& sceneName);
  static void ClearSaveDataClicked();

 private:
  Ref<Button> PlayButton_, PlayOfflineButton_, ClearSaveDataButton_;
  std::string PlaySceneTargetName_;  // scene to load when play is clicked
};

}  // namespace Vantor::UI
