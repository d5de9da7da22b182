#pragma once
#include <string>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/boot/load_scene_boot_step.h"
#include "framework/boot/scriptable_coroutine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Starts the game from the first scene and stays for as long as it runs. Routines that must outlive a change of scenes
// are started on it. Each frame it has the game events of the frame delivered.
class ApplicationLifetime final : public Component {
 public:
  static void Describe(TypeBuilder<ApplicationLifetime>& type);
  static ApplicationLifetime* Instance();  // the latest that was created; null when there is none

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  LoadSceneBootStep* FirstSceneBoot() const { return FirstSceneBoot_.Get(); }
  void SetFirstSceneBoot(LoadSceneBootStep* step) { FirstSceneBoot_ = step; }
  bool IsApplicationReady() const { return isApplicationReady_; }
  const std::string& Failure() const { return failure_; }  // why the game could not start; empty while all is well
  Event<std::string> Failed;  // with that reason, for the player to see

  // The scene after "-FirstBootScene" on the command line, for whoever wants to heed it; else empty.
  static std::string GetFirstBootSceneOverride();

 private:
  Routine Boot();

  Ref<ScriptableCoroutine> ApplicationBootSequence_;  // makes what every scene needs; required
  Ref<LoadSceneBootStep> FirstSceneBoot_;  // runs after it; may be missing
  bool isApplicationReady_ = false;
  std::string failure_;
};

}  // namespace Ostrel::Nembra::GameCore
