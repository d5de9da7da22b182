/*
 * Copies a spline's points, and on request the neighbour flags of lane nodes, into lists of its
 * own. The reversal comes last and turns both lists, so that entry i of each still belongs to the
 * same point.
 */
#include "game/track/spline/surface_spline_path.h"

#include <algorithm>

#include "game/track/spline/surface_spline.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {

SurfaceSplinePath::SurfaceSplinePath(const SurfaceSpline& surfaceSpline, const SceneObject* rootTransform,
                                     bool isFromFullLane, const std::vector<TrackLaneNode*>* nodes)
    : PathInterpolation_(surfaceSpline.Interpolation()) {
  const Vec3 offset = rootTransform ? rootTransform->Position() : Zero;
  const Vec3 forward = rootTransform ? rootTransform->Forward() : Forward;
  for (const auto& point : surfaceSpline.SplinePoints()) {
    // The root adds its position and forward only: with the root at z 10, a point at world z 5
    // lands at z 15, and with a null root it stays at 5.
    ControlPoints_.push_back(
        {offset + point->GetPosition(Space::World), point->GetRotation(Space::World) * forward, point->Irremovable});
  }
  if (nodes) {
    for (const TrackLaneNode* node : *nodes) {
      Nodes_.push_back({node->RightNeighborForbidden, node->LeftNeighborForbidden});
    }
  }
  if (isFromFullLane || surfaceSpline.ForwardVector().z >= 0) return;
  std::ranges::reverse(ControlPoints_);
  std::ranges::reverse(Nodes_);
}

// Bare positions carry no directions, so each point gets the default forward; the interpolation
// stays Linear and there are no nodes.
SurfaceSplinePath::SurfaceSplinePath(const std::vector<Vec3>& controlPoints) {
  for (const Vec3 position : controlPoints) ControlPoints_.push_back({position, Forward, false});
}

}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
