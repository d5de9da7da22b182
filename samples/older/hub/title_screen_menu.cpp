/*
 * Leads from the title to the scene named in PlaySceneTargetName_ and clears saved data on
 * request. Both play buttons end in HandlePlayOfflineSceneClicked, as does PostLogin whatever its
 * result.
 */
#include "samples/older/hub/title_screen_menu.h"

#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"

namespace Vantor::UI {

void TitleScreenMenu::Describe(TypeBuilder<TitleScreenMenu>& type) {
  type.Base<Menu>()
      .Field("PlayButton", &TitleScreenMenu::PlayButton_)
      .Field("PlayOfflineButton", &TitleScreenMenu::PlayOfflineButton_)
      .Field("ClearSaveDataButton", &TitleScreenMenu::ClearSaveDataButton_)
      .Field("PlaySceneTargetName", &TitleScreenMenu::PlaySceneTargetName_);
}

void TitleScreenMenu::OnCreate() {
  for (const Ref<Button>& play : {PlayButton_, PlayOfflineButton_})
    play->Clicked.Add(this, &TitleScreenMenu::HandlePlayOfflineSceneClicked);
  // ClearSaveDataClicked is static, so it is passed as a plain function pointer.
  ClearSaveDataButton_->Clicked.Add(this, &ClearSaveDataClicked);
}

void TitleScreenMenu::HandlePlayOfflineSceneClicked() {
  DisableMenu();
  LoadScene(PlaySceneTargetName_);
}

void TitleScreenMenu::LoadScene(const std::string& sceneName) {
  Services().SceneLoader().LoadAndActivateScene(sceneName, true);
}

void TitleScreenMenu::ClearSaveDataClicked() {
  auto& saves = Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
  saves.DeleteSaveFile({});
  // Empties the data held by the storage as well, not just the file.
  saves.SetData({});
}

}  // namespace Vantor::UI
