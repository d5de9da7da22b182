#pragma once
#include "engine/data/event.h"
#include "game/track/lanes/track_lanes.h"
#include "game/track/spline/surface_spline_track_lane.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {

// The lanes of a stretch, or of several, in a form that can be edited, for tools. Runs use TrackLanes2.
class TrackLanes final : public RunnerMode::TrackLanes {
 public:
  struct LaneInfo {
    const ITrackLane* Lane = nullptr;
    Vec3 Position{0};
    int Index = 0;
  };

  explicit TrackLanes(Ref<SceneObject> root) : Root_(root) {}
  explicit TrackLanes(const RunnerMode::TrackLanes& drawn);  // in the space of the stretch

  const std::vector<std::shared_ptr<SurfaceSpline>>& SurfaceSplines() const { return LaneSplines_; }
  const std::vector<SerializableTrackLaneNode>& SerializedLaneNodes() const { return SerializedLaneNodes_; }
  const std::vector<ITrackLane*>& Lanes() const { return Lanes_; }
  // Makes the lanes anew from the stored nodes, below the root.
  void DeserializeTrackLaneNodesIntoLanes(Ref<SceneObject> splineRoot);

  std::optional<TrackLanePosition> FindTrackLanePositionClosestTo(
      Vec3 position, const ITrackLane* laneToIgnore = nullptr,
      PathInterpolation interpolation = PathInterpolation::NotSet) const;
  const ITrackLane* FindLaneClosestTo(Vec3 position, const ITrackLane* laneToIgnore = nullptr) const;
  TrackLaneNode* FindNeighboringNode(const TrackLaneNode& sourceNode, Vec3 direction) const;
  void UpdateLaneNeighborRelationships();  // links new nodes to the lanes beside them

  void RemoveNodesFromLanes(const std::vector<TrackLaneNode*>& nodes);
  Event<> LanesWereShortened;
  void CloneLanes(std::vector<std::unique_ptr<ITrackLane>>& clonedLanes, SceneObject* root) const;
  std::vector<TrackLaneNode*> FuseInLaneCopies(const TrackLanes& otherLanes);  // returns the nodes that it added

 private:
  ITrackLane& Keep(std::unique_ptr<ITrackLane> lane);

  std::vector<std::shared_ptr<SurfaceSpline>> LaneSplines_;
  std::vector<SerializableTrackLaneNode> SerializedLaneNodes_;
  Ref<SceneObject> Root_;
  std::vector<ITrackLane*> Lanes_;
  std::vector<std::unique_ptr<ITrackLane>> everMade_;  // followers and nodes may still point to removed lanes
};

}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
