/*
 * Tells the engine which types this folder offers, with one Register call for each.
 */
#include "engine/data/register.h"
#include "game/track/planning/difficulty_sequence.h"
#include "game/track/planning/level.h"
#include "game/track/planning/track_configuration_holders.h"
#include "game/track/planning/track_system_configuration.h"

// The folder's path is the template argument that picks this specialisation of RegisterFolder.
template <>
void engine::RegisterFolder<"game/track/planning">() {
  using namespace Ostrel::Nembra::RunnerMode;
  // The names are bare class names, also for the two types from Vantor, so they cannot tell apart
  // two types that differ only in namespace.
  Register<Vantor::DifficultySequenceHolderSO>("DifficultySequenceHolderSO");
  Register<Level>("Level");
  Register<LinearDifficultySequence>("LinearDifficultySequence");
  Register<Vantor::TrackConfigurationHolderSO>("TrackConfigurationHolderSO");
  Register<TrackOrchestratorConfiguration>("TrackOrchestratorConfiguration");
  Register<TrackOrchestratorConfigurationCollection>("TrackOrchestratorConfigurationCollection");
  Register<TrackSystemConfiguration>("TrackSystemConfiguration");
  Register<TrackSystemConfigurationCollection>("TrackSystemConfigurationCollection");
  Register<TrackSystemConfigurationHeader>("TrackSystemConfigurationHeader");
}
