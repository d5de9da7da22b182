/*
 * Turns contracts into nodes that have an id, a theme and a chosen stretch. Every node passes
 * through Make, which asks the locator for the stretch and stores its shape. Nodes of experiences
 * and those that the road adds by itself take their theme through MakeForLand, where the
 * configuration can replace it, while joining stretches and clones keep the theme they are given.
 * Difficulty and power are added to a copy of the contract before the stretch is chosen. Links and
 * distances are left to the planner.
 */
#include "game/track/planning/layout/track_layout_node_builder.h"

#include <algorithm>

#include "engine/log/log.h"
#include "framework/objects/service_locator.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/experiences/experience.h"
#include "game/track/themes/nembra_default_assets.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

using Node = std::shared_ptr<TrackLayoutNode>;

// Makes a new contract at each call, so callers may add criteria without copying it first. It is
// the fallback for a null contract and for one without a shape.
static std::shared_ptr<RuntimeTrackSegmentBlueprintContract> AnyStraight() {
  const auto contract = std::make_shared<RuntimeTrackSegmentBlueprintContract>("Straight", false);
  contract->AddCriteriaToContract(std::make_shared<ShapeBlueprintContractCriteria>(TrackSegmentShape::Straight));
  return contract;
}

// Adds just the tag; the lane counts follow in CreateLaneCountAdapter. The default assets must be
// registered with the service locator by then, as the tag comes from them.
static std::shared_ptr<RuntimeTrackSegmentBlueprintContract> StraightBetweenLaneCounts() {
  const auto contract = AnyStraight();
  contract->AddExperienceTag(Services().Resolve<NembraDefaultAssets>().MultiLanesTransitionTag());
  return contract;
}

// One criterion with a shape is enough. A contract without criteria has no shape, because any_of
// is false for an empty list.
static bool HasShape(const ITrackSegmentBlueprintContract& contract) {
  return std::ranges::any_of(contract.BlueprintCriteria(),
                             [](const auto& criteria) { return criteria->GetShape() != TrackSegmentShape::None; });
}

// With nothing to add, the caller gets the same contract back, so the result must be treated as
// shared. A PowerID of 0 counts as a power, while -1 means that there is none.
TrackLayoutNodeBuilder::Contract TrackLayoutNodeBuilder::EnforceTrackBusinessRules(const Contract& contract,
                                                                                   const Ref<Tag>& difficultyTag,
                                                                                   PowersTableEntryHandle power) {
  const bool addDifficulty = difficultyTag && contract->AllowDifficultyCriteria();
  const bool addPower = power.PowerID >= 0;
  if (!addDifficulty && !addPower) return contract;
  // The caller may use its contract for further nodes, and criteria added to it directly would
  // pile up there.
  const auto copy = contract->DeepCopy();
  if (addDifficulty) copy->AddExperienceTag(difficultyTag);
  if (addPower) copy->AddCriteriaToContract(std::make_shared<PowerBlueprintContractCriteria>(power));
  return copy;
}

Node TrackLayoutNodeBuilder::Make(Contract contract, bool generatedAtRuntime, bool endingRunNode,
                                  std::string themeAddressableKey, const Ref<SegmentTheme>& theme) {
  // A contract without a shape is replaced, not completed: criteria added to it before, such as a
  // power, do not carry over.
  if (!HasShape(*contract)) {
    LogError(contract->Name() + ", BlueprintCriteria: no shape is given, so any straight stretch will do");
    contract = AnyStraight();
  }
  Node node = TrackLayoutNode::WithContract(std::move(contract), generatedAtRuntime, endingRunNode);
  // Ids count up from 0 across all kinds of nodes, inserted ones too, so they show the order of
  // making and not the place on the road.
  node->Id = currentId_++;
  node->SegmentThemeAddressableKey = std::move(themeAddressableKey);
  node->OverrideTheme = theme;
  // The contract was moved into the node above, so from here on it has to be read there.
  node->SegmentBlueprint = blueprintLocator_.GetBlueprintFor(*node->BlueprintContract);
  // If nothing fitted the contract, the default stretch has another shape, which the next nodes must join.
  node->SegmentShape = node->SegmentBlueprint->Template->Experience().Shape();
  return node;
}

Node TrackLayoutNodeBuilder::MakeForLand(Contract contract, bool generatedAtRuntime, bool endingRunNode,
                                         const std::string& themeAddressableKey, const Ref<SegmentTheme>& theme) {
  // Both the switch and an address are needed; with the switch on and an empty address, the node
  // keeps the theme passed in. When both are set, the theme object is dropped as well, so that the
  // node carries the configured address alone. This is checked for each node, so a changed
  // configuration affects the next one.
  const bool everywhere = configuration_.OverrideTheme && !configuration_.OverrideSegmentThemeRef.empty();
  return Make(std::move(contract), generatedAtRuntime, endingRunNode,
              everywhere ? configuration_.OverrideSegmentThemeRef : themeAddressableKey, everywhere ? nullptr : theme);
}

