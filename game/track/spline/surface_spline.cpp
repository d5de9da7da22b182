/*
 * Keeps an editable curve of control points and answers questions about places on it from cached
 * samples. Edits through the spline mark points dirty; ProcessDirtyControlPoints then sets the
 * handles, samples the affected segments again and sums up the distances and TFs that the lookups
 * read, so a query after an edit needs a refresh first. A point also stands for the segment that
 * starts at it, and the last point starts none. Lookups turn a TF or a distance into a segment and
 * a place within it, and leave the rest to that segment.
 */
#include "game/track/spline/surface_spline.h"

#include <cmath>
#include <limits>

#include "engine/text/format.h"
#include "game/track/lanes/cubic_bezier.h"
#include "game/track/lanes/track_lane_node.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {

// Clones the points, since each spline owns its own, but neither links them to this spline nor
// marks them dirty. RefreshIfDirty would therefore do nothing on a fresh copy.
SurfaceSpline::SurfaceSpline(const SurfaceSpline& copyFrom) : Interpolation_(copyFrom.Interpolation_) {
  for (const auto& point : copyFrom.SplinePoints_) {
    SplinePoints_.push_back(std::make_unique<SurfaceSplinePoint>(*point));
  }
}

SurfaceSpline::SurfaceSpline(const std::vector<TrackLaneNode*>& nodes, PathInterpolation interpolation)
    : Interpolation_(interpolation) {
  for (const TrackLaneNode* node : nodes) Add(node->Position, LookRotation(node->Forward), node->Irremovable);
  // Samples at once, so a spline built from nodes can be queried without a further call.
  Refresh();
}

std::unique_ptr<SurfaceSpline> SurfaceSpline::DeepCopy(bool zeroY) const {
  auto copy = std::make_unique<SurfaceSpline>(*this);
  copy->Root_ = Root_;
  for (const auto& point : copy->SplinePoints_) {
    // A local height of minus the root's height puts the point at world height 0, provided the
    // root is neither tilted nor scaled: with the root at 3, the local y becomes -3.
    if (zeroY) point->Position_.y = -GetSplineWorldPos().y;
  }
  // The heights above are written without SetDirty, so the copy has to be sampled as a whole; this
  // also links its points to it.
  copy->Initialize();
  return copy;
}

std::string SurfaceSpline::ToString() const {
  return Format("StartPos={0} EndPos={1}", GetStartPos(Space::World), GetEndPos(Space::World));
}

// ---- control points ----

SurfaceSplinePoint& SurfaceSpline::Add(Vec3 position, Quat rotation, bool irremovable) {
  InsertControlPointAtEnd(std::make_unique<SurfaceSplinePoint>(position, rotation, irremovable));
  return *SplinePoints_.back();
}

void SurfaceSpline::InsertControlPointAtEnd(std::unique_ptr<SurfaceSplinePoint> point) {
  InsertControlPoint(ControlPointCount(), std::move(point));
}

// Takes an index from 0 to ControlPointCount(), the latter to append. The point is linked and
// marked before the move empties the pointer. Its address stays the same when the vector grows, so
// the entry in the dirty set remains good.
void SurfaceSpline::InsertControlPoint(int index, std::unique_ptr<SurfaceSplinePoint> point) {
  point->LinkToSpline(*this);
  SetDirty(*point);
  SplinePoints_.insert(SplinePoints_.begin() + index, std::move(point));
}

void SurfaceSpline::Delete(SurfaceSplinePoint* point) {
  if (point) RemoveControlPoint(*point);
}

// Destroys the point, which must belong to this spline, so the caller's reference is dead
// afterwards.
void SurfaceSpline::RemoveControlPoint(SurfaceSplinePoint& point) {
  // The only point has no neighbour to mark, yet the spline must still count as changed.
  if (ControlPointCount() == 1) SetDirtyAll();
  // The neighbours are looked up while the point still has its index; the segment between them has
  // to be sampled anew.
  for (SurfaceSplinePoint* beside : {GetPreviousControlPoint(point), GetNextControlPoint(point)}) {
    if (beside) SetDirty(*beside);
  }
  // A pointer left in the set would dangle once the point is gone, and the next refresh would
  // still look it up.
  dirtyControlPoints_.erase(&point);
  SplinePoints_.erase(SplinePoints_.begin() + GetControlPointIndex(point));
}

