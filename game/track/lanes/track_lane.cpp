/*
 * Gives the path interpolations their names and supplies bodies for the lane operations that work
 * on nodes. These bodies all end in one helper that throws NotImplemented, so a lane type without
 * nodes can leave them as they are, and a call to one fails at once instead of returning an empty
 * result.
 */
#include "game/track/lanes/track_lane.h"

#include "engine/errors/errors.h"
#include "game/track/lanes/track_lane_node.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// Since it never returns, the functions below need no return statement, even those whose result is
// a reference.
[[noreturn]] void ThrowHasNoNodes() { throw NotImplemented("This lane has no nodes"); }

}  // namespace

EnumNames<PathInterpolation> NamesOf(PathInterpolation) {
  using enum PathInterpolation;
  static constexpr std::pair<std::string_view, PathInterpolation> names[] = {
      {"NotSet", NotSet}, {"Linear", Linear}, {"Bezier", Bezier}};
  return names;
}

const std::vector<TrackLaneNode*>& ITrackLane::Nodes() const { ThrowHasNoNodes(); }
TrackLanePosition ITrackLane::FindTrackLanePositionNearest(Vec3) const { ThrowHasNoNodes(); }
Vec3 ITrackLane::GetTangentAtPosition(Vec3) const { ThrowHasNoNodes(); }
TrackLaneNode* ITrackLane::GetNodeAtDistance(float) const { ThrowHasNoNodes(); }
int ITrackLane::GetNodeIndex(const TrackLaneNode&) const { ThrowHasNoNodes(); }
bool ITrackLane::CanAppend(Vec3) const { ThrowHasNoNodes(); }
void ITrackLane::InsertAfter(TrackLaneNode&, const TrackLaneNode*) { ThrowHasNoNodes(); }
void ITrackLane::Append(const ITrackLane&, std::vector<TrackLaneNode*>*) { ThrowHasNoNodes(); }
std::unique_ptr<ITrackLane> ITrackLane::CloneIntoNewParent(SceneObject*) const { ThrowHasNoNodes(); }
std::unique_ptr<IPath> ITrackLane::ConvertToPathSegment() const { ThrowHasNoNodes(); }
void ITrackLane::RemoveNode(TrackLaneNode&) { ThrowHasNoNodes(); }
void ITrackLane::Remove() { ThrowHasNoNodes(); }

}  // namespace Ostrel::Nembra::RunnerMode
