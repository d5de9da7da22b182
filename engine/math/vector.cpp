/*
 * Blending, angles, rotations and damping on top of glm. The Lerp and Slerp functions pass their
 * fraction through Unit, which holds it within 0 and 1. Normalized returns exactly Zero for tiny
 * vectors, and the functions that build rotations compare with that to fall back on NoRotation.
 * Angles are degrees at the interface and radians only inside.
 */
#include "engine/math/vector.h"

#include <algorithm>
#include <cmath>

namespace engine {

bool Approximately(float a, float b) {
  // The tolerance grows with the larger number: near 1000 it is 0.001. The tiny second term lets 0
  // equal 0, as the comparison is strict.
  return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * 1.401298e-45f);
}
bool Approximately(Vec3 a, Vec3 b) { return Dot(a - b, a - b) < 9.9999994e-11f; }
// q and -q are the same rotation.
bool Approximately(Quat a, Quat b) { return std::abs(glm::dot(a, b)) > 0.999999f; }

static float Unit(float t) { return t > 0 ? std::min(t, 1.f) : 0; }  // not-a-number counts as 0

float Lerp(float a, float b, float t) { return a + (b - a) * Unit(t); }
Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * Unit(t); }
Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * Unit(t); }

Quat Lerp(Quat a, Quat b, float t) {
  t = Unit(t);
  // -b is the same rotation as b, but nearer to a when the dot product is negative; without the
  // change of sign the blend would go the long way round.
  return glm::normalize(a * (1 - t) + (glm::dot(a, b) < 0 ? -b : b) * t);
}
Quat Slerp(Quat a, Quat b, float t) { return glm::slerp(a, b, Unit(t)); }

Vec3 Slerp(Vec3 a, Vec3 b, float t) {
  const float lengthA = Length(a), lengthB = Length(b);
  const Vec3 from = Normalized(a), to = Normalized(b);
  if (from == Zero || to == Zero) return Lerp(a, b, t);
  // Direction and length are blended apart: halfway from (2, 0, 0) to (0, 0, 4) the result has
  // length 3, where a straight blend would cut the corner.
  const Vec3 turned = Slerp(NoRotation, FromTo(from, to), t) * from;
  return turned * Lerp(lengthA, lengthB, t);
}

float InverseLerp(float a, float b, float value) { return a == b ? 0 : Unit((value - a) / (b - a)); }

float MoveTowards(float from, float to, float most) {
  return std::abs(to - from) <= most ? to : from + std::copysign(most, to - from);
}
Vec3 MoveTowards(Vec3 from, Vec3 to, float most) {
  const float distance = Distance(from, to);
  // With a negative most the first test fails even at the goal, so the second one prevents a
  // division by 0.
  return distance <= most || distance == 0 ? to : from + (to - from) * (most / distance);
}

float PingPong(float t, float length) {
  if (length <= 0) return 0;
  // floor brings negative times into 0 to 2 * length as well: with length 2, t = -1 becomes 3,
  // which gives 1.
  const float around = t - std::floor(t / (2 * length)) * 2 * length;
  return length - std::abs(around - length);
}

float Length(Vec3 v) { return std::sqrt(Dot(v, v)); }
float Distance(Vec3 a, Vec3 b) { return Length(a - b); }
Vec3 Normalized(Vec3 v) {
  const float length = Length(v);
  return length > 1e-5f ? v / length : Zero;
}
float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

Vec3 ProjectOnPlane(Vec3 v, Vec3 normal) {
  const float square = Dot(normal, normal);
  // Dividing by the square allows a normal of any length.
  return square < 1e-12f ? v : v - normal * (Dot(v, normal) / square);
}

float Angle(Vec3 a, Vec3 b) {
  const float lengths = std::sqrt(Dot(a, a) * Dot(b, b));
  // Rounding can push the cosine just past 1, where acos gives not-a-number.
  return lengths < 1e-15f ? 0 : std::acos(std::clamp(Dot(a, b) / lengths, -1.f, 1.f)) * ToDegrees;
}
float Angle(Quat a, Quat b) {
  const float dot = std::min(std::abs(glm::dot(a, b)), 1.f);
  // The dot product of two rotations is the cosine of half the angle between them, hence the 2.
  return dot > 0.999999f ? 0 : std::acos(dot) * 2 * ToDegrees;
}
float SignedAngle(Vec3 from, Vec3 to, Vec3 axis) { return std::copysign(Angle(from, to), Dot(axis, Cross(from, to))); }

Quat AngleAxis(float degrees, Vec3 axis) {
  axis = Normalized(axis);
  return axis == Zero ? NoRotation : glm::angleAxis(degrees * ToRadians, axis);
}

