/*
 * Switches the target object on or off and gives its animator the same state; both operations go
 * through Show.
 */
#include "game/run/effects/spawn_throwable_object.h"

#include "engine/animation/animator.h"

namespace Vantor {

void SpawnThrowableObject::Describe(TypeBuilder<SpawnThrowableObject>& type) {
  type.Field("targetObject", &SpawnThrowableObject::targetObject_)
      .Operation("ActivateObject", &SpawnThrowableObject::ActivateObject)
      .Operation("DeactivateObject", &SpawnThrowableObject::DeactivateObject);
}

void SpawnThrowableObject::Show(bool isThere) {
  // The target may be left empty in data; the calls then do nothing.
  if (!targetObject_) return;
  targetObject_->SetActive(isThere);
  if (auto* const animator = targetObject_->Find<Animator>()) animator->SetBool("IsActive", isThere);
}

}  // namespace Vantor
