#pragma once
#include "game/track/blueprints/track_segment_blueprint_locator.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackOrchestrator;

// Makes the nodes of the plan: sets their ids and themes and finds their stretches.
class TrackLayoutNodeBuilder {
 public:
  using Contract = std::shared_ptr<ITrackSegmentBlueprintContract>;

  TrackLayoutNodeBuilder(const TrackLayoutPlannerConfiguration& configuration, ITrackSegmentBlueprintLocator& locator)
      : configuration_(configuration), blueprintLocator_(locator) {}

  // For a contract of an experience. `power` may be empty and `difficultyTag` null.
  std::shared_ptr<TrackLayoutNode> BuildNode(const Contract& contract, PowersTableEntryHandle power,
                                             const Ref<Tag>& difficultyTag, std::shared_ptr<IExperience> experience,
                                             bool endingRunNode, TrackOrchestrator& orchestrator);
  // For stretches that the road adds by itself; `experienceName` only appears in logs.
  std::shared_ptr<TrackLayoutNode> BuildNode(const Contract& contract, PowersTableEntryHandle power,
                                             const Ref<Tag>& difficultyTag, std::string experienceName,
                                             const std::string& themeAddressableKey, const Ref<SegmentTheme>& theme,
                                             bool generatedAtRuntime, bool endingRunNode);
  // For stretches that join two others.
  std::shared_ptr<TrackLayoutNode> CreateCustomNode(Contract contract, std::string themeAddressableKey,
                                                    const Ref<SegmentTheme>& theme);
  // The same, but the stretch also fits the difficulty if the contract allows that.
  std::shared_ptr<TrackLayoutNode> CreateCustomNodeWithDifficulty(const Contract& contract,
                                                                  std::string themeAddressableKey,
                                                                  const Ref<SegmentTheme>& theme,
                                                                  const Ref<Tag>& difficultyTag);
  // A stretch that joins `from`, at that way out, to the lanes of `to`; null if both have as many. Without a contract
  // it is a straight stretch with the tag for such transitions.
  std::shared_ptr<TrackLayoutNode> CreateLaneCountAdapter(const TrackLayoutNode& from, int wayOut,
                                                          const TrackLayoutNode& to,
                                                          const Ref<TrackSegmentBlueprintContract>& contract = nullptr);
  // Finds a new stretch for the same contract.
  std::shared_ptr<TrackLayoutNode> CloneNode(const TrackLayoutNode& nodeToClone);

  // Adds criteria for the difficulty, if the contract allows that, and the power. Returns a copy if it adds any.
  static Contract EnforceTrackBusinessRules(const Contract& contract, const Ref<Tag>& difficultyTag,
                                            PowersTableEntryHandle power);

 private:
  // Makes a node with the next id and finds a stretch for its contract.
  std::shared_ptr<TrackLayoutNode> Make(Contract contract, bool generatedAtRuntime, bool endingRunNode,
                                        std::string themeAddressableKey, const Ref<SegmentTheme>& theme);
  // Like Make, but uses the theme of the configuration if that sets one for the whole road.
  std::shared_ptr<TrackLayoutNode> MakeForLand(Contract contract, bool generatedAtRuntime, bool endingRunNode,
                                               const std::string& themeAddressableKey, const Ref<SegmentTheme>& theme);

  int currentId_ = 0;
  const TrackLayoutPlannerConfiguration& configuration_;  // may change during the run
  ITrackSegmentBlueprintLocator& blueprintLocator_;
};

}  // namespace Ostrel::Nembra::RunnerMode
