/*
 * Keeps the planned road as a tree of nodes, in which parents own their next nodes and children
 * point back weakly, so that no ownership cycle arises. A node starts with a contract that fixes
 * its shape; its length, its lanes and its number of ways out at a fork can be asked for only once
 * it has a blueprint. TrackLayout grows the tree at its leaves, cuts off what lies behind a new
 * root, and updates its list of leaves and its node count along with the links. Events report new
 * nodes and a new root.
 */
#include "game/track/planning/layout/track_layout.h"

#include <algorithm>
#include <cmath>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/text_hash.h"
#include "framework/pools/collection_pools.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

using NodePointer = std::shared_ptr<TrackLayoutNode>;

// Compares addresses, not contents, so a plain reference is enough to find the owning pointer.
static auto Find(const TrackLayout::Nodes& nodes, const TrackLayoutNode& node) {
  return std::ranges::find(nodes, &node, &NodePointer::get);
}

NodePointer TrackLayoutNode::WithContract(std::shared_ptr<ITrackSegmentBlueprintContract> contract,
                                          bool experienceGeneratedAtRuntime, bool endingRun) {
  const auto node = std::make_shared<TrackLayoutNode>();
  try {
    node->SegmentShape = contract->DetermineShape();
  } catch (const InvalidOperation&) {
    std::throw_with_nested(InvalidArgument("Contract must specify some means of determining shape"));
  }
  // Moved only now, because DetermineShape above still needs the contract.
  node->BlueprintContract = std::move(contract);
  node->FromGeneratedAtRuntimeExperience = experienceGeneratedAtRuntime;
  node->EndingRunNode = endingRun;
  return node;
}

// The contract demands exactly this blueprint's template, which also yields the shape. It has to
// be made before the blueprint is moved into the node.
NodePointer TrackLayoutNode::WithBlueprint(std::shared_ptr<TrackBlueprintInstance> blueprint) {
  const NodePointer node =
      WithContract(RuntimeTrackSegmentBlueprintContract::Exactly(blueprint->Template), false, false);
  node->SegmentBlueprint = std::move(blueprint);
  return node;
}

NodePointer TrackLayoutNode::WithBlueprintAndTheme(std::shared_ptr<TrackBlueprintInstance> blueprint,
                                                   Ref<SegmentTheme> theme) {
  const NodePointer node = WithBlueprint(std::move(blueprint));
  node->Segment = node->SegmentBlueprint->GetOrCreateTrackSegment();
  // The segment needs this link because it deinitializes its blueprint itself; Dispose leaves that
  // to it once the node has a segment.
  node->Segment->Blueprint = node->SegmentBlueprint;
  node->OverrideTheme = theme;
  node->Position = node->SegmentBlueprint->BlueprintRoot()->Position();
  return node;
}

int TrackLayoutNode::GetNextNodeIndex(const TrackLayoutNode& node) const {
  const auto found = Find(next_, node);
  return found == next_.end() ? -1 : static_cast<int>(found - next_.begin());
}

void TrackLayoutNode::AddNextNode(NodePointer node) {
  // This node must be owned by a shared_ptr already, or else the child gets an empty parent. The
  // leaves and the count are left to TrackLayout.
  node->parent_ = weak_from_this();
  next_.push_back(std::move(node));
}

void TrackLayoutNode::InsertNextNode(NodePointer node, int index) {
  const int count = static_cast<int>(next_.size());
  if (index > count) return;
  if (index < 0 || index == count) throw OutOfRange("There is no next node at that place", "index");
  // The exchange puts the new node in the slot and hands over the old occupant as its child. For A
  // with next nodes B and C, inserting N at 1 gives A the nodes B and N, and N the node C.
  node->AddNextNode(std::exchange(next_[index], node));
  node->parent_ = weak_from_this();
}

void TrackLayoutNode::RemoveNextNode(TrackLayoutNode& node) {
  const auto found = Find(next_, node);
  if (found == next_.end()) return;
  // Must come before the erase, which destroys the node if next_ held the last pointer to it.
  node.parent_.reset();
  next_.erase(found);
}

int TrackLayoutNode::GetNumberOfNextNodesToBuild() const {
  if (SegmentShape == TrackSegmentShape::None) {
    throw InvalidOperation(Format("Do not know how many nodes to build for shape: {0}", SegmentShape));
  }
  // A fork has one way out per connection rule, so its blueprint must be set. With three rules and
  // one next node, two are left to build.
  const int exits = IsATrackBranch() ? SegmentBlueprint->Template->TrackLanes().ConnectionRulePerLaneIndexCount() : 1;
  return std::max(exits - static_cast<int>(next_.size()), 0);
}

