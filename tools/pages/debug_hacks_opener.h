#pragma once
#include <string>
#include <vector>

#include "engine/routines/routine.h"
#include "engine/routines/task.h"
#include "framework/objects/scene_singleton.h"
#include "game/names.h"

namespace Vantor::Tools {

// Opens the debug menu, and closes it again: by F1, by four fingers that rest on the screen, or for whoever asks. Only
// developers have one.
class DebugHacksOpener final : public SceneSingleton<DebugHacksOpener> {
 public:
  static void Begin();  // at each start of the game
  static Task<> ShowDebugHacks(std::string page = {});  // its title; empty: the list of all
  static void HideDebugHacks();
  static void PutAside(Component& component);  // switched off until the menu opens again

  void OnStart() override;
  void OnUpdate() override;

 private:
  Routine ApplySavedState();
  void ShowReadouts();
  void ShowPerkSelectButton();

  float fingersRest_ = 0;  // seconds
  Ref<SceneObject> readouts_;  // made when the first is switched on
  Ref<SceneObject> perkSelectButton_;  // made when the first cards are dealt
  std::vector<Ref<Component>> putAside_;
};

}  // namespace Vantor::Tools
