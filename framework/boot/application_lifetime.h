#pragma once
#include <string>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/boot/load_scene_boot_step.h"
#include "framework/boot/scriptable_coroutine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Starts the game from the first scene and exists as long as the game runs: routines that must outlive a change of
// scenes are started on it. Delivers the waiting game events once a frame.
class ApplicationLifetime final : public Component {
 public:
  static void Describe(TypeBuilder<ApplicationLifetime>& type);
  static ApplicationLifetime* Instance();  // the ApplicationLifetime created last; null when there is none

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  LoadSceneBootStep* FirstSceneBoot() const { return FirstSceneBoot_.Get(); }
  void SetFirstSceneBoot(LoadSceneBootStep* step) { FirstSceneBoot_ = step; }
  bool IsApplicationReady() const { return isApplicationReady_; }
  const std::string& Failure() const { return failure_; }  // why the game could not start; empty: it could
  Event<std::string> Failed;  // raised with the text of Failure, to show it to the player

  // The scene named after "-FirstBootScene" on the command line; empty when there is none. A boot step may use it.
  static std::string GetFirstBootSceneOverride();

 private:
  Routine Boot();

  Ref<ScriptableCoroutine> ApplicationBootSequence_;  // required; creates what every scene needs
  Ref<LoadSceneBootStep> FirstSceneBoot_;  // loads the first scene after that; may be null
  bool isApplicationReady_ = false;
  std::string failure_;
};

}  // namespace Ostrel::Nembra::GameCore