float TrackLayoutNode::SegmentLength() const { return SegmentBlueprint->Template->Experience().Length(); }

int TrackLayoutNode::LaneCountAtEnd(int wayOut) const {
  const TrackBlueprintTemplate& stretch = *SegmentBlueprint->Template;
  if (!IsATrackBranch()) return stretch.EndingLaneCount();
  // With three ways out each has one lane. Otherwise way 0 is the left one and any other index
  // counts as the right one.
  if (stretch.TrackLanes().ConnectionRulePerLaneIndexCount() == 3) return 1;
  return wayOut == 0 ? stretch.LeftLaneCount() : stretch.RightLaneCount();
}

float TrackLayoutNode::DistanceToEnd(Vec3 position) const {
  const Vec3 left = Position + Rotation * EndingNodePosition - position;
  // For a bend the straight line to its end is close enough.
  if (SegmentShape == TrackSegmentShape::PerpendicularTurn) return Length(left);
  // Projecting onto the end's direction ignores the runner's sideways offset: 10 m before the end
  // and 2 m aside still gives 10. EndingNodeForward must have length 1 for this to be metres, and
  // a position beyond the end also gives a positive value.
  return std::abs(Dot(Rotation * EndingNodeForward, left));
}

Ref<SegmentTheme> TrackLayoutNode::Theme() const {
  if (OverrideTheme) return OverrideTheme;
  if (segmentThemeHandle_.Valid()) return dynamic_cast<SegmentTheme*>(segmentThemeHandle_.Result());
  LogError(
      "[TrackAssetManager][AddressablesProxy] TrackLayoutNode is asking for theme that never started loading. key=" +
      AboutTheme("and"));
  return nullptr;
}

bool TrackLayoutNode::ThemeWasLoaded() const {
  if (!OverrideTheme && !AddressablesProxy::HandleSucceeded(segmentThemeHandle_)) return false;
  const Ref<SegmentTheme> theme = Theme();
  return theme && theme->StylesAndFallbacksLoaded();
}

bool TrackLayoutNode::ThemeWasLoadedOrNull() const {
  // A finished load without a SegmentTheme counts as failed, so that nobody waits for a theme that
  // will not come.
  const bool failed = segmentThemeHandle_.Done() && !dynamic_cast<SegmentTheme*>(segmentThemeHandle_.Result());
  return !segmentThemeHandle_.Valid() || failed || ThemeWasLoaded();
}

void TrackLayoutNode::StartLoadingTheme(AddressablesProxy::LoadSucceeded onDone) {
  Log("[TrackAssetManager][AddressablesProxy] StartLoadingTheme() for key " + AboutTheme());
  segmentThemeHandle_ =
      AddressablesProxy::TryGetInstance().LoadAssetAsync(SegmentThemeAddressableKey, std::move(onDone));
}

std::string TrackLayoutNode::AboutTheme(std::string_view link) const {
  return Format("{0} and hashCode={1} {2} nodeId={3}", SegmentThemeAddressableKey, TextHash(SegmentThemeAddressableKey),
                link, Id);
}

void TrackLayoutNode::Dispose() {
  // A segment deinitializes its blueprint itself, when the last of its looks is back in its pool.
  if (!Segment && SegmentBlueprint && SegmentBlueprint->BlueprintRoot()) SegmentBlueprint->DeInitialize();
  const bool hasLoaded = segmentThemeHandle_.Valid();
  if (hasLoaded) AddressablesProxy::DerefAssetHandle(segmentThemeHandle_);
  Log(Format("[TrackAssetManager][AddressablesProxy] ReleaseThemeAddressable() ({0}) for key {1}",
             hasLoaded ? "UNLOADED" : "SKIP", AboutTheme()));
  next_.clear();
  parent_.reset();
  Segment = nullptr;
  BlueprintContract = nullptr;
  SegmentBlueprint = nullptr;
  OverrideTheme = nullptr;
  VoxelBlueprintGrid = nullptr;
}

bool TrackLayout::CanExpand() const {
  // An empty layout still needs its first node. Otherwise one leaf that is not held back behind an
  // untaken fork is enough.
  return IsEmpty() || std::ranges::any_of(currentLeaves_, &TrackLayoutNode::CanBeUsedForExpansion);
}