void SurfaceSpline::ClearControlPoints() {
  // The flag outlasts the points, so Dirty() stays true until a refresh also empties the cached
  // distances.
  SetDirtyAll();
  dirtyControlPoints_.clear();
  SplinePoints_.clear();
}

void SurfaceSpline::SetDirty(SurfaceSplinePoint& point) { dirtyControlPoints_.insert(&point); }

void SurfaceSpline::SetDirtyAll() { allControlPointsAreDirty_ = true; }

void SurfaceSpline::Initialize() {
  SetDirtyAll();
  for (const auto& point : SplinePoints_) point->LinkToSpline(*this);
  ProcessDirtyControlPoints();
}

void SurfaceSpline::RefreshIfDirty() {
  if (Dirty()) ProcessDirtyControlPoints();
}

// The dirty points, and those before and behind them whose segments they bend.
std::set<int> SurfaceSpline::ChangedPoints() const {
  std::set<int> changed;
  const auto add = [&](int index) {
    if (index >= 0 && index < ControlPointCount()) changed.insert(index);
  };
  if (allControlPointsAreDirty_) {
    for (int i = 0; i < ControlPointCount(); ++i) add(i);
    return changed;
  }
  // A moved point bends the segment before it and its own. In the other interpolations its
  // neighbours' handles can change too, which reaches one segment further on both sides: a dirty
  // point 5 gives 4 and 5 when linear, otherwise 3 to 6.
  const int reach = Interpolation_ == PathInterpolation::Linear ? 0 : 1;
  for (const SurfaceSplinePoint* point : dirtyControlPoints_) {
    const int index = GetControlPointIndex(*point);
    for (int i = index - 1 - reach; i <= index + reach; ++i) add(i);
  }
  return changed;
}

void SurfaceSpline::ProcessDirtyControlPoints() {
  // The set is worked out before the marks are cleared, because it is derived from them.
  const std::set<int> changed = ChangedPoints();
  dirtyControlPoints_.clear();
  allControlPointsAreDirty_ = false;
  if (Interpolation_ == PathInterpolation::Bezier) {
    for (const int i : changed) {
      SurfaceSplinePoint& point = *SplinePoints_[i];
      const Vec3 here = point.Position_;
      // Count() is also the index of the last point, so both ends of the spline fail this test and
      // get default handles.
      const bool isInner = i > 0 && i < Count();
      const auto [in, out] =
          isInner ? HandlesBetween(SplinePoints_[i - 1]->Position_ - here, SplinePoints_[i + 1]->Position_ - here)
                  : BezierHandles{};
      point.HandleIn = in;
      point.HandleOut = out;
    }
  }
  // A second loop, because a Bezier segment is shaped by the handles at both its ends: the handles
  // must all be set before the first curve is sampled.
  for (const int i : changed) SplinePoints_[i]->RefreshCurve();

  // Distances are summed for the whole spline even if one segment changed, since a new length
  // shifts everything behind it. Lengths of 10 and 15 give distances of 0, 10 and 25, the last
  // being the total length.
  controlPointsDistances_.assign(SplinePoints_.size(), 0);
  for (int i = 1; i < ControlPointCount(); ++i) {
    SurfaceSplinePoint &before = *SplinePoints_[i - 1], &point = *SplinePoints_[i];
    controlPointsDistances_[i] = before.Distance_ + before.Length_;
    point.Distance_ = controlPointsDistances_[i];
    // TF follows the index and not the length: three points lie at 0, 0.5 and 1.
    point.TF_ = static_cast<float>(i) / static_cast<float>(Count());
    // Directions don't jump at a point.
    if (i < Count())
      before.ApproximationT_.back() = point.ApproximationT_.front();
    else
      point.ApproximationT_.front() = before.ApproximationT_.back();
  }
  // The loop starts at the second point. A point that moved to the front after a removal would
  // otherwise keep its old distance and TF.
  if (!SplinePoints_.empty()) SplinePoints_.front()->Distance_ = SplinePoints_.front()->TF_ = 0;
}

std::vector<SurfaceSplinePoint*> SurfaceSpline::Segments() const {
  std::vector<SurfaceSplinePoint*> segments;
  for (int i = 0; i < Count(); ++i) segments.push_back(SplinePoints_[i].get());
  return segments;
}

// ---- neighbours ----

SurfaceSplinePoint::ControlPointExtrinsicProperties SurfaceSpline::ExtrinsicPropertiesOf(
    const SurfaceSplinePoint& point) const {
  return SurfaceSplinePoint::ControlPointExtrinsicProperties::Of(GetControlPointIndex(point), ControlPointCount());
}