Node TrackLayoutNodeBuilder::BuildNode(const Contract& contract, PowersTableEntryHandle power,
                                       const Ref<Tag>& difficultyTag, std::shared_ptr<IExperience> experience,
                                       bool endingRunNode, TrackOrchestrator& orchestrator) {
  // Starts again with a plain straight contract, once at most, as AnyStraight never returns null.
  // The experience itself must exist, since its name is read for the log.
  if (!contract) {
    LogError("Contract is null, experience : " + experience->Name());
    return BuildNode(AnyStraight(), power, difficultyTag, std::move(experience), endingRunNode, orchestrator);
  }
  Node node = MakeForLand(EnforceTrackBusinessRules(contract, difficultyTag, power), experience->GeneratedAtRuntime(),
                          endingRunNode, experience->SegmentThemeAddressable(), experience->SegmentTheme());
  node->SegmentBlueprint->Orchestrator = &orchestrator;
  // The name has to be read before the pointer is moved into the node.
  node->ExperienceName = experience->Name();
  node->Experience = std::move(experience);
  return node;
}

Node TrackLayoutNodeBuilder::BuildNode(const Contract& contract, PowersTableEntryHandle power,
                                       const Ref<Tag>& difficultyTag, std::string experienceName,
                                       const std::string& themeAddressableKey, const Ref<SegmentTheme>& theme,
                                       bool generatedAtRuntime, bool endingRunNode) {
  // These nodes come without an experience object, so just the name is set, and no orchestrator is
  // attached to the stretch. The contract must not be null, as Make reads its criteria.
  Node node = MakeForLand(EnforceTrackBusinessRules(contract, difficultyTag, power), generatedAtRuntime, endingRunNode,
                          themeAddressableKey, theme);
  node->ExperienceName = std::move(experienceName);
  return node;
}

Node TrackLayoutNodeBuilder::CreateCustomNode(Contract contract, std::string themeAddressableKey,
                                              const Ref<SegmentTheme>& theme) {
  // Joining stretches never end the run. Make is called directly, so the theme of the
  // configuration is not consulted; CreateLaneCountAdapter, for example, hands over the theme of
  // the node before the joint.
  Node node = Make(std::move(contract), true, false, std::move(themeAddressableKey), theme);
  node->ExperienceName = "Custom Created Experience";
  return node;
}
Node TrackLayoutNodeBuilder::CreateCustomNodeWithDifficulty(const Contract& contract, std::string themeAddressableKey,
                                                            const Ref<SegmentTheme>& theme,
                                                            const Ref<Tag>& difficultyTag) {
  return CreateCustomNode(EnforceTrackBusinessRules(contract, difficultyTag, {}), std::move(themeAddressableKey),
                          theme);
}

Node TrackLayoutNodeBuilder::CreateLaneCountAdapter(const TrackLayoutNode& from, int wayOut, const TrackLayoutNode& to,
                                                    const Ref<TrackSegmentBlueprintContract>& contract) {
  const int start = from.LaneCountAtEnd(wayOut), end = to.SegmentBlueprint->Template->StartingLaneCount();
  // A count of 0 on either side also gives null. With 1 lane at the way out and 3 at the start of
  // `to`, the criteria below are built from (1, 1, 3, 3).
  if (start == end || start == 0 || end == 0) return nullptr;
  // A given contract is copied, so that the name and the lane counts set below stay out of it. The
  // default one is new and needs no copy.
  const auto wanted = contract ? contract->DeepCopy() : StraightBetweenLaneCounts();
  wanted->AddCriteriaToContract(std::make_shared<LanesCountBlueprintContractCriteria>(start, start, end, end));
  wanted->SetName("Custom Lane Count Adaptor Contract");
  return CreateCustomNode(wanted, from.SegmentThemeAddressableKey, from.OverrideTheme);
}

Node TrackLayoutNodeBuilder::CloneNode(const TrackLayoutNode& nodeToClone) {
  // The contract already holds any difficulty and power added for the first node, so they are not
  // added again. The locator is asked anew and may return a stretch of another length. A clone
  // never ends the run, even if its model does.
  Node node = Make(nodeToClone.BlueprintContract, nodeToClone.FromGeneratedAtRuntimeExperience, false,
                   nodeToClone.SegmentThemeAddressableKey, nodeToClone.Theme());
  node->ExperienceName = nodeToClone.ExperienceName;
  node->Experience = nodeToClone.Experience;
  return node;
}

}  // namespace Ostrel::Nembra::RunnerMode
