#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class TrackOrchestratorConfigurationCollection;
class TrackSystemConfigurationCollection;
}  // namespace Ostrel::Nembra::RunnerMode

// What live flags say when the game starts.
namespace Vantor {

// The road of an ordinary run. Without an answer the game cannot start.
class FetchDefaultOrchestratorConfigurationBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<FetchDefaultOrchestratorConfigurationBootStep>& type);
  Routine Run() override;

 private:
  Ref<TrackOrchestratorConfigurationCollection> OrchestratorConfigurations_;
  Ref<TrackSystemConfigurationCollection> SystemConfigurations_;
};

// Game variables beyond those in assets/values. Formulas of powers read them.
class AddGameDesignerVariablesBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Hands the game variables to the code that reads them. Once all of them are there.
class LinkGlobalVariablesBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// The table of powers.
class LoadPowersStatsBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