// Compares addresses one by one, so the cost grows with the number of points; equal positions
// don't make two points the same. Gives -1 for a point that isn't in the spline.
int SurfaceSpline::GetControlPointIndex(const SurfaceSplinePoint& point) const {
  const auto found = std::ranges::find(SplinePoints_, &point, &std::unique_ptr<SurfaceSplinePoint>::get);
  return found == SplinePoints_.end() ? -1 : static_cast<int>(found - SplinePoints_.begin());
}

SurfaceSplinePoint* SurfaceSpline::GetNextControlPoint(const SurfaceSplinePoint& point) const {
  const int next = GetNextControlPointIndex(GetControlPointIndex(point), ControlPointCount());
  return next < 0 ? nullptr : SplinePoints_[next].get();
}

SurfaceSplinePoint* SurfaceSpline::GetPreviousControlPoint(const SurfaceSplinePoint& point) const {
  const int previous = GetPreviousControlPointIndex(point);
  return previous < 0 ? nullptr : SplinePoints_[previous].get();
}

int SurfaceSpline::GetPreviousControlPointIndex(const SurfaceSplinePoint& point) const {
  return ExtrinsicPropertiesOf(point).PreviousControlPointIndex;
}

// Differs from GetNextControlPoint where the next point starts no segment: the result is then
// null.
SurfaceSplinePoint* SurfaceSpline::GetNextSegment(const SurfaceSplinePoint& point) const {
  return ExtrinsicPropertiesOf(point).NextControlPointIsSegment ? GetNextControlPoint(point) : nullptr;
}

bool SurfaceSpline::IsControlPointASegment(const SurfaceSplinePoint& point) const {
  return ExtrinsicPropertiesOf(point).IsSegment();
}

bool SurfaceSpline::IsControlPointVisible(const SurfaceSplinePoint& point) const {
  return ExtrinsicPropertiesOf(point).IsVisible;
}

int SurfaceSpline::GetControlPointOrientationAnchorIndex(const SurfaceSplinePoint& point) const {
  return ExtrinsicPropertiesOf(point).OrientationAnchorIndex;
}

// With fewer than two points both calls give null, so no point is an anchor.
bool SurfaceSpline::IsControlPointAnOrientationAnchor(const SurfaceSplinePoint& point) const {
  return &point == FirstVisibleControlPoint() || &point == LastVisibleControlPoint();
}

// ---- its place ----

Vec3 SurfaceSpline::ToWorldPosition(Vec3 localPosition) const {
  return Root_ ? Root_->WorldPoint(localPosition) : localPosition;
}

// Directions only turn with the root; its position has no effect on them.
Vec3 SurfaceSpline::ToWorldDirection(Vec3 direction) const { return Turn() * direction; }

Quat SurfaceSpline::ToWorldDirection(Quat rotation) const { return Turn() * rotation; }

Vec3 SurfaceSpline::ToLocalPosition(Vec3 worldPosition) const {
  return Root_ ? Root_->LocalPoint(worldPosition) : worldPosition;
}

Quat SurfaceSpline::ToLocalDirection(Quat rotation) const { return rotation * glm::inverse(Turn()); }

Vec3 SurfaceSpline::GetStartPos(Space space) const {
  return SplinePoints_.empty() ? Zero : SplinePoints_.front()->GetPosition(space);
}

Vec3 SurfaceSpline::GetEndPos(Space space) const {
  return SplinePoints_.empty() ? Zero : SplinePoints_.back()->GetPosition(space);
}

void SurfaceSpline::SetStartPos(Vec3 worldPosition) {
  if (!SplinePoints_.empty()) SplinePoints_.front()->SetPosition(worldPosition, Space::World);
}

void SurfaceSpline::SetEndPos(Vec3 worldPosition) {
  if (!SplinePoints_.empty()) SplinePoints_.back()->SetPosition(worldPosition, Space::World);
}

// ---- places on the spline ----

SurfaceSplinePoint* SurfaceSpline::TFToSegment(float tf, float& localF, bool& isOnSegmentStart,
                                               bool& isOnSegmentEnd) const {
  localF = 0;
  isOnSegmentStart = isOnSegmentEnd = false;
  if (Count() == 0) return nullptr;
  // With 4 segments, a TF of 0.6 gives 2.4: segment 2, at 0.4 of its way.
  const float x = ClampTF(tf) * static_cast<float>(Count());
  // A TF of 1 would point past the last segment; held back to it, localF becomes 1.
  const int index = std::min(static_cast<int>(x), Count() - 1);
  localF = x - static_cast<float>(index);
  isOnSegmentStart = Approximately(x, static_cast<float>(index));
  // Set only at the end of the whole spline. A place exactly on an inner border counts as the
  // start of the segment behind it.
  isOnSegmentEnd = Approximately(ClampTF(tf), 1.f);
  return SplinePoints_[index].get();
}

