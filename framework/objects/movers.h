#pragma once
#include "engine/objects/scene_object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

class SimpleMoveTransform final : public Component {
 public:
  static void Describe(TypeBuilder<SimpleMoveTransform>& type);
  void OnUpdate() override;

 private:
  Vec3 MoveDirection_{0};  // metres per second along the world's axes
};

class SimpleRotate final : public Component {
 public:
  static void Describe(TypeBuilder<SimpleRotate>& type);
  void OnUpdate() override;

 private:
  Vec3 RotationSpeed_{0};  // degrees per second about each of its own axes
  bool UseUnscaledTime_ = false;  // true: also turns in a pause
};

// Rolls by the distance that its object moves along its forward axis.
class SimpleRollOverDistance final : public Component {
 public:
  static void Describe(TypeBuilder<SimpleRollOverDistance>& type);
  void OnUpdate() override;

 private:
  float RotationCoefficientX_ = 10;  // degrees a metre
};

class InitializeWithOffset final : public Component {
 public:
  static void Describe(TypeBuilder<InitializeWithOffset>& type);
  void OnStart() override { Owner().SetPosition(Owner().Position() + Offset_); }

 private:
  Vec3 Offset_{0};  // metres by which the object is moved when the component starts
};

// Moves straight ahead after Play, and returns to its place when it is disabled.
class MoveForwardsIndefinitely final : public Component {
 public:
  static void Describe(TypeBuilder<MoveForwardsIndefinitely>& type);
  void Play();
  void Stop() { isPlaying_ = false; }
  void SetSpeed(float speed) { Speed_ = speed; }  // takes effect at the next Play
  bool IsPlaying() const { return isPlaying_; }

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  float Speed_ = 1;  // metres per second; negative: towards the pawn
  bool PlayOnAwake_ = false;  // true: calls Play each time the component is enabled
  Vec3 startingPosition_{0}, velocity_{0};
  bool isPlaying_ = false;
};

}  // namespace Ostrel::Nembra::Utilities
