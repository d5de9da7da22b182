/*
 * Offers the authored roads and difficulties and starts a run on a chosen road. StartRunOn leaves
 * the present hub or run, sets the overrides for the road and lets a waiting routine start the run
 * from the next hub. The last road's name is kept in the player preferences.
 */
#include "tools/road/choose_road.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/text/text.h"
#include "framework/boot/application_lifetime.h"
#include "framework/files/player_prefs_plus.h"
#include "game/hub/exploration_controller.h"
#include "game/run/flow/runner_game_lifetime.h"

namespace Vantor::Tools {

static constexpr std::string_view PrevOrchestratorKey = "PrevDebugOrchestratorID";

std::vector<TrackConfiguration> AllRoads() {
  auto roads = assets->Get<TrackConfigurationHolderSO>("tools/roads").TrackConfigurations;
  // Works on a copy of the list, so the asset keeps its incomplete roads. StartRunOn relies on the
  // filter when it reads each orchestrator's name.
  std::erase_if(roads, [](const auto& road) { return !road.TrackSystemConfiguration || !road.TrackOrchestrators; });
  return roads;
}
const std::vector<Ref<LinearDifficultySequence>>& AllDifficulties() {
  return assets->Get<DifficultySequenceHolderSO>("tools/difficulties").DifficultySequences;
}

static Routine RunFromNextHub(Ref<ExplorationController> former) {
  // The old hub can still be the instance for a while, so a hub counts only if it differs from the
  // one noted before leaving.
  const auto hasChanged = [former] {
    const Ref<ExplorationController> hub = ExplorationController::Instance();
    return hub && hub != former;
  };
  co_await Until(hasChanged);
  ExplorationController& hub = *ExplorationController::Instance();
  // The routine is handed to the new hub, which runs it from here on.
  hub.StartRoutine(hub.StartFTUERun());
}

bool StartRunOn(std::string_view road) {
  const auto roads = AllRoads();
  const auto found = std::ranges::find_if(roads, [road](const TrackConfiguration& each) {
    return EqualsIgnoringCase(each.TrackOrchestrators->Name(), road);
  });
  // Checked first, so an unknown road leaves the current run and the overrides untouched.
  if (found == roads.end()) return false;
  // Started before ReturnToHub, while Instance still gives the hub that is to be left. It runs on
  // the ApplicationLifetime because the new hub doesn't exist yet.
  ApplicationLifetime::Instance()->StartRoutine(RunFromNextHub(ExplorationController::Instance()));
  RunnerGameLifetime::ReturnToHub();
  ExplorationController::TrackSystemConfigurationOverride = found->TrackSystemConfiguration;
  ExplorationController::TrackOrchestratorConfigurationOverride = found->TrackOrchestrators;
  return true;
}

void RememberRoad(const std::string& road) { PlayerPrefsPlus::SetString(PrevOrchestratorKey, road); }
std::optional<std::string> LastRoad() { return PlayerPrefsPlus::GetString(PrevOrchestratorKey, std::nullopt); }

void SetDifficulty(LinearDifficultySequence& difficulty) {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  // Throws NotFound if there is no active run or it has no configuration to change.
  if (!run || !run->NembraConfigurationAsset()) throw NotFound("There is no run.");
  run->NembraConfigurationAsset()->DifficultySequence = &difficulty;
}

}  // namespace Vantor::Tools
