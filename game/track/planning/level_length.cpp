/*
 * Calculates the length of a generated road by planning it without a runner and without building
 * it. It sets up the planner with its picker, locator and orchestrator around one seeded
 * generator, plans until an ending node or the limit is reached, and then adds up the nodes before
 * the ending.
 */
#include "game/track/planning/level_length.h"

#include "engine/log/log.h"
#include "framework/objects/service_locator.h"
#include "framework/random/system_random.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment_blueprint_locator.h"
#include "game/track/planning/layout/player_track_layout_node_finder.h"
#include "game/track/planning/layout/track_layout_planner.h"
#include "game/track/planning/track_orchestrator.h"

namespace Ostrel::Nembra::RunnerMode {

static constexpr int MostNodes = 5000;  // some 300 km, because transitions may renew the sequences without end

namespace {
// Stands in for the game state that the finder asks for, and reports that the runner has not been
// on a segment.
struct NoRunner final : ITrackSystemGameStateProvider {
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return nullptr; }
};
}  // namespace

float CalculatedProceduralLevelLength(Ref<TrackSystemConfiguration> system, std::optional<int> seed,
                                      Ref<TrackOrchestratorConfiguration> configuration) {
  if (!configuration) configuration = system->OrchestratorConfig;
  // A seed passed in wins over that of the configuration. Without a seed, or for a run without an
  // ending, the result is 0.
  if (!seed && configuration->HasTrackSystemSeedOverride) seed = configuration->TrackSystemSeed;
  if (!seed || !configuration->RunHasEnding()) {
    LogError("Tried to compute the length of a procedural level without a seed. TrackOrchestratorConfig : " +
             configuration->Name() + ", TrackSystemConfig : " + system->Name());
    return 0;
  }
  if (Services().Contains<TrackSystem>()) {
    throw InvalidOperation("The length of a road cannot be calculated during a run");
  }

  // The picker and the orchestrator share this generator, so the order of their draws shapes the
  // road; an extra draw would change the stretches after it. The objects below refer to one
  // another, so their order matters.
  SystemRandomRandomNumberGenerator random(*seed);
  TrackSegmentBlueprintPicker picker(random);
  picker.SetBlueprintsToSelectFrom(system->BlueprintTemplates);
  TrackSegmentBlueprintLocator locator(picker, system->DefaultTemplate);
  const auto layout = std::make_shared<TrackLayout>();
  const NoRunner nobody;
  PlayerTrackLayoutNodeFinder finder(nobody, layout);
  TrackOrchestrator orchestrator(configuration, random, system->MinimumDistanceAheadToEnsure);
  TrackLayoutPlanner planner(system->LayoutPlannerConfig, layout, finder, orchestrator, locator);
  // Starts from the same seed but advances separately from `random`.
  SystemRandomRandomNumberGenerator randomOfGifts(*seed);
  // The first round has to run before the condition, because an empty plan has no leaf to look at.
  // After that, planning goes on from the first leaf.
  do {
    // As in a run: the gifts of a stretch also take draws from `random`, on which the next stretches depend.
    for (const auto& node : planner.Plan({{layout->IsEmpty() ? nullptr : layout->CurrentLeaves()[0], 0}}))
      node->SegmentBlueprint->CreatePowers(*node->BlueprintContract, randomOfGifts);
  } while (!layout->CurrentLeaves()[0]->EndingRunNode && layout->NumberOfNodes() < MostNodes);

  std::string report = Format(
      "[TrackOrchestratorConfiguration] calculating length of TrackOrchestratorConfiguration : {0} with track system "
      "configuration {1}. Seed used for generation : {2}.\n\nGenerated segments : ",
      configuration->Name(), system->Name(), *seed);
  // The ending node itself is not counted: stretches of 40 m and 60 m before an ending of 30 m
  // give 100 m. At a fork, the first way is followed. If the limit stopped the planning, the sum
  // runs to the last node on that way.
  float length = 0;
  for (auto node = layout->Root(); node && !node->EndingRunNode;
       node = node->IsLeafNode() ? nullptr : node->Next()[0]) {
    report += Format("\nSegment : {0}, length : {1}", node->SegmentBlueprint->Template->Name(), node->SegmentLength());
    length += node->SegmentLength();
  }
  Log(report + Format("\n\nTotal Length : {0}", length));
  // Comes last, since the report and the sum still read the nodes.
  planner.CleanUpLayoutNodesThemes();
  return length;
}

}  // namespace Ostrel::Nembra::RunnerMode
