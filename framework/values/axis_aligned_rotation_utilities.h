#pragma once
#include "engine/math/bounds.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Every stretch of road runs along x or z, one way or the other, so turning between it and the world takes quarter
// turns: exact, and without trigonometry. An axis is told by the place of its component, 0 to 2, and a sign. On a
// stretch, x is right and z ahead.
struct AxisAlignedRotationUtilities {
  // The longest component; of equal ones the first. False for what is not a number.
  static bool TryGetAxisComponentAndSign(Vec3 axisForwardVector, int& componentIndex, int& sign);
  static Vec3 ToAxisVector(Vec3 approximateAxisVector);
  static Vec3 GetAxisVector(int component, float direction);

  static int GetRightAxisIndex(int forwardAxisIndex) { return 2 - forwardAxisIndex; }
  static int GetRightAxisSign(int forwardAxisIndex, int forwardAxisSign);
  static int GetClockwiseQuarterRotationsTo(int forwardAxisIndex, int forwardAxisSign);  // from z

  static Vec3 RotateFromLocalToWorld(Vec3 localVector, Vec3 forwardAxis);
  static Vec3 RotateFromWorldToLocal(Vec3 worldVector, Vec3 forwardAxis);
  static Vec3 AxialRotateClockwise(Vec3 vector, int numClockwiseQuarterRotations);  // a negative number turns nothing
  static Vec3 AxialRotateCounterClockwise(Vec3 vector, int numClockwiseQuarterRotations);  // any number

  static float GetExtentAlongAxis(const Bounds& bounds, int axisComponentIndex, float directionSign);
  static float GetSignedPositionAlongAxis(const Bounds& bounds, int axisComponentIndex, float directionSign);  // a face
  static float GetVectorSignedLengthAlongAxis(Vec3 worldVector, int axisComponentIndex, float sign);
  static float GetValueAlongAxisSigned(Vec3 worldVector, Vec3 approximateAxisVector);

  // Along x, the box comes out half as large. Its centre stays where it is.
  static Bounds RotateBoundsSoForwardIsZ(const Bounds& source, Vec3 forward);
  static Vec3 AxisRotateBoundsSize(Vec3 localSize, Quat rotation);  // to the nearest quarter turn
  static Vec3 FlipXZ(Vec3 input) { return {input.z, input.y, input.x}; }
};

}  // namespace Ostrel::Nembra::GameCore
