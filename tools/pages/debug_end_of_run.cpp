/*
 * Fills a debug page whose choice writes a forced ContextualBegGoal straight into the current
 * EndOfRunConfig, and which offers an egg while a run is on.
 */
#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/powers/power.h"
#include "game/powers/powers_table.h"
#include "game/run/flow/end_of_run_config.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

static void GiveEgg() {
  const PowersTableEntry* const egg = PowersTable::Current()->GetEntryByUniqueName("Power_Pickup_Egg");
  if (!egg) return Say("There is no such power.");
  // Needs a run with a pawn, which is why ShowEndOfRun adds the button only during a run.
  IRunnerGameLifetime::ActiveInstancePawn()->ActivatePower(Power::CreateFrom(*egg));
  Say("Egg Collected");
}

static void ShowEndOfRun(DebugRows& rows) {
  const auto goals = NamesOf(ContextualBegGoal{});
  std::vector<std::string> names;
  for (const auto& [name, goal] : goals) names.emplace_back(name);
  ContextualBegGoal& forced = EndOfRunConfig::Current().DebugForceContextualBeg;
  rows.Choice(
      "Reason to get up again", names,
      [=, &forced] {
        // The index is the place in goals, not the enum's number; a goal that is not listed gives
        // goals.size(), one past the last name.
        const auto found = std::ranges::find(goals, forced, [](const auto& goal) { return goal.second; });
        return static_cast<int>(found - goals.begin());
      },
      [=, &forced](int index) {
        forced = goals[index].second;
        Log(Format("Selected ContextualBegGoal: {0}", goals[index].first));
      });
  if (IsInRun()) rows.Button("Give Egg", &GiveEgg);
}

const DebugPage DebugEndOfRun{"End of Run", &ShowEndOfRun, &EndOfRunConfig::Exists};

}  // namespace Vantor::Tools