SurfaceSplinePoint* SurfaceSpline::TFToSegment(float tf, float& localF) const {
  bool isOnSegmentStart, isOnSegmentEnd;
  return TFToSegment(tf, localF, isOnSegmentStart, isOnSegmentEnd);
}

float SurfaceSpline::SegmentToTF(const SurfaceSplinePoint& segment, float localF) const {
  // The last point starts no segment, so localF is ignored there and its own TF is the answer.
  return IsControlPointASegment(segment) ? segment.TF() + localF / static_cast<float>(Count()) : segment.TF();
}

SurfaceSplinePoint* SurfaceSpline::DistanceToSegment(float distance, float& localDistance, bool& isOnSegmentStart,
                                                     bool& isOnSegmentEnd) const {
  // Stays -1 when there is no segment, where TFToSegment leaves 0.
  localDistance = -1;
  isOnSegmentStart = isOnSegmentEnd = false;
  if (Count() == 0) return nullptr;
  // With distances 0, 10 and 25, a distance of 12 falls into segment 1 at 2 metres. At 25 the
  // search finds the last point, which starts no segment, so the index is held at 1 and the local
  // distance is 15.
  const float clamped = ClampDistance(distance, Length());
  SurfaceSplinePoint& segment =
      *SplinePoints_[std::min(InterpolationSearch(controlPointsDistances_, clamped), Count() - 1)];
  localDistance = clamped - segment.Distance();
  isOnSegmentStart = Approximately(clamped, segment.Distance());
  isOnSegmentEnd = Approximately(clamped, Length());
  return &segment;
}

SurfaceSplinePoint* SurfaceSpline::DistanceToSegment(float distance, float& localDistance) const {
  bool isOnSegmentStart, isOnSegmentEnd;
  return DistanceToSegment(distance, localDistance, isOnSegmentStart, isOnSegmentEnd);
}

float SurfaceSpline::DistanceToTF(float distance) const {
  // The length is also 0 without segments, so the lookup below can't return null.
  if (distance == 0 || Length() == 0) return 0;
  if (Approximately(distance, Length())) return 1;
  float localDistance;
  const SurfaceSplinePoint& segment = *DistanceToSegment(distance, localDistance);
  return SegmentToTF(segment, segment.DistanceToLocalF(localDistance));
}

// The reverse of DistanceToTF. Segments of 10 and 15 metres put a TF of 0.5 at 10 metres, not at
// half the length.
float SurfaceSpline::TFToDistance(float tf) const {
  if (tf == 0 || Length() == 0) return 0;
  if (Approximately(tf, 1.f)) return Length();
  float localF;
  const SurfaceSplinePoint& segment = *TFToSegment(tf, localF);
  return segment.Distance() + segment.LocalFToDistance(localF);
}

Vec3 SurfaceSpline::InterpolateFast(float tf) const {
  float localF;
  const SurfaceSplinePoint* const segment = TFToSegment(tf, localF);
  // Without segments the answer is the single point, or zero if the spline is empty.
  return segment ? segment->InterpolateFast(localF) : GetStartPos(Space::World);
}

Vec3 SurfaceSpline::GetTangentFast(float tf) const {
  float localF;
  const SurfaceSplinePoint* const segment = TFToSegment(tf, localF);
  // Without a segment there is no tangent, so the root's forward direction stands in.
  return segment ? segment->GetTangentFast(localF) : ForwardVector();
}

