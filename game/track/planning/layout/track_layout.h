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

// One stretch as it was planned. Building gives it a place and a segment. Once the layout has dropped it, nothing is
// left in it but its number: lists elsewhere may still hold it.
class TrackLayoutNode : public std::enable_shared_from_this<TrackLayoutNode> {
 public:
  // Throws InvalidArgument, with the contract's own error inside, when nothing tells the shape.
  static std::shared_ptr<TrackLayoutNode> WithContract(std::shared_ptr<ITrackSegmentBlueprintContract> contract,
                                                       bool experienceGeneratedAtRuntime, bool endingRun);

  int Id = -1;  // counts up from 0 in the order of planning
  std::shared_ptr<ITrackSegmentBlueprintContract> BlueprintContract;  // what the stretch had to be like
  std::shared_ptr<TrackBlueprintInstance> SegmentBlueprint;  // what was found for it
  TrackSegmentShape SegmentShape = TrackSegmentShape::Straight;
  std::shared_ptr<IExperience> Experience;  // null for what only joins two stretches
  std::string ExperienceName;
  bool FromGeneratedAtRuntimeExperience = false;
  bool EndingRunNode = false;  // who reaches it has finished the run
  float DistanceFromStart = 0;  // metres of road before it
  bool CanBeUsedForExpansion = true;  // false behind a fork, until the runner takes that way

  Vec3 Position{0};  // of its beginning, in the world
  Quat Rotation{1, 0, 0, 0};
  Vec3 EndingNodePosition{0}, EndingNodeForward{0};  // of its end, in the stretch
  std::shared_ptr<Grid3D<TrackVoxelBlueprint>> VoxelBlueprintGrid;  // while it is being built
  Ref<TrackSegment> Segment;  // null until it is built

  const std::vector<std::shared_ptr<TrackLayoutNode>>& Next() const { return next_; }  // one for each way out
  std::shared_ptr<TrackLayoutNode> Parent() const { return parent_.lock(); }
  bool IsLeafNode() const { return next_.empty(); }
  int GetNextNodeIndex(const TrackLayoutNode& node) const;  // the way out that leads to it; -1 when none does
  void AddNextNode(std::shared_ptr<TrackLayoutNode> node);
  void InsertNextNode(std::shared_ptr<TrackLayoutNode> node, int index);  // between this node and that next one
  void RemoveNextNode(TrackLayoutNode& node);
  bool IsATrackBranch() const {
    return SegmentShape == TrackSegmentShape::Junction || SegmentShape == TrackSegmentShape::PerpendicularJunction;
  }
  int GetNumberOfNextNodesToBuild() const;  // ways out that lead nowhere yet

  float SegmentLength() const;  // metres
  int LaneCountAtEnd(int wayOut) const;  // the way out, from the left, matters behind a fork only
  float DistanceToEnd(Vec3 position) const;  // metres of this stretch before somebody at a place in the world

  // The theme is given, or loaded by its address.
  std::string SegmentThemeAddressableKey;
  Ref<SegmentTheme> OverrideTheme;  // goes before the loaded one
  Ref<SegmentTheme> Theme() const;  // null until it is loaded
  bool ThemeWasLoaded() const;  // with its styles
  bool ThemeWasLoadedOrNull() const;  // also true when nobody has asked for one, or it cannot be had
  void StartLoadingTheme(AddressablesProxy::LoadSucceeded onDone);
  const AddressablesProxy::AssetHandle& GetSegmentThemeHandle() const { return segmentThemeHandle_; }

  void Dispose();  // lets go of its theme, its neighbours and all that was planned for it

 private:
  std::string AboutTheme() const;

  std::vector<std::shared_ptr<TrackLayoutNode>> next_;
  std::weak_ptr<TrackLayoutNode> parent_;
  AddressablesProxy::AssetHandle segmentThemeHandle_;
};

struct TrackLayoutNodeConnection {
  std::shared_ptr<TrackLayoutNode> Parent, Child;
};

// The plan of the road ahead: a tree that grows at its ends and loses what the runner has left behind.
class TrackLayout {
 public:
  using Nodes = std::vector<std::shared_ptr<TrackLayoutNode>>;

  std::shared_ptr<TrackLayoutNode> Root() const { return root_; }
  // Where planning goes on. The place in this list is the number of the branch; it stays while a branch grows.
  const Nodes& CurrentLeaves() const { return currentLeaves_; }
  int NumberOfNodes() const { return numberOfNodes_; }
  bool IsEmpty() const { return numberOfNodes_ == 0; }
  bool CanExpand() const;
  void TraverseBreadthFirst(const std::function<bool(TrackLayoutNode&)>& visit) const;  // until it gives false

  void StartLayout(std::shared_ptr<TrackLayoutNode> root);
  void ExpandLayout(const std::vector<TrackLayoutNodeConnection>& connectionsToForm);
  void InsertNodeIntoLayout(TrackLayoutNode& parent, std::shared_ptr<TrackLayoutNode> nodeToInsert, int index);
  void CullUpTo(const std::shared_ptr<TrackLayoutNode>& newRoot);  // keeps what lies behind that node, and itself

  Event<TrackLayout&, const Nodes&> LayoutWasExpanded;  // with the new nodes
  Event<> LayoutRootUpdated;

 private:
  std::shared_ptr<TrackLayoutNode> root_;
  Nodes currentLeaves_;
  int numberOfNodes_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
