#pragma once
#include <map>
#include <string>

#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class TrackOrchestratorConfigurationCollection;
class TrackSystemConfigurationCollection;
}  // namespace Ostrel::Nembra::RunnerMode

// Boot steps that read live flags.
namespace Vantor {

// Loads the road of ordinary runs. The game cannot start without it.
class FetchDefaultOrchestratorConfigurationBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<FetchDefaultOrchestratorConfigurationBootStep>& type);
  Routine Run() override;

 private:
  Ref<TrackOrchestratorConfigurationCollection> OrchestratorConfigurations_;
  Ref<TrackSystemConfigurationCollection> SystemConfigurations_;
};

// Adds game variables to those in assets/values. Formulas of powers use them.
class AddGameDesignerVariablesBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Connects the game variables to the code that reads them. Must run after all variables are added.
class LinkGlobalVariablesBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Does nothing: live flags have taken the place of values that are marked in assets.
class InitializeRemoteConfigBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override { co_return; }
  static std::map<std::string, Ref<Object>> GetScriptableObjectsWithRemoteConfigValueAttribute() { return {}; }
};

// Loads the table of powers.
class LoadPowersStatsBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
