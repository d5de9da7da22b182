/*
 * Keeps a list of linked nodes and a spline in step, so that a lane can be extended, cut and
 * copied while places along it are looked up on the spline. Each edit has to change both sides: a
 * control point goes into or out of BackingSpline_, a node into or out of Nodes_ at the same
 * index, and Refresh then renews the samples that the lookups read. Nodes_ holds plain pointers in
 * lane order, while everMade_ owns the nodes and keeps removed ones alive until the lane itself is
 * destroyed.
 */
#include "game/track/spline/surface_spline_track_lane.h"

#include <cmath>

#include "game/track/spline/surface_spline_path.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {
namespace {

constexpr float MaximumConnectionDistanceSquared = 1.0000001e-6f;  // 1 mm

}  // namespace

SurfaceSplineTrackLane::SurfaceSplineTrackLane(const IPath& startingPath, Ref<SceneObject> root)
    : BackingSpline_(std::make_shared<SurfaceSpline>(startingPath.PathInterpolation(), root)) {
  StartLane(startingPath);
}

// The spline is built from Nodes_, so it can only be made after TakeNodes has filled that list.
SurfaceSplineTrackLane::SurfaceSplineTrackLane(PathInterpolation pathInterpolation,
                                               std::vector<std::unique_ptr<TrackLaneNode>> nodes)
    : everMade_(std::move(nodes)) {
  TakeNodes();
  BackingSpline_ = std::make_shared<SurfaceSpline>(Nodes_, pathInterpolation);
}

// The spline is shared with the caller and already has its control points; the nodes must match
// them in number and order, because later edits use one index for both.
SurfaceSplineTrackLane::SurfaceSplineTrackLane(std::shared_ptr<SurfaceSpline> backingSpline,
                                               std::vector<std::unique_ptr<TrackLaneNode>> nodes)
    : BackingSpline_(std::move(backingSpline)), everMade_(std::move(nodes)) {
  TakeNodes();
  BackingSpline_->Initialize();
}

// Takes over nodes that were made without a lane. Their order becomes the lane order; their links
// to each other are left as they came.
void SurfaceSplineTrackLane::TakeNodes() {
  for (const auto& node : everMade_) {
    node->Lane = this;
    Nodes_.push_back(node.get());
  }
}

// ---- places ----

Vec3 SurfaceSplineTrackLane::FindPosition(float distanceDownPath) const {
  return BackingSpline_->InterpolateByDistanceFast(distanceDownPath);
}

Vec3 SurfaceSplineTrackLane::FindPositionNearest(Vec3 position) const {
  Vec3 nearest;
  BackingSpline_->GetNearestPointTF(position, nearest);
  return nearest;
}

// The spline answers in TF, so the result is converted to a distance before it is returned.
float SurfaceSplineTrackLane::FindDistanceNearest(Vec3 position) const {
  return BackingSpline_->TFToDistance(BackingSpline_->GetNearestPointTF(position));
}

Vec3 SurfaceSplineTrackLane::GetTangentAtPosition(Vec3 position) const {
  return BackingSpline_->GetTangentFast(BackingSpline_->GetNearestPointTF(position));
}

TrackLanePosition SurfaceSplineTrackLane::FindTrackLanePositionNearest(Vec3 position) const {
  Vec3 nearest;
  const float tf = BackingSpline_->GetNearestPointTF(position, nearest);
  return {this, nearest, GetNodeAtDistance(BackingSpline_->TFToDistance(tf))};
}

// Only the last node's connection counts as the lane's; an empty lane or an unconnected end gives
// null.
ITrackLane* SurfaceSplineTrackLane::GetLaneConnectedTo() const {
  const TrackLaneNode* const next = IsEmpty() ? nullptr : Nodes_.back()->ConnectedTo;
  return next ? next->Lane : nullptr;
}

// Returns the node that begins the stretch holding the distance. With nodes at 0, 3 and 7 metres,
// 4 gives the second node and exactly 3 still gives the first. The sum uses straight lines between
// nodes, so on a curved lane it can be shorter than Length. Beyond it, or below 0, the result is
// null.
TrackLaneNode* SurfaceSplineTrackLane::GetNodeAtDistance(float distance) const {
  if (distance < 0) return nullptr;
  float covered = 0;
  for (std::size_t i = 0; i + 1 < Nodes_.size(); ++i) {
    covered += Distance(Nodes_[i]->Position, Nodes_[i + 1]->Position);
    if (distance <= covered) return Nodes_[i];
  }
  return nullptr;
}

int SurfaceSplineTrackLane::GetNodeIndex(const TrackLaneNode& node) const {
  const auto found = std::ranges::find(Nodes_, &node);
  return found == Nodes_.end() ? -1 : static_cast<int>(found - Nodes_.begin());
}

// ---- editing ----

Vec3 SurfaceSplineTrackLane::InLane(Vec3 position, bool subtractParentPos) const {
  // Takes off the root's position alone; its rotation plays no part.
  return subtractParentPos ? position - BackingSpline_->GetSplineWorldPos() : position;
}

