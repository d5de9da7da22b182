#pragma once
#include <algorithm>
#include <memory>
#include <set>
#include <string>

#include "engine/objects/scene_object.h"
#include "game/track/lanes/track_lane.h"
#include "game/track/spline/surface_spline_point.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {

// A curve through control points that can be edited. Its queries read samples, which Refresh brings up to date. A place
// on the whole spline is given as TF, from 0 to 1, of which each segment covers an equal share, or as a distance in
// metres. Without a root, the spline's own space is the world's.
class SurfaceSpline {
 public:
  SurfaceSpline() = default;
  SurfaceSpline(PathInterpolation interpolation, Ref<SceneObject> root) : Interpolation_(interpolation), Root_(root) {}
  SurfaceSpline(const SurfaceSpline& copyFrom);  // without the root; Initialize makes the copy usable
  SurfaceSpline(const std::vector<TrackLaneNode*>& nodes, PathInterpolation interpolation);
  SurfaceSpline& operator=(const SurfaceSpline&) = delete;
  std::unique_ptr<SurfaceSpline> DeepCopy(bool zeroY) const;  // `zeroY` puts the copy on the ground

  // ---- control points ----
  SurfaceSplinePoint& Add(Vec3 position, Quat rotation, bool irremovable);
  void InsertControlPointAtEnd(std::unique_ptr<SurfaceSplinePoint> point);
  void InsertControlPoint(int index, std::unique_ptr<SurfaceSplinePoint> point);
  void Delete(SurfaceSplinePoint* point);  // ignores null
  void RemoveControlPoint(SurfaceSplinePoint& point);
  void ClearControlPoints();

  void SetDirty(SurfaceSplinePoint& point);
  void SetDirtyAll();
  bool Dirty() const { return allControlPointsAreDirty_ || !dirtyControlPoints_.empty(); }
  void Initialize();
  void Refresh() { ProcessDirtyControlPoints(); }  // samples only what changed
  void RefreshIfDirty();

  bool IsValid() const { return Interpolation_ != PathInterpolation::NotSet && !SplinePoints_.empty(); }
  PathInterpolation Interpolation() const { return Interpolation_; }
  int ControlPointCount() const { return static_cast<int>(SplinePoints_.size()); }
  int Count() const { return std::max(ControlPointCount() - 1, 0); }  // segments
  const std::vector<std::unique_ptr<SurfaceSplinePoint>>& SplinePoints() const { return SplinePoints_; }
  std::vector<SurfaceSplinePoint*> Segments() const;  // the points at which a segment begins
  SurfaceSplinePoint* FirstVisibleControlPoint() const { return Count() > 0 ? SplinePoints_.front().get() : nullptr; }
  SurfaceSplinePoint* LastVisibleControlPoint() const { return Count() > 0 ? SplinePoints_.back().get() : nullptr; }
  float Length() const { return Count() > 0 ? SplinePoints_.back()->Distance() : 0; }  // metres
  std::string ToString() const;

  // ---- neighbours; null or -1 where there is none ----
  SurfaceSplinePoint::ControlPointExtrinsicProperties ExtrinsicPropertiesOf(const SurfaceSplinePoint& point) const;
  int GetControlPointIndex(const SurfaceSplinePoint& point) const;
  SurfaceSplinePoint* GetNextControlPoint(const SurfaceSplinePoint& point) const;
  SurfaceSplinePoint* GetPreviousControlPoint(const SurfaceSplinePoint& point) const;
  int GetPreviousControlPointIndex(const SurfaceSplinePoint& point) const;
  SurfaceSplinePoint* GetNextSegment(const SurfaceSplinePoint& point) const;
  bool IsControlPointASegment(const SurfaceSplinePoint& point) const;
  bool IsControlPointVisible(const SurfaceSplinePoint& point) const;
  int GetControlPointOrientationAnchorIndex(const SurfaceSplinePoint& point) const;
  bool IsControlPointAnOrientationAnchor(const SurfaceSplinePoint& point) const;
  static int GetNextControlPointIndex(int index, int count) { return index + 1 < count ? index + 1 : -1; }
  static int GetPreviousControlPointIndex(int index) { return index - 1; }
  static bool IsControlPointASegment(int index, int count) { return index < count - 1; }