void TrackLayout::TraverseBreadthFirst(const std::function<bool(TrackLayoutNode&)>& visit) const {
  if (!root_) return;
  const auto nodes = ListPool<NodePointer>::Get();  // also keeps the nodes alive while `visit` changes the tree
  nodes->push_back(root_);
  for (std::size_t i = 0; i < nodes->size(); ++i) {
    // A copy, because the insertion below may reallocate the list. The next nodes are read after
    // the visit, so those that it adds below this node are visited too.
    const NodePointer node = (*nodes)[i];
    if (!visit(*node)) return;
    nodes->insert(nodes->end(), node->Next().begin(), node->Next().end());
  }
}

void TrackLayout::StartLayout(NodePointer root) {
  SetLayoutRoot(root);
  // Listeners hear of the new root first, through SetLayoutRoot, and then get the root alone as
  // the new node, even if others follow it.
  LayoutWasExpanded(*this, {std::move(root)});
}

// Rebuilds the leaves and the count from the tree, with the leaves in breadth-first order. A null
// root leaves the layout empty.
void TrackLayout::SetLayoutRoot(NodePointer root) {
  root_ = std::move(root);
  currentLeaves_.clear();
  numberOfNodes_ = 0;
  TraverseBreadthFirst([this](TrackLayoutNode& node) {
    if (node.IsLeafNode()) currentLeaves_.push_back(node.shared_from_this());
    ++numberOfNodes_;
    return true;
  });
  LayoutRootUpdated();
}

void TrackLayout::ExpandLayout(const std::vector<TrackLayoutNodeConnection>& connectionsToForm) {
  const auto added = ListPool<NodePointer>::Get();
  for (const auto& [parent, child] : connectionsToForm) {
    parent->AddNextNode(child);
    added->push_back(child);
    ++numberOfNodes_;
    if (parent->IsATrackBranch()) {
      // The ways of a fork go to the end of the list. With leaves A and F, next nodes L and R for
      // the fork F give A, L, R, while a next node B for A alone gives B, F. For the second way
      // the fork is already gone and the erase does nothing.
      std::erase(currentLeaves_, parent);
      child->CanBeUsedForExpansion = false;
      if (child->IsLeafNode()) currentLeaves_.push_back(child);
    } else if (child->IsLeafNode()) {
      std::ranges::replace(currentLeaves_, parent, child);  // a way keeps its place in the list
    }
  }
  LayoutWasExpanded(*this, *added);
}

void TrackLayout::InsertNodeIntoLayout(TrackLayoutNode& parent, NodePointer nodeToInsert, int index) {
  // The leaves stay as they are, because the new node lands between two nodes that are already
  // linked. No event is raised.
  parent.InsertNextNode(std::move(nodeToInsert), index);
  ++numberOfNodes_;
}

void TrackLayout::CullUpTo(const NodePointer& newRoot) {
  if (!newRoot) throw NullArgument("The new root is missing", "newRoot");
  if (newRoot == root_) {
    throw InvalidArgument(
        "Specified new root is the current root of the layout. Are you sure this was invoked on the right node?",
        "newRoot");
  }
  const NodePointer oldRoot = std::exchange(root_, newRoot);
  // Listeners run before anything is disposed of, so they can still read the old nodes, but the
  // count and the leaves still include them.
  LayoutRootUpdated();
  // Cuts the new root off first, so that the collection below does not reach it or what follows
  // it. In A -> F with ways L and R, the new root R leaves A, F and L to remove, and the count
  // falls from 4 to 1. The new root must have a parent in this layout.
  newRoot->Parent()->RemoveNextNode(*newRoot);
  const auto gone = ListPool<NodePointer>::Get();
  gone->push_back(oldRoot);
  // Collects all nodes before the first is disposed of, because Dispose clears the links to the
  // next ones.
  for (std::size_t i = 0; i < gone->size(); ++i) {
    const NodePointer node = (*gone)[i];
    gone->insert(gone->end(), node->Next().begin(), node->Next().end());
  }
  for (const NodePointer& node : *gone) {
    std::erase(currentLeaves_, node);
    node->Dispose();
  }
  numberOfNodes_ -= static_cast<int>(gone->size());
}

}  // namespace Ostrel::Nembra::RunnerMode
