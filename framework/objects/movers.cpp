/*
 * Moves or turns the object that each component sits on. The steady movers multiply a rate by the
 * length of the frame in OnUpdate. MoveForwardsIndefinitely also keeps state between calls: Play
 * stores a starting place and a velocity, OnUpdate follows that velocity while isPlaying_ is true,
 * and OnDisable goes back to the stored place.
 */
#include "framework/objects/movers.h"

#include "engine/loop/time.h"

namespace Ostrel::Nembra::Utilities {

void SimpleMoveTransform::Describe(TypeBuilder<SimpleMoveTransform>& type) {
  type.Field("MoveDirection", &SimpleMoveTransform::MoveDirection_);
}
// At 3 metres per second, a frame of 0.02 seconds moves the object 0.06 metres.
void SimpleMoveTransform::OnUpdate() { Owner().SetPosition(Owner().Position() + MoveDirection_ * Time::Delta()); }

void SimpleRotate::Describe(TypeBuilder<SimpleRotate>& type) {
  type.Field("RotationSpeed", &SimpleRotate::RotationSpeed_).Field("UseUnscaledTime", &SimpleRotate::UseUnscaledTime_);
}
void SimpleRotate::OnUpdate() {
  Owner().Turn(RotationSpeed_ * (UseUnscaledTime_ ? Time::UnscaledDelta() : Time::Delta()));
}

void SimpleRollOverDistance::Describe(TypeBuilder<SimpleRollOverDistance>& type) {
  type.Field("RotationCoefficientX", &SimpleRollOverDistance::RotationCoefficientX_);
}
void SimpleRollOverDistance::OnUpdate() {
  const float distance = Dot(Owner().Position(), Owner().Forward());
  Owner().SetLocalRotation(AngleAxis(RotationCoefficientX_ * distance, Right));
}

void InitializeWithOffset::Describe(TypeBuilder<InitializeWithOffset>& type) {
  type.Field("Offset", &InitializeWithOffset::Offset_);
}

void MoveForwardsIndefinitely::Describe(TypeBuilder<MoveForwardsIndefinitely>& type) {
  type.Field("Speed", &MoveForwardsIndefinitely::Speed_).Field("PlayOnAwake", &MoveForwardsIndefinitely::PlayOnAwake_);
  type.Operation("Play", &MoveForwardsIndefinitely::Play).Operation("Stop", &MoveForwardsIndefinitely::Stop);
  type.Operation("SetSpeed", &MoveForwardsIndefinitely::SetSpeed);
}

void MoveForwardsIndefinitely::Play() {
  startingPosition_ = Owner().Position();
  // The direction is fixed here, so an object that turns while it is playing keeps its course.
  if (!isPlaying_) velocity_ = Owner().Forward() * Speed_;
  isPlaying_ = true;
}

void MoveForwardsIndefinitely::OnUpdate() {
  if (isPlaying_) Owner().SetPosition(Owner().Position() + velocity_ * Time::Delta());
}

void MoveForwardsIndefinitely::OnEnable() {
  if (PlayOnAwake_) Play();
}

void MoveForwardsIndefinitely::OnDisable() {
  // After Stop the object stays where it is; only a mover that is still playing is put back. When
  // it is enabled again with PlayOnAwake_, it sets out from the same place.
  if (!isPlaying_) return;
  Stop();
  Owner().SetPosition(startingPosition_);
}

}  // namespace Ostrel::Nembra::Utilities
