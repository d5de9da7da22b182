#pragma once
#include <string>
#include <vector>

#include "engine/math/vector.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {

class SurfaceSpline;

enum class Space { World, Self };  // Self: relative to the root of the spline

// A control point of a SurfaceSpline. It keeps the samples of the segment that begins at it; they are out of date from
// a change of the spline to its next Refresh. A place on the segment, its localF, runs from 0 to 1.
class SurfaceSplinePoint {
 public:
  // How the point stands to its neighbours. Indices are -1 for none.
  struct ControlPointExtrinsicProperties {
    bool IsVisible = false;
    short SegmentIndex = -1, ControlPointIndex = 0, NextControlPointIndex = -1, PreviousControlPointIndex = -1;
    bool PreviousControlPointIsSegment = false, NextControlPointIsSegment = false, CanHaveFollowUp = false;
    short OrientationAnchorIndex = -1;

    static ControlPointExtrinsicProperties Of(int index, int count);
    bool IsSegment() const { return SegmentIndex != -1; }
    bool operator==(const ControlPointExtrinsicProperties&) const = default;
    int GetHashCode() const;
  };

  SurfaceSplinePoint() = default;
  SurfaceSplinePoint(Vec3 position, Quat rotation, bool irremovable)
      : Irremovable(irremovable), Position_(position), Rotation_(rotation) {}
  SurfaceSplinePoint(const SurfaceSplinePoint& copyFrom);  // without samples, and in no spline
  SurfaceSplinePoint& operator=(const SurfaceSplinePoint&) = delete;

  SurfaceSpline* Spline() const { return spline_; }  // null if it is in none
  void LinkToSpline(SurfaceSpline& spline) { spline_ = &spline; }
  void UnlinkFromSpline() { spline_ = nullptr; }
  bool IsFirstControlPoint() const;
  bool IsLastControlPoint() const;
  void Reset();  // the handles
  std::string ToString() const;

  Vec3 GetPosition(Space space) const;
  void SetPosition(Vec3 position, Space space);  // SurfaceSpline::SetDirty makes the change count
  Quat GetRotation(Space space) const;
  Vec3 GetForwardVector(Space space) const;
  Vec3 GetSplineWorldPos() const;
  Vec3 GetHandleIn() const { return HandleIn; }
  Vec3 GetHandleOut() const { return HandleOut; }

  // ---- the segment that begins here ----
  int CacheSize() const { return CacheSize_; }  // steps between its samples; 0 for the last point
  float Length() const { return Length_; }  // metres
  float Distance() const { return Distance_; }  // metres from the start of the spline
  float TF() const { return TF_; }
  const std::vector<Vec3>& Approximation() const { return Approximation_; }
  const std::vector<float>& ApproximationDistances() const { return ApproximationDistances_; }
  const std::vector<Vec3>& ApproximationT() const { return ApproximationT_; }  // directions

  Vec3 Interpolate(float localF, Space space) const;  // from the handles, not from the samples
  Vec3 InterpolateFast(float localF) const;
  Vec3 GetTangentFast(float localF) const;
  float GetNearestPointF(Vec3 position, Space space) const;
  float DistanceToLocalF(float localDistance) const;
  float LocalFToDistance(float localF) const;
  float LocalFToTF(float localF) const;
  float GetApproximationLocalF(int sample) const { return StepSize() * static_cast<float>(sample); }
  Vec3 GetOrthoUp0();  // upwards, at a right angle to the first direction

  // Relative to the point; they lead the curve to its neighbours.
  Vec3 HandleIn{-1, 0, 0}, HandleOut{1, 0, 0};
  bool Irremovable = false;  // only carried for the lanes

 private:
  friend class SurfaceSpline;
  float StepSize() const { return CacheSize_ > 0 ? 1 / static_cast<float>(CacheSize_) : 0; }
  int GetApproximationIndex(float localF, float& frag) const;
  const SurfaceSplinePoint& Next() const;  // itself for the last point
  void RefreshCurve();

  Vec3 Position_{0};
  Quat Rotation_{1, 0, 0, 0};
  SurfaceSpline* spline_ = nullptr;
  std::vector<Vec3> Approximation_, ApproximationT_;
  std::vector<float> ApproximationDistances_;
  int CacheSize_ = 0;
  float Length_ = 0, Distance_ = 0, TF_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
