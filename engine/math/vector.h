#pragma once
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

namespace engine {

// Left-handed, in metres: x right, y up, z forward. A positive turn about y takes forward to the right.
using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;  // made as Quat(w, x, y, z)
using Mat4 = glm::mat4;

inline constexpr Vec3 Zero{0, 0, 0}, One{1, 1, 1}, Right{1, 0, 0}, Up{0, 1, 0}, Forward{0, 0, 1};
inline constexpr Quat NoRotation{1, 0, 0, 0};
inline constexpr float Pi = 3.14159265358979f, ToRadians = Pi / 180, ToDegrees = 180 / Pi;

// Equality of computed numbers, with a tolerance for rounding.
bool Approximately(float a, float b);
bool Approximately(Vec3 a, Vec3 b);  // true within 0.01 mm
bool Approximately(Quat a, Quat b);

float Lerp(float a, float b, float t);  // t is clamped to 0…1, as in every Lerp and Slerp
Vec2 Lerp(Vec2 a, Vec2 b, float t);
Vec3 Lerp(Vec3 a, Vec3 b, float t);
Quat Lerp(Quat a, Quat b, float t);  // the short way, normalised
Quat Slerp(Quat a, Quat b, float t);
Vec3 Slerp(Vec3 a, Vec3 b, float t);
float InverseLerp(float a, float b, float value);
float MoveTowards(float from, float to, float most);
Vec3 MoveTowards(Vec3 from, Vec3 to, float most);
float PingPong(float t, float length);

float Length(Vec3 v);
float Distance(Vec3 a, Vec3 b);
Vec3 Normalized(Vec3 v);  // zero for a vector without length
float Dot(Vec3 a, Vec3 b);
Vec3 Cross(Vec3 a, Vec3 b);  // Cross(Up, Forward) is Right
Vec3 ProjectOnPlane(Vec3 v, Vec3 normal);
float Angle(Vec3 a, Vec3 b);  // degrees, 0 to 180
float Angle(Quat a, Quat b);
float SignedAngle(Vec3 from, Vec3 to, Vec3 axis);

Quat AngleAxis(float degrees, Vec3 axis);
Quat LookRotation(Vec3 forward, Vec3 up = Up);
Quat FromTo(Vec3 from, Vec3 to);
Quat Euler(Vec3 degrees);  // about z, then x, then y
Vec3 EulerDegrees(Quat rotation);  // each within 0 and 360
float DeltaAngle(float from, float to);  // degrees, the short way: -180 to 180

// Moves `from` towards `to` like a critically damped spring, in about `smoothTime` seconds. The caller keeps `velocity`
// from call to call. Nothing moves while `seconds` is 0, as in a pause.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float seconds);
float SmoothDampAngle(float from, float to, float& velocity, float smoothTime, float seconds);
Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float seconds);

Mat4 Pose(Vec3 position, Quat rotation, Vec3 scale = One);
Vec3 TransformPoint(const Mat4& matrix, Vec3 point);
Vec3 TransformDirection(const Mat4& matrix, Vec3 direction);

}  // namespace engine
