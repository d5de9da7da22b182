#pragma once
#include "engine/objects/scene_object.h"
#include "game/track/lanes/track_lane_node.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {

class SurfaceSpline;

// The control points of a spline, in the world, as a path from which another lane can be built.
class SurfaceSplinePath final : public IPath {
 public:
  // Moves the points to the root. The order is reversed if the spline's own root looks back and the spline is only a
  // part of a lane. `nodes` may be null.
  SurfaceSplinePath(const SurfaceSpline& surfaceSpline, const SceneObject* rootTransform, bool isFromFullLane,
                    const std::vector<TrackLaneNode*>* nodes);
  explicit SurfaceSplinePath(const std::vector<Vec3>& controlPoints);

  RunnerMode::PathInterpolation PathInterpolation() const override { return PathInterpolation_; }
  const std::vector<IPathControlPoint>& ControlPoints() const override { return ControlPoints_; }
  const std::vector<NodeData>& Nodes() const override { return Nodes_; }

 private:
  RunnerMode::PathInterpolation PathInterpolation_ = RunnerMode::PathInterpolation::Linear;
  std::vector<IPathControlPoint> ControlPoints_;
  std::vector<NodeData> Nodes_;
};

}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
