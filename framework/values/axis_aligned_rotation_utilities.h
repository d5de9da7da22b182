#pragma once
#include "engine/math/bounds.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Every stretch of road runs along x or z, in either direction. Vectors are therefore turned between a stretch and the
// world by quarter turns, which are exact and need no trigonometry. An axis is given by the index of its component, 0
// to 2, and a sign. In a stretch's own axes, x is right and z ahead.
struct AxisAlignedRotationUtilities {
  // Finds the longest component; of equal ones the first. False when none of them is a number.
  static bool TryGetAxisComponentAndSign(Vec3 axisForwardVector, int& componentIndex, int& sign);
  static Vec3 ToAxisVector(Vec3 approximateAxisVector);
  static Vec3 GetAxisVector(int component, float direction);

  static int GetRightAxisIndex(int forwardAxisIndex) { return 2 - forwardAxisIndex; }
  static int GetRightAxisSign(int forwardAxisIndex, int forwardAxisSign);
  // Number of clockwise quarter turns from +z to this axis.
  static int GetClockwiseQuarterRotationsTo(int forwardAxisIndex, int forwardAxisSign);

  static Vec3 RotateFromLocalToWorld(Vec3 localVector, Vec3 forwardAxis);
  static Vec3 RotateFromWorldToLocal(Vec3 worldVector, Vec3 forwardAxis);
  static Vec3 AxialRotateClockwise(Vec3 vector, int numClockwiseQuarterRotations);  // a negative number does nothing
  static Vec3 AxialRotateCounterClockwise(Vec3 vector, int numClockwiseQuarterRotations);  // any number of turns

  static float GetExtentAlongAxis(const Bounds& bounds, int axisComponentIndex, float directionSign);
  // Where the face of the box on that side lies along the axis.
  static float GetSignedPositionAlongAxis(const Bounds& bounds, int axisComponentIndex, float directionSign);
  static float GetVectorSignedLengthAlongAxis(Vec3 worldVector, int axisComponentIndex, float sign);
  static float GetValueAlongAxisSigned(Vec3 worldVector, Vec3 approximateAxisVector);

  // For a stretch along x the result has half the size. The centre does not move.
  static Bounds RotateBoundsSoForwardIsZ(const Bounds& source, Vec3 forward);
  static Vec3 AxisRotateBoundsSize(Vec3 localSize, Quat rotation);  // `rotation` is rounded to quarter turns
  static Vec3 FlipXZ(Vec3 input) { return {input.z, input.y, input.x}; }
};

}  // namespace Ostrel::Nembra::GameCore
