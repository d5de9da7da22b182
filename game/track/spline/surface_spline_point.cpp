/*
 * Samples the stretch from one control point to the next and answers lookups along it.
 * RefreshCurve fills parallel lists of positions, distances and directions, which the fast
 * lookups, the nearest-point search and the distance conversions then read; Interpolate alone
 * works the curve out anew. Samples are kept in the spline's own space and turned to world space
 * on the way out. Methods that need the neighbour or that conversion use spline_ without a null
 * test, so the point must be linked to a spline first.
 */
#include "game/track/spline/surface_spline_point.h"

#include <algorithm>

#include "engine/text/format.h"
#include "game/track/lanes/cubic_bezier.h"
#include "game/track/spline/surface_spline.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {

// Four points make three segments. Index 2 gets SegmentIndex 2 and NextControlPointIndex 3, but
// its NextControlPointIsSegment is false, since point 3 begins no segment. Index 3 gets -1 for
// both indices and its own index as OrientationAnchorIndex, where the others get 0.
SurfaceSplinePoint::ControlPointExtrinsicProperties SurfaceSplinePoint::ControlPointExtrinsicProperties::Of(int index,
                                                                                                            int count) {
  const auto number = [](int value) { return static_cast<short>(value); };
  const bool isSegment = index < count - 1, isEnd = index == 0 || index == count - 1;
  return {.IsVisible = true,
          .SegmentIndex = number(isSegment ? index : -1),
          .ControlPointIndex = number(index),
          .NextControlPointIndex = number(isSegment ? index + 1 : -1),
          .PreviousControlPointIndex = number(index - 1),
          .PreviousControlPointIsSegment = index > 0,
          .NextControlPointIsSegment = index + 1 < count - 1,
          .CanHaveFollowUp = isEnd,
          .OrientationAnchorIndex = number(isSegment ? 0 : index)};
}

int SurfaceSplinePoint::ControlPointExtrinsicProperties::GetHashCode() const {
  unsigned hash = 0;
  for (const int value :
       {static_cast<int>(IsVisible), static_cast<int>(SegmentIndex), static_cast<int>(ControlPointIndex),
        static_cast<int>(NextControlPointIndex), static_cast<int>(PreviousControlPointIndex),
        static_cast<int>(PreviousControlPointIsSegment), static_cast<int>(NextControlPointIsSegment),
        static_cast<int>(CanHaveFollowUp), static_cast<int>(OrientationAnchorIndex)}) {
    // The hash is unsigned so that overflow wraps; in a signed int it would be undefined. The
    // multiplication binds before the xor, which makes the result depend on the order of the
    // fields.
    hash = hash * 397 ^ static_cast<unsigned>(value);
  }
  return static_cast<int>(hash);
}

SurfaceSplinePoint::SurfaceSplinePoint(const SurfaceSplinePoint& copyFrom)
    : HandleIn(copyFrom.HandleIn),
      HandleOut(copyFrom.HandleOut),
      Irremovable(copyFrom.Irremovable),
      Position_(copyFrom.Position_),
      Rotation_(copyFrom.Rotation_) {}

bool SurfaceSplinePoint::IsFirstControlPoint() const { return spline_->GetControlPointIndex(*this) == 0; }

bool SurfaceSplinePoint::IsLastControlPoint() const {
  return spline_->GetControlPointIndex(*this) == spline_->ControlPointCount() - 1;
}

void SurfaceSplinePoint::Reset() {
  HandleIn = -Right;
  HandleOut = Right;
  if (spline_) spline_->SetDirty(*this);
}

std::string SurfaceSplinePoint::ToString() const {
  return Format("WorldPos={0} LocalPos={1} Rot={2}", GetPosition(Space::World), Position_, EulerDegrees(Rotation_));
}

// ---- its place ----

Vec3 SurfaceSplinePoint::GetPosition(Space space) const {
  // Without a spline there is no root to convert by, so World gives the stored value too.
  return spline_ && space == Space::World ? spline_->ToWorldPosition(Position_) : Position_;
}

void SurfaceSplinePoint::SetPosition(Vec3 position, Space space) {
  Position_ = spline_ && space == Space::World ? spline_->ToLocalPosition(position) : position;
}

Quat SurfaceSplinePoint::GetRotation(Space space) const {
  return spline_ && space == Space::World ? spline_->ToWorldDirection(Rotation_) : Rotation_;
}

Vec3 SurfaceSplinePoint::GetForwardVector(Space space) const { return GetRotation(space) * Forward; }

Vec3 SurfaceSplinePoint::GetSplineWorldPos() const { return spline_ ? spline_->GetSplineWorldPos() : Zero; }

// ---- the segment ----

const SurfaceSplinePoint& SurfaceSplinePoint::Next() const {
  // A missing neighbour becomes the point itself. RefreshCurve recognises the last point by
  // comparing addresses, and Interpolate then runs from the point to itself.
  const SurfaceSplinePoint* const next = spline_->GetNextControlPoint(*this);
  return next ? *next : *this;
}

