#pragma once
#include "game/track/blueprints/track_segment_blueprint_locator.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackOrchestrator;

// Makes the nodes of the plan: numbers them, gives each its theme and finds its stretch.
class TrackLayoutNodeBuilder {
 public:
  using Contract = std::shared_ptr<ITrackSegmentBlueprintContract>;

  TrackLayoutNodeBuilder(TrackLayoutPlannerConfiguration configuration, ITrackSegmentBlueprintLocator& locator)
      : configuration_(std::move(configuration)), blueprintLocator_(locator) {}

  // A stretch that an experience has chosen. `power` may be none, `difficultyTag` null.
  std::shared_ptr<TrackLayoutNode> BuildNode(const Contract& contract, PowersTableEntryHandle power,
                                             const Ref<Tag>& difficultyTag, std::shared_ptr<IExperience> experience,
                                             bool endingRunNode, TrackOrchestrator& orchestrator);
  // A stretch that the road itself needs, known by a name only.
  std::shared_ptr<TrackLayoutNode> BuildNode(const Contract& contract, const Ref<Tag>& difficultyTag,
                                             std::string experienceName, const std::string& themeAddressableKey,
                                             const Ref<SegmentTheme>& theme, bool endingRunNode);
  // What joins two stretches.
  std::shared_ptr<TrackLayoutNode> CreateCustomNode(Contract contract, std::string themeAddressableKey,
                                                    const Ref<SegmentTheme>& theme);
  // What leads from the lanes of the one, at that way out of it, to those of the other; null when they are as many.
  // Without a contract, a straight stretch that is tagged for it.
  std::shared_ptr<TrackLayoutNode> CreateLaneCountAdapter(const TrackLayoutNode& from, int wayOut,
                                                          const TrackLayoutNode& to,
                                                          const Ref<TrackSegmentBlueprintContract>& contract = nullptr);
  std::shared_ptr<TrackLayoutNode> CloneNode(const TrackLayoutNode& nodeToClone);  // with a stretch of its own

  RecentStretches Recent;  // of the way that is planned: whoever plans another one exchanges them

  // The contract with the difficulty and the power asked for as well, if it lets them; a copy when they add something.
  static Contract EnforceTrackBusinessRules(const Contract& contract, const Ref<Tag>& difficultyTag,
                                            PowersTableEntryHandle power);

 private:
  // With the next number, and a stretch that fits the contract.
  std::shared_ptr<TrackLayoutNode> Make(Contract contract, bool generatedAtRuntime, bool endingRunNode,
                                        std::string themeAddressableKey, const Ref<SegmentTheme>& theme);
  // Unless the configuration puts all nodes into one theme.
  std::shared_ptr<TrackLayoutNode> MakeForLand(Contract contract, bool generatedAtRuntime, bool endingRunNode,
                                               const std::string& themeAddressableKey, const Ref<SegmentTheme>& theme);

  int currentId_ = 0;
  TrackLayoutPlannerConfiguration configuration_;
  ITrackSegmentBlueprintLocator& blueprintLocator_;
};

}  // namespace Ostrel::Nembra::RunnerMode
