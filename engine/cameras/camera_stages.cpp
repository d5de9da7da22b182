/*
 * Holds the stages that place or sway a virtual camera, and the path that one of them follows.
 * FramingBody and DollyBody each work out a goal from the followed object or the path, ease a
 * remembered point towards it and write state.Position. Their fresh_ flag, set by Reset, makes the
 * next Move jump to the goal instead of easing. DollyPath turns its points into a table of short
 * steps, and its queries search that table. Noise leaves the position alone and adds only to the
 * shake.
 */
#include "engine/cameras/camera_stages.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/cameras/target_group.h"
#include "engine/math/curve.h"
#include "engine/math/noise.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"

namespace engine {

float Damped(float way, float dampingSeconds, float seconds) {
  // Zero would divide below, so it means the whole way at once.
  if (dampingSeconds <= 0) return way;
  // The exponential makes the result independent of the frame rate: with a damping of 1 second,
  // one frame of 0.5 seconds leaves about a tenth of the way, and so do two frames of 0.25
  // seconds.
  return way * (1 - std::exp(-4.6f * seconds / dampingSeconds));  // 99 % of the way in dampingSeconds
}

static Vec3 Damped(Vec3 way, Vec3 damping, Quat axes, float seconds) {
  // The way is turned into the given axes, so that x, y and z can each have their own damping, and
  // the result is turned back into the world.
  const Vec3 own = glm::conjugate(axes) * way;
  return axes *
         Vec3(Damped(own.x, damping.x, seconds), Damped(own.y, damping.y, seconds), Damped(own.z, damping.z, seconds));
}

// ---- framing ----

void FramingBody::Describe(TypeBuilder<FramingBody>& type) {
  type.Field("TrackedOffset", &FramingBody::TrackedOffset)
      .Field("Distance", &FramingBody::Distance)
      .Field("FitGroup", &FramingBody::FitGroup)
      .Field("Screen", &FramingBody::Screen)
      .Field("Damping", &FramingBody::Damping);
}

void FramingBody::Move(VirtualCamera& camera, CameraState& state, float seconds) {
  if (!camera.Follow) return;
  const SceneObject& followed = *camera.Follow;
  const Vec3 goal = followed.Position() + followed.Rotation() * TrackedOffset;
  // The exchange clears fresh_ while reading it, so just the first Move after a Reset jumps. Only
  // the framed point is smoothed; a change of Distance or Screen shows at once.
  point_ = std::exchange(fresh_, false) ? goal : point_ + Damped(goal - point_, Damping, state.Rotation, seconds);
  const float aspect = static_cast<float>(renderer->Width()) / static_cast<float>(renderer->Height());
  const float steepness = std::tan(state.FieldOfView * ToRadians / 2);
  const auto* group = FitGroup > 0 ? followed.Find<TargetGroup>() : nullptr;
  // The narrower side of the picture decides. For a radius of 2, a field of view of 90 degrees
  // (steepness 1), a wide picture and FitGroup 0.5, the distance is 2 / (1 * 1 * 0.5) = 4. The
  // half height is then 4, of which the radius takes half. The result overwrites Distance, which
  // therefore stays when the group is gone.
  if (group) Distance = group->Radius() / (steepness * std::min(aspect, 1.f) * FitGroup);
  const float halfHeight = steepness * Distance, halfWidth = halfHeight * aspect;
  // The camera moves opposite to where the point should appear. Screen.x 0.75 gives -0.5 *
  // halfWidth: the camera goes left, and the point lands halfway between the middle and the right
  // edge. Screen 0.5, 0.5 gives no shift.
  const Vec3 fromPoint{(1 - 2 * Screen.x) * halfWidth, (1 - 2 * Screen.y) * halfHeight, -Distance};
  state.Position = point_ + state.Rotation * fromPoint;
}

// ---- dolly ----

void DollyPath::Describe(TypeBuilder<DollyPath>& type) {
  type.Field("Points", &DollyPath::Points).Field("Closed", &DollyPath::Closed);
}

// Samples a smooth curve through the points, 16 steps for each stretch between two of them. The
// table is kept after the first call that fills it, so Points and Closed must be set before that.
// Without points it stays empty, and with a single point it has one step.
const std::vector<DollyPath::Step>& DollyPath::Steps() const {
  if (!steps_.empty()) return steps_;
  constexpr int PerPoint = 16;
  const int count = static_cast<int>(Points.size());
  // The curve also needs neighbours beyond the ends. A closed path wraps around: of 4 points, -1
  // is 3 and 5 is 1; adding count keeps the remainder from being negative. An open path repeats
  // its end point.
  const auto point = [&](int i) { return Points[Closed ? (i + count) % count : std::clamp(i, 0, count - 1)]; };
  const int stretches = Closed ? count : count - 1;
  if (count > 0) steps_.push_back({0, 0, Points[0]});
  for (int i = 0; i < stretches; ++i) {
    const Vec3 from = point(i), to = point(i + 1);
    // The slope at a point is half the way between its two neighbours. Both stretches that meet
    // there get the same value, so the path has no kink.
    const Vec3 slopeFrom = (to - point(i - 1)) * 0.5f, slopeTo = (point(i + 2) - from) * 0.5f;
    for (int k = 1; k <= PerPoint; ++k) {
      const float t = static_cast<float>(k) / PerPoint;
      const Vec3 place = Hermite(from, slopeFrom, to, slopeTo, t);
      // Metres adds up the straight pieces between steps, and Point is the index plus the share of
      // the stretch: halfway through the second stretch it is 1.5. Both must never fall from step
      // to step, because Along searches by either.
      steps_.push_back(
          {steps_.back().Metres + engine::Distance(steps_.back().Place, place), static_cast<float>(i) + t, place});
    }
  }
  return steps_;
}

// Interpolates the member What between the two steps whose member By encloses `value`.
template <auto By, auto What>
static auto Along(const auto& steps, float value) {
  using Result = std::decay_t<decltype(steps[0].*What)>;
  if (steps.empty()) return Result(0);
  const auto after =
      std::lower_bound(steps.begin(), steps.end(), value, [](const auto& s, float v) { return s.*By < v; });
  // A value before the start or past the end gets the first or last step. This also makes sure
  // that after[-1] exists below.
  if (after == steps.begin()) return steps.front().*What;
  if (after == steps.end()) return steps.back().*What;
  const auto &a = after[-1], &b = *after;
  return Lerp(a.*What, b.*What, InverseLerp(a.*By, b.*By, value));
}

float DollyPath::Length() const { return Steps().empty() ? 0 : Steps().back().Metres; }
Vec3 DollyPath::At(float metres) const {
  return Owner().WorldPoint(Along<&Step::Metres, &Step::Place>(Steps(), metres));
}
float DollyPath::MetresAt(float point) const { return Along<&Step::Point, &Step::Metres>(Steps(), point); }
float DollyPath::PointAt(float metres) const { return Along<&Step::Metres, &Step::Point>(Steps(), metres); }

// Drops a perpendicular from the place onto each straight piece and keeps the closest hit. On a
// tie the earlier piece stays, and a path with fewer than two steps gives 0.
float DollyPath::Nearest(Vec3 world) const {
  const Vec3 place = Owner().LocalPoint(world);
  const auto& steps = Steps();
  float nearest = 0, best = std::numeric_limits<float>::max();
  for (std::size_t i = 1; i < steps.size(); ++i) {
    const Vec3 way = steps[i].Place - steps[i - 1].Place;
    const float square = Dot(way, way);
    // The clamp keeps the hit on the piece. For a piece from 0, 0, 0 to 4, 0, 0 and a place at 1,
    // 3, 0, t is 4 / 16 = 0.25. Two equal steps have no direction, so their start is taken.
    const float t = square > 0 ? std::clamp(Dot(place - steps[i - 1].Place, way) / square, 0.f, 1.f) : 0;
    const float distance = engine::Distance(place, steps[i - 1].Place + way * t);
    if (distance >= best) continue;
    best = distance;
    nearest = Lerp(steps[i - 1].Metres, steps[i].Metres, t);
  }
  return nearest;
}

static constexpr std::pair<std::string_view, PathUnits> UnitNames[] = {
    {"PathUnits", PathUnits::PathUnits}, {"Distance", PathUnits::Distance}, {"Normalized", PathUnits::Normalized}};
EnumNames<PathUnits> NamesOf(PathUnits) { return UnitNames; }

void DollyBody::Describe(TypeBuilder<DollyBody>& type) {
  type.Field("Path", &DollyBody::Path)
      .Field("Position", &DollyBody::Position)
      .Field("Units", &DollyBody::Units)
      .Field("PathOffset", &DollyBody::PathOffset)
      .Field("Damping", &DollyBody::Damping)
      .Field("AutoDolly", &DollyBody::AutoDolly)
      .Field("AutoDollyOffset", &DollyBody::AutoDollyOffset);
}

void DollyBody::Move(VirtualCamera& camera, CameraState& state, float seconds) {
  if (!Path) return;
  const float length = Path->Length();
  if (AutoDolly && camera.Follow) {
    const float nearest = Path->Nearest(camera.Follow->Position());
    // Nearest answers in metres, but Position is read in Units below, so it is converted first: 5
    // metres along a path of 20 are 0.25 when Normalized.
    Position = AutoDollyOffset + (Units == PathUnits::Distance     ? nearest
                                  : Units == PathUnits::Normalized ? (length > 0 ? nearest / length : 0)
                                                                   : Path->PointAt(nearest));
  }
  const float metres = Units == PathUnits::Distance     ? Position
                       : Units == PathUnits::Normalized ? Position * length
                                                        : Path->MetresAt(Position);
  const Vec3 goal = Path->At(metres) + state.Rotation * PathOffset;
  place_ = std::exchange(fresh_, false) ? goal : place_ + Damped(goal - place_, Damping, state.Rotation, seconds);
  state.Position = place_;
}

// ---- noise ----

void Noise::Describe(TypeBuilder<Noise>& type) {
  type.Field("AmplitudeGain", &Noise::AmplitudeGain)
      .Field("FrequencyGain", &Noise::FrequencyGain)
      .Field("Positions", &Noise::Positions)
      .Field("Rotations", &Noise::Rotations)
      .Field("Frequency", &Noise::Frequency);
}

void Noise::Move(VirtualCamera&, CameraState& state, float seconds) {
  // The time is summed up instead of being multiplied by the gain later, so a new FrequencyGain
  // changes the speed without a jump. It also runs on while AmplitudeGain is 0.
  time_ += seconds * Frequency * FrequencyGain;
  if (AmplitudeGain == 0) return;
  // Adds to what other stages have put into Shake, and keeps the sway out of Position.
  state.Shake += state.Rotation * (Positions * Wander3(time_, 1) * AmplitudeGain);
  state.ShakeRotation = state.ShakeRotation * Euler(Rotations * Wander3(time_, 2) * AmplitudeGain);
}

}  // namespace engine