TrackLaneNode& SurfaceSplineTrackLane::Keep(std::unique_ptr<TrackLaneNode> node, int index) {
  // The plain pointer must be stored before the move in the next line empties `node`.
  Nodes_.insert(Nodes_.begin() + index, node.get());
  return *everMade_.emplace_back(std::move(node));
}

void SurfaceSplineTrackLane::StartLane(const IPath& initialPath) {
  AppendControlPointsToSurfaceSpline(initialPath.ControlPoints(), true);
  for (const IPathControlPoint& point : initialPath.ControlPoints()) AddNode(point, true);
}

// Changes the spline only. Callers must add a node for each of the same points with AddNode, or
// the two lists no longer match. Refresh runs once, after the whole batch.
void SurfaceSplineTrackLane::AppendControlPointsToSurfaceSpline(std::span<const IPathControlPoint> controlPoints,
                                                                bool subtractParentPos) {
  for (const IPathControlPoint& point : controlPoints) {
    BackingSpline_->Add(InLane(point.Position, subtractParentPos), LookRotation(point.Forward), point.Irremovable);
  }
  BackingSpline_->Refresh();
}

// Changes the nodes only and links the new one behind the current last node; in an empty lane it
// gets no predecessor.
TrackLaneNode& SurfaceSplineTrackLane::AddNode(const IPathControlPoint& controlPoint, bool subtractParentPos) {
  TrackLaneNode* const last = IsEmpty() ? nullptr : Nodes_.back();
  TrackLaneNode& node = Keep(std::make_unique<TrackLaneNode>(InLane(controlPoint.Position, subtractParentPos),
                                                             controlPoint.Forward, last, this),
                             static_cast<int>(Nodes_.size()));
  if (last) last->Next = &node;
  node.Irremovable = controlPoint.Irremovable;
  return node;
}

// Compares x and z and ignores height. An offset of 0.5 mm gives 2.5e-7 and passes; one of 2 mm
// gives 4e-6 and fails.
bool SurfaceSplineTrackLane::CanAppend(Vec3 otherStartPos) const {
  return std::ranges::any_of(Nodes_, [=](const TrackLaneNode* node) {
    const float x = node->Position.x - otherStartPos.x, z = node->Position.z - otherStartPos.z;
    return x * x + z * z < MaximumConnectionDistanceSquared;
  });
}

void SurfaceSplineTrackLane::InsertAfter(TrackLaneNode& previousNode, const TrackLaneNode* other) {
  if (!other) return;
  // GetNodeIndex gives -1 for a node that is not in this lane, which becomes 0 here, so nothing is
  // inserted then. Otherwise the index is the place right behind previousNode, for the control
  // point as well as for the node.
  if (const int index = GetNodeIndex(previousNode) + 1; index > 0) {
    BackingSpline_->InsertControlPoint(
        index, std::make_unique<SurfaceSplinePoint>(other->Position, LookRotation(other->Forward), other->Irremovable));
    TrackLaneNode& node =
        Keep(std::make_unique<TrackLaneNode>(other->Position, other->Forward, &previousNode, this), index);
    // The old successor has to be read before previousNode.Next is overwritten below, or the rest
    // of the chain would be lost.
    node.Next = previousNode.Next;
    if (node.Next) node.Next->Previous = &node;
    previousNode.Next = &node;
  }
  BackingSpline_->Refresh();
}

void SurfaceSplineTrackLane::Append(const ITrackLane& other, std::vector<TrackLaneNode*>* listOfNodes) {
  // The path is a copy of the other lane's points and lives until the inner call returns.
  Append(*other.ConvertToPathSegment(), listOfNodes);
}

void SurfaceSplineTrackLane::Append(const SurfaceSpline* spline, std::vector<TrackLaneNode*>* listOfNodes) {
  // Passing false lets the path turn round a spline that looks back along z. No nodes are passed,
  // so the new nodes keep their default neighbour flags.
  if (spline) Append(SurfaceSplinePath(*spline, nullptr, false, nullptr), listOfNodes);
}

void SurfaceSplineTrackLane::Append(const IPath& other, std::vector<TrackLaneNode*>* listOfNodes) {
  std::span<const IPathControlPoint> points = other.ControlPoints();
  std::span<const IPath::NodeData> nodes = other.Nodes();
  if (points.empty()) return;
  if (!IsEmpty()) {
    TrackLaneNode& last = *Nodes_.back();
    // Position and direction must both agree. If the lane ends where the path starts but faces
    // another way, the old node goes and the path's first point takes its place.
    if (Approximately(last.Position, points[0].Position) && Approximately(last.Forward, points[0].Forward)) {
      points = points.subspan(1);
      // The flags are matched to the points by index, so they must lose their first entry as well;
      // a path without nodes has none to lose.
      nodes = nodes.subspan(nodes.empty() ? 0 : 1);
    } else {
      RemoveNode(last);
    }
  }
  Append(points, nodes, listOfNodes);
}

