/*
 * Creates objects from a template, destroys them at once or after a delay, and watches for objects
 * that keep sinking. The components do not call each other; each acts on its own object and
 * fields.
 */
#include "framework/objects/coming_and_going.h"

namespace Ostrel::Nembra::Utilities {

void CreateObject::Describe(TypeBuilder<CreateObject>& type) {
  type.Field("ObjectToCreate", &CreateObject::ObjectToCreate_).Field("Offset", &CreateObject::Offset_);
  type.Field("CreateOnAwake", &CreateObject::CreateOnAwake_)
      .Operation("InstantiateObject", &CreateObject::InstantiateObject);
}

void DestroyAfterTime::Describe(TypeBuilder<DestroyAfterTime>& type) {
  type.Field("LifeTime", &DestroyAfterTime::LifeTime_);
}

void DestroyObject::Describe(TypeBuilder<DestroyObject>& type) {
  type.Field("OnDestroy", &DestroyObject::OnDestroy_).Operation("DestroyGameObject", &DestroyObject::DestroyGameObject);
}

void DestroyObject::DestroyGameObject() {
  // The event is a member of the component being destroyed, so raising it next relies on Destroy
  // leaving the memory in place for now.
  Destroy(&Owner());
  OnDestroy_();
}

void DetectFallingObject::Describe(TypeBuilder<DetectFallingObject>& type) {
  type.Field("FallingTime", &DetectFallingObject::FallingTime_);
  type.Field("TriggetEventAfterTime", &DetectFallingObject::TriggetEventAfterTime_);
  type.Field("OnObjectFell", &DetectFallingObject::OnObjectFell_);
}

void DetectFallingObject::OnStart() { StartRoutine(Check()); }

Routine DetectFallingObject::Check() {
  for (float height = Owner().Position().y; Enabled(); co_await Seconds(0.1)) {
    // Stores the new height and yields the one from the check before. In the first pass both are
    // the same, so the count starts at 0.
    const float before = std::exchange(height, Owner().Position().y);
    FallingTime_ = height < before ? FallingTime_ + 0.2f : 0;
    if (FallingTime_ > TriggetEventAfterTime_) OnObjectFell_();
  }
}

}  // namespace Ostrel::Nembra::Utilities
