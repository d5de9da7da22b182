/*
 * Converts vectors and boxes between world space and the space of something that faces roughly
 * along an axis. Most functions first snap the given direction to its longest component and a
 * sign, then swap and negate components instead of using a general rotation. Heights pass through
 * the conversions unchanged, since the turns are about y.
 */
#include "framework/values/axis_aligned_rotation_utilities.h"

#include <cmath>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {
namespace {

// Returns its argument, so it can stand inside an index expression and stop a bad index before it
// is used there.
int Checked(int axis) {
  if (axis < 0 || axis > 2) throw OutOfRange("An axis is 0, 1 or 2.", "axis");
  return axis;
}

struct Heading {  // axes of a stretch of road
  int Forward = -1, ForwardSign = 0, Right = 0;
  float RightSign = 0;

  explicit Heading(Vec3 forwardAxis) {
    AxisAlignedRotationUtilities::TryGetAxisComponentAndSign(forwardAxis, Forward, ForwardSign);
    // Forward is still -1 if no axis was found, and it is used as an index later.
    Checked(Forward);
    Right = AxisAlignedRotationUtilities::GetRightAxisIndex(Forward);
    RightSign = static_cast<float>(AxisAlignedRotationUtilities::GetRightAxisSign(Forward, ForwardSign));
  }
};

}  // namespace

bool AxisAlignedRotationUtilities::TryGetAxisComponentAndSign(Vec3 axisForwardVector, int& componentIndex, int& sign) {
  componentIndex = -1;
  sign = 0;
  // Starting below zero lets even a zero vector yield an axis: x with sign 1. Equal lengths keep
  // the earlier axis, and (0.2, 0, -0.9) gives axis 2 with sign -1.
  float longest = -1;
  for (int i = 0; i < 3; ++i) {
    // Written as a negation so that NaN is skipped; a vector of three NaNs finds no axis and the
    // function returns false.
    if (!(std::abs(axisForwardVector[i]) > longest)) continue;
    longest = std::abs(axisForwardVector[i]);
    componentIndex = i;
    sign = axisForwardVector[i] >= 0 ? 1 : -1;
  }
  return componentIndex >= 0;
}

Vec3 AxisAlignedRotationUtilities::ToAxisVector(Vec3 approximateAxisVector) {
  int axis, sign;
  TryGetAxisComponentAndSign(approximateAxisVector, axis, sign);
  return GetAxisVector(axis, static_cast<float>(sign));
}

Vec3 AxisAlignedRotationUtilities::GetAxisVector(int component, float direction) {
  Vec3 axis(0);
  axis[Checked(component)] = direction;
  return axis;
}

int AxisAlignedRotationUtilities::GetRightAxisSign(int forwardAxisIndex, int forwardAxisSign) {
  // Gives 1 for forward +z and -x, and -1 for +x and -z.
  return (forwardAxisIndex < 1) != (forwardAxisSign < 1) ? -1 : 1;
}

int AxisAlignedRotationUtilities::GetClockwiseQuarterRotationsTo(int forwardAxisIndex, int forwardAxisSign) {
  // Counts from +z: +z is 0, +x is 1, -z is 2 and -x is 3. AxialRotateClockwise with that count
  // turns +z into the given direction.
  return (forwardAxisIndex == 2 ? 0 : 1) + (forwardAxisSign == 1 ? 0 : 2);
}

Vec3 AxisAlignedRotationUtilities::RotateFromLocalToWorld(Vec3 localVector, Vec3 forwardAxis) {
  const Heading heading(forwardAxis);
  Vec3 world(0, localVector.y, 0);
  world[heading.Right] = heading.RightSign * localVector.x;
  world[heading.Forward] = static_cast<float>(heading.ForwardSign) * localVector.z;
  return world;
}

Vec3 AxisAlignedRotationUtilities::RotateFromWorldToLocal(Vec3 worldVector, Vec3 forwardAxis) {
  const Heading heading(forwardAxis);
  // Undoes RotateFromLocalToWorld for the same forward axis: the signs are 1 or -1, so applying
  // them a second time cancels them.
  return {heading.RightSign * worldVector[heading.Right], worldVector.y,
          static_cast<float>(heading.ForwardSign) * worldVector[heading.Forward]};
}

Vec3 AxisAlignedRotationUtilities::AxialRotateClockwise(Vec3 vector, int numClockwiseQuarterRotations) {
  // Full turns drop out, so 5 quarter turns act like 1.
  switch (numClockwiseQuarterRotations % 4) {
    case 1: return {vector.z, vector.y, -vector.x};
    case 2: return {-vector.x, vector.y, -vector.z};
    case 3: return {-vector.z, vector.y, vector.x};
    default: return vector;
  }
}

Vec3 AxisAlignedRotationUtilities::AxialRotateCounterClockwise(Vec3 vector, int numClockwiseQuarterRotations) {
  // One turn back is three turns forward. The outer remainder turns the 4 that comes from a count
  // of 0 into 0.
  return AxialRotateClockwise(vector, (4 - numClockwiseQuarterRotations % 4) % 4);
}

float AxisAlignedRotationUtilities::GetExtentAlongAxis(const Bounds& bounds, int axisComponentIndex,
                                                       float directionSign) {
  return bounds.Extents[Checked(axisComponentIndex)] * directionSign;
}

float AxisAlignedRotationUtilities::GetSignedPositionAlongAxis(const Bounds& bounds, int axisComponentIndex,
                                                               float directionSign) {
  // With a centre at 10 and an extent of 4, direction 1 gives the far face at 14 and -1 the near
  // face at 6.
  return bounds.Centre[Checked(axisComponentIndex)] + bounds.Extents[axisComponentIndex] * directionSign;
}

float AxisAlignedRotationUtilities::GetVectorSignedLengthAlongAxis(Vec3 worldVector, int axisComponentIndex,
                                                                   float sign) {
  const float value = worldVector[Checked(axisComponentIndex)];
  // A sign of zero counts as positive.
  return sign >= 0 ? value : -value;
}

float AxisAlignedRotationUtilities::GetValueAlongAxisSigned(Vec3 worldVector, Vec3 approximateAxisVector) {
  int axis, sign;
  TryGetAxisComponentAndSign(approximateAxisVector, axis, sign);
  return worldVector[Checked(axis)];
}

Bounds AxisAlignedRotationUtilities::RotateBoundsSoForwardIsZ(const Bounds& source, Vec3 forward) {
  int axis, sign;
  // Bad directions are logged and the box comes back unchanged. So does a box facing along z,
  // where the sign plays no part because half a turn leaves the extents alone.
  if (!TryGetAxisComponentAndSign(forward, axis, sign)) {
    LogError(Format("[RotateBoundsSoZIsForward] invalid parameter 'forward': {0}", forward));
  } else if (axis == 1) {
    LogError(Format("[RotateBoundsSoZIsForward] y-forward is not supported: {0}", forward));
  } else if (axis == 0) {
    return {source.Centre, FlipXZ(source.Extents) * 0.5f};
  }
  return source;
}

Vec3 AxisAlignedRotationUtilities::AxisRotateBoundsSize(Vec3 localSize, Quat rotation) {
  // Adding 360 first matters because fmod keeps the sign of its argument: -90 becomes 270 and then
  // 90, which swaps x and z.
  const float yaw = std::fmod(EulerDegrees(rotation).y + 360, 180.f);  // half a turn does not change the size
  // Yaw is rounded to the nearest quarter turn; exactly 45 or 135 leaves the size as it is.
  return yaw > 45 && yaw < 135 ? FlipXZ(localSize) : localSize;
}

}  // namespace Ostrel::Nembra::GameCore