Quat LookRotation(Vec3 forward, Vec3 up) {
  forward = Normalized(forward);
  if (forward == Zero) return NoRotation;
  Vec3 right = Normalized(Cross(up, forward));
  // With up along forward there is no right side to find, so another up is chosen. When looking
  // nearly straight up the top points back, when looking down it points forward.
  if (right == Zero) right = Normalized(Cross(std::abs(forward.y) > 0.9f ? -Forward * forward.y : Up, forward));
  return glm::normalize(glm::quat_cast(glm::mat3(right, Cross(forward, right), forward)));
}

Quat FromTo(Vec3 from, Vec3 to) {
  from = Normalized(from);
  to = Normalized(to);
  const float dot = Dot(from, to);
  if (from == Zero || to == Zero) return NoRotation;
  // Opposite vectors have no cross product to turn about, so an axis at right angles to from is
  // made with a vector that is not parallel to it.
  if (dot < -0.999999f) return AngleAxis(180, Cross(from, std::abs(from.x) > 0.9f ? Up : Right));
  const Vec3 axis = Cross(from, to);
  // Normalising 1 + dot and the cross product yields the half angle without trigonometry: at 90
  // degrees w is 1 / sqrt(2), the cosine of 45.
  return glm::normalize(Quat(1 + dot, axis.x, axis.y, axis.z));
}

Quat Euler(Vec3 degrees) {
  return AngleAxis(degrees.y, Up) * AngleAxis(degrees.x, Right) * AngleAxis(degrees.z, Forward);
}

Vec3 EulerDegrees(Quat rotation) {
  const glm::mat3 m = glm::mat3_cast(rotation);
  Vec3 angles;
  angles.x = std::asin(std::clamp(-m[2].y, -1.f, 1.f));
  if (std::abs(m[2].y) > 0.99999f) {  // looking straight up or down, only the sum of y and z is known
    angles.y = std::atan2(-m[0].z, m[0].x);
    angles.z = 0;
  } else {
    angles.y = std::atan2(m[2].x, m[2].z);
    angles.z = std::atan2(m[0].y, m[1].y);
  }
  for (int i = 0; i < 3; ++i) {
    angles[i] *= ToDegrees;
    if (angles[i] < 0) angles[i] += 360;
    // A tiny negative angle plus 360 rounds to 360 itself.
    if (angles[i] >= 360) angles[i] = 0;
  }
  return angles;
}

float DeltaAngle(float from, float to) {
  // fmod keeps the sign: from 350 to 10 it leaves -340, which becomes 20 below.
  const float delta = std::fmod(to - from, 360.f);
  return delta > 180 ? delta - 360 : delta < -180 ? delta + 360 : delta;
}

float SmoothDamp(float from, float to, float& velocity, float smoothTime, float seconds) {
  if (seconds <= 0) return from;
  const float omega = 2 / std::max(smoothTime, 0.0001f);
  // decay approximates exp(-x) and stays between 0 and 1 for long steps too.
  const float x = omega * seconds, decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float change = from - to, temporary = (velocity + omega * change) * seconds;
  velocity = (velocity - omega * temporary) * decay;
  const float next = to + (change + temporary) * decay;
  // From 0 to 10, a next of 8 is still short of the goal and is returned; 11 lies beyond it and
  // falls through.
  if ((to > from) != (next > to)) return next;
  velocity = 0;  // the value has reached its goal, and would otherwise swing beyond it
  return to;
}
float SmoothDampAngle(float from, float to, float& velocity, float smoothTime, float seconds) {
  // The goal is moved next to from, so the result may leave 0 to 360: from 350 to 10 it heads for
  // 370.
  return SmoothDamp(from, from + DeltaAngle(from, to), velocity, smoothTime, seconds);
}
Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float seconds) {
  Vec3 next;
  for (int i = 0; i < 3; ++i) next[i] = SmoothDamp(from[i], to[i], velocity[i], smoothTime, seconds);
  return next;
}

Mat4 Pose(Vec3 position, Quat rotation, Vec3 scale) {
  const glm::mat3 r = glm::mat3_cast(rotation);
  // Scaling the columns applies the scale along the object's own axes, before the turn.
  return Mat4(Vec4(r[0] * scale.x, 0), Vec4(r[1] * scale.y, 0), Vec4(r[2] * scale.z, 0), Vec4(position, 1));
}
Vec3 TransformPoint(const Mat4& matrix, Vec3 point) { return Vec3(matrix * Vec4(point, 1)); }
Vec3 TransformDirection(const Mat4& matrix, Vec3 direction) { return Vec3(matrix * Vec4(direction, 0)); }

}  // namespace engine