// Asks each segment in the range for its own nearest place and keeps the closest. Position and
// result are both in the given space. Without segments it returns -1 and a null segment.
float SurfaceSpline::GetNearestPointTF(Vec3 position, Vec3& nearestPoint, SurfaceSplinePoint*& nearestSegment,
                                       float& nearestPointLocalF, int searchStartSegmentIndex,
                                       int searchEndSegmentIndex, Space space) const {
  nearestPoint = Zero;
  nearestSegment = nullptr;
  nearestPointLocalF = -1;
  if (Count() == 0) return -1;
  const int first = std::clamp(searchStartSegmentIndex, 0, Count() - 1);
  // The end is never below the start, so at least one segment is searched and nearestSegment is
  // set before its use at the end. With 6 segments, a range from 4 to 2 searches just segment 4.
  const int last = searchEndSegmentIndex < 0 ? Count() - 1 : std::clamp(searchEndSegmentIndex, first, Count() - 1);
  float best = std::numeric_limits<float>::infinity();
  for (int i = first; i <= last; ++i) {
    const float localF = SplinePoints_[i]->GetNearestPointF(position, space);
    const Vec3 point = SplinePoints_[i]->Interpolate(localF, space), offset = point - position;
    // Squared distances suffice for comparing. An equal distance isn't skipped, so at a shared
    // border the later segment wins.
    if (Dot(offset, offset) > best) continue;
    best = Dot(offset, offset);
    nearestPoint = point;
    nearestSegment = SplinePoints_[i].get();
    nearestPointLocalF = localF;
  }
  return nearestSegment->LocalFToTF(nearestPointLocalF);
}

float SurfaceSpline::GetNearestPointTF(Vec3 localPosition) const {
  Vec3 point;
  return GetNearestPointTF(localPosition, point, 0, -1);
}

// Works in world space, unlike the overload that takes a position alone, which expects the
// spline's own space.
float SurfaceSpline::GetNearestPointTF(Vec3 worldPosition, Vec3& nearestPoint) const {
  SurfaceSplinePoint* segment;
  float localF;
  return GetNearestPointTF(worldPosition, nearestPoint, segment, localF, 0, -1, Space::World);
}

float SurfaceSpline::GetNearestPointTF(Vec3 localPosition, Vec3& nearestPoint, int searchStartSegmentIndex,
                                       int searchEndSegmentIndex) const {
  SurfaceSplinePoint* segment;
  float localF;
  return GetNearestPointTF(localPosition, nearestPoint, segment, localF, searchStartSegmentIndex, searchEndSegmentIndex,
                           Space::Self);
}

// ---- calculations ----

float SurfaceSpline::CalculateSamplingPointsPerUnit(int density, float maxPointsPerUnit) {
  // Maps densities from 1 to 100 onto 0 to 1. Squaring keeps low densities sparse: 50 gives 49 /
  // 99, squared about 0.245, and with 8 points at most about 1.96 per metre.
  const float share = density < 2 ? 0 : static_cast<float>(std::min(density, 100) - 1) / 99;
  return share * share * maxPointsPerUnit + MinimalMaxPointsPerUnit;
}

int SurfaceSpline::CalculateCacheSize(int density, float splineLength, float maxPointsPerUnit) {
  // The extra one leaves at least one sample for a length of 0. At density 50 and 8 points at
  // most, 10 metres give 19 + 1 = 20.
  return static_cast<int>(CalculateSamplingPointsPerUnit(density, maxPointsPerUnit) * splineLength) + 1;
}

int SurfaceSpline::InterpolationSearch(const std::vector<float>& array, float x) {
  // Needs ascending values. One that is greater only by rounding still counts as reached, so a
  // distance at a border gets the later segment. In 0, 10, 25 a search for 10 stops at 25 and
  // returns 1; an empty array gives 0.
  const auto after = std::ranges::find_if(array, [x](float value) { return value > x && !Approximately(value, x); });
  return std::max(static_cast<int>(after - array.begin()) - 1, 0);
}

float SurfaceSpline::LinePointDistanceSqr(Vec3 l1, Vec3 l2, Vec3 p, float& frag) {
  const Vec3 line = l2 - l1;
  const float length = Dot(line, line);
  // The place of the foot of the perpendicular, held between the ends. From (0,0,0) to (10,0,0)
  // the point (4,3,0) gives 40 / 100 = 0.4 and a squared distance of 9. If both ends coincide, the
  // distance to l1 is measured.
  frag = length > 0 ? std::clamp(Dot(line, p - l1) / length, 0.f, 1.f) : 0;
  const Vec3 offset = p - (l1 + line * frag);
  return Dot(offset, offset);
}

float SurfaceSpline::AngleSigned(Vec3 a, Vec3 b, Vec3 normal) {
  // The lengths of a and b cancel out in atan2, but the normal must have length 1 and be
  // perpendicular to both for a true angle. The result lies between -180 and 180: from x to y
  // about z it is 90, from y to x -90.
  return std::atan2(Dot(normal, Cross(a, b)), Dot(a, b)) * ToDegrees;
}

}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
