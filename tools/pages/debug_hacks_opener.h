#pragma once
#include <string>
#include <vector>

#include "engine/routines/routine.h"
#include "engine/routines/task.h"
#include "framework/objects/scene_singleton.h"
#include "game/names.h"

namespace Vantor::Tools {

// Opens and closes the debug menu: by F1, by four fingers resting on the screen, or by a call. Exists for developers
// only.
class DebugHacksOpener final : public SceneSingleton<DebugHacksOpener> {
 public:
  static void Begin();  // called at each start of the game
  static Task<> ShowDebugHacks(std::string page = {});  // title of a page; empty: the list of all pages
  static void HideDebugHacks();
  static void PutAside(Component& component);  // disables the component until the menu opens again

  void OnStart() override;
  void OnUpdate() override;

 private:
  Routine ApplySavedState();
  void ShowReadouts();
  void ShowPerkSelectButton();

  float fingersRest_ = 0;  // seconds
  Ref<SceneObject> readouts_;  // made when the first readout is switched on
  Ref<SceneObject> perkSelectButton_;  // made at the first perk choice
  std::vector<Ref<Component>> putAside_;
};

}  // namespace Vantor::Tools
