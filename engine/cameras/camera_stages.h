#pragma once
#include <vector>

#include "engine/cameras/virtual_camera.h"

namespace engine {

// The part of `way` to cover in a frame of `seconds`, when catching up takes `dampingSeconds`.
float Damped(float way, float dampingSeconds, float seconds);

// Places the camera so that the followed object stays at one place in the picture.
class FramingBody final : public CameraStage {
 public:
  static void Describe(TypeBuilder<FramingBody>& type);

  Vec3 TrackedOffset{0};  // metres in the axes of the followed object, from it to the framed point
  float Distance = 10;  // metres from that point back along the view
  float FitGroup = 0;  // share of the picture that a followed TargetGroup fills; 0 keeps the distance
  Vec2 Screen{0.5f, 0.5f};  // where the point appears: 0, 0 is the lower left corner
  Vec3 Damping{1, 1, 1};  // seconds to catch up across, up and along the view; 0 is at once

  bool Places() const override { return true; }
  void Reset() override { fresh_ = true; }
  void Move(VirtualCamera& camera, CameraState& state, float seconds) override;

 private:
  Vec3 point_{0};  // the point framed now
  bool fresh_ = true;
};

// A path for a camera, through points in the axes of its object.
class DollyPath final : public Component {
 public:
  static void Describe(TypeBuilder<DollyPath>& type);

  std::vector<Vec3> Points;  // metres
  bool Closed = false;

  float Length() const;  // metres
  Vec3 At(float metres) const;  // the point at this distance along the path, in the world
  float Nearest(Vec3 world) const;  // metres from its start
  float MetresAt(float point) const;  // 1.5 is between the second and the third point
  float PointAt(float metres) const;

 private:
  struct Step {
    float Metres, Point;
    Vec3 Place;
  };
  const std::vector<Step>& Steps() const;
  mutable std::vector<Step> steps_;  // made when first needed
};

enum class PathUnits : std::uint8_t { PathUnits, Distance, Normalized };

EnumNames<PathUnits> NamesOf(PathUnits);

// Moves the camera along a path.
class DollyBody final : public CameraStage {
 public:
  static void Describe(TypeBuilder<DollyBody>& type);

  Ref<DollyPath> Path;
  float Position = 0;
  PathUnits Units = PathUnits::PathUnits;  // points of the path, metres, or 0 to 1
  Vec3 PathOffset{0};  // metres in the camera's axes
  Vec3 Damping{0};  // seconds to catch up, as in FramingBody
  bool AutoDolly = false;  // goes to the point of the path that is nearest to the followed object
  float AutoDollyOffset = 0;  // added to that, in Units

  bool Places() const override { return true; }
  void Reset() override { fresh_ = true; }
  void Move(VirtualCamera& camera, CameraState& state, float seconds) override;

 private:
  Vec3 place_{0};
  bool fresh_ = true;
};

// Sways the camera a little, as if held by hand.
class Noise final : public CameraStage {
 public:
  static void Describe(TypeBuilder<Noise>& type);

  float AmplitudeGain = 1;  // 0 switches it off
  float FrequencyGain = 1;
  Vec3 Positions{0.1f, 0.1f, 0};  // metres at gain 1, in the camera's axes
  Vec3 Rotations{0.6f, 0.6f, 0.3f};  // degrees at gain 1
  float Frequency = 1;  // swings per second

  void Move(VirtualCamera& camera, CameraState& state, float seconds) override;

 private:
  float time_ = 0;
};

}  // namespace engine
