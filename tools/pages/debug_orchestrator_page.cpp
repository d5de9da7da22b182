/*
 * Fills the page that starts a run on a chosen road and, during a run, steers what is planned
 * next. Outside a run it ends after the list of roads. In a run it adds the forced transitions,
 * the difficulties and the stress level, the first and last of these only if the objects they act
 * on exist. The buttons that change the road hide the menu, while the other rows leave it open.
 */
#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/track/planning/pacer.h"
#include "game/track/planning/track_system.h"
#include "game/track/planning/transitions/force_transition_controller.h"
#include "tools/pages/debug_hacks_opener.h"
#include "tools/pages/debug_pages.h"
#include "tools/road/choose_road.h"

namespace Vantor::Tools {

static void GoTo(const std::string& road) {
  DebugHacksOpener::HideDebugHacks();  // an open menu would stop time, and with it the change of road
  if (!StartRunOn(road)) LogError("[LoadRecentOrchestratorButton] recent debug orchestrator '" + road + "' not found");
}

// Looks the pacer up at each call, so the rows keep no reference to it. An active run with a track
// system is needed, which ShowRoads checks before it adds these rows.
static Pacer& PacerOfRun() { return RunnerGameLifetime::Active()->ExposeTrackSystem()->Pacer(); }

static void ShowStress(DebugRows& rows) {
  rows.Section("How much stress it aims at");
  rows.Value(
      "From now on", {0, 1, 0.05f}, [] { return PacerOfRun().GetTargetStressLevel(); },
      [](float level) {
        // The level is stored before the override is switched on, so the override does not start
        // with an older level.
        PacerOfRun().SetOverrideStressLevel(level);
        PacerOfRun().SetUseOverrideStressLevel(true);
      });
  // Switches only the override off; the level that the slider stored is not reset here.
  rows.Button("Up and down by itself", [] { PacerOfRun().SetUseOverrideStressLevel(false); });
}

static void ShowTransitions(DebugRows& rows) {
  // Without a planner, or with one that does not allow forced transitions, even the section title
  // is left out.
  const auto* const planner = ServiceLocator::Find<BaseTransitionPlanner>();
  if (!planner || !planner->EnableForceTransition) return;
  const auto button = [&](const char* name, void (ForceTransitionController::*force)()) {
    rows.Button(name, [force] {
      // All three buttons run this same lambda, so they share one controller. It is created at the
      // first press, and again once the reference has become null.
      static Ref<SceneObject> controller;  // goes with the run
      if (!controller) controller = &Instantiate(assets->Get<SceneObject>("tools/force_transition"));
      (PartOf<ForceTransitionController>(*controller).*force)();
      DebugHacksOpener::HideDebugHacks();
    });
  };
  rows.Section("Where the road leads next");
  button("Into another land", &ForceTransitionController::ForceStraightTransition);
  button("To a fork", &ForceTransitionController::ForceBranchingTransition);
  button("Into another land, then to a fork", &ForceTransitionController::ForceStraightAndBranchingTransition);
}

static void ShowRoads(DebugRows& rows) {
  // The button keeps its own copy of this result, so its text and the road it starts agree even if
  // another road is remembered later.
  const auto last = LastRoad();
  rows.Button(last ? "Go to " + *last : "[no prev debug run]", [last] {
    if (!last) return LogError("[LoadRecentOrchestratorButton] no recent debug orchestrator found");
    GoTo(*last);
  });
  rows.Section("A run on");
  for (const TrackConfiguration& road : AllRoads()) {
    const std::string& name = road.TrackOrchestrators->Name();
    rows.Button(name, [name] {
      // Comes before the start is tried, so the road is remembered even if it is not found.
      RememberRoad(name);
      GoTo(name);
    });
  }
  if (!IsInRun()) return;
  ShowTransitions(rows);
  rows.Section("How hard the rest of this run is");
  for (const auto& difficulty : AllDifficulties()) {
    rows.Button(difficulty->Name(), [difficulty] {
      SetDifficulty(*difficulty);
      Say("From what is planned next on");
    });
  }
  if (RunnerGameLifetime::Active()->ExposeTrackSystem()) ShowStress(rows);
}

const DebugPage DebugOrchestratorPage{"Orchestrator", &ShowRoads};

}  // namespace Vantor::Tools