// Adds the points as they are, with no check against the last node. `nodes` may be shorter than
// `controlPoints`; the points beyond it keep their default flags. The new nodes are added to the
// end of `listOfNodes`, whose earlier entries stay.
void SurfaceSplineTrackLane::Append(std::span<const IPathControlPoint> controlPoints,
                                    std::span<const IPath::NodeData> nodes, std::vector<TrackLaneNode*>* listOfNodes) {
  AppendControlPointsToSurfaceSpline(controlPoints, false);
  for (std::size_t i = 0; i < controlPoints.size(); ++i) {
    TrackLaneNode& node = AddNode(controlPoints[i], false);
    if (i < nodes.size()) {
      node.RightNeighborForbidden = nodes[i].RightNeighborForbidden;
      node.LeftNeighborForbidden = nodes[i].LeftNeighborForbidden;
    }
    if (listOfNodes) listOfNodes->push_back(&node);
  }
}

std::unique_ptr<ITrackLane> SurfaceSplineTrackLane::CloneIntoNewParent(SceneObject* parent) const {
  // Passing true keeps the order of the points, so that node i of the clone belongs to node i of
  // this lane in the loop below. Connections to other lanes are not copied; TrackLanes::CloneLanes
  // restores them.
  auto clone =
      std::make_unique<SurfaceSplineTrackLane>(SurfaceSplinePath(*BackingSpline_, nullptr, true, nullptr), parent);
  for (std::size_t i = 0; i < Nodes_.size(); ++i) {
    clone->Nodes_[i]->RightNeighborForbidden = Nodes_[i]->RightNeighborForbidden;
    clone->Nodes_[i]->LeftNeighborForbidden = Nodes_[i]->LeftNeighborForbidden;
  }
  return clone;
}

std::unique_ptr<IPath> SurfaceSplineTrackLane::ConvertToPathSegment() const {
  return std::make_unique<SurfaceSplinePath>(*BackingSpline_, nullptr, true, &Nodes_);
}

// Joins the two neighbours to each other. The node keeps its own links and stays in everMade_, so
// references to it remain valid after the call.
void SurfaceSplineTrackLane::RemoveNode(TrackLaneNode& node) {
  if (node.Next) node.Next->Previous = node.Previous;
  if (node.Previous) node.Previous->Next = node.Next;
  std::erase(Nodes_, &node);
  const auto& points = BackingSpline_->SplinePoints();
  const auto point = std::ranges::find_if(
      points, [&](const auto& p) { return Approximately(p->GetPosition(Space::World), node.Position); });
  if (point != points.end()) BackingSpline_->Delete(point->get());
  BackingSpline_->Refresh();
}

// The nodes leave the lane but not everMade_, so pointers to them still hold.
void SurfaceSplineTrackLane::Remove() {
  Nodes_.clear();
  BackingSpline_->ClearControlPoints();
}

// ---- questions of tools that draw lanes ----

bool SurfaceSplineTrackLane::IsAlreadyPartOfLane(const SurfaceSpline& spline) const {
  // An empty spline counts as part of a lane, even of an empty one, so this test comes first; the
  // code below also needs a first point.
  if (spline.SplinePoints().empty()) return true;
  if (IsEmpty()) return false;
  const SurfaceSplinePoint& first = *spline.SplinePoints().front();
  const Vec3 start = first.GetPosition(Space::World);
  const int last = BackingSpline_->Count() - 1;
  Vec3 nearest;
  SurfaceSplinePoint* point;
  float localF;
  BackingSpline_->GetNearestPointTF(start, nearest, point, localF, last, last, Space::Self);
  return Approximately(nearest, start) && (!point || Approximately(LookRotation(first.GetForwardVector(Space::World)),
                                                                   point->GetRotation(Space::World)));
}

bool SurfaceSplineTrackLane::CanAppendFlattenedSpline(const SurfaceSpline* spline) const {
  if (!spline || spline->SplinePoints().empty() || IsEmpty()) return false;
  const Vec3 forward = Nodes_.back()->Forward;
  // For directions of length 1 the dot product is 1 only when both point the same way; an opposite
  // direction gives -1.
  if (!Approximately(Dot(spline->SplinePoints().front()->GetForwardVector(Space::World), forward), 1.f)) return false;

  // Picks the axis the lane mainly follows: a forward of (0.1, 0, 0.99) makes z the coordinate
  // along the lane and x the one across it.
  const bool runsAlongZ = std::abs(forward.z) > std::abs(forward.x);
  const auto along = [=](Vec3 p) { return runsAlongZ ? p.z : p.x; };
  const auto aside = [=](Vec3 p) { return runsAlongZ ? p.x : p.z; };
  const Vec3 start = spline->GetStartPos(Space::World);
  if (std::abs(aside(start) - aside(BackingSpline_->GetStartPos(Space::World))) > MaximumConnectionDistanceSquared) {
    return false;
  }
  const auto& points = BackingSpline_->SplinePoints();
  // Looks for two successive points that enclose the start: with points at 0, 10 and 20 along the
  // axis, a start at 12 is found between the second and the third.
  return std::ranges::adjacent_find(points, [&](const auto& a, const auto& b) {
           return along(a->GetPosition(Space::World)) <= along(start) &&
                  along(start) <= along(b->GetPosition(Space::World));
         }) != points.end();
}

}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
