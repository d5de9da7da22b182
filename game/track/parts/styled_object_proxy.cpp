/*
 * Lets objects in a hand-made scene act on the look that a piece receives later. Both proxies go
 * from their Part to its PartInstance and on to that instance's LookInstance, looking it up anew
 * on each call because the look appears only after the scene object. One proxy drives an animator
 * on the look, the other switches its colliders. Requests made before the look exists are dropped,
 * not stored.
 */
#include "game/track/parts/styled_object_proxy.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/physics/collider.h"
#include "engine/text/format.h"
#include "game/track/parts/part_instance.h"

namespace Ostrel::Nembra::RunnerMode {

void StyledObjectProxy::Describe(TypeBuilder<StyledObjectProxy>& type) {
  type.Field("Part", &StyledObjectProxy::Part_);
}

// A missing Part is a setup mistake and throws. Null means that there is no instance, that it has
// been released or that its look isn't ready, which callers must expect. For a piece with several
// looks, this is the last one completed.
Ref<SceneObject> StyledObjectProxy::GetStyledObject() const {
  if (!Part_) throw InvalidOperation(Type().Name + " on " + Owner().Name() + " does not have a Part set!");
  const auto placed = Part_->PartInstance.lock();
  return placed ? placed->LookInstance : nullptr;
}

// ---- its animator ----

void StyledObjectAnimatorProxy::Describe(TypeBuilder<StyledObjectAnimatorProxy>& type) {
  using Proxy = StyledObjectAnimatorProxy;
  type.Base<StyledObjectProxy>()
      .Field("AnimatorObjectName", &Proxy::AnimatorObjectName_)
      .Field("TriggerParameterName", &Proxy::TriggerParameterName_)
      .Field("FloatParameterName", &Proxy::FloatParameterName_)
      .Field("IntParameterName", &Proxy::IntParameterName_)
      .Field("BoolParameterName", &Proxy::BoolParameterName_)
      .Operation("SetTrigger", &Proxy::SetTrigger)
      .Operation("SetFloat", &Proxy::SetFloat)
      .Operation("SetInt", &Proxy::SetInt)
      .Operation("SetBool", &Proxy::SetBool);
}

// Does nothing while the look is missing, so a trigger sent too early is lost. The three setters
// below behave alike.
void StyledObjectAnimatorProxy::SetTrigger() {
  if (Animator* const animator = GetAnimatorOnStyledObject()) animator->SetTrigger(TriggerParameterName_);
}
void StyledObjectAnimatorProxy::SetFloat(float value) {
  if (Animator* const animator = GetAnimatorOnStyledObject()) animator->SetFloat(FloatParameterName_, value);
}
void StyledObjectAnimatorProxy::SetInt(int value) {
  if (Animator* const animator = GetAnimatorOnStyledObject()) animator->SetInteger(IntParameterName_, value);
}
void StyledObjectAnimatorProxy::SetBool(bool value) {
  if (Animator* const animator = GetAnimatorOnStyledObject()) animator->SetBool(BoolParameterName_, value);
}

Animator* StyledObjectAnimatorProxy::GetAnimatorOnStyledObject() const {
  const Ref<SceneObject> look = GetStyledObject();
  if (!look) return nullptr;  // the look has not been made yet
  const std::vector<Animator*> animators = look->FindAllInChildren<Animator>();
  if (animators.empty()) {
    LogError(
        look->Name() + " styled object for " + Owner().Name() +
            " does not have an Animator component. Please add one or remove the StyledObjectAnimatorProxy from the "
            "part",
        this);
    return nullptr;
  }
  // A single animator is used whatever AnimatorObjectName_ says; the name only matters for a
  // choice between several.
  if (animators.size() == 1) return animators.front();
  // An error here doesn't stop the call: the first animator found is still used, and the message
  // is logged again on each call.
  if (AnimatorObjectName_.empty()) {
    LogError(Format("{0} has multiple {1}s, but no animator name was specified. Returning topmost Animator instead. "
                    "Please specify an animator name in the StyledObjectAnimatorProxy on ",
                    look->Name(), "Animator") +
                 Owner().Name(),
             this);
    return animators.front();
  }
  // Compares the names of the objects that carry the animators. If several share the name, the
  // first one found is taken.
  const auto named =
      std::ranges::find(animators, AnimatorObjectName_, [](const Animator* a) { return a->Owner().Name(); });
  if (named != animators.end()) return *named;
  LogError(Format("{0} does not have a child object named {1}. Returning topmost Animator instead", look->Name(),
                  AnimatorObjectName_),
           this);
  return animators.front();
}

// ---- its colliders ----

void StyledObjectColliderProxy::Describe(TypeBuilder<StyledObjectColliderProxy>& type) {
  using Proxy = StyledObjectColliderProxy;
  type.Base<StyledObjectProxy>()
      .Field("CollidersStartDisabled", &Proxy::CollidersStartDisabled_)
      .Operation("EnableColliders", &Proxy::EnableColliders)
      .Operation("DisableColliders", &Proxy::DisableColliders);
}

// The look may not exist yet at this point, and switching its colliders now would then have no
// effect, hence the routine.
void StyledObjectColliderProxy::OnStart() {
  if (CollidersStartDisabled_) StartRoutine(WaitToDisableCollidersOnLook());
}

// Checks once per frame until the look is there. PartInstance sets LookInstance only after the
// template has handled the finished look, so colliders made in that step already exist when they
// are switched off.
Routine StyledObjectColliderProxy::WaitToDisableCollidersOnLook() {
  while (!StyledObjectIsCreated()) co_await NextFrame{};
  DisableColliders();
}

void StyledObjectColliderProxy::SetCollidersOnStyledObjectActive(bool on) {
  const Ref<SceneObject> look = GetStyledObject();
  if (!look) return;
  // Affects the colliders present at this moment; those added to the look later keep their own
  // state.
  for (Collider* const collider : look->FindAllInChildren<Collider>()) collider->SetEnabled(on);
}

}  // namespace Ostrel::Nembra::RunnerMode
