/*
 * Gathers in one data asset what a first run needs, the scene, the orchestrator's configuration
 * and the board's configuration; the strings in Describe tie each field to its value in the data,
 * so a renamed field keeps its string.
 */
#pragma once
#include "framework/debug/validation_utilities.h"
#include "game/map/game_board_configuration.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor::FTUE {

// What a new player's first run uses.
class FTUERunnerConfiguration final : public DataAsset {
 public:
  static void Describe(TypeBuilder<FTUERunnerConfiguration>& type) {
    type.Field("FirstFTUEScene", &FTUERunnerConfiguration::FirstFTUEScene)
        .Field("FirstRunConfiguration", &FTUERunnerConfiguration::FirstRunConfiguration)
        .Field("FTUEBoardConfiguration", &FTUERunnerConfiguration::FTUEBoardConfiguration);
  }

  SceneName FirstFTUEScene;  // the title loads this scene
  Ref<TrackOrchestratorConfiguration> FirstRunConfiguration;
  Ref<ExplorationScoutMode::GameBoardConfiguration> FTUEBoardConfiguration;
};

}  // namespace Vantor::FTUE