void SurfaceSplinePoint::RefreshCurve() {
  const SurfaceSplinePoint& next = Next();
  const bool isSegment = &next != this;
  // This must be set before the loop, because GetApproximationLocalF divides by it through
  // StepSize. The count follows the straight distance to the neighbour, not the length of the
  // curve.
  CacheSize_ = isSegment ? SurfaceSpline::CalculateCacheSize(SurfaceSpline::CacheDensity,
                                                             engine::Distance(Position_, next.Position_),
                                                             SurfaceSpline::MaxPointsPerUnit)
                         : 0;
  // Sample 0 is the point itself at distance 0, so n steps give n + 1 samples, and the last point
  // keeps just this one.
  Approximation_.assign(1, Position_);
  ApproximationDistances_.assign(1, 0);
  ApproximationT_.clear();
  Length_ = 0;
  for (int k = 1; k <= CacheSize_; ++k) {
    const Vec3 before = Approximation_.back();
    // The final sample takes the neighbour's position as it is, so rounding in the curve cannot
    // leave a gap before the next segment.
    const Vec3 sample = k == CacheSize_ ? next.Position_ : Interpolate(GetApproximationLocalF(k), Space::Self);
    Length_ += engine::Distance(before, sample);
    Approximation_.push_back(sample);
    ApproximationDistances_.push_back(Length_);
    // Direction i leads from sample i to sample i + 1, so this list is one entry short of the
    // samples until the loop is over.
    ApproximationT_.push_back(Normalized(sample - before));
  }
  // The last point goes on in the direction of the segment before it, which the spline fills in.
  ApproximationT_.push_back(isSegment ? ApproximationT_.back() : Rotation_ * Forward);
}

Vec3 SurfaceSplinePoint::Interpolate(float localF, Space space) const {
  const SurfaceSplinePoint& next = Next();
  const float t = std::clamp(localF, 0.f, 1.f);
  Vec3 place = Zero;
  if (spline_->Interpolation() == PathInterpolation::Linear) place = Lerp(Position_, next.Position_, t);
  if (spline_->Interpolation() == PathInterpolation::Bezier) {
    // Handles are offsets and must be added to their own points. A point at x 0 with HandleOut x 1
    // and a neighbour at x 10 with HandleIn x -1 give the control places 0, 1, 9 and 10.
    place = CubicBezier(Position_, Position_ + HandleOut, next.Position_ + next.HandleIn, next.Position_, t);
  }
  return space == Space::World ? spline_->ToWorldPosition(place) : place;
}

// Splits localF into a step and the part of it covered. With four steps, 0.6 gives x 2.4, so index
// 2 and frag 0.4. A localF of 1 gives index 3 and frag 1 rather than index 4, so that index + 1 is
// still a sample. With no steps both results are 0.
int SurfaceSplinePoint::GetApproximationIndex(float localF, float& frag) const {
  const float x = std::clamp(localF, 0.f, 1.f) * static_cast<float>(CacheSize_);
  const int index = std::clamp(static_cast<int>(x), 0, std::max(CacheSize_ - 1, 0));
  frag = x - static_cast<float>(index);
  return index;
}

Vec3 SurfaceSplinePoint::InterpolateFast(float localF) const {
  float frag;
  const int index = GetApproximationIndex(localF, frag);
  // The min serves a point without steps, whose only sample then stands at both ends.
  return spline_->ToWorldPosition(Lerp(Approximation_[index], Approximation_[std::min(index + 1, CacheSize_)], frag));
}

Vec3 SurfaceSplinePoint::GetTangentFast(float localF) const {
  float frag;
  const int index = GetApproximationIndex(localF, frag);
  return spline_->ToWorldDirection(
      Slerp(ApproximationT_[index], ApproximationT_[std::min(index + 1, CacheSize_)], frag));
}

// Measures the place against each straight step between samples. With four steps, a nearest place
// halfway along step 2 gives 0.25 * 2.5 = 0.625. On a tie the later step wins, and a point without
// steps gives 0.
float SurfaceSplinePoint::GetNearestPointF(Vec3 position, Space space) const {
  const Vec3 local = space == Space::World ? spline_->ToLocalPosition(position) : position;
  float best = std::numeric_limits<float>::infinity(), nearest = 0;
  for (int k = 0; k < CacheSize_; ++k) {
    float frag;
    const float distance = SurfaceSpline::LinePointDistanceSqr(Approximation_[k], Approximation_[k + 1], local, frag);
    if (distance > best) continue;
    best = distance;
    nearest = StepSize() * (static_cast<float>(k) + frag);
  }
  return nearest;
}

// Finds the step that holds the distance and divides it in proportion. For the distances 0, 2 and
// 5, a localDistance of 3 lies in step 1, a third of the way, which gives 0.5 * 1.333 = 0.667.
float SurfaceSplinePoint::DistanceToLocalF(float localDistance) const {
  const int index = SurfaceSpline::InterpolationSearch(ApproximationDistances_, localDistance);
  if (localDistance == 0 || CacheSize_ == 0) return 0;
  // The last sample has no entry after it to measure towards.
  if (index == CacheSize_) return 1;
  const float from = ApproximationDistances_[index], to = ApproximationDistances_[index + 1];
  return StepSize() * (static_cast<float>(index) + (localDistance - from) / (to - from));
}

// Goes the other way from DistanceToLocalF: for the distances 0, 2 and 5, a localF of 0.75 is
// halfway along step 1 and gives 3.5.
float SurfaceSplinePoint::LocalFToDistance(float localF) const {
  if (CacheSize_ == 0) return 0;
  float frag;
  const int index = GetApproximationIndex(localF, frag);
  return Lerp(ApproximationDistances_[index], ApproximationDistances_[index + 1], frag);
}

float SurfaceSplinePoint::LocalFToTF(float localF) const { return spline_->SegmentToTF(*this, localF); }

// Needs a refreshed point, since the list of directions is empty before that. It also writes the
// normalised direction back, so it cannot be const. The result is not brought to length 1.
Vec3 SurfaceSplinePoint::GetOrthoUp0() {
  ApproximationT_.front() = Normalized(ApproximationT_.front());
  return ProjectOnPlane(Rotation_ * Up, ApproximationT_.front());
}

}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
