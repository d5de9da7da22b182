#pragma once
#include "game/track/lanes/track_lane_node.h"
#include "game/track/spline/surface_spline.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {

// A lane that can be edited: a spline with a node for each of its control points. Positions of nodes are relative to
// the spline's root; distances and positions along the lane are the world's.
class SurfaceSplineTrackLane final : public ITrackLane {
 public:
  SurfaceSplineTrackLane(const IPath& startingPath, Ref<SceneObject> root);
  SurfaceSplineTrackLane(PathInterpolation pathInterpolation, std::vector<std::unique_ptr<TrackLaneNode>> nodes);
  SurfaceSplineTrackLane(std::shared_ptr<SurfaceSpline> backingSpline,
                         std::vector<std::unique_ptr<TrackLaneNode>> nodes);

  SurfaceSpline& BackingSpline() const { return *BackingSpline_; }
  void SetParent(Ref<SceneObject> root) { BackingSpline_->SetParent(root); }

  float Length() const override { return BackingSpline_->Length(); }
  bool IsEmpty() const override { return Nodes_.empty(); }
  Vec3 StartOfLane() const override { return Nodes_.front()->Position; }
  Vec3 EndOfLane() const override { return Nodes_.back()->Position; }
  PathInterpolation Interpolation() const override { return BackingSpline_->Interpolation(); }
  Vec3 FindPosition(float distanceDownPath) const override;
  Vec3 FindPositionNearest(Vec3 position) const override;
  float FindDistanceNearest(Vec3 position) const override;
  ITrackLane* GetLaneConnectedTo() const override;

  const std::vector<TrackLaneNode*>& Nodes() const override { return Nodes_; }
  TrackLanePosition FindTrackLanePositionNearest(Vec3 position) const override;
  Vec3 GetTangentAtPosition(Vec3 position) const override;
  TrackLaneNode* GetNodeAtDistance(float distance) const override;
  int GetNodeIndex(const TrackLaneNode& node) const override;

  // ---- editing ----
  void StartLane(const IPath& initialPath);
  bool CanAppend(Vec3 otherStartPos) const override;
  void InsertAfter(TrackLaneNode& previousNode, const TrackLaneNode* other) override;
  // A first point that repeats the last node of this lane is left out; otherwise the path replaces that node.
  void Append(const ITrackLane& other, std::vector<TrackLaneNode*>* listOfNodes) override;
  void Append(const IPath& other, std::vector<TrackLaneNode*>* listOfNodes);
  void Append(const SurfaceSpline* spline, std::vector<TrackLaneNode*>* listOfNodes);
  void Append(std::span<const IPathControlPoint> controlPoints, std::span<const IPath::NodeData> nodes,
              std::vector<TrackLaneNode*>* listOfNodes);
  void AppendControlPointsToSurfaceSpline(std::span<const IPathControlPoint> controlPoints, bool subtractParentPos);
  TrackLaneNode& AddNode(const IPathControlPoint& controlPoint, bool subtractParentPos);
  std::unique_ptr<ITrackLane> CloneIntoNewParent(SceneObject* parent) const override;
  std::unique_ptr<IPath> ConvertToPathSegment() const override;
  void RemoveNode(TrackLaneNode& node) override;
  void Remove() override;

  bool IsAlreadyPartOfLane(const SurfaceSpline& spline) const;
  bool CanAppendFlattenedSpline(const SurfaceSpline* spline) const;

 private:
  void TakeNodes();
  Vec3 InLane(Vec3 position, bool subtractParentPos) const;
  TrackLaneNode& Keep(std::unique_ptr<TrackLaneNode> node, int index);

  std::shared_ptr<SurfaceSpline> BackingSpline_;
  std::vector<TrackLaneNode*> Nodes_;
  std::vector<std::unique_ptr<TrackLaneNode>> everMade_;  // nodes of other lanes may still link to removed ones
};

}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
