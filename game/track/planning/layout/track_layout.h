#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/event.h"
#include "framework/files/addressables_proxy.h"
#include "framework/grids/grid_3d.h"
#include "game/track/experiences/segment_experience.h"

namespace Ostrel::Nembra::RunnerMode {

class IExperience;
class ITrackSegmentBlueprintContract;
class SegmentTheme;
class TrackBlueprintInstance;
class TrackSegment;
class TrackVoxelBlueprint;

// One planned stretch. Building it sets its position and its segment. Nodes that the layout removed may still be in
// other lists, but keep only their id.
class TrackLayoutNode : public std::enable_shared_from_this<TrackLayoutNode> {
 public:
  // Throws InvalidArgument, with the contract's exception inside, if no criterion has a shape.
  static std::shared_ptr<TrackLayoutNode> WithContract(std::shared_ptr<ITrackSegmentBlueprintContract> contract,
                                                       bool experienceGeneratedAtRuntime, bool endingRun);
  // For a copy of a stretch that exists already. WithBlueprintAndTheme also creates the copy's segment.
  static std::shared_ptr<TrackLayoutNode> WithBlueprint(std::shared_ptr<TrackBlueprintInstance> blueprint);
  static std::shared_ptr<TrackLayoutNode> WithBlueprintAndTheme(std::shared_ptr<TrackBlueprintInstance> blueprint,
                                                                Ref<SegmentTheme> theme);

  int Id = -1;  // rises from 0 in planning order
  std::string ToString() const { return "Node " + std::to_string(Id); }
  std::shared_ptr<ITrackSegmentBlueprintContract> BlueprintContract;  // the conditions for the stretch
  std::shared_ptr<TrackBlueprintInstance> SegmentBlueprint;  // the stretch found for it
  TrackSegmentShape SegmentShape = TrackSegmentShape::Straight;
  std::shared_ptr<IExperience> Experience;  // null for stretches that only join two others
  std::string ExperienceName;
  bool FromGeneratedAtRuntimeExperience = false;
  bool EndingRunNode = false;  // the run is finished when the runner reaches this node
  float DistanceFromStart = 0;  // metres from the start of the road to this node
  bool CanBeUsedForExpansion = true;  // false behind a fork until the runner has taken that way

  Vec3 Position{0};  // world position of its beginning
  Quat Rotation{1, 0, 0, 0};
  Vec3 EndingNodePosition{0}, EndingNodeForward{0};  // its end, relative to the stretch
  std::shared_ptr<Grid3D<TrackVoxelBlueprint>> VoxelBlueprintGrid;  // only set while the segment is being built
  Ref<TrackSegment> Segment;  // null until it is built

  const std::vector<std::shared_ptr<TrackLayoutNode>>& Next() const { return next_; }  // one node for each way out
  std::shared_ptr<TrackLayoutNode> Parent() const { return parent_.lock(); }
  bool IsLeafNode() const { return next_.empty(); }
  int GetNextNodeIndex(const TrackLayoutNode& node) const;  // index of the way out that leads to the node, or -1
  void AddNextNode(std::shared_ptr<TrackLayoutNode> node);
  // Inserts the node between this node and the next one at `index`.
  void InsertNextNode(std::shared_ptr<TrackLayoutNode> node, int index);
  void RemoveNextNode(TrackLayoutNode& node);
  bool IsATrackBranch() const { return IsFork(SegmentShape); }
  int GetNumberOfNextNodesToBuild() const;  // number of ways out without a next node

  float SegmentLength() const;  // metres
  int LaneCountAtEnd(int wayOut) const;  // `wayOut`, from the left, only matters for forks
  float DistanceToEnd(Vec3 position) const;  // metres from a world position to the end of the stretch

  // The theme: OverrideTheme, or else the one loaded from this address.
  std::string SegmentThemeAddressableKey;
  Ref<SegmentTheme> OverrideTheme;  // replaces the loaded theme
  Ref<SegmentTheme> Theme() const;  // null until it is loaded
  bool ThemeWasLoaded() const;  // including its styles
  bool ThemeWasLoadedOrNull() const;  // also true if loading failed or never started
  void StartLoadingTheme(AddressablesProxy::LoadSucceeded onDone);
  const AddressablesProxy::AssetHandle& GetSegmentThemeHandle() const { return segmentThemeHandle_; }

  void Dispose();  // releases the theme, the neighbours and the blueprint

 private:
  std::string AboutTheme(std::string_view link = "for") const;

  std::vector<std::shared_ptr<TrackLayoutNode>> next_;
  std::weak_ptr<TrackLayoutNode> parent_;
  AddressablesProxy::AssetHandle segmentThemeHandle_;
};

struct TrackLayoutNodeConnection {
  std::shared_ptr<TrackLayoutNode> Parent, Child;
};

// The plan of the road ahead: a tree that grows at its leaves and loses the nodes behind the runner.
class TrackLayout {
 public:
  using Nodes = std::vector<std::shared_ptr<TrackLayoutNode>>;

  std::shared_ptr<TrackLayoutNode> Root() const { return root_; }
  // The nodes at which planning continues. The index of a branch in this list stays the same while the branch grows.
  const Nodes& CurrentLeaves() const { return currentLeaves_; }
  int NumberOfNodes() const { return numberOfNodes_; }
  bool IsEmpty() const { return numberOfNodes_ == 0; }
  bool CanExpand() const;
  // Ends when `visit` returns false.
  void TraverseBreadthFirst(const std::function<bool(TrackLayoutNode&)>& visit) const;

  void StartLayout(std::shared_ptr<TrackLayoutNode> root);
  void SetLayoutRoot(std::shared_ptr<TrackLayoutNode> root);  // the root may have next nodes already
  void ExpandLayout(const std::vector<TrackLayoutNodeConnection>& connectionsToForm);
  void InsertNodeIntoLayout(TrackLayoutNode& parent, std::shared_ptr<TrackLayoutNode> nodeToInsert, int index);
  // Removes all nodes except for newRoot and those behind it.
  void CullUpTo(const std::shared_ptr<TrackLayoutNode>& newRoot);

  Event<TrackLayout&, const Nodes&> LayoutWasExpanded;  // passes the new nodes
  Event<> LayoutRootUpdated;

 private:
  std::shared_ptr<TrackLayoutNode> root_;
  Nodes currentLeaves_;
  int numberOfNodes_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