  // ---- its place ----
  SceneObject* GetParent() const { return Root_.Get(); }
  void SetParent(Ref<SceneObject> root) { Root_ = root; }
  Vec3 ToWorldPosition(Vec3 localPosition) const;
  Vec3 ToWorldDirection(Vec3 direction) const;
  Quat ToWorldDirection(Quat rotation) const;
  Vec3 ToLocalPosition(Vec3 worldPosition) const;
  Quat ToLocalDirection(Quat rotation) const;
  Vec3 ForwardVector() const { return Turn() * engine::Forward; }
  Vec3 GetSplineWorldPos() const { return Root_ ? Root_->Position() : Zero; }
  Vec3 GetStartPos(Space space) const;  // zero for an empty spline
  Vec3 GetEndPos(Space space) const;
  void SetStartPos(Vec3 worldPosition);
  void SetEndPos(Vec3 worldPosition);

  // ---- places on the spline ----
  SurfaceSplinePoint* TFToSegment(float tf, float& localF, bool& isOnSegmentStart, bool& isOnSegmentEnd) const;
  SurfaceSplinePoint* TFToSegment(float tf, float& localF) const;
  float SegmentToTF(const SurfaceSplinePoint& segment, float localF) const;
  SurfaceSplinePoint* DistanceToSegment(float distance, float& localDistance, bool& isOnSegmentStart,
                                        bool& isOnSegmentEnd) const;
  SurfaceSplinePoint* DistanceToSegment(float distance, float& localDistance) const;
  float DistanceToTF(float distance) const;
  float TFToDistance(float tf) const;
  static float ClampTF(float tf) { return std::clamp(tf, 0.f, 1.f); }
  static float ClampDistance(float distance, float length) { return std::clamp(distance, 0.f, length); }

  Vec3 InterpolateFast(float tf) const;  // in the world, as the two below
  Vec3 InterpolateByDistanceFast(float distance) const { return InterpolateFast(DistanceToTF(distance)); }
  Vec3 GetTangentFast(float tf) const;

  // The nearest point of the segments from the first index to the last, -1 for the last of all. Returns its TF.
  float GetNearestPointTF(Vec3 position, Vec3& nearestPoint, SurfaceSplinePoint*& nearestSegment,
                          float& nearestPointLocalF, int searchStartSegmentIndex, int searchEndSegmentIndex,
                          Space space) const;
  float GetNearestPointTF(Vec3 localPosition) const;
  float GetNearestPointTF(Vec3 worldPosition, Vec3& nearestPoint) const;
  float GetNearestPointTF(Vec3 localPosition, Vec3& nearestPoint, int searchStartSegmentIndex,
                          int searchEndSegmentIndex) const;

  // ---- calculations ----
  static constexpr float MinimalMaxPointsPerUnit = 0.0001f, MaxPointsPerUnit = 8;  // samples per metre
  static constexpr int CacheDensity = 50;  // 1 to 100
  static float CalculateSamplingPointsPerUnit(int density, float maxPointsPerUnit);
  static int CalculateCacheSize(int density, float splineLength, float maxPointsPerUnit);
  // Index of the last element that is not greater than `x`, at least 0.
  static int InterpolationSearch(const std::vector<float>& array, float x);
  static float LinePointDistanceSqr(Vec3 l1, Vec3 l2, Vec3 p, float& frag);
  static float AngleSigned(Vec3 a, Vec3 b, Vec3 normal);  // degrees
  static float QuadIn(float t, float b, float c, float d) { return c * (t / d) * (t / d) + b; }

 private:
  Quat Turn() const { return Root_ ? Root_->Rotation() : NoRotation; }
  std::set<int> ChangedPoints() const;
  void ProcessDirtyControlPoints();

  PathInterpolation Interpolation_ = PathInterpolation::NotSet;
  std::vector<std::unique_ptr<SurfaceSplinePoint>> SplinePoints_;
  Ref<SceneObject> Root_;
  std::set<const SurfaceSplinePoint*> dirtyControlPoints_;
  bool allControlPointsAreDirty_ = false;
  std::vector<float> controlPointsDistances_;
};

}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
